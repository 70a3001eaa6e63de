/*
 * Reads curves from JSON in the strict manner and checks their values, the named shapes and that
 * writing gives the same text again.
 */
#include "engine/animation/Curve.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/objects/ValueType.h"

namespace {

Curve Read(const char* text) {
    Curve curve;
    Reader reader(Reader::Manner::Strict, "test");
    TypeOf<Curve>().Read(&curve, Json::parse(text), reader);
    return curve;
}

}  // namespace

TEST(Curve, GoesThroughItsKeysAndHoldsItsEnds) {
    // Two keys at time 2 make a jump: the curve climbs towards 6, is at 4 by 1.5, and takes the
    // later key's 0 at 2. "step" belongs to the stretch that ends at its key, so 0 holds until 3.
    Curve curve = Read(R"([[1, 2], [2, 6], [2, 0], [3, 1, "step"], [5, 9, 0, 0]])");
    for (auto [time, value] : {std::pair{-1.0f, 2.0f},
                               {1.5f, 4.0f},
                               {2.0f, 0.0f},
                               {2.99f, 0.0f},
                               {3.0f, 1.0f},
                               {4.0f, 5.0f},
                               {5.0f, 9.0f},
                               {99.0f, 9.0f}})
        EXPECT_FLOAT_EQ(curve.At(time), value) << time;
}

TEST(Curve, ShapesStartAndEndInPlace) {
    for (const char* name :
         {"linear", "smooth", "easeIn", "easeOut", "overshoot", "anticipate", "bounce", "elastic"}) {
        Curve curve = Read(("\"" + std::string(name) + "\"").c_str());
        // Looks just inside the ends, where a shape that doesn't join its keys would show a jump.
        EXPECT_NEAR(curve.At(0.0001f), 0, 0.01) << name;
        EXPECT_NEAR(curve.At(0.9999f), 1, 0.01) << name;
    }
    float highest = 0;
    for (float t = 0; t < 1; t += 0.01f) highest = std::max(highest, Read("\"overshoot\"").At(t));
    // The overshoot goes a tenth beyond its goal.
    EXPECT_NEAR(highest, 1.1f, 0.005f);
}

TEST(Curve, IsWrittenAsItWasRead) {
    for (const char* text : {"\"smooth\"", "[[0.0,1.0],[0.5,2.0,\"bounce\"],[1.0,3.0,0.0,-4.0]]"}) {
        Curve curve = Read(text);
        Json json;
        Writer writer(Writer::Manner::Content);
        TypeOf<Curve>().Write(&curve, json, writer);
        // Compares the exact text, so numbers have to be spelt as they are written out, 0.0 and
        // not 0.
        EXPECT_EQ(json.dump(), text);
    }
    // A misspelt shape and a key without a value are both refused.
    EXPECT_THROW(Read("\"smoth\""), ContentError);
    EXPECT_THROW(Read("[[0]]"), ContentError);
}
