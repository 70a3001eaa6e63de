/*
 * Measures the way from scene objects to a BatchPainter, with particles, plain sprites and
 * destructible ground. Each measure holds a Drawing, which opens a scene when built and closes all
 * scenes when it goes, so objects must be added while it lives. Its Draw passes the drawables, in
 * the order that DrawingOrder gives, to the painter between Begin and Finish.
 */
#include "benchmarks/Budget.h"
#include "benchmarks/HeapRequests.h"
#include "engine/graphics/BatchPainter.h"
#include "engine/graphics/DrawingOrder.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/SplineShape.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Asset.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

/// A scene of its own and the way from its objects to the graphics driver, which stays out.
struct Drawing {
    Drawing() {
        Clock::Drive(0);
        Scenes::active(&Scenes::Make("Speed"));
    }
    ~Drawing() { Scenes::CloseAll(); }

    void Draw() {
        painter.Begin(nullptr, {});
        for (Drawable* drawable : order.Now()) drawable->Draw(painter);
        painter.Finish();
    }

    DrawingOrder order;
    BatchPainter painter;
};

void AddSprites(int count) {
    for (int i = 0; i < count; ++i) {
        auto& sprite = Create<SpriteRenderer>("Sprite");
        sprite.sprite(Load<Sprite>("world/effects/puff"));
        // Rows of 50: sprite 123 lands at x = 23, y = 2. The angle differs as well, so the sprites
        // don't share one matrix.
        sprite.object().position(Vector2{static_cast<float>(i % 50), static_cast<float>(i / 50)});
        sprite.object().localAngle(static_cast<float>(i));
    }
}

double ParticlesAgainstSprites() {
    double particles = 0, sprites = 0;
    {
        // This Drawing ends with the inner block, which closes its scene. Otherwise the particles
        // would still be there when the sprites are timed.
        Drawing drawing;
        Copy(*Load<Object>("ManyParticles"));
        Frame::RunDriven(2);
        particles = Seconds([&] { drawing.Draw(); });
    }
    Drawing drawing;
    AddSprites(2000);
    sprites = Seconds([&] { drawing.Draw(); });
    return particles / sprites;
}

double HeapInSteadyFrames() {
    Drawing drawing;
    Copy(*Load<Object>("ManyParticles"));
    AddSprites(200);
    auto frame = [&] {
        Frame::RunDriven();
        drawing.Draw();
    };
    // Ten frames warm up the buffers. The result is the sum over the 60 frames that follow, not an
    // average.
    for (int i = 0; i < 10; ++i) frame();
    return static_cast<double>(HeapRequests([&] {
        for (int i = 0; i < 60; ++i) frame();
    }));
}

/// Ground with 400 points, cut somewhere and made ready to drive on and to be seen.
double GroundMilliseconds() {
    Drawing drawing;
    Object& object = CreateObject("Ground");
    object.Add<PolygonCollider>();
    auto& ground = object.Add<SplineShape>();
    // The right corner goes in first; the left one, also put at 0, then pushes it to 1. The 400
    // surface points are inserted between the two and end up at 1 to 400, with the right corner at
    // 401.
    ground.InsertPoint(0, {400, -20, 0});
    ground.InsertPoint(0, {0, -20, 0});
    for (int i = 0; i < 400; ++i) {
        auto x = static_cast<float>(i);
        // The surface is sin(x / 5), whose slope is cos(x / 5) / 5, so the tangents follow the
        // curve. They reach about a third of the way to the next point.
        Vector3 along = Vector3(1, std::cos(x / 5) / 5, 0) * 0.33f;
        ground.InsertPoint(i + 1, {x, std::sin(x / 5), 0});
        ground.leftTangent(i + 1, along * -1);
        ground.rightTangent(i + 1, along);
    }
    int cut = 0;
    return 1000 * Seconds([&] {
               // Goes through 1 to 400 and then back to 1, which leaves the two bottom corners
               // alone.
               cut = cut % 400 + 1;
               ground.position(cut, {static_cast<float>(cut), -3, 0});
               ground.RebuildCollider();
               ground.bounds();
           });
}

const Budget particles("2000 particles against 2000 plain sprites", Budget::AtMost, 1.5, "x",
                       ParticlesAgainstSprites);
const Budget heap("memory asked for in 60 drawn frames of particles and sprites", Budget::AtMost, 0, "",
                  HeapInSteadyFrames);
const Budget ground("a cut in ground of 400 points", Budget::AtMost, 2, "ms", GroundMilliseconds);

}  // namespace
