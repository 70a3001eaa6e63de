/*
 * Lets a number in a tree be a constant or the name of a blackboard field. Read sorts them by JSON
 * type, a string being a name, and doesn't look the name up; Get does so in each call.
 */
#include "engine/behaviour/Blackboard.h"

#include <nlohmann/json.hpp>

#include "engine/objects/Known.h"

namespace {

class MemoryVariableType : public ValueTypes::Plain<MemoryVariable> {
public:
    std::string name() const override { return "number or blackboard entry"; }
    void Read(void* value, const Json& json, Reader& reader) const override {
        if (json.is_string()) {
            *static_cast<MemoryVariable*>(value) = MemoryVariable(json.get<std::string>());
            return;
        }
        float constant = 0;
        TypeOf<float>().Read(&constant, json, reader);
        *static_cast<MemoryVariable*>(value) = constant;
    }
    void Write(const void* value, Json& json, Writer& writer) const override {
        auto& own = *static_cast<const MemoryVariable*>(value);
        float constant = own.constant();
        if (own.entry().empty())
            TypeOf<float>().Write(&constant, json, writer);
        else
            json = own.entry();
    }
};

}  // namespace

template <>
const ValueType& TypeOf<MemoryVariable>() {
    static const MemoryVariableType type;
    return type;
}

// An empty entry marks a constant. Otherwise the field is found by name in the blackboard's
// description and must be a float: an int field throws just as an unknown name or a null
// blackboard does.
float MemoryVariable::Get(const Blackboard* blackboard) const {
    if (m_entry.empty()) return m_constant;
    const Field* field = blackboard ? blackboard->ownClass().description.FieldNamed(m_entry) : nullptr;
    if (!field || field->type->type() != typeid(float))
        throw ContentError("the blackboard has no number \"" + m_entry + "\"");
    float value = 0;
    field->Get(blackboard->ownClass().own(const_cast<Blackboard*>(blackboard)), &value);
    return value;
}
