/*
 * Keeps a shader's values in a short list that is searched by property number and kind, and
 * compares such lists to tell whether two materials draw alike. A place that shows a material can
 * swap the shared one for a copy of its own, which is filled afresh from the original at each
 * swap. The loader at the end builds materials from JSON, choosing the kind of each value by its
 * form.
 */
#include "engine/graphics/Material.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/graphics/Sprite.h"

namespace {

// A name's index here is its number, so names may only be appended. The list is made at first use
// and never deleted, so static objects can use it during start and exit.
std::vector<std::string>& PropertyNames() {
    static auto* names = new std::vector<std::string>;
    return *names;
}

}  // namespace

Property::Property(std::string_view name) {
    auto& names = PropertyNames();
    // A new name is not found, so the number equals the size, which is the index that the next
    // line fills: after three names it gets 3.
    m_id = static_cast<int>(std::find(names.begin(), names.end(), name) - names.begin());
    if (m_id == std::ssize(names)) names.emplace_back(name);
}

const std::string& Property::name() const {
    // The reference holds only until another new name is added, as the vector may then move its
    // strings.
    return PropertyNames().at(static_cast<size_t>(m_id));
}

Material::Material(std::string_view shader) : m_shader(shader) {}

void Material::TakeFrom(const Material& other) {
    m_shader = other.m_shader;
    m_values = other.m_values;
}

const Material::Value* Material::Find(Property name, Kind kind) const {
    for (auto& value : m_values)
        if (value.name == name && value.kind == kind) return &value;
    return nullptr;
}

// Keeps one entry for each name: setting another kind changes the entry's kind, after which
// getters of the old kind find nothing. The reference holds until the next new entry.
Material::Value& Material::Own(Property name, Kind kind) {
    for (auto& value : m_values) {
        if (value.name != name) continue;
        value.kind = kind;
        return value;
    }
    m_values.push_back({name, kind, {}, {}});
    return m_values.back();
}

void Material::Set(Property name, float value) {
    // Numbers, pairs and colours share one kind, so 0.5 set here reads as (0.5, 0) through Pair.
    Set(name, Color{value, 0, 0, 0});
}

void Material::Set(Property name, Vector2 value) {
    Set(name, Color{value.x, value.y, 0, 0});
}

void Material::Set(Property name, const Color& value) {
    auto& numbers = Own(name, Kind::Numbers).numbers.m;
    numbers = {value.r, value.g, value.b, value.a};
}

void Material::Set(Property name, const Matrix4& value) {
    Own(name, Kind::Matrix).numbers = value;
}

void Material::Set(Property name, Texture* value) {
    Own(name, Kind::Texture).texture = value;
}

float Material::Number(Property name) const {
    auto* value = Find(name, Kind::Numbers);
    return value ? value->numbers.m[0] : 0;
}

Vector2 Material::Pair(Property name) const {
    auto* value = Find(name, Kind::Numbers);
    return value ? Vector2{value->numbers.m[0], value->numbers.m[1]} : Vector2{};
}

Color Material::GetColor(Property name) const {
    auto* value = Find(name, Kind::Numbers);
    if (!value) return {};
    auto& numbers = value->numbers.m;
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Matrix4 Material::GetMatrix(Property name) const {
    auto* value = Find(name, Kind::Matrix);
    return value ? value->numbers : Matrix4();
}

Texture* Material::GetTexture(Property name) const {
    auto* value = Find(name, Kind::Texture);
    return value ? value->texture.get() : nullptr;
}

bool Material::LooksLike(const Material& other) const {
    if (this == &other) return true;
    if (m_shader != other.m_shader || m_values.size() != other.m_values.size()) return false;
    // Names are unique within a list, so with equal sizes it is enough to look from one side; the
    // order does not matter.
    return std::ranges::all_of(m_values, [&](const Value& own) {
        auto* its = other.Find(own.name, own.kind);
        return its && its->numbers == own.numbers && its->texture.get() == own.texture.get();
    });
}

Ref<Material> MaterialPlace::shared() const {
    for (auto& copy : m_copies)
        if (m_current == copy.own.get()) return copy.original;
    return m_current;
}

// A copy already in use comes back with its changes. Otherwise the copy made earlier for the
// present original is reused at the same address but overwritten with the original's values, so
// earlier changes to it are lost. With no material, null serves as the original and the copy
// starts from the usual shader.
Material& MaterialPlace::Own(std::string_view usualShader) {
    for (auto& copy : m_copies)
        if (m_current == copy.own.get()) return *copy.own;
    auto known = std::ranges::find(m_copies, m_current, &Copy::original);
    if (known == m_copies.end())
        known = m_copies.insert(known, {m_current, std::make_unique<Material>(usualShader)});
    known->own->TakeFrom(m_current ? *m_current : Material(usualShader));
    m_current = known->own.get();
    return *m_current;
}

static const LoadedBy<Material> materials([](const std::string& path) -> Asset* {
    std::string file = "materials/" + path + ".json";
    if (!Content::Exists(file)) return nullptr;
    Json json = Content::ReadJson(file);
    Reader reader(Reader::Manner::Strict, file);
    // Freed by the pointer if reading a value throws; otherwise release hands it to the caller.
    auto material = std::make_unique<Material>(json.value("shader", "sprite"));
    for (auto& [name, value] : json.items()) {
        Reader::Step step(reader, name);
        if (name == "shader") continue;
        if (value.is_number()) {
            material->Set(name, value.get<float>());
        } else if (value.is_array()) {
            Vector2 pair;
            TypeOf<Vector2>().Read(&pair, value, reader);
            material->Set(name, pair);
        } else if (value.is_string() && value.get<std::string>().starts_with('#')) {
            Color color;
            TypeOf<Color>().Read(&color, value, reader);
            material->Set(name, color);
        } else {
            // What is left, such as a string without '#', is read as a sprite, of which only the
            // texture is kept. Without a sprite the property stays unset.
            Ref<Sprite> sprite;
            TypeOf<Ref<Sprite>>().Read(&sprite, value, reader);
            if (sprite) material->Set(name, &sprite->texture());
        }
    }
    return material.release();
});
