#pragma once

#include "engine/scenes/Scenes.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/scrolling/ScrollController.h"
#include "tests/game/ScreenTest.h"

/// For tests on the scene that has every widget, over the main menu.
class WidgetScene : public ScreenTest {
protected:
    WidgetScene() {
        Start();
        Open("Widgets");
    }

    static Object& At(const std::string& path) { return *FindObject("Widgets")->Child(path); }
    template <class T>
    static T& At(const std::string& path) {
        return *At(path).Get<T>();
    }
    /// In pixels.
    static Box Seen(const std::string& path) { return ScrollController::GetWorldRect(*At(path).rect()); }
};
