/*
 * Carries values between JSON and memory, and from one object tree to its copy. A ValueType reads,
 * writes and copies one kind of value through untyped pointers, and TypeOf gives the shared
 * instance for a C++ type. Reader::ReadFields matches keys with described fields and hands each
 * value to its type by ReadPart; Writer::WriteFields goes the other way. References to objects and
 * the calls of events are only noted while reading, so FinishReferences must run once the whole
 * tree stands. A Copier must be told of each pair of original and copy before it can turn
 * references.
 */
#include "engine/objects/ValueType.h"

#include <cxxabi.h>

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/objects/Asset.h"
#include "engine/objects/BoundCall.h"
#include "engine/objects/Known.h"
#include "engine/objects/Palette.h"

namespace {

// Quotes the value in a message. Longer than 40 characters, it is cut to 37 and three dots, which
// makes 40 again.
std::string KindOf(const Json& json) {
    std::string text = json.dump();
    return text.size() > 40 ? text.substr(0, 37) + "..." : text;
}

template <class V>
class Number : public ValueTypes::Plain<V> {
public:
    std::string name() const override { return std::is_integral_v<V> ? "whole number" : "number"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        if (!json.is_number()) reader.Fail("expected a " + name() + ", found " + KindOf(json));
        if constexpr (std::is_floating_point_v<V>) {
            V own = json.get<V>();
            // A number beyond V, such as 1e39 for a float, comes out infinite and is refused
            // before the value is touched.
            if (!std::isfinite(own)) reader.Fail(KindOf(json) + " is too large");
            *static_cast<V*>(value) = own;
        } else {
            // A whole number may be written with a point: 3.0 passes, 3.5 does not.
            if (json.is_number_float() && json.get<double>() != std::floor(json.get<double>()))
                reader.Fail("expected a whole number, found " + KindOf(json));
            // JSON keeps whole numbers as signed or unsigned, and each must be asked for in its
            // own form. in_range compares by value whatever the signs: neither 300 nor -1 fits a
            // uint8_t.
            bool fits = json.is_number_unsigned() ? std::in_range<V>(json.get<uint64_t>())
                        : json.is_number_float()  ? std::abs(json.get<double>()) <=
                                                       static_cast<double>(std::numeric_limits<V>::max())
                                                 : std::in_range<V>(json.get<int64_t>());
            if (!fits) reader.Fail(KindOf(json) + " is too large");
            *static_cast<V*>(value) = json.get<V>();
        }
    }
    void Write(const void* value, Json& json, Writer&) const override {
        V own = *static_cast<const V*>(value);
        // Turned directly into a double, 0.1f would be written as 0.10000000149011612, so it goes
        // by way of its short text. JSON knows neither infinity nor NaN; 0 takes their place.
        if constexpr (std::is_same_v<V, float>)
            json = std::isfinite(own) ? std::strtod(ShortestText(own).c_str(), nullptr) : 0.0;
        else
            json = own;
    }
};

class Bool : public ValueTypes::Plain<bool> {
public:
    std::string name() const override { return "true or false"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        // Numbers are refused as well: 1 does not stand for true.
        if (!json.is_boolean()) reader.Fail("expected true or false, found " + KindOf(json));
        *static_cast<bool*>(value) = json.get<bool>();
    }
    void Write(const void* value, Json& json, Writer&) const override {
        json = *static_cast<const bool*>(value);
    }
};

class Text : public ValueTypes::Plain<std::string> {
public:
    std::string name() const override { return "text"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        if (!json.is_string()) reader.Fail("expected a text, found " + KindOf(json));
        *static_cast<std::string*>(value) = json.get<std::string>();
    }
    void Write(const void* value, Json& json, Writer&) const override {
        json = *static_cast<const std::string*>(value);
    }
};

/// [x, y] or [x, y, z]; one number stands for all parts.
template <class V, size_t size>
class Numbers : public ValueTypes::Plain<V> {
public:
    std::string name() const override { return std::to_string(size) + " numbers"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        // V is treated as a row of floats, so it must consist of `size` floats and nothing in
        // between.
        auto* parts = static_cast<float*>(value);
        if (json.is_number()) {
            for (size_t i = 0; i < size; ++i) parts[i] = json.get<float>();
            return;
        }
        // Three numbers may be given as two: [1, 2] sets x and y, and z keeps what the value held
        // before. All parts are checked before the first is written, so a wrong one changes
        // nothing.
        bool isRight = json.is_array() && (json.size() == size || (size == 3 && json.size() == 2));
        for (size_t i = 0; isRight && i < json.size(); ++i) isRight = json[i].is_number();
        if (!isRight) reader.Fail("expected " + name() + ", found " + KindOf(json));
        for (size_t i = 0; i < json.size(); ++i) parts[i] = json[i].get<float>();
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        json = Json::array();
        for (size_t i = 0; i < size; ++i)
            ValueTypes::AppendTo(json, TypeOf<float>(), static_cast<const float*>(value) + i, writer);
    }
};

class ColorType : public ValueTypes::Plain<Color> {
public:
    std::string name() const override { return "colour"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        // Anything but a text counts as no colour and ends in the same message as an unknown name.
        auto color = json.is_string() ? Palette::Find(json.get<std::string>()) : std::nullopt;
        if (!color)
            reader.Fail("expected a colour of the palette or such as \"#2ec4e6\", found " + KindOf(json));
        *static_cast<Color*>(value) = *color;
    }
    void Write(const void* value, Json& json, Writer&) const override {
        json = static_cast<const Color*>(value)->Text();
    }
};

}  // namespace

// The static inside the function is made at the first call, so a type can be asked for during
// start-up too, whatever the order in which files are initialised. Each type has one instance.
#define SIMPLE_VALUE(T, Type)      \
    template <>                    \
    const ValueType& TypeOf<T>() { \
        static const Type type;    \
        return type;               \
    }
SIMPLE_VALUE(bool, Bool)
SIMPLE_VALUE(int8_t, Number<int8_t>)
SIMPLE_VALUE(uint8_t, Number<uint8_t>)
SIMPLE_VALUE(int16_t, Number<int16_t>)
SIMPLE_VALUE(uint16_t, Number<uint16_t>)
SIMPLE_VALUE(int32_t, Number<int32_t>)
SIMPLE_VALUE(uint32_t, Number<uint32_t>)
SIMPLE_VALUE(int64_t, Number<int64_t>)
SIMPLE_VALUE(uint64_t, Number<uint64_t>)
SIMPLE_VALUE(float, Number<float>)
SIMPLE_VALUE(double, Number<double>)
SIMPLE_VALUE(std::string, Text)
using Vector2Type = Numbers<Vector2, 2>;
using Vector3Type = Numbers<Vector3, 3>;
// The two aliases are needed because the comma in Numbers<Vector2, 2> would split the macro's
// arguments.
SIMPLE_VALUE(Vector2, Vector2Type)
SIMPLE_VALUE(Vector3, Vector3Type)
SIMPLE_VALUE(Color, ColorType)
#undef SIMPLE_VALUE

std::optional<std::string> ValueType::Lack(const void* value, bool) const {
    // Only a value with fields of its own can lack something here. Types that can be empty
    // themselves, such as AnyReference, override this and look at the second argument.
    return record() ? record()->Lack(value) : std::nullopt;
}

namespace ValueTypes {

// Cuts a name down to what follows the last "::", so ui::Image becomes Image. The demangled text
// comes from malloc and is released with free; if demangling fails, the raw name is used.
std::string NameOf(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    std::string text = name ? name.get() : type.name();
    size_t colon = text.rfind("::");
    return colon == std::string::npos ? text : text.substr(colon + 2);
}

// The result says which of the two was filled: true for the name, false for the number. The other
// is left as it was, and whether the name exists is for the caller to check.
bool ReadEnum(const Json& json, Reader& reader, std::string& name, int64_t& number) {
    if (json.is_string()) {
        name = json.get<std::string>();
        return true;
    }
    if (!json.is_number_integer()) reader.Fail("expected a name or number, found " + KindOf(json));
    number = json.get<int64_t>();
    return false;
}

void WriteEnum(std::string_view name, int64_t number, Json& json, Writer& writer) {
    // Names are for content only. Elsewhere, or when the value has no name, the number is written,
    // which ReadEnum takes as well.
    if (writer.isContent() && !name.empty())
        json = name;
    else
        json = number;
}

// `at` gets the index and the full count and returns where that element is to be read to. The
// count is checked before the first call, and an empty list makes no call at all.
void ReadList(const Json& json, Reader& reader, const ValueType& element, size_t atMost,
              const std::function<void*(size_t, size_t)>& at) {
    if (!json.is_array()) reader.Fail("expected a list, found " + KindOf(json));
    if (json.size() > atMost) reader.Fail("expected " + std::to_string(atMost) + " at most");
    for (size_t i = 0; i < json.size(); ++i) {
        Reader::Step step(reader, "[" + std::to_string(i) + "]");
        reader.ReadPart(element, at(i, json.size()), json[i]);
    }
}

// Walks over untyped memory: element i lies i * stride bytes behind the first. An empty text means
// that the list itself is missing something, "[2]" points to its third element, and nullopt means
// that all is there.
std::optional<std::string> LackInList(const ValueType& element, const void* first, size_t count,
                                      size_t stride, bool isNeeded) {
    if (isNeeded && count == 0) return "";
    for (size_t i = 0; i < count; ++i)
        if (auto lack = element.Lack(static_cast<const char*>(first) + i * stride, isNeeded))
            return "[" + std::to_string(i) + "]" + *lack;
    return std::nullopt;
}

std::optional<int64_t> WholeKey(const std::string& text) {
    return ParseNumber<int64_t>(text);
}

void AppendTo(Json& json, const ValueType& element, const void* value, Writer& writer) {
    Json one;
    element.Write(value, one, writer);
    json.push_back(std::move(one));
}

void StartList(Json& json) {
    json = Json::array();
}

void ReadMap(const Json& json, Reader& reader, const ValueType& element,
             const std::function<void*(const std::string&)>& at) {
    if (!json.is_object()) reader.Fail("expected an object, found " + KindOf(json));
    for (auto& [key, value] : json.items()) {
        Reader::Step step(reader, "." + key);
        // `at` may answer null for a key it does not want, which is then passed over.
        if (void* own = at(key)) reader.ReadPart(element, own, value);
    }
}

void AddTo(Json& json, const std::string& key, const ValueType& element, const void* value, Writer& writer) {
    element.Write(value, json[key], writer);
}

void StartMap(Json& json) {
    json = Json::object();
}
bool IsNull(const Json& json) {
    return json.is_null();
}
void SetNull(Json& json) {
    json = nullptr;
}

std::string AnyReference::name() const {
    return "reference to " + NameOf(m_named);
}

void AnyReference::Read(void* value, const Json& json, Reader& reader) const {
    // Emptied first, so that null, an empty asset path and a failed search all leave no reference
    // instead of the old one.
    Point(value, nullptr);
    if (json.is_null()) return;
    if (!json.is_string()) reader.Fail("expected a path, found " + KindOf(json));
    auto path = json.get<std::string>();
    switch (m_target) {
        case Target::Asset: {
            if (path.empty()) return;
            Asset* asset = Content::Find(m_named, path);
            // A reader that is not strict goes on with an empty reference.
            if (!asset && reader.isStrict())
                reader.Fail("there is no " + NameOf(m_named) + " \"" + path + "\"");
            Point(value, asset);
            break;
        }
        case Target::Object:
            // The object may come later in the file, so the search waits for FinishReferences.
            // Value, type and reader are kept by address and must stay where they are until then.
            reader.Later([=, this, &reader] { Point(value, reader.FindObject(path)); });
            break;
        case Target::Component:
            reader.Later([=, this, &reader] {
                // Point also tells whether the component fits the type of this reference, so the
                // first fitting one is taken and set in one step.
                reader.FindComponent(path, [&](Component* component) { return Point(value, component); });
            });
            break;
    }
}

void AnyReference::Write(const void* value, Json& json, Writer& writer) const {
    const RefBase& reference = Base(value);
    // A reference to something that has ended tests false and is written as null, so who() below
    // gives a living target.
    if (!reference)
        json = nullptr;
    else if (m_target == Target::Asset)
        json = dynamic_cast<const Asset&>(*reference.who()).assetName();
    else
        json = writer.PathTo(reference.who());
}

std::optional<std::string> AnyReference::Lack(const void* value, bool isNeeded) const {
    if (!isNeeded || Base(value)) return std::nullopt;
    // Empty, because the place is put in front by the callers, such as LackInList.
    return "";
}

}  // namespace ValueTypes

// Reading

void Reader::Fail(std::string_view text) const {
    // Gives "file: place: text", or "file: text" at the top. It always throws, so callers need no
    // return after it.
    throw ContentError(m_file + (m_place.empty() ? "" : ": " + m_place) + ": " + std::string(text));
}

Reader::Step::Step(Reader& reader, std::string_view part)
    : m_reader(reader), m_length(reader.m_place.size()) {
    // At the very beginning the point is dropped: ".objects" becomes "objects", and a following
    // "[2]" makes "objects[2]".
    if (reader.m_place.empty() && part.starts_with('.')) part.remove_prefix(1);
    reader.m_place += part;
}

Reader::Step::~Step() {
    // Cuts the place back to its former length, also when an exception passes through. Steps must
    // therefore end in reverse order, as local variables do.
    m_reader.m_place.resize(m_length);
}

void Reader::ReadFields(void* object, const Description& description, const Json& json) {
    if (!json.is_object()) Fail("expected an object, found " + KindOf(json));
    for (auto& [key, value] : json.items()) {
        Step step(*this, "." + key);
        const Field* field = description.FieldNamed(key);
        // Strict reading stops at an unknown key and suggests a similar one; otherwise the key is
        // ignored, so data with fields that no longer exist can still be read.
        if (!field) {
            if (!isStrict()) continue;
            std::string nearest = description.Nearest(key);
            Fail("there is no such field" + (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
        }
        // Outside strict reading null means no change, and the field keeps its value.
        if (value.is_null() && !isStrict()) continue;
        if (!field->isProperty()) {
            ReadPart(*field->type, field->Address(object), value);
            continue;
        }
        // References within the value are known only at the end.
        std::shared_ptr<void> own = field->type->Make();
        // ReadPart has put off the references within `own` before the setter is put off here, and
        // FinishReferences goes in order, so the setter gets a complete value. The shared pointer
        // keeps `own` alive until then. If ReadPart gave up, the setter is not called.
        if (ReadPart(*field->type, own.get(), value))
            Later([field, object, own] { field->set(object, own.get()); });
    }
}

bool Reader::ReadPart(const ValueType& type, void* value, const Json& json) {
    if (m_manner != Manner::Forgiving) {
        type.Read(value, json, *this);
        return true;
    }
    // Forgiving reading keeps a copy of the value, notes the message of a failure and puts the old
    // value back, so one bad field does not spoil the rest. In the other manners the exception
    // goes on to the caller.
    Copier copier;
    std::shared_ptr<void> before = type.Make();
    type.Copy(before.get(), value, copier);
    try {
        type.Read(value, json, *this);
        return true;
    } catch (const ContentError& problem) {
        m_forgiven.push_back(problem.what());
        type.Copy(value, before.get(), copier);
        return false;
    }
}

void Reader::FinishReferences() {
    std::string before = m_place;
    // By index: finding one may ask for more.
    for (size_t i = 0; i < m_later.size(); ++i) {
        // Moved out before it is called, since find() may add to m_later and thereby move its
        // elements. Each entry brings its own place and starting object, so a failure names the
        // spot where the path was written.
        auto [find, place, seenFrom] = std::move(m_later[i]);
        m_place = std::move(place);
        from = seenFrom;
        find();
    }
    m_later.clear();
    m_place = before;
}

// The first character decides: "@" leads to a template, "/" starts from the top, anything else
// from the object in `from`. The result is not null, as a failed search throws.
Object* Reader::FindObject(std::string_view path) const {
    Object* found = nullptr;
    if (path.starts_with('@')) {
        found = Content::FindTemplate(std::string(path.substr(1)));
    } else if (path.starts_with('/') && !root) {
        // Without a single root, the first part names one of the roots: "Room/Door" is split at 4
        // into the root "Room" and the path "Door" below it. If several roots share the name, the
        // last is taken.
        path.remove_prefix(1);
        size_t end = std::min(path.find('/'), path.size());
        for (Object* one : roots)
            if (one->name() == path.substr(0, end)) found = one;
        if (found && end < path.size()) found = found->Child(path.substr(end + 1));
    } else if (path.starts_with('/')) {
        // With a root, its own name is not part of the path: "/" is the root and "/Door" lies
        // directly below it.
        found = path.size() == 1 ? root : root->Child(path.substr(1));
    } else if (from) {
        found = from->Child(path);
    }
    if (!found)
        Fail("there is no object \"" + std::string(path) + "\"" + (from ? " seen from " + from->path() : ""));
    return found;
}

Component* Reader::FindComponent(std::string_view path,
                                 const std::function<bool(Component*)>& isRight) const {
    size_t hash = path.find('#');
    Object* object = FindObject(path.substr(0, hash));
    // "Door#Image" asks for an Image on Door, while "Door" alone takes the first component that
    // isRight accepts. isRight may set the reference itself, so it is not called for a component
    // with the wrong name.
    std::string_view wanted = hash == std::string_view::npos ? "" : path.substr(hash + 1);
    for (auto& component : object->components())
        if ((wanted.empty() || component->ownClass().name == wanted) && isRight(component.get()))
            return component.get();
    Fail(object->path() + " has no fitting component for \"" + std::string(path) + "\"");
}

// Writing

void Writer::WriteFields(const void* object, const Description& description, Json& json) {
    for (auto& field : description.fields()) {
        if (!field.isProperty()) {
            field.type->Write(field.Address(object), json[field.name], *this);
            continue;
        }
        // A property can only be read through its getter, so its value is written from a
        // temporary.
        std::shared_ptr<void> value = field.type->Make();
        field.get(object, value.get());
        field.type->Write(value.get(), json[field.name], *this);
    }
}

// The reverse of FindObject and FindComponent: what it returns must lead them back to the same
// target. A component is named by its object and class.
std::string Writer::PathTo(const Living* target) const {
    if (!target) return "";
    auto* component = dynamic_cast<const Component*>(target);
    const Object& object = component ? component->object() : dynamic_cast<const Object&>(*target);
    std::string path = Content::PathOf(object);
    // An object known to Content is written with "@", except the root being written, whose paths
    // begin with "/".
    if (!path.empty() && &object != root) {
        path = "@" + path;
    } else {
        path.clear();
        // Climbs until the root, which is left out, or past the topmost parent, which is included.
        // With a root, a child Door gives "/Door"; without one, Door in Room gives "/Room/Door".
        // An empty result means the root itself.
        for (const Object* at = &object; at && at != root; at = at->parent()) path = "/" + at->name() + path;
        if (path.empty()) path = "/";
    }
    return component ? path + "#" + component->ownClass().name : path;
}

// Copying

Copier::Copier() {
    // Numbers begin at 1, because 0 in m_copiedBy means that an object has not been copied yet.
    static unsigned number = 0;
    m_number = ++number;
}

// The mark is kept in the original itself and counts only together with the number of its Copier,
// so old marks need no cleaning. A second Copier on the same original replaces the first one's
// mark.
void Copier::Remember(Living& original, Living& copy) {
    original.m_copy = &copy;
    original.m_copiedBy = m_number;
}

const Living* Copier::CopyOf(const RefBase& original) const {
    // Null means that the original is empty, has ended, or lies outside the tree that this Copier
    // has seen.
    const Living* who = original ? original.who() : nullptr;
    return who && who->m_copiedBy == m_number ? who->m_copy : nullptr;
}

// Events

class EventType : public ValueType {
public:
    std::string name() const override { return "calls"; }
    std::type_index type() const override { return typeid(BoundCalls); }
    std::shared_ptr<void> Make() const override { return std::make_shared<BoundCalls>(); }

    void Read(void* value, const Json& json, Reader& reader) const override {
        auto* calls = static_cast<BoundCalls*>(value);
        // The first element decides: ["/Door.active", true] is a single call, [["/Door.active",
        // true], ["/Lamp.active", false]] are two.
        bool isList = json.is_array() && !json.empty() && json[0].is_array();
        calls->m_calls.clear();
        std::vector<Json> each;
        if (isList)
            each.assign(json.begin(), json.end());
        else if (!json.is_null() && !json.empty())
            each.push_back(json);
        for (auto& one : each) {
            auto& call = calls->m_calls.emplace_back(std::make_unique<BoundCalls::Call>());
            // Binding waits for FinishReferences, as the target may not exist yet. Each call has
            // its own allocation, so its address holds while m_calls grows, and the JSON is copied
            // into the lambda because the source may be gone by then.
            reader.Later([&reader, call = call.get(), one] { *call = BoundCalls::Call::Bind(one, reader); });
        }
    }

    void Write(const void* value, Json& json, Writer& writer) const override {
        json = Json::array();
        for (auto& call : static_cast<const BoundCalls*>(value)->m_calls) {
            // A call whose target has ended is left out, as no path would lead to it.
            if (!call->target) continue;
            Json one = Json::array();
            one.push_back(writer.PathTo(call->target) + "." +
                          (call->method ? call->method->name : call->field->name));
            // The argument is kept as JSON text and parsed, so that it is written as a value and
            // not as a quoted text. Empty means that the call has none.
            if (!call->argumentText.empty()) one.push_back(Json::parse(call->argumentText));
            json.push_back(std::move(one));
        }
    }

    void Copy(void* to, const void* from, Copier& copier) const override {
        auto* copy = static_cast<BoundCalls*>(to);
        // Replaces the calls that `to` held, so copying twice does not double them. The copier
        // goes along to each call.
        copy->m_calls.clear();
        for (auto& call : static_cast<const BoundCalls*>(from)->m_calls)
            copy->m_calls.push_back(std::make_unique<BoundCalls::Call>(call->CopiedBy(copier)));
    }
};

const ValueType& TypeOfEvent() {
    static const EventType type;
    return type;
}

BoundCalls::BoundCalls() = default;
BoundCalls::~BoundCalls() = default;

void BoundCalls::CallAll(const void* argument, const std::type_info* type) const {
    // By index, with the size asked again each time: a call that adds further ones does not break
    // the loop, and these are run in the same round.
    for (size_t i = 0; i < m_calls.size(); ++i) m_calls[i]->Run(argument, type);
}
