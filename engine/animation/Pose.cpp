/*
 * Finds the fields that clips name and writes their values over time, remembering what the fields
 * held before. Bind turns each track into an index into m_driven; clips of one pose that drive the
 * same field share its entry, and with it the saved value and the start of a blend. Show takes
 * hold of fields, writes them and returns the held ones that the clip doesn't drive. Setters may
 * call back into the pose, so m_showing numbers each Show and GiveBack to reveal that another has
 * come between.
 */
#include "engine/animation/Pose.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/animation/CurveReader.h"
#include "engine/base/Log.h"
#include "engine/objects/Object.h"
#include "engine/objects/ValueType.h"

namespace {

/// How many floats a value that can move consists of.
size_t PartsOf(const ValueType& type) {
    std::type_index own = type.type();
    return own == typeid(float)     ? 1
           : own == typeid(Vector2) ? 2
           : own == typeid(Vector3) ? 3
           : own == typeid(Color)   ? 4
                                    : 0;
}

}  // namespace

std::shared_ptr<const BoundClip> Pose::Bind(const AnimationClip& clip, bool isStrict) {
    // The result refers to the clip without owning it, so the clip must outlive it.
    auto bound = std::make_shared<BoundClip>(BoundClip{clip, {}, {}});
    const std::string& name = clip.assetName();
    bool isInMachine = name.find('#') != name.npos;
    Reader reader(Reader::Manner::Strict, isInMachine ? "machines/" + name : "clips/" + name + ".json");
    reader.from = &m_root;
    // Tracks and calls are tried one by one, so when not strict a failure leaves the others to be
    // bound.
    auto attempt = [&](const std::string& place, auto&& bind) {
        try {
            Reader::Step step(reader, place);
            bind();
            reader.FinishReferences();
        } catch (const ContentError& problem) {
            if (isStrict) throw;
            Log::Error("{0} leaves something out of a clip: {1}", m_root.path(), problem.what());
        }
    };
    for (auto& track : clip.tracks())
        attempt(".tracks." + track.target, [&] { BindTrack(track, *bound, reader); });
    for (auto& call : clip.calls())
        attempt(".calls",
                [&] { bound->calls.push_back({call.time, BoundCalls::Call::Bind(*call.call, reader)}); });
    return bound;
}

void Pose::BindTrack(const AnimationClip::Track& track, BoundClip& bound, Reader& reader) {
    // Fields are found like the targets of calls that set them.
    auto find = [&](const Json& key) {
        // Target and value together look like a call, and binding it yields both the field and the
        // value converted to its type.
        return BoundCalls::Call::Bind(Json::array({track.target, key[1]}), reader);
    };
    const Json& keys = *track.keys;
    // The first key decides the field and its type, and so whether the values move or jump.
    BoundCalls::Call first = find(keys[0]);
    if (!first.field) reader.Fail("a track needs a field, not a method");
    BoundClip::Track own;
    if (size_t parts = PartsOf(*first.field->type)) {
        own.curves = ReadCurves(keys, *first.field->type, parts, reader);
    } else {
        // Show searches these times by halving, so they need to be in ascending order.
        for (auto& key : keys) {
            own.times.push_back(key[0].get<float>());
            own.values.push_back(find(key).argument);
        }
    }
    own.field = IndexOf(first);
    bound.tracks.push_back(std::move(own));
}

size_t Pose::IndexOf(const BoundCalls::Call& found) {
    // Entries are only ever added, so the indices kept in bound clips stay valid.
    for (size_t i = 0; i < m_driven.size(); ++i)
        if (m_driven[i].field == found.field && m_driven[i].object == found.object) return i;
    Driven driven;
    driven.target = found.target;
    driven.object = found.object;
    driven.field = found.field;
    driven.parts = PartsOf(*found.field->type);
    if (auto* object = dynamic_cast<Object*>(found.target.get())) {
        driven.isAngle = found.field->name == "angle";
        // The switch of the root or of an object above it counts, since either turns the root off.
        driven.isOwnSwitch = found.field->name == "active" && (object == &m_root || m_root.IsBelow(*object));
    }
    m_driven.push_back(std::move(driven));
    return m_driven.size() - 1;
}

void Pose::Show(const BoundClip* clip, float time, float weight) {
    unsigned showing = ++m_showing;
    if (clip) {
        for (auto& track : clip->tracks) {
            Driven& driven = m_driven[track.field];
            // The target may have gone since the clip was bound.
            if (!driven.target) continue;
            if (!driven.isHeld) Take(driven);
            driven.shownBy = showing;
            if (driven.parts) {
                Parts aim = {};
                for (size_t i = 0; i < driven.parts; ++i) aim[i] = track.curves[i].At(time);
                Move(driven, aim, weight);
            } else {
                // The last key at or before the time applies: with times 0, 1 and 2, time 1.5
                // takes the second value. Before the first key its value is used already.
                auto after = std::upper_bound(track.times.begin(), track.times.end(), time);
                Jump(driven, track
                                 .values[after == track.times.begin()
                                             ? 0
                                             : static_cast<size_t>(after - track.times.begin()) - 1]
                                 .get());
            }
            // A clip may switch off its own object, which gives everything back.
            if (m_showing != showing) return;
        }
    }
    // With a weight below 1, moving fields drift back and stay held, so later showings finish the
    // way.
    for (size_t i = 0; i < m_driven.size(); ++i)
        if (m_driven[i].isHeld && m_driven[i].shownBy != showing) Return(m_driven[i], weight);
}

void Pose::StartBlend() {
    // This starts from what was last shown, so a blend that is interrupted goes on from its
    // mixture without a jump.
    for (auto& driven : m_driven) driven.from = driven.now;
}

void Pose::GiveBack() {
    // A new number makes a Show that is under way stop, or it would take the returned fields
    // again.
    ++m_showing;
    for (size_t i = 0; i < m_driven.size(); ++i)
        if (m_driven[i].isHeld) Return(m_driven[i], 1);
}

void Pose::LetGo() {
    // The values stay, and the next Show that drives these fields saves them as the new values
    // from before.
    for (auto& driven : m_driven) driven.isHeld = false;
}

void Pose::Take(Driven& driven) {
    driven.isHeld = true;
    driven.shownValue = nullptr;
    if (driven.parts) {
        driven.field->Get(driven.object, driven.before.data());
        // A field taken during a blend has no earlier pose, so it blends from its present value.
        driven.from = driven.now = driven.before;
    } else {
        if (!driven.valueBefore) driven.valueBefore = driven.field->type->Make();
        driven.field->Get(driven.object, driven.valueBefore.get());
    }
}

void Pose::Move(Driven& driven, const Parts& aim, float weight) {
    driven.now = aim;
    if (weight < 1) {
        for (size_t i = 0; i < driven.parts; ++i) driven.now[i] = Lerp(driven.from[i], aim[i], weight);
        // A plain mixture would give 180 halfway from 350 to 10, so angles add a share of the
        // difference between them instead.
        if (driven.isAngle) driven.now[0] = driven.from[0] + AngleBetween(driven.from[0], aim[0]) * weight;
    }
    if (driven.isAngle) driven.now[0] = Turn(driven.now[0]);
    // Setters tell others that something changed, so they are left alone when nothing did.
    Parts present = {};
    driven.field->Get(driven.object, present.data());
    if (!std::equal(present.begin(), present.begin() + driven.parts, driven.now.begin()))
        driven.field->Set(driven.object, driven.now.data());
}

void Pose::Jump(Driven& driven, const void* value) {
    // Copying a long text in every frame would ask for memory each time.
    if (driven.shownValue == value && driven.field->type->type() == typeid(std::string)) return;
    // Key values stay in place in the bound clip, so the address is enough to recognise one.
    driven.shownValue = value;
    driven.field->Set(driven.object, value);
}

void Pose::Return(Driven& driven, float weight) {
    // Decided before any setter runs. Values that jump return at once whatever the weight, and
    // moving ones are let go when it reaches 1.
    driven.isHeld = driven.target && driven.parts && weight < 1;
    // The own switch is let go as well, but not written.
    if (!driven.target || driven.isOwnSwitch) return;
    if (driven.parts)
        Move(driven, driven.before, weight);
    else
        driven.field->Set(driven.object, driven.valueBefore.get());
}
