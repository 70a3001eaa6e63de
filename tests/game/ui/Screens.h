#pragma once

#include "engine/device/Screen.h"
#include "engine/objects/Asset.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

/// Touches an object with a finger, wherever it stands on the screen.
inline void Tap(std::string_view path) {
    Object* object = FindObject(path);
    ASSERT_TRUE(object) << path;
    Vector2 corners[4];
    object->rect()->Corners(corners);
    Vector2 place = object->GetAbove<Canvas>()->ToScreen((corners[0] + corners[2]) / 2);
    Pointers::Down(0, place);
    Pointers::Up(0, place);
}

/// For tests of screens and popups: their managers stand, and one empty screen is open.
class Screens : public WorldTest {
protected:
    Screens() {
        Screen::size({1280, 720});
        EventManager::AddListener(this, &Screens::OnAllClosed);
    }
    ~Screens() override {
        EventManager::RemoveListener(this, &Screens::OnAllClosed);
        Pointers::CancelAll();
    }

    /// Long enough for every popup to open or to close.
    static void Settle() { Frame::RunDriven(30); }

    static Canvas& MakeScreen(std::string_view name, int order = 0) {
        Object& object = Copy(*Load<Object>("screens/empty"));
        object.name(name);
        object.Get<Canvas>()->sortingOrder(order);
        Frame::RunDriven();
        return *object.Get<Canvas>();
    }

    CanvasManager& canvases = Create<CanvasManager>("Canvas Manager");
    Object& popups = Copy(*Load<Object>("popups/manager"));
    Canvas& menu = MakeScreen("Menu");
    int timesAllClosed = 0;

private:
    void OnAllClosed(const AllPopupsClosed&) { ++timesAllClosed; }
};
