#pragma once

#include <string>

/// What analytics wants to know of the device.
class Device {
public:
    /// "tab" for a phone system on more than 6.5 inches, otherwise "phone".
    static std::string GetDeviceType();
    /// 0 when the screen doesn't tell how fine it is.
    static float DeviceDiagonalSizeInInches();

    // "Unknown" for what the device doesn't tell
    static std::string GetManufacturer();
    static std::string GetModel();
    static std::string GetBrand();
    static std::string GetOSVersion();
    static std::string GetOSName();
};
