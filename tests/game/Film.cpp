/*
 * Watches the pictures of a running game for flashes and for the order of its scenes. A hook at
 * the picture stage hands each frame to the Film that is alive; Take() shrinks it and compares the
 * last three, then NoteScreen() records the scene on top. There is one slot for the running Film,
 * so they must live one after another.
 */
#include "tests/game/Film.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Object.h"
#include "engine/time/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/effects/Afterimage.h"
#include "tests/PictureTest.h"

Film* Film::m_running = nullptr;

namespace {

constexpr int block = 10;

/// One pixel for each block, so that moving letters count for little.
Bitmap Shrink(const Bitmap& picture) {
    // The window of 320 by 180 becomes 32 by 18; pixels beyond the last full block are left out.
    Bitmap small(picture.width / block, picture.height / block);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x)
            for (int channel = 0; channel < 3; ++channel) {
                int sum = 0;
                for (int i = 0; i < block * block; ++i)
                    sum += picture.At(x * block + i % block, y * block + i / block)[channel];
                small.At(x, y)[channel] = static_cast<uint8_t>(sum / (block * block));
            }
    return small;
}

/// How far the middle picture lies outside of what leads from the first to the last, on average. Fades and
/// cuts give 0, moving things a little.
double Apart(const Bitmap& before, const Bitmap& picture, const Bitmap& after) {
    double sum = 0;
    for (size_t i = 0; i < picture.pixels.size(); ++i) {
        auto [low, high] = std::minmax(before.pixels[i], after.pixels[i]);
        // With 10 before and 50 after, a 70 counts 20, a 5 counts 5 and a 30 nothing.
        sum += std::max({0, picture.pixels[i] - high, low - picture.pixels[i]});
    }
    return sum / static_cast<double>(picture.pixels.size());
}

constexpr double mostApart = 3;

}  // namespace

Film::Film() {
    PictureTest::OpenWindow();
    Screen::size({320, 180});
    // Static, so that it is registered once however many Films are made. It finds the current one
    // through m_running and does nothing when there is none.
    static const FrameWork recorder(
        Stage::Picture,
        [] {
            if (m_running) m_running->Take();
        },
        1000);
    m_running = this;
    Frame::isSeen(true);
}

Film::~Film() {
    m_running = nullptr;
    Frame::isSeen(false);
    Screen::size({1280, 720});
}

void Film::Take() {
    Bitmap picture = Shrink(Renderer::ReadFrame());
    // Whether a picture stands apart is known only once the next has come. So the third picture,
    // taken at a count of 2, judges the second, which is number 1 counted from 0.
    if (m_count >= 2 && Apart(m_before, m_last, picture) > mostApart) m_flashes.push_back(m_count - 1);
    ++m_count;
    m_before = std::exchange(m_last, std::move(picture));
    NoteScreen();
}

void Film::NoteScreen() {
    for (auto* cover : FindAll<Afterimage>())
        if (cover->object().Get<CanvasGroup>()->alpha() == 1) return;
    const Scene* top = CanvasManager::topActiveScene();
    // Only a change is noted, so a scene that comes back later is listed again.
    if (top && (m_screens.empty() || m_screens.back() != top->name())) m_screens.push_back(top->name());
}
