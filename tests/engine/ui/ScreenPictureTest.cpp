/*
 * Draws the settings screen at the usual size and a wide one, and checks each against the picture
 * of its name.
 */
#include "engine/device/Screen.h"
#include "engine/graphics/Bitmap.h"
#include "engine/objects/Asset.h"
#include "tests/PictureTest.h"

namespace {

class ScreenPictureTest : public PictureTest {};

TEST_F(ScreenPictureTest, SettingsLookAsDrawn) {
    Copy(*Load<Object>("screens/settings"));
    ExpectPicture("settings", Draw(2));
    Screen::size({2400, 1080});
    ExpectPicture("settings-wide", Draw(2));
}

}  // namespace
