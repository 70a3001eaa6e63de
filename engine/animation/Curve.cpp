/*
 * Evaluates curves and turns them into JSON and back. ReadCurves splits keys with values of
 * several floats into one curve per part, while CurveType uses it for a single float and also
 * accepts a bare shape name. The constructor sorts keys by time, and the binary search in At
 * relies on that. A shape belongs to the key at the end of its span, so At ignores the shape of
 * the first key.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "engine/animation/CurveReader.h"

namespace {

struct ShapeName {
    std::string_view name;
    Curve::Shape shape;
};
// Slopes has no name here, because such keys are recognised by their four entries.
constexpr std::array shapeNames = {
    ShapeName{"linear", Curve::Shape::Linear},         ShapeName{"step", Curve::Shape::Step},
    ShapeName{"smooth", Curve::Shape::Smooth},         ShapeName{"easeIn", Curve::Shape::EaseIn},
    ShapeName{"easeOut", Curve::Shape::EaseOut},       ShapeName{"overshoot", Curve::Shape::Overshoot},
    ShapeName{"anticipate", Curve::Shape::Anticipate}, ShapeName{"bounce", Curve::Shape::Bounce},
    ShapeName{"elastic", Curve::Shape::Elastic},
};

Curve::Shape ShapeFrom(const Json& json, Reader& reader) {
    auto name = json.get<std::string>();
    std::vector<std::string> known;
    for (auto& one : shapeNames) {
        if (one.name == name) return one.shape;
        // The names passed on the way serve the suggestion in the error, which ends the read.
        known.emplace_back(one.name);
    }
    reader.Fail("there is no curve \"" + name + "\"; is \"" + NearestName(name, known) + "\" meant?");
}

std::string_view NameOf(Curve::Shape shape) {
    for (auto& one : shapeNames)
        if (one.shape == shape) return one.name;
    return {};
}

float Bounce(float t) {
    // The strength is the width squared, so the arcs meet at height 1. For t = 0.5 the middle is
    // 1.5 / 2.75, and the result is about 0.0156 + 0.75 = 0.766.
    constexpr float strength = 7.5625f, width = 2.75f;
    if (t < 1 / width) return strength * t * t;
    // Each further bounce is a parabola around its own middle, ever lower.
    float middle = t < 2 / width ? 1.5f : t < 2.5f / width ? 2.25f : 2.625f;
    float height = t < 2 / width ? 0.75f : t < 2.5f / width ? 0.9375f : 0.984375f;
    t -= middle / width;
    return strength * t * t + height;
}

/// How far the way is done when a part of its time has passed.
float Progress(Curve::Shape shape, float t) {
    constexpr float pull = 1.70158f;  // makes a tenth too far
    float rest = 1 - t;
    switch (shape) {
        case Curve::Shape::Step:
            // At never asks for t = 1, since a key's own time already belongs to the next span;
            // until then the old value holds.
            return t < 1 ? 0 : 1;
        case Curve::Shape::Smooth:
            return t * t * (3 - 2 * t);
        case Curve::Shape::EaseIn:
            return t * t * t;
        case Curve::Shape::EaseOut:
            return 1 - rest * rest * rest;
        case Curve::Shape::Overshoot:
            // At t = 0.5 this gives about 1.088, already past the goal, and it returns to exactly
            // 1 when rest is 0.
            return 1 - rest * rest * ((pull + 1) * rest - pull);
        case Curve::Shape::Anticipate:
            return t * t * ((pull + 1) * t - pull);
        case Curve::Shape::Bounce:
            return Bounce(t);
        case Curve::Shape::Elastic:
            // The swing would end near 1.0005 instead of 1, so the ends are fixed by hand.
            return t <= 0 ? 0 : t >= 1 ? 1 : std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
        default:
            return t;
    }
}

class CurveType : public ValueTypes::Plain<Curve> {
public:
    std::string name() const override { return "curve"; }

    void Read(void* value, const Json& json, Reader& reader) const override {
        *static_cast<Curve*>(value) = json.is_string() ? Curve(ShapeFrom(json, reader))
                                                       : ReadCurves(json, TypeOf<float>(), 1, reader)[0];
    }

    // A curve that equals a bare shape is written as its name, so [[0, 0], [1, 1, "smooth"]]
    // becomes "smooth". Others become keys with two entries for linear, three for a named shape
    // and four for slopes, the forms that ReadCurves takes.
    void Write(const void* value, Json& json, Writer& writer) const override {
        auto& curve = *static_cast<const Curve*>(value);
        for (auto& one : shapeNames)
            if (curve == Curve(one.shape)) {
                json = one.name;
                return;
            }
        json = Json::array();
        for (auto& key : curve.keys()) {
            Json one = Json::array();
            for (const float* part : {&key.time, &key.value})
                ValueTypes::AppendTo(one, TypeOf<float>(), part, writer);
            if (key.shape == Curve::Shape::Slopes)
                for (const float* part : {&key.slopeBefore, &key.slopeAfter})
                    ValueTypes::AppendTo(one, TypeOf<float>(), part, writer);
            else if (key.shape != Curve::Shape::Linear)
                one.push_back(NameOf(key.shape));
            json.push_back(std::move(one));
        }
    }
};

}  // namespace

template <>
const ValueType& TypeOf<Curve>() {
    static const CurveType type;
    return type;
}

Curve::Curve(const std::vector<Key>& keys) {
    // Two keys at one time make a jump and keep their order.
    for (auto& key : keys) {
        // Searching for the first later key puts equal times behind each other in the order given.
        auto after = std::upper_bound(m_keys.begin(), m_keys.end(), key.time,
                                      [](float time, const Key& other) { return time < other.time; });
        m_keys.insert(after, key);
    }
}

float Curve::At(float time) const {
    if (m_keys.empty()) return 0;
    // With keys (0, 0), (1, 5) and (1, 9) the value nears 5 just before 1 and is 9 at 1, because
    // the search passes both keys at that time.
    auto next = std::upper_bound(m_keys.begin(), m_keys.end(), time,
                                 [](float at, const Key& key) { return at < key.time; });
    if (next == m_keys.begin()) return m_keys.front().value;
    if (next == m_keys.end()) return m_keys.back().value;
    const Key& from = next[-1];
    // Never zero: the next key lies after the time asked for, and this one at or before it.
    float length = next->time - from.time;
    float t = (time - from.time) / length;
    if (next->shape != Shape::Slopes) return Lerp(from.value, next->value, Progress(next->shape, t));
    float rest = 1 - t;
    // This is a cubic Hermite curve. Slopes are per unit of time, so the length scales them to t.
    // With both values 0, length 2, slopeAfter 1 and slopeBefore 0, the middle is 0.25 * (0.5 * 2
    // * 1) = 0.25.
    return rest * rest * ((1 + 2 * t) * from.value + t * length * from.slopeAfter) +
           t * t * ((3 - 2 * t) * next->value - rest * length * next->slopeBefore);
}

// There may be at most four parts, the room that each value has below.
std::vector<Curve> ReadCurves(const Json& json, const ValueType& type, size_t parts, Reader& reader) {
    if (!json.is_array() || json.empty())
        reader.Fail("expected keys such as [[0, 0], [0.25, 1, \"smooth\"]]");
    std::vector<std::vector<Curve::Key>> keys(parts);
    for (size_t i = 0; i < json.size(); ++i) {
        Reader::Step step(reader, "[" + std::to_string(i) + "]");
        const Json& key = json[i];
        // Whatever is no array gets size 0 and fails the check before its entries are touched.
        size_t size = key.is_array() ? key.size() : 0;
        bool hasShape = size == 3 && key[2].is_string();
        if (size < 2 || !key[0].is_number() || (size == 3 && !hasShape) || size > 4)
            reader.Fail("expected a key such as [0.25, 1], [0.25, 1, \"smooth\"] or [0.25, 1, 0, 4]");
        // Value and both slopes, each with all its parts.
        std::array<std::array<float, 4>, 3> values = {};
        // With a shape name only the value is read; four entries fill value, slopeBefore and
        // slopeAfter in turn.
        for (size_t j = 1; j < (hasShape ? 2 : size); ++j) type.Read(values[j - 1].data(), key[j], reader);
        Curve::Shape shape = hasShape    ? ShapeFrom(key[2], reader)
                             : size == 4 ? Curve::Shape::Slopes
                                         : Curve::Shape::Linear;
        // A Vector3 of 1, 2, 3 at time 0.5 gives the keys (0.5, 1), (0.5, 2) and (0.5, 3) to three
        // curves, which share shape and time.
        for (size_t part = 0; part < parts; ++part)
            keys[part].push_back(
                {key[0].get<float>(), values[0][part], shape, values[1][part], values[2][part]});
    }
    std::vector<Curve> curves;
    for (auto& own : keys) curves.emplace_back(own);
    return curves;
}
