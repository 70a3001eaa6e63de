#pragma once

#include "engine/device/Screen.h"
#include "engine/objects/Asset.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

/// Touches the place of an object, whatever lies over it.
inline void Tap(std::string_view path) {
    ASSERT_TRUE(FindObject(path)) << path;
    Vector2 place = Reach::For(path).place;
    Pointers::Down(0, place);
    Pointers::Up(0, place);
}

/// For tests of popups and widgets without the game around them: their managers stand, and one empty screen
/// is open.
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
