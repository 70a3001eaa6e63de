/*
 * Holds what a class tells of its fields and methods, and reaches their values through untyped
 * pointers. Entries are appended base first, and lookups run backwards so that a derived class's
 * entry hides its base's. Pointers and references to entries point into the vectors, so they hold
 * only until another entry is added.
 */
#include "engine/objects/Description.h"

#include <algorithm>
#include <numeric>

#include "engine/objects/ValueType.h"

namespace {

/// How many letters must change to turn one name into the other.
size_t Difference(std::string_view a, std::string_view b) {
    // One row of the edit distance table: row[j] is the cost of turning the letters of a read so
    // far into the first j of b, and corner keeps the diagonal value that the row has just
    // overwritten. "shw" and "Show" differ by 1, as case is ignored.
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), size_t{0});
    for (size_t i = 0; i < a.size(); ++i) {
        size_t corner = row[0];
        row[0] = i + 1;
        for (size_t j = 0; j < b.size(); ++j) {
            bool isSame = std::tolower(a[i]) == std::tolower(b[j]);
            size_t change = corner + (isSame ? 0 : 1);
            corner = row[j + 1];
            row[j + 1] = std::min({change, row[j] + 1, row[j + 1] + 1});
        }
    }
    return row.back();
}

}  // namespace

std::string NearestName(std::string_view name, const std::vector<std::string>& known) {
    std::string nearest;
    // The limit grows with the name: four letters give 4, so at most 3 changes pass. Of equally
    // near names the first stays.
    size_t least = name.size() / 2 + 2;
    for (auto& one : known) {
        size_t difference = Difference(name, one);
        if (difference >= least) continue;
        least = difference;
        nearest = one;
    }
    return nearest;
}

void Field::Get(const void* object, void* value) const {
    if (isProperty()) return get(object, value);
    Copier copier;
    type->Copy(value, Address(object), copier);
}

void Field::Set(void* object, const void* value) const {
    if (isProperty()) return set(object, value);
    Copier copier;
    type->Copy(Address(object), value, copier);
}

Field& Description::AddField(const char* name, const ValueType& type) {
    Field& field = m_fields.emplace_back();
    field.name = name;
    // The offset is still -1 here, so the field counts as a property until the caller fills it in.
    field.type = &type;
    return field;
}

Method& Description::AddMethod(const char* name,
                               std::function<void(void* object, const void* argument)> call) {
    Method& method = m_methods.emplace_back();
    method.name = name;
    method.call = std::move(call);
    return method;
}

const Field* Description::FieldNamed(std::string_view name) const {
    // The own class comes last and wins.
    for (size_t i = m_fields.size(); i-- > 0;)
        if (m_fields[i].name == name) return &m_fields[i];
    return nullptr;
}

const Method* Description::MethodNamed(std::string_view name) const {
    for (size_t i = m_methods.size(); i-- > 0;)
        if (m_methods[i].name == name) return &m_methods[i];
    return nullptr;
}

std::string Description::Nearest(std::string_view name) const {
    std::vector<std::string> known;
    for (auto& field : m_fields) known.push_back(field.name);
    for (auto& method : m_methods) known.push_back(method.name);
    return NearestName(name, known);
}

std::optional<std::string> Description::Lack(const void* object) const {
    for (auto& field : m_fields) {
        if (field.isProperty()) continue;
        // Asked for optional fields too, as the type may find a gap deeper inside: "[2].label"
        // from m_rows becomes ".m_rows[2].label".
        if (auto lack = field.type->Lack(field.Address(object), field.isNeeded))
            return "." + field.name + *lack;
    }
    return std::nullopt;
}
