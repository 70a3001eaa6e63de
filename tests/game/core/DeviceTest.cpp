/*
 * Sets the facts about the device and the screen by hand and checks what Device makes of them.
 * Both are shared by the whole process, so the tests put the old values back at the end.
 */
#include "game/core/Device.h"

#include <gtest/gtest.h>

#include "engine/device/DeviceFacts.h"
#include "engine/device/Screen.h"

TEST(DeviceTest, ALargeScreenMakesATablet) {
    DeviceFacts facts = DeviceFacts::Own();
    Vector2 size = Screen::size();
    float dots = Screen::dotsPerInch();
    DeviceFacts::Own().platform = "Android";
    // 650 dots at 100 per inch are 6.5 inches, still a phone; 660 are 6.6, a tablet. Without a
    // density it stays a phone.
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

TEST(DeviceTest, APhoneTellsWhatItKnows) {
    DeviceFacts facts = DeviceFacts::Own();
    DeviceFacts::Own().platform = "Android";
    DeviceFacts::Own().manufacturer = "Bolt & Sons";
    DeviceFacts::Own().brand = "";
    EXPECT_EQ(Device::GetManufacturer(), "Bolt & Sons");
    EXPECT_EQ(Device::GetBrand(), "Unknown");
    DeviceFacts::Own().platform = "Linux";
    EXPECT_EQ(Device::GetManufacturer(), "Unknown");
    EXPECT_EQ(Device::GetBrand(), "Linux");
    DeviceFacts::Own() = facts;
}
