/*
 * Measures what the interface costs, on a menu of 500 graphics drawn into a painter that only
 * gathers points. Three of the budgets divide two timings of the same menu, so the speed of the
 * machine largely cancels out; the fourth counts heap requests. Each measure builds its own Menu,
 * whose destructor closes all scenes, so pointers to its graphics are good only while it lives.
 */
#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "engine/graphics/Painter.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

namespace {

/// What a painter does with triangles, but for the graphics driver.
struct Gatherer final : Painter {
    // Each corner still goes through the matrix, so that this work is part of the timing.
    void Draw(std::span<const Corner> corners, std::span<const uint16_t>, const Paint&,
              const Matrix& place) override {
        for (const Corner& corner : corners) places.push_back(place.Point(corner.place));
    }
    void Clip(const Box*, const Matrix&) override {}
    void Fade(float) override {}
    const Camera* camera() const override { return nullptr; }
    std::vector<Vector2> places;
};

/// A menu with 500 graphics, every fourth a text.
struct Menu {
    Menu() {
        if (!Scenes::active()) Scenes::active(&Scenes::Make("Speed"));
        canvas = &Create<Canvas>("Menu");
        for (int i = 0; i < 500; ++i) {
            Object& object = CreateObject("Graphic", &canvas->object());
            object.MakeRect().sizeDelta({200, 60});
            // Graphics 0, 4, 8 and so on are labels, 125 in all. SameText and SteadyRequests rely
            // on this rule when they cast without a check.
            if (i % 4 == 0) {
                auto& label = object.Add<Label>();
                label.outline(3);
                label.text("Number " + std::to_string(i));
                graphics.push_back(&label);
            } else {
                auto& image = object.Add<Image>();
                image.sprite(Load<Sprite>("interface/button"));
                graphics.push_back(&image);
            }
        }
        // What only a first drawing costs is paid here, before a measure begins.
        Draw();
    }
    ~Menu() { Scenes::CloseAll(); }

    void Draw() {
        // Clearing keeps the vector's capacity, so once it has grown, a menu of the same size
        // needs no new memory here.
        painter.places.clear();
        Layout::Update();
        canvas->Draw(painter);
    }

    Canvas* canvas;
    std::vector<Graphic*> graphics;
    Gatherer painter;
};

double StillMenu() {
    Menu menu;
    double still = Seconds([&] { menu.Draw(); });
    bool isOther = false;
    double changed = Seconds([&] {
        // Switching between two values gives each graphic a real change in each run; setting the
        // same value again might cost nothing.
        isOther = !isOther;
        for (Graphic* graphic : menu.graphics) {
            if (auto* label = dynamic_cast<Label*>(graphic))
                label->text(isOther ? "Other 123" : "Number 12");
            else
                graphic->color(Color{}.WithAlpha(isOther ? 0.5f : 1));
        }
        menu.Draw();
    });
    return still / changed;
}
const Budget still("a still menu of 500 graphics against the same all changed", Budget::AtMost, 0.1, "x",
                   StillMenu);

double SwitchedClips() {
    Menu menu;
    std::vector<ClipRect*> clips;
    for (int i = 0; i < 40; ++i)
        clips.push_back(&menu.graphics[static_cast<size_t>(i)]->object().Add<ClipRect>());
    menu.Draw();
    // The 40 clips are in place here too and only the switching is missing, so the ratio shows
    // what the switching adds.
    double without = Seconds([&] { menu.Draw(); });
    double with = Seconds([&] {
        for (ClipRect* clip : clips) clip->enabled(!clip->enabled());
        menu.Draw();
    });
    return with / without;
}
const Budget clips("40 clipping rectangles switched in each frame against none", Budget::AtMost, 1.1, "x",
                   SwitchedClips);

double SameText() {
    Menu menu;
    auto* label = static_cast<Label*>(menu.graphics[0]);
    int number = 0;
    double fresh = Seconds([&] {
        for (int i = 0; i < 100; ++i) {
            // The number goes on rising from run to run, so no text comes twice. Asking for the
            // mesh each time puts the cost of building it into the timing.
            label->text("Number " + std::to_string(++number));
            label->mesh();
        }
    });
    std::string own = label->text();
    double same = Seconds([&] {
        for (int i = 0; i < 100; ++i) {
            label->text(own);
            label->mesh();
        }
    });
    return same / fresh;
}
const Budget text("a label given its own text against a new one", Budget::AtMost, 0.02, "x", SameText);

/// Texts count, buttons are held, everything else stands still.
double SteadyRequests() {
    Menu menu;
    Clock::Drive(0);
    for (size_t i = 480; i < 500; ++i) menu.graphics[i]->object().Add<Button>();
    int number = 100;
    auto frame = [&] {
        char text[] = "000";
        // Fills in the last three digits from the right: 207 puts 7, then 0, then 2. The number
        // starts at 101 and ends at 300 after both loops, so three digits are enough.
        for (int i = 0, rest = ++number; i < 3; ++i, rest /= 10) text[2 - i] += static_cast<char>(rest % 10);
        // Steps of four hit labels only: ten of them, at 0 to 36. The buttons sit on graphics 480
        // to 499, so the two groups don't overlap.
        for (int i = 0; i < 40; i += 4)
            static_cast<Label*>(menu.graphics[static_cast<size_t>(i)])->text(text);
        Pointers::Move(0, {600 + static_cast<float>(number % 50), 360});
        Frame::RunDriven();
        menu.Draw();
    };
    Pointers::Down(0, {600, 360});
    // The first 100 frames let buffers and caches grow. Only the next 100 are counted, with the
    // pointer still down, and the result is their average.
    for (int i = 0; i < 100; ++i) frame();
    double requests = static_cast<double>(HeapRequests([&] {
                          for (int i = 0; i < 100; ++i) frame();
                      })) /
                      100;
    Pointers::Up(0, {600, 360});
    return requests;
}
const Budget requests("requests to the heap in a steady frame of the interface", Budget::AtMost, 0, "",
                      SteadyRequests);

}  // namespace
