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

std::string Device::GetDeviceType() {
    return IsAndroid() && DeviceDiagonalSizeInInches() > 6.5f ? "tab" : "phone";
}

float Device::DeviceDiagonalSizeInInches() {
    return Screen::dotsPerInch() > 0 ? Screen::size().Length() / Screen::dotsPerInch() : 0;
}

std::string Device::GetManufacturer() {
    return Told(DeviceFacts::Own().manufacturer);
}
std::string Device::GetModel() {
    return Told(DeviceFacts::Own().model);
}
std::string Device::GetBrand() {
    return IsAndroid() ? GetManufacturer() : DeviceFacts::Own().platform;
}
std::string Device::GetOSVersion() {
    return Told(DeviceFacts::Own().systemVersion);
}
std::string Device::GetOSName() {
    return DeviceFacts::Own().platform;
}
