/*
 * Works out which part of the world a camera shows, converts points between screen, view and
 * world, and lists the cameras that are on. The conversions all rest on `viewToWorld()`, which is
 * built afresh from the object's axes and position at each call, so nothing has to be updated
 * after a move.
 */
#include "engine/graphics/Camera.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Layers.h"

static const Known<Camera> known("Camera");

Camera::Camera() : m_mask(Layers::all & ~Layers::OffScreen()) {}

Vector2 Camera::halfView() const {
    if (m_halfView) return *m_halfView;
    // The width follows the picture's shape: size 5 at 1920 by 1080 gives a half width of about
    // 8.89.
    return {m_size * static_cast<float>(pixelWidth()) / static_cast<float>(pixelHeight()), m_size};
}

int Camera::pixelWidth() const {
    return m_target ? m_target->width() : Screen::width();
}

int Camera::pixelHeight() const {
    return m_target ? m_target->height() : Screen::height();
}

Matrix Camera::viewToWorld() const {
    Vector2 half = halfView();
    return {object().right() * half.x, object().up() * half.y, object().position().flat()};
}

Box Camera::view() const {
    Matrix toWorld = viewToWorld();
    Box box;
    // All four corners are needed, because the box round a turned camera is larger than its view.
    for (Vector2 corner : {Vector2{-1, -1}, Vector2{-1, 1}, Vector2{1, 1}, Vector2{1, -1}})
        box.Add(toWorld.Point(corner));
    return box;
}

Vector2 Camera::ScreenToWorld(Vector2 screen) const {
    return ViewToWorld(screen / Vector2{static_cast<float>(pixelWidth()), static_cast<float>(pixelHeight())});
}

Vector2 Camera::WorldToScreen(Vector2 world) const {
    return WorldToView(world) * Vector2{static_cast<float>(pixelWidth()), static_cast<float>(pixelHeight())};
}

Vector2 Camera::WorldToView(Vector2 world) const {
    // The inverse gives -1 to 1, which is moved to 0 to 1: the centre, 0, becomes 0.5.
    // `ViewToWorld` goes the other way, so 0.25 becomes -0.5.
    return (viewToWorld().Inverse().Point(world) + Vector2{1, 1}) * 0.5f;
}

Vector2 Camera::ViewToWorld(Vector2 view) const {
    return viewToWorld().Point(view * 2 - Vector2{1, 1});
}

void Camera::Render() {
    Renderer::Draw(*this);
}

Camera* Camera::main() {
    Camera* first = nullptr;
    // The list is in drawing order, so of several candidates the one that draws first wins. The
    // tag counts even for a camera with a target.
    for (Camera* camera : all()) {
        if (camera->object().tag() == "MainCamera") return camera;
        if (!first && !camera->target()) first = camera;
    }
    return first;
}

const std::vector<Camera*>& Camera::all() {
    // One list serves all calls and is refilled each time, so don't call `all()` or `main()` while
    // looping over the result.
    static std::vector<Camera*> cameras;
    cameras.clear();
    for (Component* one : Class::Of(typeid(Camera)).on)
        if (one && one->isAlive()) cameras.push_back(static_cast<Camera*>(one));
    // By hand, since a stable sort of the library asks for memory.
    for (size_t i = 1; i < cameras.size(); ++i)
        for (size_t j = i; j > 0 && cameras[j]->drawingOrder() < cameras[j - 1]->drawingOrder(); --j)
            std::swap(cameras[j], cameras[j - 1]);
    // Only a strictly lower order moves a camera ahead, so equal ones keep the order in which they
    // were found.
    return cameras;
}

std::vector<std::string> Camera::ShownLayers() const {
    std::vector<std::string> names;
    for (int layer = 0; layer < 32; ++layer)
        if (Shows(layer) && !Layers::Name(layer).empty()) names.push_back(Layers::Name(layer));
    return names;
}

void Camera::ShownLayers(const std::vector<std::string>& names) {
    // Starts from nothing, so a layer that isn't named is no longer shown, and an empty list shows
    // none.
    m_mask = 0;
    for (auto& name : names) m_mask |= Layers::Mask({name});
}
