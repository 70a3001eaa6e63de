/*
 * Builds behaviour trees from JSON plans. From keeps the plan and its file name, and each Make
 * reads the plan again into new nodes, so that no two results share a node. MakeNode works its way
 * down by calling itself for whatever lies below, while MakeOne looks up the class by name, lets
 * its caller take the keys common to the kind and reads the rest as the class's own fields. One
 * Reader goes through the whole build.
 */
#include "engine/behaviour/BehaviourTree.h"

#include <nlohmann/json.hpp>

#include "engine/behaviour/Composites.h"
#include "engine/behaviour/Decorators.h"
#include "engine/objects/ValueType.h"

namespace {

// The path "wolf" leads to trees/wolf.json; without such a file the result is null.
const LoadedBy<BehaviourTree> trees([](const std::string& path) -> Asset* {
    std::string file = "trees/" + path + ".json";
    return Content::Exists(file) ? BehaviourTree::From(Content::ReadJson(file), file).release() : nullptr;
});

/// Makes a node, constraint or service and fills its own fields. `reads` handles what all of its kind have.
template <class Base, class F>
std::unique_ptr<Base> MakeOne(std::string_view kind, const Json& json, Reader& reader, F reads) {
    // A bare string is short for an object that has only a type. An object without "type" is taken
    // as it is and then fails the string check.
    const Json* type = json.is_object() && json.contains("type") ? &json["type"] : &json;
    if (!type->is_string())
        reader.Fail("expected a " + std::string(kind) + " such as { \"type\": \"Name\" } or \"Name\"");
    auto name = type->template get<std::string>();
    Reader::Step step(reader, "(" + name + ")");
    auto* own = BehaviourClass<Base>::Named(name);
    if (!own) {
        std::string nearest = BehaviourClass<Base>::Nearest(name);
        reader.Fail("there is no such " + std::string(kind) +
                    (nearest.empty() ? "" : "; is \"" + nearest + "\" meant?"));
    }
    // From here on own must not be null, so this relies on Fail not returning.
    std::unique_ptr<Base> made = own->make();
    Json fields = Json::object();
    if (json.is_object())
        for (auto& [key, value] : json.items()) {
            Reader::Step inner(reader, "." + key);
            // Keys that reads turns down are gathered for the class's own description. Of "type",
            // "weight" and "time" on a node, the first is skipped, the second goes to the node
            // itself and only "time" is left over.
            if (key != "type" && !reads(*made, key, value)) fields[key] = value;
        }
    reader.ReadFields(own->own(made.get()), own->description, fields);
    return made;
}

template <class F>
void ForEach(const Json& json, Reader& reader, F read) {
    if (!json.is_array()) reader.Fail("expected a list");
    for (size_t i = 0; i < json.size(); ++i) {
        Reader::Step step(reader, "[" + std::to_string(i) + "]");
        read(json[i]);
    }
}

}  // namespace

std::unique_ptr<BehaviourTree> BehaviourTree::From(const Json& plan, const std::string& file) {
    auto tree = std::make_unique<BehaviourTree>();
    tree->m_plan = std::make_shared<Json>(plan);
    tree->m_file = file;
    // The nodes are thrown away; only the reading matters here.
    tree->Make();  // so that mistakes show at once
    return tree;
}

std::unique_ptr<BehaviourNode> BehaviourTree::Make() const {
    Reader reader(Reader::Manner::Strict, m_file);
    auto root = MakeNode(*m_plan, reader);
    // Comes after the last node is made, while root still owns them all.
    reader.FinishReferences();
    return root;
}

std::unique_ptr<BehaviourNode> BehaviourTree::MakeNode(const Json& json, Reader& reader) {
    auto node = MakeOne<BehaviourNode>(
        "node", json, reader, [&](BehaviourNode& own, const std::string& key, const Json& value) {
            if (key == "weight") {
                TypeOf<float>().Read(&own.m_weight, value, reader);
            } else if (key == "constraints") {
                ForEach(value, reader, [&](const Json& one) {
                    own.m_constraints.push_back(MakeOne<BehaviourConstraint>(
                        "constraint", one, reader,
                        [&](BehaviourConstraint& made, const std::string& field, const Json& flag) {
                            if (field == "invert") TypeOf<bool>().Read(&made.invert, flag, reader);
                            return field == "invert";
                        }));
                });
            } else if (key == "services") {
                ForEach(value, reader, [&](const Json& one) {
                    own.m_services.push_back(MakeOne<BehaviourService>(
                        "service", one, reader,
                        [](BehaviourService&, const std::string&, const Json&) { return false; }));
                });
            } else if (auto* composite = dynamic_cast<CompositeNode*>(&own); composite && key == "children") {
                ForEach(value, reader,
                        [&](const Json& one) { composite->m_children.push_back(MakeNode(one, reader)); });
            } else if (auto* decorator = dynamic_cast<DecoratorNode*>(&own); decorator && key == "child") {
                decorator->m_child.push_back(MakeNode(value, reader));
            } else if (key == "children" || key == "child") {
                // Reached when the key doesn't suit the node: "children" on a decorator, "child"
                // on a composite, or either one on any other node.
                reader.Fail(decorator   ? "this node has one \"child\""
                            : composite ? "this node has a list of \"children\""
                                        : "this node has nothing below it");
            } else {
                // Hands the key back to MakeOne, which puts it with the node's own fields.
                return false;
            }
            return true;
        });
    // Only known once all keys are read. A decorator written as a bare string ends here too, as it
    // has no place for a child.
    if (dynamic_cast<DecoratorNode*>(node.get()) && node->children().empty())
        reader.Fail((json.is_string() ? json : json["type"]).dump() + " lacks its \"child\"");
    return node;
}
