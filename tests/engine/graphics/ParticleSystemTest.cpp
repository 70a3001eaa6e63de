/*
 * Runs particle systems frame by frame, with fields given as JSON, and checks how many particles
 * there are, where they fly and who hears of their end. The numbers count on about 60 frames a
 * second.
 */
#include "engine/graphics/ParticleSystem.h"

#include <nlohmann/json.hpp>

#include "engine/objects/Known.h"
#include "tests/WorldTest.h"

namespace {

class ParticleListener : public Component, public ParticlesEnd {
public:
    void OnParticlesStopped() override {
        ++heard;
        if (switchesOff) object().active(false);
    }
    int heard = 0;
    bool switchesOff = false;
};
const Known<ParticleListener> known("ParticleListener");

class ParticleSystemTest : public WorldTest {
protected:
    static ParticleSystem& Add(const char* fields) {
        Object& parent = CreateObject("Effect");
        Object& object = CreateObject("Particles", &parent);
        // Off while its fields are read and its references resolved, so that the system starts
        // with its real values and not with the defaults.
        object.active(false);
        auto& particles = object.Add<ParticleSystem>();
        Reader reader(Reader::Manner::Strict, "fields");
        reader.ReadFields(&particles, particles.ownClass().description, Json::parse(fields));
        reader.FinishReferences();
        object.active(true);
        return particles;
    }
};

}  // namespace

TEST_F(ParticleSystemTest, TellsItsObjectAndTheParentOnceWhenTheLastOneHasGone) {
    auto& particles = Add(R"({ "bursts": [{ "min": 5, "max": 5 }], "duration": 0.1, "life": 0.5 })");
    auto& own = particles.object().Add<ParticleListener>();
    auto& above = particles.object().parent()->Add<ParticleListener>();
    Frame::RunDriven(2);
    EXPECT_EQ(particles.count(), 5);
    // Past the duration of 0.1 seconds but within the life of 0.5: nothing new comes, yet nobody
    // may be told before the last particle has gone.
    Frame::RunDriven(25);
    EXPECT_TRUE(particles.isAlive());
    EXPECT_EQ(own.heard + above.heard, 0);
    Frame::RunDriven(60);
    EXPECT_EQ(particles.count(), 0);
    EXPECT_EQ(own.heard, 1);
    EXPECT_EQ(above.heard, 1);

    // A pooled effect is switched off by whoever hears it, and starts again when it is taken out.
    above.switchesOff = true;
    particles.Play();
    Frame::RunDriven(60);
    EXPECT_FALSE(particles.object().isActiveInTree());
    particles.object().parent()->active(true);
    Frame::RunDriven(2);
    EXPECT_EQ(particles.count(), 5);
    EXPECT_EQ(above.heard, 2);
}

TEST_F(ParticleSystemTest, EmitsByTimeAndDistance) {
    // Neither the long life nor the high limit may take part, so the count shows the emission
    // alone.
    auto& particles = Add(R"({ "rate": 30, "distanceRate": 2, "loops": true, "life": 100, "most": 1000 })");
    Frame::RunDriven(61);
    EXPECT_NEAR(particles.count(), 30, 1);

    particles.rateMultiplier(0);
    // With the rate at zero only the way counts: 10 units at 2 each add 20 to the 30.
    particles.object().position(Vector2{10, 0});
    Frame::RunDriven();
    EXPECT_NEAR(particles.count(), 50, 1);

    particles.emission(false);
    // The same way back would add 20 more if emission by distance were still on.
    particles.object().position(Vector2{0, 0});
    Frame::RunDriven();
    EXPECT_NEAR(particles.count(), 50, 1);
    EXPECT_TRUE(particles.isPlaying());
}

TEST_F(ParticleSystemTest, FliesWithGravityAndDrag) {
    auto& particles = Add(R"({ "bursts": [{ "min": 1, "max": 1 }], "life": 10, "shape": "Cone", "spread": 0,
                               "speed": 10, "gravity": [3, 0], "drag": 2 })");
    Frame::RunDriven(61);
    // The same in small steps.
    Vector2 place, velocity = {0, 10};
    for (int i = 0; i < 60000; ++i) {
        place += velocity * (1 / 60000.0f);
        velocity += (Vector2{3, 0} - velocity * 2) * (1 / 60000.0f);
    }
    // With a single particle, the middle of the bounds is its place.
    EXPECT_LT(Distance(particles.bounds().Center(), place), 0.01f);
}
