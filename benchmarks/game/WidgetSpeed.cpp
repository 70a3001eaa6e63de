#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "benchmarks/game/Game.h"
#include "engine/device/Window.h"
#include "engine/graphics/Renderer.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

/// Five live tiles, tabs, a shadowed label and all other widgets, drawn. The number of most frames.
double SteadyRequests() {
    Window window(Window::Kind::OffScreen, {1280, 720});
    Renderer::Start();
    Clock::Drive(0);
    Frame::isSeen(true);
    Scenes::Load("Widgets");
    Frame::RunDriven(60);
    std::vector<size_t> requests(60);
    for (size_t& count : requests) count = HeapRequests([] { Frame::RunDriven(); });
    Scenes::CloseAll();
    Renderer::Stop();
    return static_cast<double>(Median(requests));
}
const Budget requests(
    "requests to the heap in a steady frame with five live tiles, tabs and a shadowed label", Budget::AtMost,
    0, "", SteadyRequests);

}  // namespace
