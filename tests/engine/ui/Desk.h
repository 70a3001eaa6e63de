#pragma once

#include "engine/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tests/WorldTest.h"

/// For tests of the interface: a canvas on a screen of 1280 × 720 pixels, which are its units.
class Desk : public WorldTest {
protected:
    Desk() {
        Screen::size({1280, 720});
        m_canvas = &Create<Canvas>("Canvas");
    }
    ~Desk() override {
        Pointers::CancelAll();
        Pointers::multiTouch(true);
    }

    Canvas& canvas() { return *m_canvas; }

    /// A graphic with its lower left corner at a place of its parent, which is the canvas unless given.
    template <class T = Graphic>
    T& Add(const char* name, Box box, Object* parent = nullptr) {
        Object& object = CreateObject(name, parent ? parent : &m_canvas->object());
        Rectangle& rect = object.MakeRect();
        rect.anchorMin({0, 0});
        rect.anchorMax({0, 0});
        rect.pivot({0, 0});
        rect.anchoredPosition(box.min);
        rect.sizeDelta(box.Size());
        return object.Add<T>();
    }

    /// A button that writes its name into `clicks`.
    Button& AddButton(const char* name, Box box, Object* parent = nullptr) {
        auto& button = Add(name, box, parent).object().Add<Button>();
        button.click.Add(Handler<>(&button, [this, name] { clicks += name; }));
        return button;
    }

    static void Tap(Vector2 place) {
        Pointers::Down(0, place);
        Pointers::Up(0, place);
    }

    std::string clicks;

private:
    Canvas* m_canvas;
};
