// What menus do with cars.

#include <algorithm>
#include <tuple>

#include "engine/animation/Animator.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/assembly/VisualHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/body/MaskedTiled.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/core/StableSort.h"

// Bodies are taken out of the simulation rather than disabled, looks are left as they are, and
// each other component is switched off. Nothing is destroyed here, unlike in
// RemovePhysicsComponents.
void CarHelper::DisablePhysicsComponents(Object& car) {
    for (Component* one : car.GetAllBelow<Component>()) {
        bool isLook = dynamic_cast<Drawable*>(one) || dynamic_cast<SortingGroup*>(one) ||
                      dynamic_cast<Animator*>(one) || dynamic_cast<MaterialReplacer*>(one) ||
                      dynamic_cast<MaskedTiled*>(one) || dynamic_cast<RotationBehaviour*>(one);
        if (auto* body = dynamic_cast<Body*>(one))
            body->simulated(false);
        else if (!isLook)
            one->enabled(false);
    }
}

template <class T>
static void RemoveAll(const Object& below) {
    // Components that are no longer alive are passed over, so none is destroyed twice.
    for (auto& component : below.components())
        if (component->isAlive() && dynamic_cast<T*>(component.get())) Destroy(component.get());
    for (const Object* child : below.children()) RemoveAll<T>(*child);
}

// Each kind is cleared from the whole tree before the next. Joints go first and bodies last, so
// that nothing attached to a body outlives it.
void CarHelper::RemovePhysicsComponents(Object& car) {
    RemoveAll<Joint>(car);
    RemoveAll<Collider>(car);
    RemoveAll<Body>(car);
}

void CarHelper::ChangeDrawingOrder(Object& car, int change, const Canvas* canvas) {
    // The same change goes to each sprite, so their order among themselves stays as it was.
    for (auto* sprite : car.GetAllBelow<SpriteRenderer>()) {
        sprite->sortingOrder(sprite->sortingOrder() + change);
        if (canvas) sprite->sortingLayer(canvas->sortingLayer());
    }
}

namespace {

/// A picture of a car with its place in the order of drawing.
struct RendererElement {
    SpriteRenderer* renderer;
    int sortingLayer;
    int sortingOrder;

    // Compared from left to right: layer, order, priority, then depth. Depth is negated so that
    // the larger z comes first and is drawn beneath: z 2 gives -2, which sorts before the -1 of z
    // 1.
    auto place() const {
        return std::tuple(sortingLayer, sortingOrder, renderer->priority(), -renderer->object().position().z);
    }
};

/// All that is seen of a car, in the order of drawing.
std::vector<RendererElement> ElementsOf(const Car& car) {
    std::vector<RendererElement> elements;
    for (auto* sprite : car.object().GetAllBelow<SpriteRenderer>()) {
        // AddImage dereferences the sprite, so a renderer without one must not get into the list.
        if (!sprite->enabled() || !sprite->sprite()) continue;
        auto* group = sprite->Get<SortingGroup>();
        // A sorting group on the same object overrides the sprite's own layer and order.
        RendererElement element = {sprite, group ? group->sortingLayer() : sprite->sortingLayer(),
                                   group ? group->sortingOrder() : sprite->sortingOrder()};
        elements.push_back(element);
    }
    // Stable, so sprites with equal places keep the order in which they were found.
    StableSort(elements, &RendererElement::place);
    return elements;
}

/// The same picture at the same place, one world unit to a canvas unit.
void AddImage(Object& picture, SpriteRenderer& source) {
    Object& object = CreateObject(source.object().name(), &picture);
    object.layer(picture.layer());
    Rectangle& rect = object.MakeRect();
    Sprite& sprite = *source.sprite();
    bool isWhole = source.mode() == SpriteRenderer::Mode::Simple;
    Vector2 scale = source.object().scale();
    // The pivot is carried over so that the position below means the same point of the picture as
    // it did for the sprite.
    rect.pivot(sprite.pivot());
    // The amount of scale goes into the size and only its sign into the local scale. A 3 by 1
    // sprite at scale (-2, 1) becomes a 6 by 1 rectangle with local scale (-1, 1).
    rect.size((isWhole ? sprite.worldSize() : source.size()) * Vector2{std::abs(scale.x), std::abs(scale.y)});
    object.localScale({scale.x < 0 ? -1.0f : 1.0f, scale.y < 0 ? -1.0f : 1.0f});
    object.position(source.object().position().flat());
    object.angle(source.object().angle());

    auto& image = object.Add<Image>();
    image.takesInput(false);
    image.type(isWhole ? Image::Type::Simple : Image::Type::Natural);
    image.sprite(&sprite);
    image.color(source.color());
    if (auto* pattern = source.Get<MaskedTiled>())
        object.Add<MaskedTiled>().InitUi(&image, *pattern);
    else
        image.material(source.material());
}

/// From now on the rectangle keeps its place in its parent as fractions of the parent's size.
void HangIn(Rectangle& rect, Vector2 parentSize, Vector2 offset) {
    rect.anchoredPosition(rect.anchoredPosition() - offset);
    // Read before the anchors change, because the offsets are relative to them. With centred
    // anchors in a parent 4 wide, an image from -1 to 1 gives -0.25 and 0.25, and adding a half
    // makes the anchors 0.25 and 0.75.
    Vector2 low = rect.offsetMin() / parentSize, high = rect.offsetMax() / parentSize;
    rect.anchorMin(low + Vector2{0.5f, 0.5f});
    rect.anchorMax(high + Vector2{0.5f, 0.5f});
    // With no offset and no extra size left, the anchors alone decide the rectangle, so it scales
    // with its parent.
    rect.anchoredPosition({});
    rect.sizeDelta({});
}

}  // namespace

// A real car is built only as a model: its visible sprites are copied into images in drawing
// order, then it is destroyed. The picture is measured and laid out on its own before it goes
// under the parent.
Rectangle& CarHelper::SpawnUiCar(Rectangle& parent, std::string_view carId, bool player, int carLevel,
                                 AspectFitter::Mode aspectMode, Alignment anchor, bool flipped,
                                 bool shadows) {
    Car& car = *SpawnPresetCar(carId, player, carLevel, false);
    DisablePhysicsComponents(car.object());
    // Has to come before ElementsOf, which skips disabled renderers.
    if (shadows) car.EnableShadow();

    Object& picture = CreateObject(std::string(carId) + " visual");
    picture.layer(parent.object().layer());
    Rectangle& rect = picture.MakeRect();
    std::vector<RendererElement> elements = ElementsOf(car);
    // Rotations are brought up to date first, since AddImage copies position and angle just once.
    for (auto& element : elements)
        if (auto* piece = element.renderer->Get<RotationBehaviour>()) piece->UpdateRotation(true);
    for (auto& element : elements) AddImage(picture, *element.renderer);
    Destroy(&car.object());

    Box bounds = VisualHelper::CalculateChildrenBounds(rect);
    Vector2 size = bounds.Size();
    // Both HangIn and the ratio divide by the size, so a picture without width or height gets
    // neither anchors nor a fitter.
    if (size.x > 0 && size.y > 0) {
        rect.size(size);
        for (Object* image : picture.children()) HangIn(*image->rect(), size, bounds.Center());
        auto& fitter = picture.Add<AspectFitter>();
        fitter.ratio(size.x / size.y);
        fitter.mode(aspectMode);
    }
    picture.SetParent(&parent.object(), Keep::Values);
    // Pivot and both anchors get the same point, which pins that point of the picture to the same
    // point of the parent. From a centred pivot, an offset of (-0.5, 0) gives (0, 0.5), the middle
    // of the left edge.
    Vector2 place = rect.pivot() + VisualHelper::AnchorToOffset(anchor);
    rect.pivot(place);
    rect.anchorMin(place);
    rect.anchorMax(place);
    rect.anchoredPosition({});
    if (flipped) picture.localScale({-1, 1});
    return rect;
}
