#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/objects/Ref.h"

class Class;
class Component;
class Rectangle;
class Scene;
class ShortFields;

/// What becomes of an object's place when its parent changes.
enum class Keep {
    Place,   ///< It stays where it is seen.
    Values,  ///< Its local values stay as they are.
};

/// A thing in a scene: a name, a place, children and components. Templates are objects as well, which belong
/// to no scene and never run.
class Object final : public Living {
public:
    ~Object() override;

    const std::string& name() const { return m_name; }
    void name(std::string_view value) { m_name = value; }
    const std::string& tag() const { return m_tag; }
    void tag(std::string_view value) { m_tag = value; }
    int layer() const { return m_layer; }
    void layer(int value);
    void SetLayerOfAll(int layer);
    /// None for templates.
    Scene* scene() const { return m_scene; }
    /// For messages: "/HUD/Controls/Jump".
    std::string path() const;

    // On and off
    bool active() const { return m_active; }
    /// Runs `OnCreate`, `OnEnable` or `OnDisable` of everything below inside the call.
    void active(bool value);
    /// Itself and all parents are active.
    bool isActiveInTree() const { return m_isActiveInTree; }

    // Tree
    Object* parent() const { return m_parent; }
    void SetParent(Object* parent, Keep keep = Keep::Place);
    /// Destroyed children keep their place here until the end of the frame.
    std::span<Object* const> children() const { return m_children; }
    int siblingIndex() const;
    void siblingIndex(int value);
    bool IsBelow(const Object& other) const;
    /// Grows whenever an object or a component here or below was added, removed or moved in the tree.
    unsigned treeVersion() const { return m_treeVersion; }
    /// "Body/Visual", "../Badge" or "/" for the topmost parent. Inactive objects are found too.
    Object* Child(std::string_view path) const;

    // Place relative to the parent. An object in the interface has a rectangle that works with these.
    Vector3 localPosition() const;
    void localPosition(Vector3 value);
    void localPosition(Vector2 value) { localPosition(Vector3(value, m_depth)); }
    float localAngle() const { return m_angle; }
    void localAngle(float degrees);
    Vector2 localScale() const { return m_scale; }
    void localScale(Vector2 value);

    // Place in the world. `angle` follows mirroring parents, `scale` is the product of all local scales.
    Vector3 position() const;
    void position(Vector3 value);
    void position(Vector2 value) { position(Vector3(value, position().z)); }
    float angle() const;
    void angle(float degrees);
    Vector2 scale() const;
    /// The direction of the own x axis, without scale.
    Vector2 right() const { return Vector2::FromAngle(angle()); }
    Vector2 up() const { return right().Left(); }
    const Matrix& toWorld() const;
    /// Position and angle in the world in one go.
    void Place(Vector2 position, float angle);
    /// Grows whenever the place in the world may have changed since it was last read.
    unsigned placeVersion() const { return m_placeVersion; }
    /// Grow whenever the place of any object may have changed, or the parent or layer of any.
    static unsigned placeChanges() { return s_placeChanges; }
    static unsigned treeChanges() { return s_treeChanges; }

    /// The interface rectangle, or null for objects of the world.
    Rectangle* rect() const { return m_rect.get(); }
    Rectangle& MakeRect();

    // Components
    template <class T>
    T* Get() const {
        for (auto& component : m_components)
            if (T* found = Cast<T>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> found;
        for (auto& component : m_components)
            if (T* one = Cast<T>(component.get())) found.push_back(one);
        return found;
    }
    /// On this object or the nearest one above it.
    template <class T>
    T* GetAbove() const {
        for (const Object* at = this; at; at = at->m_parent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    /// On this object or below, depth first.
    template <class T>
    T* GetBelow(bool alsoInactive = false) const {
        if (!alsoInactive && !m_active) return nullptr;
        if (T* found = Get<T>()) return found;
        for (Object* child : m_children)
            if (T* found = child->GetBelow<T>(alsoInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllBelow(bool alsoInactive = false) const {
        std::vector<T*> found;
        Gather(found, alsoInactive);
        return found;
    }
    /// The class must be known; see Known.h.
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(typeid(T)));
    }
    Component& Add(const Class& type);
    std::span<const std::unique_ptr<Component>> components() const { return m_components; }

private:
    friend class Life;
    friend class Component;
    friend class Rectangle;
    friend class Copier;
    friend class TreeReader;

    Object() = default;

    Component& Add(const std::type_info& type);
    Component& AddQuietly(const Class& type);  // without running it

    /// Dead components are no longer found.
    template <class T>
    static T* Cast(Component* component);

    template <class T>
    void Gather(std::vector<T*>& found, bool alsoInactive) const {
        if (!alsoInactive && !m_active) return;
        for (auto& component : m_components)
            if (T* one = Cast<T>(component.get())) found.push_back(one);
        for (Object* child : m_children) child->Gather(found, alsoInactive);
    }

    void PlaceChanged();
    void WorkOutPlace() const;
    void TreeChanged();
    void TellChildrenChanged() const;

    std::string m_name;
    std::string m_tag = "Untagged";
    int m_layer = 0;
    bool m_active = true;
    bool m_isActiveInTree = false;
    Scene* m_scene = nullptr;
    Object* m_parent = nullptr;
    std::vector<Object*> m_children;
    unsigned m_treeVersion = 1;
    std::vector<std::unique_ptr<Component>> m_components;
    std::unique_ptr<Rectangle> m_rect;
    std::shared_ptr<const ShortFields> m_shortFields;  // only while content may still fill them

    Vector2 m_place;
    float m_depth = 0;
    float m_angle = 0;
    Vector2 m_scale = {1, 1};

    // The place in the world, worked out when somebody asks. Whoever is stale has only stale children.
    mutable bool m_isStale = true;
    mutable Matrix m_toWorld;
    mutable float m_worldDepth = 0;
    mutable float m_worldAngle = 0;
    mutable Vector2 m_worldScale;
    mutable unsigned m_placeVersion = 1;
    static inline unsigned s_placeChanges = 0;
    static inline unsigned s_treeChanges = 0;
};

#include "engine/objects/Component.h"  // holds what needs both classes, making and destroying too
