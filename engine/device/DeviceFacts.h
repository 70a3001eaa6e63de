#pragma once

#include <string>

/// What is known of the device and of the program on it. Tests may write here.
struct DeviceFacts {
    std::string platform;  ///< "Linux", "Android" or "iPhone"
    std::string manufacturer = "Unknown";
    std::string brand;  ///< under which a phone is sold
    std::string model;
    std::string systemVersion;
    std::string language;  ///< the English name, for example "English" or "Russian"
    std::string id;        ///< stays the same for this device, tells nothing of its owner

    std::string applicationId;
    std::string version;
    bool isDebugBuild = false;

    bool isNetworkReachable = true;
    bool hasKeyboard = false;  ///< a real one, not one on the screen

    bool isPhone() const { return platform == "Android" || platform == "iPhone"; }

    static DeviceFacts& Own();
};
