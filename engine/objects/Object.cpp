/*
 * Keeps the object tree, the places in it and the components of each object. Changes to the tree
 * first update the links and version counters and then let Life run the handlers that follow from
 * them. Places are lazy: setters store local values and PlaceChanged marks the subtree stale,
 * while getters go through WorkOutPlace, which refreshes the parents first. World setters convert
 * to local values and use the local setters.
 */
#include "engine/objects/Object.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Rectangle.h"

// Children are owned through plain pointers and deleted here. The object doesn't leave its
// parent's list by itself; Life::Unlink does that beforehand.
Object::~Object() {
    for (Object* child : m_children) delete child;
}

void Object::layer(int value) {
    if (m_layer != value) ++s_treeChanges;
    m_layer = value;
}

void Object::SetLayerOfAll(int value) {
    layer(value);
    for (Object* child : m_children) child->SetLayerOfAll(value);
}

// Builds the path from the top down: Jump in Controls in HUD gives "/HUD/Controls/Jump".
std::string Object::path() const {
    return (m_parent ? m_parent->path() : "") + "/" + m_name;
}

void Object::active(bool value) {
    if (m_active == value) return;
    m_active = value;
    Life::ActiveChanged(*this);
    if (m_parent) m_parent->TellChildrenChanged();
}

// Strict: an object is not below itself.
bool Object::IsBelow(const Object& other) const {
    for (const Object* at = m_parent; at; at = at->m_parent)
        if (at == &other) return true;
    return false;
}

void Object::SetParent(Object* parent, Keep keep) {
    if (parent == m_parent) return;
    if (parent && (parent == this || parent->IsBelow(*this)))
        throw std::invalid_argument(path() + " can't be put below itself");
    // World values must be read before the links change, as they are worked out through the old
    // parent.
    Vector3 place = position();
    float worldAngle = angle();
    Vector2 worldScale = scale();

    // Without a new parent the object becomes a root of the scene it is already in.
    Scene* scene = parent ? parent->m_scene : m_scene;
    Object* before = m_parent;
    std::erase(m_parent ? m_parent->m_children : m_scene->m_roots, this);
    m_parent = parent;
    (parent ? parent->m_children : scene->m_roots).push_back(this);
    ++Life::drawnVersion;
    Life::SetScene(*this, scene);
    ++s_treeChanges;
    PlaceChanged();
    if (keep == Keep::Place) {
        Vector2 above = parent ? parent->scale() : Vector2{1, 1};
        // Divides the parent's scale out: a world scale of 2 below a parent of 4 becomes 0.5.
        // Where the parent's scale is 0 the result is 0 instead of a division by zero.
        m_scale = {above.x != 0 ? worldScale.x / above.x : 0, above.y != 0 ? worldScale.y / above.y : 0};
        PlaceChanged();
        angle(worldAngle);
        position(place);
    }
    for (size_t i = 0; i < m_components.size(); ++i)
        if (m_components[i]->m_isCreated) m_components[i]->OnParentChanged();
    if (m_rect) Rectangle::Tell(*this);
    // Runs after the links and the scene are set, since it compares the new parent's state with
    // the object's own mark.
    Life::ActiveChanged(*this);
    for (Object* one : {before, parent}) {
        if (!one) continue;
        one->TreeChanged();
        one->TellChildrenChanged();
    }
}

int Object::siblingIndex() const {
    auto& siblings = m_parent ? m_parent->m_children : m_scene->m_roots;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::siblingIndex(int value) {
    auto& siblings = m_parent ? m_parent->m_children : m_scene->m_roots;
    std::erase(siblings, this);
    // The index counts without the object itself: moving A to 1 in A, B, C leaves B, C and gives
    // B, A, C. Values outside the range go to the nearest end.
    siblings.insert(siblings.begin() + std::clamp<ptrdiff_t>(value, 0, std::ssize(siblings)), this);
    ++Life::drawnVersion;
    PlaceChanged();
    if (!m_parent) return;
    m_parent->TreeChanged();
    m_parent->TellChildrenChanged();
}

// Takes the path apart from the left: "../Badge" climbs to the parent, then looks for Badge among
// its children. After a leading slash the names start below the topmost parent, whose own name is
// not part of them. An empty path gives the object itself.
Object* Object::Child(std::string_view path) const {
    auto* at = const_cast<Object*>(this);
    if (path.starts_with('/')) {
        while (at->m_parent) at = at->m_parent;
        path.remove_prefix(1);
    }
    while (at && !path.empty()) {
        size_t end = std::min(path.find('/'), path.size());
        std::string_view name = path.substr(0, end);
        // The limit keeps the last name, which has no slash after it, from cutting past the end.
        path.remove_prefix(std::min(end + 1, path.size()));
        if (name == "..") {
            at = at->m_parent;
        } else if (!name.empty() && name != ".") {
            auto found = std::find_if(at->m_children.begin(), at->m_children.end(), [&](Object* child) {
                // Destroyed children stay in the list until EndDestroyed, so they are passed over;
                // among equal names the first living one wins.
                return child->isAlive() && child->m_name == name;
            });
            at = found == at->m_children.end() ? nullptr : *found;
        }
    }
    return at;
}

Component& Object::Add(const std::type_info& type) {
    return Add(Class::Of(type));
}

// Sets the object and class, which Life relies on, before the component becomes reachable. The
// returned reference survives growth of the vector, as the component lives on the heap.
Component& Object::AddQuietly(const Class& type) {
    std::unique_ptr<Component> component(type.make());
    component->m_object = this;
    component->m_class = &type;
    m_components.push_back(std::move(component));
    TreeChanged();
    return *m_components.back();
}

Component& Object::Add(const Class& type) {
    Component& component = AddQuietly(type);
    // If OnCreate throws here outside a Begin, the exception reaches the caller while the
    // component stays attached but disabled.
    Life::Added(component);
    return component;
}

void Object::TreeChanged() {
    for (Object* at = this; at; at = at->m_parent) ++at->m_treeVersion;
}

void Object::TellChildrenChanged() const {
    for (size_t i = 0; i < m_components.size(); ++i)
        if (m_components[i]->m_class->handlers & Class::ChildrenChanged && m_components[i]->m_isOn)
            m_components[i]->OnChildrenChanged();
}

// The place

void Object::PlaceChanged() {
    // Below a stale object everything is stale already, so repeated changes cost nothing until
    // somebody reads a place again.
    if (m_isStale) return;
    m_isStale = true;
    ++m_placeVersion;
    ++s_placeChanges;
    for (Object* child : m_children) child->PlaceChanged();
}

void Object::WorkOutPlace() const {
    if (!m_isStale) return;
    Vector3 place = localPosition();
    float c = 1, s = 0;
    if (m_angle != 0) {
        c = std::cos(m_angle * toRadians);
        s = std::sin(m_angle * toRadians);
    }
    // The own axes in the parent's space, then the origin: at 90 degrees with scale 2, 1 they are
    // 0, 2 and -1, 0.
    Matrix own = {Vector2{c, s} * m_scale.x, Vector2{-s, c} * m_scale.y, place.flat()};
    if (m_parent) {
        // Refreshing the parents first also keeps the rule that a fresh object has no stale
        // parent, on which PlaceChanged relies.
        m_parent->WorkOutPlace();
        m_toWorld = m_parent->m_toWorld * own;
        m_worldDepth = m_parent->m_worldDepth + place.z;
        m_worldScale = m_parent->m_worldScale * m_scale;
        // An odd number of mirrored axes reverses the turning direction: below a parent at 10
        // degrees with scale -1, 1, an own angle of 30 gives -20.
        bool isMirrored = m_parent->m_worldScale.x * m_parent->m_worldScale.y < 0;
        m_worldAngle = Turn(m_parent->m_worldAngle + (isMirrored ? -m_angle : m_angle));
    } else {
        m_toWorld = own;
        m_worldDepth = place.z;
        m_worldScale = m_scale;
        m_worldAngle = m_angle;
    }
    m_isStale = false;
}

Vector3 Object::localPosition() const {
    if (!m_rect) return {m_place.x, m_place.y, m_depth};
    return Vector3(m_rect->AnchorPoint() + m_rect->m_anchoredPosition, m_depth);
}

void Object::localPosition(Vector3 value) {
    m_depth = value.z;
    if (m_rect) {
        // The rectangle stores the distance from its anchor: with the anchor at 100, a value of
        // 130 is kept as 30.
        m_rect->anchoredPosition(value.flat() - m_rect->AnchorPoint());
    } else {
        m_place = value.flat();
    }
    PlaceChanged();
}

void Object::localAngle(float degrees) {
    m_angle = Turn(degrees);
    PlaceChanged();
}

void Object::localScale(Vector2 value) {
    m_scale = value;
    PlaceChanged();
}

Vector3 Object::position() const {
    WorkOutPlace();
    return Vector3(m_toWorld.origin, m_worldDepth);
}

void Object::position(Vector3 value) {
    if (!m_parent) return localPosition(value);
    m_parent->WorkOutPlace();
    // Undoes what WorkOutPlace does: the inverse matrix for the flat part, and a difference for
    // the depth, so 5 below a parent at 3 is stored as 2.
    localPosition(
        Vector3(m_parent->m_toWorld.Inverse().Point(value.flat()), value.z - m_parent->m_worldDepth));
}

float Object::angle() const {
    WorkOutPlace();
    return m_worldAngle;
}

void Object::angle(float degrees) {
    if (!m_parent) return localAngle(degrees);
    m_parent->WorkOutPlace();
    bool isMirrored = m_parent->m_worldScale.x * m_parent->m_worldScale.y < 0;
    float own = degrees - m_parent->m_worldAngle;
    // The reverse of the mirroring in WorkOutPlace: 40 wanted below a mirrored parent at 10 stores
    // -30, which reads back as 10 + 30.
    localAngle(isMirrored ? -own : own);
}

void Object::Place(Vector2 position, float angle) {
    if (m_parent || m_rect) {
        this->angle(angle);
        this->position(position);
        return;
    }
    // A root without a rectangle has equal local and world values, so both are written directly
    // with one PlaceChanged; the depth stays.
    m_place = position;
    m_angle = Turn(angle);
    PlaceChanged();
}

Vector2 Object::scale() const {
    WorkOutPlace();
    return m_worldScale;
}

const Matrix& Object::toWorld() const {
    WorkOutPlace();
    return m_toWorld;
}

Rectangle& Object::MakeRect() {
    if (!m_rect) {
        m_rect = std::make_unique<Rectangle>(*this);
        // From now on the local position comes from the rectangle instead of m_place, so the
        // cached place no longer holds.
        PlaceChanged();
    }
    return *m_rect;
}

// Making and ending objects

void Component::enabled(bool value) {
    if (m_enabled == value) return;
    // Stored before Life is told, because EnabledChanged and SwitchOn read the new value.
    m_enabled = value;
    Life::EnabledChanged(*this);
}

// Null is ignored. The object counts as dead when this returns, but its memory stays until
// EndDestroyed.
void Destroy(Object* object) {
    if (object) Life::Destroy(*object);
}

void Destroy(Component* component) {
    if (component) Life::Destroy(*component);
}

void DestroyAfter(Object* object, float seconds) {
    if (object) Life::DestroyAfter(*object, seconds);
}
