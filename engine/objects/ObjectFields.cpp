/*
 * Gives an Object a Description of its own, so that its values can be read and set by field name.
 * Each entry pairs a getter with a setter and keeps no state. The list is built once, at the first
 * request, and shared from then on.
 */
#include "engine/objects/ObjectFields.h"

#include "engine/objects/Object.h"
#include "engine/objects/ValueType.h"
#include "engine/ui/Rectangle.h"

namespace {

Description Describe() {
    Description description;
    Fields<Object> object(description);
    object(
        "active", +[](const Object& own) { return own.active(); },
        +[](Object& own, bool value) { own.active(value); });
    object(
        "position",
        +[](const Object& own) {
            return own.rect() ? own.rect()->anchoredPosition() : own.localPosition().flat();
        },
        +[](Object& own, Vector2 value) {
            own.rect() ? own.rect()->anchoredPosition(value) : own.localPosition(value);
        });
    // The setter puts the present x and y back in, so that only z changes.
    object(
        "depth", +[](const Object& own) { return own.localPosition().z; },
        +[](Object& own, float value) { own.localPosition(Vector3(own.localPosition().flat(), value)); });
    object(
        "angle", +[](const Object& own) { return own.localAngle(); },
        +[](Object& own, float value) { own.localAngle(value); });
    object(
        "scale", +[](const Object& own) { return own.localScale(); },
        +[](Object& own, Vector2 value) { own.localScale(value); });

    // Reading must not give the object a rectangle, so without one a temporary Rectangle answers.
    // The setters below go through MakeRect instead, whose rectangle stays with the object.
    auto rect = [](const Object& own) {
        return own.rect() ? *own.rect() : Rectangle(const_cast<Object&>(own));
    };
    // Static, so that the lambdas below can use it without a capture; with a capture they would
    // not turn into function pointers.
    static constexpr auto read = rect;
    object(
        "size", +[](const Object& own) { return read(own).sizeDelta(); },
        +[](Object& own, Vector2 value) { own.MakeRect().sizeDelta(value); });
    object(
        "pivot", +[](const Object& own) { return read(own).pivot(); },
        +[](Object& own, Vector2 value) { own.MakeRect().pivot(value); });
    object(
        "anchorMin", +[](const Object& own) { return read(own).anchorMin(); },
        +[](Object& own, Vector2 value) { own.MakeRect().anchorMin(value); });
    object(
        "anchorMax", +[](const Object& own) { return read(own).anchorMax(); },
        +[](Object& own, Vector2 value) { own.MakeRect().anchorMax(value); });
    return description;
}

}  // namespace

const Description& ObjectFields::Description() {
    static const ::Description description = Describe();
    return description;
}
