#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

class Camera;

/// What graphics are drawn on. Its units are those of a picture with the size `reference`, whatever the
/// screen has. One inside another draws as a part of it, or with an order of its own.
class Canvas : public Component {
public:
    enum class Mode {
        Overlay,  ///< On the screen, after all cameras.
        Camera,   ///< Fills the picture of its camera, among what the camera sees. Without one an overlay.
        World,    ///< Stands in the world where it was put.
    };

    Mode mode() const;
    void mode(Mode value);
    Ref<Camera> camera() const { return m_camera; }
    void camera(Ref<Camera> value);

    /// Id of a layer; see SortingLayers.
    int sortingLayer() const { return m_sortingLayer; }
    void sortingLayer(int value);
    /// Within the layer, higher ones on top.
    int sortingOrder() const { return m_sortingOrder; }
    void sortingOrder(int value);
    /// Only for canvases inside others: whether layer and order count.
    bool overridesSorting() const { return m_overridesSorting; }
    void overridesSorting(bool value);

    bool takesInput() const { return m_takesInput; }
    void takesInput(bool value) { m_takesInput = value; }

    Vector2 reference() const { return m_reference; }
    void reference(Vector2 value);
    /// 0 follows the screen's width, 1 its height.
    float match() const { return m_match; }
    void match(float value);
    /// Screen pixels to one canvas unit.
    float scaleFactor() const;
    /// The part of the screen it covers.
    Box pixelRect() const;

    /// The topmost canvas around this one, or itself.
    Canvas& root();
    bool isRoot() { return &root() == this; }

    Vector2 ToScreen(Vector2 world) const;
    /// The point of the canvas's plane under a pixel, in the world.
    Vector2 ToWorld(Vector2 screen) const;

    /// Once in each frame with a picture, after layout.
    static Event<> aboutToDraw;

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override;

    static void Describe(auto& canvas) {
        canvas("mode", &Canvas::mode, &Canvas::mode);
        canvas("camera", &Canvas::camera, &Canvas::camera);
        canvas("sortingLayer", &Canvas::sortingLayer, &Canvas::sortingLayer);
        canvas("sortingOrder", &Canvas::sortingOrder, &Canvas::sortingOrder);
        canvas("overridesSorting", &Canvas::overridesSorting, &Canvas::overridesSorting);
        canvas("takesInput", &Canvas::takesInput, &Canvas::takesInput);
        canvas("reference", &Canvas::reference, &Canvas::reference);
        canvas("match", &Canvas::match, &Canvas::match);
    }

private:
    Mode m_mode = Mode::Overlay;
    Ref<Camera> m_camera;
    int m_sortingLayer = 0;
    int m_sortingOrder = 0;
    bool m_overridesSorting = false;
    bool m_takesInput = true;
    Vector2 m_reference = {1280, 720};
    float m_match = 1;
};
