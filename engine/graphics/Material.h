#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Matrix4.h"
#include "engine/objects/Asset.h"

class Texture;

/// The name of a shader property, quick to compare: "_Amount".
class Property {
public:
    Property(std::string_view name);
    Property(const std::string& name) : Property(std::string_view(name)) {}
    Property(const char* name) : Property(std::string_view(name)) {}
    explicit Property(int id) : m_id(id) {}

    int id() const { return m_id; }
    const std::string& name() const;
    bool operator==(const Property&) const = default;

private:
    int m_id;
};

/// A shader with values for its properties. content/materials/flash.json is
/// { "shader": "tint", "_Color": "#ffffff", "_Amount": 0.9 } and loads as `Load<Material>("flash")`.
class Material : public Asset {
public:
    /// The name of a file in content/shaders/.
    explicit Material(std::string_view shader = "sprite");
    Material(const Material& original) { TakeFrom(original); }
    void TakeFrom(const Material& other);

    const std::string& shader() const { return m_shader; }

    void Set(Property name, float value);
    void Set(Property name, Vector2 value);
    void Set(Property name, const Color& value);
    void Set(Property name, const Matrix4& value);
    void Set(Property name, Texture* value);

    /// Zeros, white, identity or none for what was never set.
    float Number(Property name) const;
    Vector2 Pair(Property name) const;
    Color GetColor(Property name) const;
    Matrix4 GetMatrix(Property name) const;
    Texture* GetTexture(Property name) const;

    /// Whether both draw the same, so that what they draw may go out together.
    bool LooksLike(const Material& other) const;

private:
    enum class Kind { Numbers, Matrix, Texture };
    struct Value {
        Property name;
        Kind kind;
        Matrix4 numbers;
        Ref<Texture> texture;
    };
    const Value* Find(Property name, Kind kind) const;
    Value& Own(Property name, Kind kind);

    std::string m_shader;
    std::vector<Value> m_values;
};

/// The material of something drawn: a shared one, or a copy of its own. Each can be read, replaced and put
/// back by identity.
class MaterialPlace {
public:
    MaterialPlace() = default;
    /// Copies start from the shared material.
    MaterialPlace(const MaterialPlace& other) : m_current(other.shared()) {}
    MaterialPlace& operator=(const MaterialPlace& other) {
        m_current = other.shared();
        return *this;
    }

    /// None means the one that suits the class.
    Material* get() const { return m_current; }
    void Set(Ref<Material> material) { m_current = material; }
    /// The present one, or the one that the own copy was made from.
    Ref<Material> shared() const;
    /// A copy of the present one that only this place uses, and shows from now on.
    Material& Own(std::string_view usualShader);

private:
    struct Copy {
        Ref<Material> original;
        std::unique_ptr<Material> own;
    };

    Ref<Material> m_current;
    // One for each original: whoever takes over for a moment finds the earlier copy again.
    std::vector<Copy> m_copies;
};
