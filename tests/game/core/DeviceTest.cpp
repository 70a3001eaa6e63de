#include "game/core/Device.h"

#include <gtest/gtest.h>

#include "engine/device/DeviceFacts.h"
#include "engine/device/Screen.h"

TEST(DeviceTest, ALargeScreenMakesATablet) {
    DeviceFacts facts = DeviceFacts::Own();
    Vector2 size = Screen::size();
    float dots = Screen::dotsPerInch();
    DeviceFacts::Own().platform = "Android";
    for (auto& [width, density, type] :
         {std::tuple{650.0f, 100.0f, "phone"}, {660.0f, 100.0f, "tab"}, {660.0f, 0.0f, "phone"}}) {
        Screen::size({width, 0});
        Screen::dotsPerInch(density);
        EXPECT_EQ(Device::GetDeviceType(), type) << width << " at " << density;
    }
    DeviceFacts::Own() = facts;
    Screen::size(size);
    Screen::dotsPerInch(dots);
}
