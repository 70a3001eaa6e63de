#pragma once

#include <memory>

#include "engine/behaviour/BehaviourNode.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Json.h"

class Reader;

/// The plan of a tree of nodes. content/trees/duel.json loads as `Load<BehaviourTree>("duel")`:
///
///     { "type": "Parallel", "result": "AlwaysRunning", "children": [
///         "BehaviourPlanner",
///         { "type": "WeightedRandom", "children": [
///             { "type": "WaitAction", "weight": 0.4, "m_duration": 0.5 } ] },
///         { "type": "DashAction", "constraints": [{ "type": "IsStunned", "invert": true }],
///           "services": ["DebugService"] } ] }
///
/// A class without fields may stand as its name alone. Decorators have one "child".
class BehaviourTree : public Asset {
public:
    /// A new tree with all fields at their beginning.
    std::unique_ptr<BehaviourNode> Make() const;

    /// Checks a plan; the file is named in messages.
    static std::unique_ptr<BehaviourTree> From(const Json& plan, const std::string& file);

private:
    static std::unique_ptr<BehaviourNode> MakeNode(const Json& json, Reader& reader);

    std::shared_ptr<const Json> m_plan;
    std::string m_file;
};
