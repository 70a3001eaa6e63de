#include "engine/device/Screen.h"
#include "engine/graphics/Bitmap.h"
#include "engine/objects/Asset.h"
#include "engine/ui/InputField.h"
#include "tests/PictureTest.h"

namespace {

class ScreenPictureTest : public PictureTest {};

TEST_F(ScreenPictureTest, SettingsLookAsDesigned) {
    Copy(*Load<Object>("screens/settings"));
    ExpectPicture("settings", Draw(2));
    Screen::size({2400, 1080});
    ExpectPicture("settings-wide", Draw(2));
}

TEST_F(ScreenPictureTest, EveryReadyPartIsDrawn) {
    Object& kit = Copy(*Load<Object>("screens/kit"));
    kit.Child("Field")->Get<InputField>()->Focus();
    ExpectPicture("kit", Draw(10));
}

TEST_F(ScreenPictureTest, EveryKindOfPictureAndTextIsDrawn) {
    Copy(*Load<Object>("screens/gallery"));
    ExpectPicture("gallery", Draw(5));
}

}  // namespace
