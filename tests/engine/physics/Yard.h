/*
 * Builds the scenes of driving tests, ground and cars, under a downward gravity of 30, and moves
 * them by hand. MakeGround and MakeCar go through Make, which puts a component on a new object.
 * Drive then sets the motors of a car's wheels and Run steps the physics, so a test can alternate
 * between the two.
 */
#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/physics/WheelJoint.h"
#include "tests/WorldTest.h"

/// Things to drive over and to drive with.
class Yard : public WorldTest {
protected:
    Yard() { Physics::gravity({0, -30}); }

    static void Run(float seconds) {
        // Half a step of margin absorbs the rounding of the summed time: one second gives 50
        // steps, the last at 0.98, and not a 51st.
        for (float time = 0; time < seconds - 0.01f; time += 0.02f) Physics::Step(0.02f);
    }

    template <class T>
    static T& Make(std::string_view name, Vector2 position, Object* parent = nullptr) {
        Object& object = CreateObject(name, parent);
        object.localPosition(position);
        return object.Add<T>();
    }

    /// Earth whose upper side follows these points from left to right.
    static PolygonCollider& MakeGround(std::vector<Vector2> surface) {
        // Both ends are read before the lower corners are pushed, as back() would then be one of
        // those. The surface needs at least one point and has to stay above -30.
        float left = surface.front().x, right = surface.back().x;
        surface.push_back({right, -30});
        surface.push_back({left, -30});
        auto& ground = Make<PolygonCollider>("Ground", {0, 0});
        ground.points(std::move(surface));
        ground.friction(1);
        return ground;
    }

    struct Car {
        Body& body;
        std::array<WheelJoint*, 2> wheels;

        Object& object() const { return body.object(); }
        void Drive(float direction) const {
            for (WheelJoint* wheel : wheels) {
                // Zero turns the motors off; -1 asks for speed -1200 with a torque of 1200.
                wheel->motor(direction != 0);
                wheel->speed(1200 * direction);
                wheel->torque(1200 * std::abs(direction));
            }
        }
    };

    /// A hull with a low bumper on two wheels.
    static Car MakeCar(Vector2 position) {
        auto& body = Make<Body>("Car", position);
        body.mass(75);
        body.angularDrag(3);
        body.centerOfMass({0, -1.2f});
        auto& hull = body.object().Add<PolygonCollider>();
        hull.points({{-3.05f, -0.9f}, {3.05f, -0.9f}, {2.8f, 0.3f}, {1, 1.2f}, {-1.6f, 1.2f}, {-2.8f, 0.3f}});
        hull.friction(0.2f);
        auto makeWheel = [&](float x) {
            auto& wheel = Make<Body>("Wheel", {x, -0.85f}, &body.object());
            wheel.mass(12);
            auto& tyre = wheel.object().Add<CircleCollider>();
            tyre.radius(1);
            tyre.friction(1.2f);
            auto& joint = wheel.object().Add<WheelJoint>();
            joint.connected(&body);
            joint.travel(0.5f);
            joint.rollingResistance(700);
            return &joint;
        };
        return {body, {makeWheel(-1.9f), makeWheel(1.9f)}};
    }
};
