/*
 * Turns JSON into trees of objects and components, copies such trees, writes them back and hangs
 * new ones into a scene. Reading goes down the tree through ReadObject, which passes component
 * names, short names and object keys on to their own methods. The shared m_reader carries the
 * place for messages, the roots and the references put off, which Finish resolves once the whole
 * tree stands and before Authored runs. Copying takes two passes, CopyShape and then CopyFields,
 * since a field can refer to an object that comes later in the tree.
 */
#include "engine/objects/TreeReader.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/objects/ReadValue.h"
#include "engine/objects/ShortFields.h"
#include "engine/physics/Layers.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Rectangle.h"

namespace {

struct Anchor {
    Vector2 min;
    Vector2 max;
};

// y grows upwards: `top` has y 1, `bottom` has 0. Only `stretch` has min and max apart, so
// ReadRect centres its pivot and sets its size to 0 unless the entry says otherwise; the others
// are points.
const std::map<std::string, Anchor, std::less<>> anchors = {
    {"center", {{0.5f, 0.5f}, {0.5f, 0.5f}}},
    {"stretch", {{0, 0}, {1, 1}}},
    {"left", {{0, 0.5f}, {0, 0.5f}}},
    {"right", {{1, 0.5f}, {1, 0.5f}}},
    {"top", {{0.5f, 1}, {0.5f, 1}}},
    {"bottom", {{0.5f, 0}, {0.5f, 0}}},
    {"topLeft", {{0, 1}, {0, 1}}},
    {"topRight", {{1, 1}, {1, 1}}},
    {"bottomLeft", {{0, 0}, {0, 0}}},
    {"bottomRight", {{1, 0}, {1, 0}}},
};

// ReadShortFields refuses these as short names, and ReadKey suggests them for a misspelt key. A
// key added to ReadKey belongs here too: ReadObject asks the short names first, so one of the same
// name would hide it.
const std::vector<std::string> objectKeys = {"name",  "tag",  "layer",    "active", "position", "angle",
                                             "scale", "rect", "children", "parts",  "template", "fields"};

bool IsComponent(const std::string& key) {
    return !key.empty() && key[0] >= 'A' && key[0] <= 'Z';
}

}  // namespace

Object* TreeReader::NewObject() {
    return new Object;
}

// The root is set before reading, so that StartFrom can notice a template that starts from itself
// and paths with a leading "/" begin here. Needed references are not checked, unlike in ReadScene.
void TreeReader::ReadTemplate(Object& root, const Json& json) {
    m_reader.root = &root;
    ReadObject(root, json);
    Finish();
    Authored(root);
}

std::vector<Object*> TreeReader::ReadScene(Scene& scene, const Json& json) {
    // On JSON that is no object, find gives end(), so the tests may follow it.
    auto list = json.find("objects");
    if (!json.is_object() || list == json.end() || !list->is_array())
        m_reader.Fail("a scene is { \"objects\": [ … ] }");
    Reader::Step step(m_reader, ".objects");
    try {
        for (auto& one : *list) {
            // A root joins the list before it is read, so that the catch below deletes it too when
            // its own entry fails.
            m_reader.roots.push_back(NewObject());
            ReadObject(*m_reader.roots.back(), one);
        }
        // The order matters. References are resolved when all roots exist, since one root may
        // refer to a later one; OnAuthored then finds them filled; and Lack comes last, as a
        // needed reference is empty until Finish.
        Finish();
        for (Object* root : m_reader.roots) Authored(*root);
        for (Object* root : m_reader.roots)
            if (auto lack = Lack(*root)) m_reader.Fail(*lack);
    } catch (...) {
        for (Object* root : m_reader.roots) delete root;
        throw;
    }
    // Only a scene that was read without failure gets this far, so a broken one leaves no object
    // that belongs to the scene.
    for (Object* root : m_reader.roots) Life::SetScene(*root, &scene);
    return m_reader.roots;
}

// Goes depth first, own components before children, and stops at the first lack. An empty text
// still counts as a lack; only nullopt means that nothing is missing.
std::optional<std::string> TreeReader::Lack(const Object& object) {
    for (auto& component : object.m_components) {
        const Class& type = component->ownClass();
        if (auto lack = type.description.Lack(type.own(component.get())))
            return object.path() + "." + type.name + *lack + " is needed, but empty";
    }
    for (Object* child : object.m_children)
        if (auto lack = Lack(*child)) return lack;
    return std::nullopt;
}

void TreeReader::Finish() {
    m_reader.FinishReferences();
}

void TreeReader::Authored(Object& object) {
    // By index, with the size asked again each time, so that components or children appended by
    // OnAuthored get their turn as well. An object comes before its children.
    for (size_t i = 0; i < object.m_components.size(); ++i) object.m_components[i]->OnAuthored();
    for (size_t i = 0; i < object.m_children.size(); ++i) Authored(*object.m_children[i]);
}

// Copies the base as it stands in memory instead of reading its file again. The object keeps its
// own parent, but takes name, tag, layer and the rest from the base; the entry that named the
// template changes them afterwards.
void TreeReader::StartFrom(Object& object, const std::string& templateName) {
    Object* base = Content::FindBase(templateName);
    if (!base) m_reader.Fail("there is no template \"" + templateName + "\"");
    if (m_reader.root == base) m_reader.Fail("\"" + templateName + "\" is built from itself");
    // Both passes need the same Copier: CopyFields looks up what CopyShape has remembered, and so
    // turns references inside the base to the new objects.
    Copier copier;
    CopyShape(*base, object, copier);
    CopyFields(*base, object, copier);
    InheritShortFields(*base, object);
}

void TreeReader::InheritShortFields(const Object& original, Object& copy) {
    // The names are shared, not copied. ReadShortFields makes a new set before it changes any, so
    // the base keeps its own.
    copy.m_shortFields = original.m_shortFields;
    // The copied children stand at the end of the list: with 5 children now and 3 in the original,
    // they begin at 2.
    size_t first = copy.m_children.size() - original.m_children.size();
    for (size_t i = 0; i < original.m_children.size(); ++i)
        InheritShortFields(*original.m_children[i], *copy.m_children[first + i]);
}

// Works in layers, where the later one wins: templates first, then the entry's own keys, then
// `fields`. That comes last because its names may lead to children which the keys have only just
// made.
void TreeReader::ReadObject(Object& object, const Json& json) {
    if (!json.is_object()) m_reader.Fail("expected an object");
    if (auto base = json.find("template"); base != json.end()) {
        Reader::Step step(m_reader, ".template");
        auto names = base->is_array() ? ReadValue<std::vector<std::string>>(*base, m_reader)
                                      : std::vector{ReadValue<std::string>(*base, m_reader)};
        // Of ["A", "B"], A is copied into the object and templates/B.json is then read over it
        // like a further entry. B may therefore have a `template` of its own.
        for (size_t i = 0; i < names.size(); ++i)
            i == 0 ? StartFrom(object, names[i])
                   : ReadObject(object, Content::ReadJson("templates/" + names[i] + ".json"));
    }
    // The name is wanted before the keys are read, for the place in messages: an `angle` that
    // fails in a scene's root "Door" is reported at objects/Door.angle. Without a name in the
    // entry, the template's stands.
    std::string name = json.contains("name") ? ReadValue<std::string>(json["name"], m_reader) : object.m_name;
    Reader::Step step(m_reader, "/" + name);
    for (auto& [key, value] : json.items()) {
        if (key == "template" || key == "fields") continue;
        Reader::Step inner(m_reader, "." + key);
        // Capital letters decide first, then short names, and object keys get what is left. A key
        // that none of them knows ends in ReadKey, which fails.
        if (IsComponent(key))
            ReadComponent(object, key, value, object);
        else if (!FillShortField(object, key, value, object))
            ReadKey(object, key, value);
    }
    if (json.contains("fields")) ReadShortFields(object, json["fields"]);
}

void TreeReader::ReadShortFields(Object& object, const Json& json) {
    Reader::Step step(m_reader, ".fields");
    if (!json.is_object()) m_reader.Fail("expected names such as { \"icon\": \"Icon#Image.sprite\" }");
    // Begins with a copy of the inherited names: other objects may share the old set. A name given
    // again loses its former targets, the others stay.
    auto own = std::make_shared<ShortFields>(object.m_shortFields ? *object.m_shortFields : ShortFields());
    for (auto& [name, value] : json.items()) {
        Reader::Step inner(m_reader, "." + name);
        // ReadObject would take a capital name for a component, so it could not be reached; an
        // object key would be taken over by the short name.
        if (IsComponent(name) || std::ranges::count(objectKeys, name))
            m_reader.Fail("this name means something already");
        auto& targets = own->targets[name] = {};
        for (auto& one : value.is_array() ? value : Json::array({value})) {
            auto text = ReadValue<std::string>(one, m_reader);
            size_t point = text.rfind('.');
            // For "Icon#Image.sprite" the hash is at 4 and the last point at 10, which gives path
            // "Icon", component "Image" and field "sprite". In "Caption.text" there is no hash, so
            // it falls together with the point at 7 and the component stays empty.
            size_t hash = std::min(text.find('#'), point);
            if (point == text.npos || point == 0 || !object.Child(text.substr(0, hash)))
                m_reader.Fail("\"" + text + "\" leads to no field of a part");
            targets.push_back({text.substr(0, hash),
                               hash < point ? text.substr(hash + 1, point - hash - 1) : "",
                               text.substr(point + 1)});
        }
    }
    // Set only at the end, so a failure above leaves the object with the names it had.
    object.m_shortFields = std::move(own);
}

// Gives one value to every target of the name. `from` is handed on unchanged down through inner
// templates, so that a relative path in the value still begins at the object in whose entry it was
// written.
bool TreeReader::FillShortField(Object& object, const std::string& name, const Json& value, Object& from) {
    if (!object.m_shortFields) return false;
    auto found = object.m_shortFields->targets.find(name);
    if (found == object.m_shortFields->targets.end()) return false;
    for (auto& [path, component, field] : found->second) {
        Object* inner = object.Child(path);
        if (!inner) m_reader.Fail("its part \"" + path + "\" has been left out");
        // Wrapped as { field: value }, the value takes the same way as a component entry in the
        // file, with the same checks and messages.
        if (!component.empty())
            ReadComponent(*inner, component, Json::object({{field, value}}), from);
        else if (inner == &object || !FillShortField(*inner, field, value, from))
            ReadKey(*inner, field, value);
    }
    return true;
}

void TreeReader::ReadKey(Object& object, const std::string& key, const Json& value) {
    if (key == "name") {
        object.m_name = ReadValue<std::string>(value, m_reader);
    } else if (key == "tag") {
        object.m_tag = ReadValue<std::string>(value, m_reader);
    } else if (key == "layer") {
        // Names and numbers go through the same check below: 0 to 31, or the reading fails.
        object.m_layer =
            value.is_string() ? Layers::Named(value.get<std::string>()) : ReadValue<int>(value, m_reader);
        if (object.m_layer < 0 || object.m_layer > 31) m_reader.Fail("there is no layer " + value.dump());
    } else if (key == "active") {
        object.m_active = ReadValue<bool>(value, m_reader);
    } else if (key == "position") {
        object.localPosition(ReadValue<Vector3>(value, m_reader));
    } else if (key == "angle") {
        object.localAngle(ReadValue<float>(value, m_reader));
    } else if (key == "scale") {
        object.localScale(ReadValue<Vector2>(value, m_reader));
    } else if (key == "rect") {
        ReadRect(object, value);
    } else if (key == "children") {
        if (!value.is_array()) m_reader.Fail("expected a list");
        // Children are appended, so those from a template stay and come first. The child knows its
        // parent before its own entry is read.
        for (auto& one : value) {
            Object* child = NewObject();
            child->m_parent = &object;
            object.m_children.push_back(child);
            ReadObject(*child, one);
        }
    } else if (key == "parts") {
        for (auto& [path, part] : value.items()) {
            Reader::Step step(m_reader, "." + path);
            Object* inner = object.Child(path);
            if (!inner) m_reader.Fail("the template has no such part");
            // Null removes the part with all below it. The parent's list is cleaned first, since
            // m_parent cannot be read once the part is deleted.
            if (part.is_null()) {
                std::erase(inner->m_parent->m_children, inner);
                delete inner;
            } else {
                ReadObject(*inner, part);
            }
        }
    } else {
        // Short names of this object are suggested as well, since they are written in the same
        // place as keys.
        std::vector<std::string> known = objectKeys;
        if (object.m_shortFields)
            for (auto& [name, targets] : object.m_shortFields->targets) known.push_back(name);
        std::string nearest = NearestName(key, known);
        m_reader.Fail("an object has no \"" + key + "\"" +
                      (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
    }
}

void TreeReader::ReadComponent(Object& object, const std::string& key, const Json& value, Object& from) {
    // "Image#2" is the second Image.
    size_t hash = key.find('#');
    std::string name = key.substr(0, hash);
    // Without a number the first one is meant. For "Image#2" the hash is at 5, and the digits from
    // 6 on give 2.
    int wanted = hash == std::string::npos ? 1 : std::atoi(key.c_str() + hash + 1);
    const Class* type = Class::Named(name);
    if (!type) {
        std::vector<std::string> known;
        for (const Class* one : Class::All()) known.push_back(one->name);
        std::string nearest = NearestName(name, known);
        m_reader.Fail("there is no component \"" + name + "\"" +
                      (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
    }
    Component* component = nullptr;
    int seen = 0;
    // Only components of exactly this class are counted: among Image, Text, Image the second Image
    // is number 2, as the Text between them does not count.
    for (auto& one : object.m_components)
        if (&one->ownClass() == type && ++seen == wanted) component = one.get();
    // Null removes a component that a template brought in; if there is none, nothing happens.
    if (value.is_null()) {
        std::erase_if(object.m_components, [&](auto& one) { return one.get() == component; });
        return;
    }
    // An entry changes the component if it is there already and adds it otherwise, so the same
    // notation serves new objects and changes to a template.
    if (!component) component = &object.AddQuietly(*type);
    // Must be set before the fields are read, as the references among them are looked up from this
    // object.
    m_reader.from = &from;
    if (!value.is_object()) m_reader.Fail("expected the component's fields");
    // `enabled` belongs to every component, unless the class describes a field of that name, which
    // then gets the value. It is taken out of a copy, since this strict reader would fail on a
    // field that the description does not know.
    if (auto enabled = value.find("enabled");
        enabled != value.end() && !type->description.FieldNamed("enabled")) {
        component->m_enabled = ReadValue<bool>(*enabled, m_reader);
        Json rest = value;
        rest.erase("enabled");
        m_reader.ReadFields(type->own(component), type->description, rest);
        return;
    }
    m_reader.ReadFields(type->own(component), type->description, value);
}

void TreeReader::ReadRect(Object& object, const Json& json) {
    Rectangle& rect = object.MakeRect();
    if (!json.is_object()) m_reader.Fail("expected a rect such as { \"anchor\": \"center\" }");
    // The anchor goes first, whatever its position in the entry, because it also sets pivot and
    // size. The loop below can then replace both with what the entry says.
    if (auto anchor = json.find("anchor"); anchor != json.end()) {
        if (anchor->is_string()) {
            auto found = anchors.find(anchor->get<std::string>());
            if (found == anchors.end())
                m_reader.Fail("there is no anchor \"" + anchor->get<std::string>() + "\"");
            rect.anchorMin(found->second.min);
            rect.anchorMax(found->second.max);
        } else {
            // Four numbers are min x, min y, max x and max y.
            auto sides = ReadValue<std::array<float, 4>>(*anchor, m_reader);
            rect.anchorMin({sides[0], sides[1]});
            rect.anchorMax({sides[2], sides[3]});
        }
        // The anchor's own point, unless it spans something.
        auto middle = [](float min, float max) { return min == max ? min : 0.5f; };
        // "left" gives {0, 0.5}, its own point. With [0, 1, 1, 1] the x side spans and gets 0.5,
        // while y stays at 1.
        rect.pivot(
            {middle(rect.anchorMin().x, rect.anchorMax().x), middle(rect.anchorMin().y, rect.anchorMax().y)});
        // Without a `size`, a side that spans gets 0 and the other keeps what it had: [0, 1, 1, 1]
        // has the span {1, 0}, so only x becomes 0.
        Vector2 span = rect.anchorMax() - rect.anchorMin();
        if (!json.contains("size"))
            rect.sizeDelta({span.x > 0 ? 0 : rect.sizeDelta().x, span.y > 0 ? 0 : rect.sizeDelta().y});
    }
    for (auto& [key, value] : json.items()) {
        Reader::Step step(m_reader, "." + key);
        if (key == "anchor") continue;
        if (key == "pivot")
            rect.pivot(ReadValue<Vector2>(value, m_reader));
        else if (key == "position")
            rect.anchoredPosition(ReadValue<Vector2>(value, m_reader));
        else if (key == "size")
            rect.sizeDelta(ReadValue<Vector2>(value, m_reader));
        else if (key == "angle")
            object.localAngle(ReadValue<float>(value, m_reader));
        else if (key == "scale")
            object.localScale(ReadValue<Vector2>(value, m_reader));
        else
            m_reader.Fail("a rect has anchor, pivot, position, size, angle and scale");
    }
}

// Copying

void TreeReader::CopyShape(const Object& original, Object& copy, Copier& copier) {
    // First pass: makes the objects and components and remembers each pair, but leaves the
    // components' fields to CopyFields. Remembering writes a mark into the original, hence the
    // const_cast.
    copier.Remember(const_cast<Object&>(original), copy);
    copy.m_name = original.m_name;
    copy.m_tag = original.m_tag;
    copy.m_layer = original.m_layer;
    copy.m_active = original.m_active;
    copy.m_place = original.m_place;
    copy.m_depth = original.m_depth;
    copy.m_angle = original.m_angle;
    copy.m_scale = original.m_scale;
    if (original.m_rect) {
        Rectangle& rect = copy.MakeRect();
        rect.anchorMin(original.m_rect->anchorMin());
        rect.anchorMax(original.m_rect->anchorMax());
        rect.pivot(original.m_rect->pivot());
        rect.anchoredPosition(original.m_rect->anchoredPosition());
        rect.sizeDelta(original.m_rect->sizeDelta());
    }
    for (auto& component : original.m_components) {
        // What has died is left out. CopyFields and its index rely on the same rule, so both must
        // change together.
        if (!component->isAlive()) continue;
        Component& own = copy.AddQuietly(component->ownClass());
        own.m_enabled = component->m_enabled;
        copier.Remember(*component, own);
    }
    for (Object* child : original.m_children) {
        if (!child->isAlive()) continue;
        Object* own = NewObject();
        own->m_parent = &copy;
        copy.m_children.push_back(own);
        CopyShape(*child, *own, copier);
    }
}

void TreeReader::CopyFields(const Object& original, Object& copy, Copier& copier) {
    // Counts living components only and so keeps step with CopyShape, which made no copy of the
    // dead ones.
    size_t index = 0;
    for (auto& component : original.m_components) {
        if (!component->isAlive()) continue;
        Component& own = *copy.m_components[index++];
        const Class& type = component->ownClass();
        const void* from = type.own(component.get());
        void* to = type.own(&own);
        for (auto& field : type.description.fields()) {
            if (!field.isProperty()) {
                field.type->Copy(field.Address(to), field.Address(from), copier);
                continue;
            }
            // A property has no address, only a getter and a setter. One temporary takes the
            // original's value, the second takes the copy with its references turned by the
            // copier, and that is what the setter gets.
            std::shared_ptr<void> value = field.type->Make();
            std::shared_ptr<void> copied = field.type->Make();
            field.get(from, value.get());
            field.type->Copy(copied.get(), value.get(), copier);
            field.set(to, copied.get());
        }
    }
    index = 0;
    for (Object* child : original.m_children)
        if (child->isAlive()) CopyFields(*child, *copy.m_children[index++], copier);
}

Object* TreeReader::CopyTree(const Object& original, Object* parent) {
    Object* copy = NewObject();
    // The copy knows its parent here, but the parent does not list it until Place.
    copy->m_parent = parent;
    Copier copier;
    CopyShape(original, *copy, copier);
    CopyFields(original, *copy, copier);
    return copy;
}

// Writing

void TreeReader::Write(const Object& object, Json& json, Writer& writer) {
    // Relies on defaults to stay short: "Untagged", layer 0, active, angle 0 and scale 1 are not
    // written, so reading must begin with an object that has them.
    writer.from = &object;
    json["name"] = object.m_name;
    if (object.m_tag != "Untagged") json["tag"] = object.m_tag;
    if (object.m_layer) json["layer"] = object.m_layer;
    if (!object.m_active) json["active"] = false;
    auto write = [&](const char* key, auto value, Json& to) {
        TypeOf<decltype(value)>().Write(&value, to[key], writer);
    };
    // With a rectangle, the position belongs to `rect` and localPosition is not written; angle and
    // scale stay on the object in both cases.
    if (Rectangle* rect = object.rect()) {
        Json& own = json["rect"];
        write("anchor",
              std::array<float, 4>{rect->anchorMin().x, rect->anchorMin().y, rect->anchorMax().x,
                                   rect->anchorMax().y},
              own);
        write("pivot", rect->pivot(), own);
        write("position", rect->anchoredPosition(), own);
        write("size", rect->sizeDelta(), own);
    } else if (object.localPosition() != Vector3()) {
        write("position", object.localPosition(), json);
    }
    if (object.m_angle != 0) write("angle", object.m_angle, json);
    if (object.m_scale != Vector2{1, 1}) write("scale", object.m_scale, json);
    std::map<std::string, int> seen;
    for (auto& component : object.m_components) {
        if (!component->isAlive()) continue;
        const Class& type = component->ownClass();
        // The second Image is written as "Image#2", the form that ReadComponent counts by.
        int number = ++seen[type.name];
        Json& own = json[number == 1 ? type.name : type.name + "#" + std::to_string(number)];
        // Without this, a component with no fields would be written as null, which ReadComponent
        // takes as an order to remove it.
        own = Json::object();
        if (!component->m_enabled) own["enabled"] = false;
        writer.WriteFields(type.own(component.get()), type.description, own);
    }
    for (Object* child : object.m_children) {
        if (!child->isAlive()) continue;
        Json own = Json::object();
        Write(*child, own, writer);
        json["children"].push_back(std::move(own));
    }
}

// Making objects

void TreeReader::Place(Object& object, Object* parent) {
    // Without a parent there must be an active scene, as it is dereferenced below.
    Scene* scene = parent ? parent->scene() : Scenes::active();
    object.m_parent = parent;
    Life::SetScene(object, scene);
    if (parent) {
        parent->m_children.push_back(&object);
        parent->TreeChanged();
        parent->TellChildrenChanged();
    } else {
        Scenes::Add(*scene, object);
    }
    // Begin comes last, when the tree has its scene and its place in it, so that code which runs
    // now can rely on both.
    Object* roots[] = {&object};
    Life::Begin(roots);
}

Object& CreateObject(std::string_view name, Object* parent) {
    Object* object = TreeReader::NewObject();
    object->name(name);
    TreeReader::Place(*object, parent);
    return *object;
}

Object& Copy(const Object& original, Object* parent) {
    Object* copy = TreeReader::CopyTree(original, parent);
    // Renamed before Place, so that whatever begins to run there sees the final name.
    copy->name(copy->name() + "(Clone)");
    TreeReader::Place(*copy, parent);
    return *copy;
}
