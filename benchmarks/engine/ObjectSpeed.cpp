/*
 * Measures the object system: what idle components add to a frame, how copying a tree compares
 * with parsing it, and what running routines ask of the heap. Each measure opens a scene through
 * Begin and closes it before it returns.
 */
#include <nlohmann/json.hpp>

#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/objects/TreeReader.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/time/Routine.h"

namespace {

class Idler : public Component {};
const Known<Idler> idler("Idler");

/// Handles everything that comes with time, and waits in a routine as well.
class Runner : public Component {
public:
    // Starts a routine without end. In each turn it waits for a frame and then for a new Task, so
    // coroutines are created all the time; SteadyFrames counts what that asks of the heap.
    void OnEnable() override { Run(); }
    void OnFixedStep() override { ++m_steps; }
    void OnFrame() override { ++m_frames; }
    void OnLateFrame() override { object().localAngle(static_cast<float>(m_frames % 360)); }

private:
    Routine Run() {
        for (;;) {
            co_await NextFrame();
            co_await Sum();
        }
    }
    Task<int> Sum() { co_return m_steps + m_frames; }

    int m_steps = 0;
    int m_frames = 0;
};
const Known<Runner> runner("Runner");

void Begin() {
    Clock::Drive(0);
    Scenes::active(&Scenes::Make("Speed"));
}

// Times the same scene before and after 1000 objects with 10 Idlers each are added. One Runner is
// there both times, so even the empty frame has something to call. Each timing follows an untimed
// batch of frames that takes the first-time costs.
double IdleComponents() {
    auto frames = [] { Frame::RunDriven(1000); };
    Begin();
    Create<Runner>("Runner");
    frames();
    double empty = Seconds(frames);
    for (int i = 0; i < 1000; ++i) {
        Object& object = CreateObject("Idler");
        for (int j = 0; j < 10; ++j) object.Add<Idler>();
    }
    frames();
    double full = Seconds(frames);
    Scenes::CloseAll();
    return full / empty;
}

/// All of a car in one file, as if it did not start from other templates.
std::string WrittenOut(const Object& car) {
    Json json;
    Writer writer(Writer::Manner::Content);
    writer.root = &car;
    TreeReader::Write(car, json, writer);
    return json.dump(1);
}

double CopyAgainstReading() {
    Begin();
    Ref<Object> car = Load<Object>("cars/scorpion");
    std::string text = WrittenOut(*car);
    // Both sides include taking the tree down again: delete does it here, the unique_ptr below.
    // The reading side also parses the text in each run.
    double copying = Seconds([&] { delete TreeReader::CopyTree(*car, nullptr); });
    double reading = Seconds([&] {
        std::unique_ptr<Object> root(TreeReader::NewObject());
        TreeReader("car").ReadTemplate(*root, Json::parse(text));
    });

    Scenes::CloseAll();
    return copying / reading;
}

double SteadyFrames() {
    Begin();
    for (int i = 0; i < 100; ++i) Create<Runner>("Runner");
    // A hundred frames beforehand, so that the count starts when the routines are already going
    // round.
    Frame::RunDriven(100);
    auto requests = HeapRequests([] { Frame::RunDriven(100); });
    Scenes::CloseAll();
    return static_cast<double>(requests) / 100;
}

const Budget idle("a frame with 10 000 components that handle nothing against an empty one", Budget::AtMost,
                  1.1, "x", IdleComponents);
const Budget copy("copying a car against reading it from its file", Budget::AtMost, 0.1, "x",
                  CopyAgainstReading);
const Budget steady("heap requests in a steady frame with 100 routines and tasks", Budget::AtMost, 0, "",
                    SteadyFrames);

}  // namespace
