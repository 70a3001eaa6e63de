#include "game/core/Device.h"

#include "engine/device/DeviceFacts.h"
#include "engine/device/Screen.h"

namespace {

std::string Told(const std::string& fact) {
    return fact.empty() ? "Unknown" : fact;
}

bool IsAndroid() {
    return DeviceFacts::Own().platform == "Android";
}

}  // namespace

std::string AndroidDevice::GetManufacturer() const {
    return Told(DeviceFacts::Own().manufacturer);
}
std::string AndroidDevice::GetModel() const {
    return Told(DeviceFacts::Own().model);
}
std::string AndroidDevice::GetBrand() const {
    return Told(DeviceFacts::Own().brand);
}
std::string AndroidDevice::GetOSVersion() const {
    return Told(DeviceFacts::Own().systemVersion);
}

std::string DefaultDevice::GetModel() const {
    return DeviceFacts::Own().model;
}
std::string DefaultDevice::GetBrand() const {
    return DeviceFacts::Own().platform;
}
std::string DefaultDevice::GetOSVersion() const {
    return DeviceFacts::Own().systemVersion;
}
std::string DefaultDevice::GetOSName() const {
    return DeviceFacts::Own().platform;
}

const IDevice& Device::GetDevice() {
    static const AndroidDevice phone;
    static const DefaultDevice other;
    if (IsAndroid()) return phone;
    return other;
}

std::string Device::GetDeviceType() {
    return IsAndroid() && DeviceDiagonalSizeInInches() > 6.5f ? "tab" : "phone";
}

float Device::DeviceDiagonalSizeInInches() {
    return Screen::dotsPerInch() > 0 ? Screen::size().Length() / Screen::dotsPerInch() : 0;
}
