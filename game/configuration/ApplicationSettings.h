#pragma once

#include <string>

#include "game/terms/ServerInfo.h"

/// Which back end the game talks to.
enum class ServerEnvironment {
    Localhost = 0,
    Development = 1,
    Dev2 = 2,
    QA = 3,
    Playtest = 4,
    Prerelease = 5,
    Production = 6,
};

/// Who a build is for. Flags, where several are allowed.
enum class Configuration { Development = 1, Playtest = 2, QA = 4, Production = 8 };

/// Variants of the game's content. Flags, where several are allowed.
enum class Versions { VersionA = 1, VersionB = 2, VersionC = 4, VersionD = 8 };

/// Settings of the build and of its back end.
struct ApplicationSettings {
    static ServerEnvironment server;
    static ServerInfo balancerInfo;
    static Configuration configuration;
    static Versions version;
    static std::string forceConfig;  // unless empty, the back end is asked for this configuration
    static const std::string buildNumber;
    static const std::string appleAppId;
    static const std::string termsLink;
    static const std::string privacyPolicyLink;
    static const std::string feedbackUrl;

    // Seconds, unless their name says otherwise
    static constexpr int balancerTimeoutMs = 15000;
    static constexpr float balancerRequeryDelayMin = 5;
    static constexpr float balancerRequeryDelayMult = 2;
    static constexpr float balancerRequeryDelayMax = 160;
    /// A lost connection is restored this often before the balancer is asked again.
    static constexpr int sameServerRestoreConnectionMaxCount = 5;

    static void SetServer(ServerEnvironment environment);
    /// Every configuration but `Production` makes this a debug build.
    static void PlayAs(Configuration value);
    /// Takes over `--environment` and `--configuration`.
    static void ReadOptions();
};
