/*
 * Compares the engine's whole physics step with the bare Box2D step on the same world. MakeFight
 * builds a scene full of contacts, with a Feeler on each object so that events have a receiver.
 * StepRatio then takes both steps in turn, 20 000 times, and divides the summed times.
 */
#include <chrono>

#include "benchmarks/Budget.h"
#include "engine/objects/Known.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/physics/WheelJoint.h"
#include "engine/physics/World.h"
#include "engine/scenes/Scenes.h"

namespace {

/// Hears of everything that touches its object.
class Feeler : public Component {
public:
    int touches = 0;
    void OnContactBegin(const Contact&) override { ++touches; }
    void OnContactStay(const Contact&) override { ++touches; }
    void OnTriggerEnter(const Contact&) override { ++touches; }
};
const Known<Feeler> known("Feeler");

// The position is local: with a parent it counts from the parent, so a wheel at {-1.9, -0.85} sits
// to the lower left of its hull's centre.
template <class T>
T& Make(Vector2 position, std::string_view layer, Object* parent = nullptr) {
    Object& object = CreateObject("Thing", parent);
    object.layer(Layers::Named(layer));
    object.localPosition(position);
    object.Add<Feeler>();
    return object.Add<T>();
}

void MakeCar(float x, const std::string& side) {
    auto& hull = Make<PolygonCollider>({x, 4}, side + "Body");
    hull.points({{-3.05f, -0.9f}, {3.05f, -0.9f}, {2.8f, 0.3f}, {1, 1.2f}, {-1.6f, 1.2f}, {-2.8f, 0.3f}});
    auto& body = hull.object().Add<Body>();
    body.mass(75);
    Make<BoxCollider>({0, 1.5f}, side + "Weapon", &hull.object()).isTrigger(true);
    for (float place : {-1.9f, 1.9f}) {
        auto& wheel = Make<CircleCollider>({place, -0.85f}, side + "Wheel", &hull.object());
        wheel.radius(1);
        wheel.object().Add<Body>().mass(12);
        auto& joint = wheel.object().Add<WheelJoint>();
        joint.connected(&body);
        joint.motor(true);
        // The car on the left gets 300 and the one on the right -300, so the wheels of the two
        // turn in opposite directions.
        joint.speed(x < 0 ? 300 : -300);
        joint.torque(500);
    }
}

/// Two cars that push each other on hilly ground, thirty shots in the air and a few props.
std::vector<Body*> MakeFight() {
    Scenes::active(&Scenes::Make("Fight"));
    Physics::gravity({0, -30});
    auto& ground = Make<PolygonCollider>({0, 0}, "ArenaSurface");
    std::vector<Vector2> points;
    // Gives 401 points from -50 to 50. A step of 0.25 is exact in binary, so the loop really
    // reaches 50. The two points after it close the shape far below the surface.
    for (float x = -50; x <= 50; x += 0.25f) points.push_back({x, std::sin(x * 0.2f)});
    points.push_back({50, -30});
    points.push_back({-50, -30});
    ground.points(points);
    MakeCar(-10, "Player1");
    MakeCar(10, "Player2");
    for (int i = 0; i < 6; ++i)
        Make<BoxCollider>({20 + 2 * static_cast<float>(i), 4}, "Props").object().Add<Body>().mass(5);
    std::vector<Body*> shots;
    for (int i = 0; i < 30; ++i) {
        // The shots start at x from -15 to 14 and at heights from 8 to 12, above the cars.
        auto& shot = Make<CircleCollider>({static_cast<float>(i) - 15, 8 + static_cast<float>(i % 5)},
                                          i % 2 ? "Player1Projectile" : "Player2Projectile");
        shot.radius(0.2f);
        shot.isTrigger(true);
        auto& body = shot.object().Add<Body>();
        // Without gravity the shots keep their height and stay in the air for the whole measure.
        body.gravityScale(0);
        body.velocity({i % 2 ? 50.0f : -50.0f, 0});
        shots.push_back(&body);
    }
    return shots;
}

double StepRatio() {
    using Clock = std::chrono::steady_clock;
    std::vector<Body*> shots = MakeFight();
    World& world = World::Shared();
    Clock::duration whole{}, bare{};
    for (int i = 0; i < 20000; ++i) {
        // Sends shots back before they leave the ground's width: at x = 41 the speed becomes -50,
        // at -41 it becomes 50. This happens before the clock is read.
        for (Body* shot : shots)
            if (std::abs(shot->position().x) > 40)
                shot->velocity({std::copysign(50.0f, -shot->position().x), 0});
        const auto start = Clock::now();
        world.StandExact();
        world.BeginFixedStep();
        Physics::Step(0.02f);
        world.EndFixedStep();
        world.StandBetween(0.5f);
        const auto middle = Clock::now();
        // Moves the same world on once more, right after the full step, so that both timings meet
        // nearly the same contacts. Each turn therefore advances the world by 0.04 s.
        world.box().Step(0.02f, 8, 3);
        bare += Clock::now() - middle;
        whole += middle - start;
    }
    Scenes::CloseAll();
    return std::chrono::duration<double>(whole) / bare;
}

const Budget step("a physics step with touches and places against the bare step", Budget::AtMost, 1.4, "x",
                  StepRatio);

}  // namespace
