#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

/// Where the player is, as the measuring of frame times groups it.
enum class context {
    Invalid = 0,
    GameInit = 1,
    MainMenu = 2,
    RpRoad = 3,
    Settings = 4,
    CarUpgrade = 5,
    Shop = 6,
    RewardOpening = 7,
    WinnersLottry = 8,
    Leaderboard = 9,
    LeagueEnded = 10,
    PromoteScreen = 11,
    OfferPlate = 12,
    MachineEvolve = 13,
    Tutorial = 14,
    Gameplay = 15,
    ResultScreen = 16,
    Ad = 17,
};

enum class LoadingState { Invalid = 0, NotLoading = 1, Loading = 2 };

/// The client of the frame-time telemetry: groups frame times by the current annotation and tells when it
/// hands them over. This one keeps them on the device and writes them to the log.
class PerformanceTelemetry {
public:
    struct Annotation {
        int scene = 0;  // place in the build + 1, 0 for none
        LoadingState loadingState = LoadingState::Invalid;
        ::context context = ::context::Invalid;
        bool operator==(const Annotation&) const = default;
    };

    /// The status code's name.
    std::string Start();
    void SetCurrentAnnotation(const Annotation& annotation);
    void AddFrame(float seconds);

    /// With the name of the request.
    Event<const std::string*> uploaded;

private:
    void Upload();

    Annotation m_annotation;
    int m_frames = 0;
    float m_seconds = 0;
    float m_longest = 0;
};

/// Tells the frame-time telemetry what the player is looking at.
class AndroidPerformanceTunerManager : public Component {
public:
    static AndroidPerformanceTunerManager* Instance() { return m_instance; }

    void Init();
    /// The scene by its name, or "" where none counts.
    void AddAnnotation(std::string_view scene, bool loading, context where);
    /// For a screen that stands. Nothing happens without a manager.
    static void Annotate(std::string_view scene, context where);
    void OnStartAd();
    void OnFinishAd();
    void OnUpload(const std::string* request);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstRun() override { Init(); }
    void OnFrame() override;

private:
    PerformanceTelemetry tuner;
    bool m_inited = false;
    std::string m_scene;
    context m_context = context::Invalid;
    context m_preAdContext = context::Invalid;

    static Ref<AndroidPerformanceTunerManager> m_instance;
};
