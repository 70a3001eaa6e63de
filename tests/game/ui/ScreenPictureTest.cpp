#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Camera.h"
#include "engine/objects/Asset.h"
#include "engine/ui/InputField.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/start/NameInputPopup.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/PictureTest.h"

namespace {

class ScreenPictureTest : public PictureTest {};

TEST_F(ScreenPictureTest, SettingsLookAsDesigned) {
    Copy(*Load<Object>("screens/settings"));
    ExpectPicture("settings", Draw(2));
    // A phone with a notch on the left and a bar at the lower edge, and a tiny one.
    Screen::size({2400, 1080});
    Screen::safeArea({{132, 63}, {2400, 1080}});
    ExpectPicture("settings-wide", Draw(2));
    Screen::size({640, 360});
    ExpectPicture("settings-small", Draw(2));
}

TEST_F(ScreenPictureTest, NameAndLoadingLookAsDesigned) {
    AddCamera().background({0.25f, 0.23f, 0.55f, 1});
    Create<CanvasManager>("Canvas Manager");
    Copy(*Load<Object>("popups/manager"));
    PopupsManager::Show(*Load<NameInputPopup>("popups/name")).Forget();
    Frame::RunDriven(30);
    Input::Type("RustyBolt");
    ExpectPicture("name", Draw(3));
    Copy(*Load<Object>("ui/loading"));
    auto token = LoadingManager::ShowLoading(false);
    Frame::RunDriven(45);
    ExpectPicture("loading", Draw(3));
}

TEST_F(ScreenPictureTest, EveryReadyPartIsDrawn) {
    Object& kit = Copy(*Load<Object>("screens/kit"));
    kit.Child("Field")->Get<InputField>()->Focus();
    ExpectPicture("kit", Draw(10));
}

TEST_F(ScreenPictureTest, EveryKindOfPictureAndTextIsDrawn) {
    // Some pictures are larger here than in the game, and only a large screen reads all their pixels.
    Screen::size({1920, 1080});
    Object& large = Copy(*Load<Object>("screens/gallery"));
    Draw();
    Destroy(&large);
    Screen::size({1280, 720});
    Copy(*Load<Object>("screens/gallery"));
    ExpectPicture("gallery", Draw(5));
}

}  // namespace
