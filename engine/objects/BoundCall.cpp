/*
 * Turns a call written in content into a target with a method or field, and carries it out later.
 * Bind does the lookup once: it splits the text, searches the object's components and then the
 * object itself, and reads the fixed argument into a value of the described type. Run then works
 * from the stored pointers alone, and CopiedBy redirects them to the matching target in a copied
 * tree.
 */
#include "engine/objects/BoundCall.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/objects/ObjectFields.h"

namespace {

/// The target as the class that describes it sees it.
void* Own(Living* target) {
    // Field offsets and method calls start from the described class, whose address can differ from
    // that of its Component base, so the pointer is converted before it becomes void*.
    if (auto* component = dynamic_cast<Component*>(target)) return component->ownClass().own(component);
    return dynamic_cast<Object*>(target);
}

const Description& DescriptionOf(Living* target) {
    if (auto* component = dynamic_cast<Component*>(target)) return component->ownClass().description;
    return ObjectFields::Description();
}

}  // namespace

void BoundCalls::Call::Run(const void* ownArgument, const std::type_info* type) const {
    if (!target) return;
    try {
        if (field) return field->Set(object, argument.get());
        if (!method->argument || argument) return method->call(object, argument.get());
        // The types must be identical, as nothing is converted: an event's int does not reach a
        // method that takes a float. Whoever passes ownArgument must pass type too.
        if (ownArgument && method->argument->type() == *type) return method->call(object, ownArgument);
        Log::Error("{0} wants {1}, which its event does not carry", text, method->argument->name());
    } catch (const std::exception& problem) {
        Log::Error("{0} failed: {1}", text, problem.what());
    }
}

BoundCalls::Call BoundCalls::Call::Bind(const Json& json, Reader& reader) {
    Call call;
    const Json* argument = nullptr;
    if (json.is_array() && !json.empty() && json[0].is_string() && json.size() <= 2) {
        call.text = json[0].get<std::string>();
        if (json.size() == 2) argument = &json[1];
    } else if (json.is_string()) {
        call.text = json.get<std::string>();
    } else {
        reader.Fail("expected a call such as \"Panel.Show\", found " + json.dump());
    }

    // The method follows the last point; "../" holds points too.
    size_t point = call.text.rfind('.');
    // "../Panel#Fader.Show" gives the name "Show", the wanted class "Fader" and the object at
    // "../Panel".
    bool isOwn = point == std::string::npos;
    std::string name = isOwn ? call.text : call.text.substr(point + 1);
    std::string path = isOwn ? "" : call.text.substr(0, point);
    size_t hash = path.find('#');
    std::string wanted = hash == std::string::npos ? "" : path.substr(hash + 1);
    Object* object = reader.FindObject(path.substr(0, hash));

    std::vector<Living*> candidates;
    for (auto& component : object->components())
        if (wanted.empty() || component->ownClass().name == wanted) candidates.push_back(component.get());
    // Last, so that a component's method wins over the object's own of the same name.
    if (wanted.empty()) candidates.push_back(object);
    std::vector<std::string> known;
    for (Living* candidate : candidates) {
        const Description& description = DescriptionOf(candidate);
        call.method = description.MethodNamed(name);
        // Within one candidate a method beats a field, but the first candidate with either ends
        // the search: an earlier component's field hides a later one's method.
        if (!call.method && argument) call.field = description.FieldNamed(name);
        if (call.method || call.field) {
            call.target = candidate;
            call.object = Own(candidate);
            break;
        }
        for (auto& method : description.methods()) known.push_back(method.name);
        if (!argument) continue;
        for (auto& field : description.fields()) known.push_back(field.name);
    }
    if (!call.target) {
        std::string nearest = NearestName(name, known);
        reader.Fail("nothing at " + object->path() + " has a " + (argument ? "field or " : "") + "method \"" +
                    name + "\"" + (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
    }
    if (argument) {
        const ValueType* type = call.method ? call.method->argument : call.field->type;
        if (!type) reader.Fail("\"" + call.text + "\" takes no argument");
        call.argumentText = argument->dump();
        call.argument = type->Make();
        type->Read(call.argument.get(), *argument, reader);
    }
    return call;
}

BoundCalls::Call BoundCalls::Call::CopiedBy(const Copier& copier) const {
    Call copy = *this;
    copy.target = copier.Copied(target);
    // Without a copied target the old address stays, which Run never reaches because it tests
    // target first.
    if (copy.target) copy.object = Own(copy.target);
    return copy;
}
