/*
 * Turns JSON from content into clips and machines. A machine's file is first merged with its
 * template; then come the parameters, the names of all states, what the states hold, and last the
 * start and the transitions, since each step looks up indices that earlier ones made. A clip
 * written inside a state is loaded as an asset of its own under "machine#state", which leads back
 * into the clip reader and to the merged states. Whatever is wrong in a file ends the reading
 * through the Reader, which is told the place by nested steps.
 */
#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/animation/AnimationMachine.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/objects/ReadValue.h"

/// Reads clips and machines from content.
class AnimationReader {
public:
    static Asset* ReadClip(const std::string& path);
    static Asset* ReadMachine(const std::string& path);

private:
    using Machine = AnimationMachine;

    AnimationReader(const std::string& path, Machine& machine, Reader& reader)
        : m_path(path), m_machine(machine), m_reader(reader) {}

    static Asset* ReadClip(const Json& json, Reader& reader);

    void ReadParameter(const std::string& name, const Json& json);
    void ReadState(Machine::State& state, const Json& json);
    void ReadTransition(const Json& json);
    Machine::Condition ReadCondition(const Json& json);
    Machine::Number ReadNumber(const Json& json);
    int ParameterNamed(const std::string& name);
    int StateNamed(const Json& json);

    // References, not copies: all three must outlive the reader object, which exists only within
    // one ReadMachine.
    const std::string& m_path;
    Machine& m_machine;
    Reader& m_reader;
};

namespace {

// Doesn't return, which lets ParameterNamed and StateNamed end with a call to it instead of a
// value.
[[noreturn]] void Unknown(std::string_view kind, const std::string& name,
                          const std::vector<std::string>& known, Reader& reader) {
    std::string nearest = NearestName(name, known);
    reader.Fail("there is no " + std::string(kind) + " \"" + name + "\"" +
                (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
}

/// Calls `read` for each key of an object; it returns false for those that it doesn't know.
template <class F>
void ForKeys(const Json& json, Reader& reader, const std::vector<std::string>& known, F read) {
    if (!json.is_object()) reader.Fail("expected an object");
    for (auto& [key, value] : json.items()) {
        // Lasts through both `read` and Unknown, so that a failure in either is placed at this
        // key.
        Reader::Step step(reader, "." + key);
        if (!read(key, value)) Unknown("field", key, known, reader);
    }
}

// The keys by which a state holds its own clip. ClipInState resolves and removes "endOf", so the
// clip reader doesn't know that key.
const std::vector<std::string> clipKeys = {"length", "loop", "tracks", "calls", "endOf"};

std::string MachineFile(const std::string& path) {
    return "machines/" + path + ".json";
}

/// A machine's file together with what it keeps of the one that it starts from.
Json WholeMachine(const std::string& path, int generation = 0) {
    Json own = Content::ReadJson(MachineFile(path));
    if (!own.contains("template")) return own;
    Reader reader(Reader::Manner::Strict, MachineFile(path));
    auto base = ReadValue<std::string>(own["template"], reader);
    if (!Content::Exists(MachineFile(base))) reader.Fail("there is no machine \"" + base + "\"");
    // Ends a circle of templates, which would otherwise recurse for ever. The count starts at 0
    // and only files with a template get here, so nine templates in a row pass and a tenth fails.
    if (generation > 8) reader.Fail("it is built from itself");
    Json whole = WholeMachine(base, generation + 1);
    // The merged result must not carry this key, since the key loop in ReadMachine turns it down.
    own.erase("template");
    for (auto& [key, value] : own.items()) {
        // A key that the base lacks is created here as null and so takes the machine's own value.
        // Objects are merged one level deep: a state of the same name is replaced whole, its
        // fields are not mixed. Lists are joined with the own entries in front: own [a] and base
        // [b, c] give [a, b, c].
        Json& kept = whole[key];
        if (value.is_object() && kept.is_object())
            kept.update(value);
        else if (value.is_array() && kept.is_array())
            kept.insert(kept.begin(), value.begin(), value.end());
        else
            kept = value;
    }
    return whole;
}

/// Each state of a machine asks for them in turn.
const Json& StatesOf(const std::string& machine) {
    // Holds the merged states of the machine asked for last, so that its files aren't read and
    // merged again for every state with a clip inside. The returned reference shows other states
    // once another machine is asked for.
    static std::string last;
    static Json states;
    if (machine != last) {
        // `last` changes only after the reading has succeeded; a failure leaves the former name
        // and states together.
        states = std::move(WholeMachine(machine)["states"]);
        last = machine;
    }
    return states;
}

/// The clip that is written inside a state.
Json ClipInState(const Json& states, const std::string& name, Reader& reader) {
    Json clip = Json::object();
    for (auto& key : clipKeys)
        if (states[name].contains(key)) clip[key] = states[name][key];
    if (!clip.contains("endOf")) return clip;

    auto other = ReadValue<std::string>(clip["endOf"], reader);
    clip.erase("endOf");
    if (!states.contains(other)) reader.Fail("there is no state \"" + other + "\"");
    // The other state either names a clip, holds one under "clip", or has the tracks among its own
    // keys. Its own "endOf" is not followed, so a state with nothing but that fails below for want
    // of tracks.
    Json played = states[other].contains("clip") ? states[other]["clip"] : states[other];
    if (played.is_string()) played = Content::ReadJson("clips/" + played.get<std::string>() + ".json");
    if (!played.contains("tracks")) reader.Fail("\"" + other + "\" has no tracks of its own");
    for (auto& [target, keys] : played["tracks"].items()) {
        // A track's last entry becomes its only one, moved to time 0: [[0, 5], [0.25, 8]] turns
        // into [[0, 8]]. Entries after the value are dropped, and tracks that this state writes
        // itself win over the other's.
        bool hasEnd = keys.is_array() && !keys.empty() && keys.back().is_array() && keys.back().size() >= 2;
        if (hasEnd && !clip["tracks"].contains(target))
            clip["tracks"][target] = Json::array({Json::array({0, keys.back()[1]})});
    }
    return clip;
}

// The lambda settles which of the two ReadClip functions is meant.
const LoadedBy<AnimationClip> clips([](const std::string& path) { return AnimationReader::ReadClip(path); });
const LoadedBy<AnimationMachine> machines(AnimationReader::ReadMachine);

}  // namespace

// Clips

Asset* AnimationReader::ReadClip(const std::string& path) {
    // "popup/open" is read from clips/popup/open.json, while "popup#Idle" means the clip inside
    // state Idle of machines/popup.json. A missing file or state gives null; content that is there
    // but wrong fails.
    size_t hash = path.find('#');
    std::string file = hash == path.npos ? "clips/" + path + ".json" : MachineFile(path.substr(0, hash));
    if (!Content::Exists(file)) return nullptr;
    Reader reader(Reader::Manner::Strict, file);
    if (hash == path.npos) return ReadClip(Content::ReadJson(file), reader);

    const Json& states = StatesOf(path.substr(0, hash));
    std::string state = path.substr(hash + 1);
    if (!states.contains(state)) return nullptr;
    Reader::Step step(reader, ".states." + state);
    return ReadClip(ClipInState(states, state, reader), reader);
}

Asset* AnimationReader::ReadClip(const Json& json, Reader& reader) {
    auto clip = std::make_unique<AnimationClip>();
    double end = 0;
    // Checks an entry of a track or call and returns its time, also moving `end` to the latest
    // time so far.
    auto readTime = [&](const Json& key) {
        if (!key.is_array() || key.size() < 2 || !key[0].is_number() || key[0].get<double>() < 0)
            reader.Fail("expected an entry such as [0.25, …], which begins with its time");
        end = std::max(end, key[0].get<double>());
        return key[0].get<double>();
    };
    ForKeys(json, reader, {"length", "loop", "tracks", "calls"},
            [&](const std::string& key, const Json& value) {
                if (key == "length") {
                    clip->m_length = ReadValue<double>(value, reader);
                } else if (key == "loop") {
                    clip->m_isLooping = ReadValue<bool>(value, reader);
                } else if (key == "tracks") {
                    for (auto& [target, keys] : value.items()) {
                        Reader::Step step(reader, "." + target);
                        if (!keys.is_array() || keys.empty()) reader.Fail("expected a list of keys");
                        // Called for the check and for `end`; the time itself stays in the keys,
                        // which are kept as JSON.
                        for (auto& one : keys) readTime(one);
                        clip->m_tracks.push_back({target, std::make_shared<Json>(keys)});
                    }
                } else if (key == "calls") {
                    for (auto& one : value) {
                        double time = readTime(one);
                        auto call = std::make_shared<Json>(one);
                        // The time is stored beside the call, so only what follows it remains:
                        // [0.25, "a", "b"] becomes ["a", "b"].
                        call->erase(0);
                        // Keeps the calls sorted by time, and those of equal time in written
                        // order, since upper_bound inserts behind equals: 0.5, 0.2, 0.5 become
                        // 0.2, first 0.5, second 0.5.
                        auto after = std::upper_bound(clip->m_calls.begin(), clip->m_calls.end(), time,
                                                      [](double at, auto& other) { return at < other.time; });
                        clip->m_calls.insert(after, {time, std::move(call)});
                    }
                } else {
                    return false;
                }
                return true;
            });
    // Can only be settled after all keys, when `end` is final. A clip whose entries all lie at 0,
    // such as a plain "endOf", gets length 0. A written length may exceed the last entry but not
    // fall short of it: 0.5 with a key at 0.6 fails.
    if (!json.contains("length")) clip->m_length = end;
    if (end > clip->m_length) reader.Fail("something lies behind the end of the clip");
    // The caller takes over the raw pointer; up to here the unique_ptr frees the clip if an
    // exception ends the reading.
    return clip.release();
}

// Machines

Asset* AnimationReader::ReadMachine(const std::string& path) {
    std::string file = MachineFile(path);
    if (!Content::Exists(file)) return nullptr;
    Json json = WholeMachine(path);
    Reader reader(Reader::Manner::Strict, file);
    auto machine = std::make_unique<Machine>();
    AnimationReader own(path, *machine, reader);
    // Gives the two references below something lasting to refer to when a key is missing.
    const Json none = Json::object();
    const Json& parameters = json.contains("parameters") ? json["parameters"] : none;
    const Json& states = json.contains("states") ? json["states"] : none;
    if (states.empty()) reader.Fail("a machine needs states");
    // Comes before the states and transitions, whose speeds, phases and conditions look parameters
    // up by name and kind.
    for (auto& [name, value] : parameters.items()) own.ReadParameter(name, value);
    // All names first, since states and transitions refer to each other.
    for (auto& [name, value] : states.items())
        machine->m_states.push_back({.name = name, .id = AnimationId(name)});
    // Walks the same object in the same order as the loop that added the names, so index and state
    // match. The list must not grow from here on, since ReadState works on a reference into it.
    size_t next = 0;
    for (auto& [name, value] : states.items()) {
        Reader::Step step(reader, ".states." + name);
        own.ReadState(machine->m_states[next++], value);
    }
    // Without "start" the machine begins at index 0, the first state in the order of this walk.
    ForKeys(json, reader, {"template", "parameters", "start", "states", "transitions"},
            [&](const std::string& key, const Json& value) {
                if (key == "start") {
                    machine->m_start = own.StateNamed(value);
                } else if (key == "transitions") {
                    for (size_t i = 0; i < value.size(); ++i) {
                        Reader::Step step(reader, "[" + std::to_string(i) + "]");
                        own.ReadTransition(value[i]);
                    }
                } else {
                    // Both were read above; accepting them here keeps ForKeys from reporting them
                    // as unknown.
                    return key == "parameters" || key == "states";
                }
                return true;
            });
    return machine.release();
}

void AnimationReader::ReadParameter(const std::string& name, const Json& json) {
    Machine::Parameter parameter = {.name = name, .id = AnimationId(name)};
    if (json.is_boolean()) {
        parameter.initial = json.get<bool>() ? 1 : 0;
    } else if (json.is_number()) {
        parameter.kind = json.is_number_float() ? Machine::Kind::Float : Machine::Kind::Integer;
        // All kinds share one float, so whole numbers are exact only up to 16,777,216. A trigger
        // keeps the default 0 and begins unset.
        parameter.initial = json.get<float>();
    } else if (json == "trigger") {
        parameter.kind = Machine::Kind::Trigger;
    } else {
        Reader::Step step(m_reader, ".parameters." + name);
        m_reader.Fail("expected true, false, a number or \"trigger\"");
    }
    // Conditions and numbers store the index given here, so the order must stay as it is.
    m_machine.m_parameters.push_back(parameter);
}

void AnimationReader::ReadState(Machine::State& state, const Json& json) {
    // A bare value is the short form of an object with only "clip".
    if (!json.is_object()) {
        state.clip = ReadValue<Ref<AnimationClip>>(json, m_reader);
        return;
    }
    ForKeys(json, m_reader, {"clip", "speed", "phase", "length", "loop", "tracks", "calls", "endOf"},
            [&](const std::string& key, const Json& value) {
                if (key == "clip") {
                    state.clip = ReadValue<Ref<AnimationClip>>(value, m_reader);
                } else if (std::ranges::count(clipKeys, key)) {
                    if (json.contains("clip")) m_reader.Fail("a state names a clip or holds one, not both");
                    // Goes through the asset path instead of reading `json` directly, so the clip
                    // is found again as "popup#Idle". A state with several of these keys comes
                    // here once for each, with the same path.
                    state.clip = Load<AnimationClip>(m_path + "#" + state.name);
                } else if (key == "speed") {
                    state.speed = ReadNumber(value);
                } else if (key == "phase") {
                    // The capital letter tells a behaviour's class from a field, so the state's
                    // own fields must begin in lower case.
                    state.phase = ReadNumber(value);
                } else if (key[0] >= 'A' && key[0] <= 'Z') {
                    // "Flight#2" is a second one of the same class.
                    std::string name = key.substr(0, key.find('#'));
                    if (!StateBehaviours::Named(name))
                        m_reader.Fail("there is no state behaviour \"" + name + "\"; is \"" +
                                      StateBehaviours::Nearest(name) + "\" meant?");
                    state.behaviours.emplace_back(name, std::make_shared<Json>(value));
                } else {
                    return false;
                }
                return true;
            });
}

void AnimationReader::ReadTransition(const Json& json) {
    Machine::Transition transition;
    // Lets "from" and "when" be one value or a list. An empty list adds nothing, just like a
    // missing key: any state, or no condition.
    auto each = [](const Json& value, auto&& read) {
        if (!value.is_array()) return read(value);
        for (auto& one : value) read(one);
    };
    ForKeys(json, m_reader, {"from", "to", "when", "after", "blend"},
            [&](const std::string& key, const Json& value) {
                if (key == "from")
                    each(value, [&](const Json& one) { transition.from.push_back(StateNamed(one)); });
                else if (key == "to")
                    transition.to = StateNamed(value);
                else if (key == "when")
                    each(value, [&](const Json& one) { transition.when.push_back(ReadCondition(one)); });
                else if (key == "after")
                    transition.after = ReadValue<float>(value, m_reader);
                else if (key == "blend")
                    transition.blend = ReadValue<float>(value, m_reader);
                else
                    return false;
                return true;
            });
    // Checked apart because a missing key never reaches the loop, and `to` would silently stay 0,
    // the first state.
    if (!json.contains("to")) m_reader.Fail("a transition needs \"to\"");
    m_machine.m_transitions.push_back(std::move(transition));
}

AnimationMachine::Condition AnimationReader::ReadCondition(const Json& json) {
    using Test = Machine::Condition::Test;
    static const std::map<std::string, Test> tests = {
        {"<", Test::Less},   {"<=", Test::LessOrEqual}, {">", Test::Greater}, {">=", Test::GreaterOrEqual},
        {"==", Test::Equal}, {"!=", Test::NotEqual},
    };
    auto text = ReadValue<std::string>(json, m_reader);
    bool isOpposite = text.starts_with('!');
    // Words are split at blanks: "Direction < 0" gives a name, a sign and a number, while
    // "Direction<0" is a single word and fails as an unknown parameter.
    std::istringstream words(text.substr(isOpposite ? 1 : 0));
    std::string name, sign, rest;
    words >> name;
    // Stands as it is for a bool or trigger. "ShowNow" becomes IsTrue, for which IsTrigger holds,
    // so the transition uses the trigger up; "!ShowNow" only asks that it is not set.
    Machine::Condition condition = {ParameterNamed(name), isOpposite ? Test::IsFalse : Test::IsTrue};
    Machine::Kind kind = m_machine.m_parameters[static_cast<size_t>(condition.parameter)].kind;
    bool isNumber = kind == Machine::Kind::Integer || kind == Machine::Kind::Float;
    if (words >> sign) {
        auto test = tests.find(sign);
        // The order counts: the number is read before the test that nothing follows it. "!Speed >
        // 1", "Shown > 0", "Speed > fast" and "Speed > 1 2" all fail here.
        if (isOpposite || !isNumber || test == tests.end() || !(words >> condition.value) || words >> rest)
            m_reader.Fail("expected a comparison of a number such as \"Direction < 0\", found \"" + text +
                          "\"");
        condition.test = test->second;
    } else if (isNumber) {
        m_reader.Fail("\"" + name + "\" is a number and needs a comparison such as \"" + name + " > 0\"");
    }
    return condition;
}

AnimationMachine::Number AnimationReader::ReadNumber(const Json& json) {
    // An index of 0 or more means the parameter counts, -1 the constant. Only a constant can be
    // checked for its sign here, since a parameter changes while the machine runs.
    if (json.is_string()) return {0, ParameterNamed(json.get<std::string>())};
    auto constant = ReadValue<float>(json, m_reader);
    if (constant < 0) m_reader.Fail("clips don't play backwards");
    return {constant, -1};
}

int AnimationReader::ParameterNamed(const std::string& name) {
    int index = m_machine.ParameterAt(AnimationId(name));
    if (index >= 0) return index;
    std::vector<std::string> known;
    for (auto& one : m_machine.m_parameters) known.push_back(one.name);
    Unknown("parameter", name, known, m_reader);
}

int AnimationReader::StateNamed(const Json& json) {
    auto name = ReadValue<std::string>(json, m_reader);
    // Finds a state only once ReadMachine has entered all names.
    int index = m_machine.StateAt(AnimationId(name));
    if (index >= 0) return index;
    std::vector<std::string> known;
    for (auto& one : m_machine.m_states) known.push_back(one.name);
    Unknown("state", name, known, m_reader);
}
