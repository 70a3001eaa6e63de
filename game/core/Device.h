#pragma once

#include <string>

/// Whoever knows the device that the game runs on.
class IDevice {
public:
    virtual ~IDevice() = default;
    virtual std::string GetManufacturer() const = 0;
    virtual std::string GetModel() const = 0;
    virtual std::string GetBrand() const = 0;
    virtual std::string GetOSVersion() const = 0;
    virtual std::string GetOSName() const = 0;
};

/// A phone. "Unknown" for what it doesn't tell.
class AndroidDevice : public IDevice {
public:
    std::string GetManufacturer() const override;
    std::string GetModel() const override;
    std::string GetBrand() const override;
    std::string GetOSVersion() const override;
    std::string GetOSName() const override { return "Android"; }
};

/// Any other machine.
class DefaultDevice : public IDevice {
public:
    std::string GetManufacturer() const override { return "Unknown"; }
    std::string GetModel() const override;
    std::string GetBrand() const override;
    std::string GetOSVersion() const override;
    std::string GetOSName() const override;
};

/// What analytics want to know of the device.
class Device {
public:
    static const IDevice& GetDevice();

    /// "tab" for a phone system on more than 6.5 inches, otherwise "phone".
    static std::string GetDeviceType();
    /// 0 when the screen doesn't tell how fine it is.
    static float DeviceDiagonalSizeInInches();

    static std::string GetManufacturer() { return GetDevice().GetManufacturer(); }
    static std::string GetModel() { return GetDevice().GetModel(); }
    static std::string GetBrand() { return GetDevice().GetBrand(); }
    static std::string GetOSVersion() { return GetDevice().GetOSVersion(); }
    static std::string GetOSName() { return GetDevice().GetOSName(); }
};
