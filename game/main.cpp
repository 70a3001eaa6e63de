#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/scenes/Scenes.h"
#include "game/configuration/ApplicationSettings.h"

static const Option scene("--scene", "NAME", "opens this scene");

int main(int argc, char** argv) {
    Application application(argc, argv);
    ApplicationSettings::ReadOptions();
    if (scene.isGiven()) Scenes::Load(scene.text());
    return application.Run();
}
