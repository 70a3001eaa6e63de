#pragma once

#include <vector>

#include "engine/graphics/Drawable.h"
#include "engine/objects/Event.h"

class CanvasGroup;
class ClipRect;
class Graphic;

/// What graphics are drawn on, together with everything else below its object. Its units are those of a
/// picture with the size `reference`, whatever the screen has. A canvas inside another is a part of it, or is
/// drawn in an order of its own.
class Canvas : public Drawable {
public:
    enum class Mode {
        Overlay,  ///< On the screen, after all cameras.
        Camera,   ///< Fills the picture of its camera, among what the camera sees. Without one an overlay.
        World,    ///< Stands in the world where it was put.
    };

    Mode mode() const { return m_mode; }
    void mode(Mode value);
    ::Camera* camera() const { return m_camera; }
    void camera(Ref<::Camera> value);

    /// Only for canvases inside others: whether the layer and the order of drawing are its own.
    bool overridesSorting() const { return m_overridesSorting; }
    void overridesSorting(bool value);
    /// Whether pointers reach what is drawn here.
    bool takesInput() const { return m_takesInput; }
    void takesInput(bool value) { m_takesInput = value; }

    Vector2 reference() const { return m_reference; }
    void reference(Vector2 value);
    /// 0 follows the picture's width, 1 its height.
    float match() const { return m_match; }
    void match(float value);
    /// Pixels to one canvas unit.
    float scaleFactor() const;
    /// The part of the picture it covers.
    Box pixelRect() const;

    /// The topmost canvas around this one, or itself.
    Canvas& root() const;
    bool isRoot() const { return &root() == this; }
    bool isOverlay() const;

    /// Between pixels of the screen and the world in which the canvas stands.
    Vector2 ToScreen(Vector2 world) const;
    Vector2 ToWorld(Vector2 screen) const;

    /// The graphic drawn last of those that take a pointer there, or none.
    Graphic* GraphicAt(Vector2 screen);

    /// Once in each frame, after layout and before anything is drawn.
    static Event<> aboutToDraw;

    /// Follows screen and camera.
    void Fit();
    /// All that are on.
    static const std::vector<Canvas*>& all();

    Box bounds() const override;
    void Draw(Painter& painter) override;
    bool IsSeenBy(const ::Camera* camera) const override;
    bool drawsAllBelow() const override { return true; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& canvas) {
        Drawable::Describe(canvas);
        canvas("mode", &Canvas::mode, &Canvas::mode);
        canvas("camera", &Canvas::m_camera);
        canvas("overridesSorting", &Canvas::m_overridesSorting);
        canvas("takesInput", &Canvas::m_takesInput);
        canvas("reference", &Canvas::reference, &Canvas::reference);
        canvas("match", &Canvas::match, &Canvas::match);
    }

private:
    /// What lies between the canvas and a graphic: fades, clips or hides it together with others.
    struct Cover {
        int outer;  // the next one around it, or -1
        Canvas* canvas = nullptr;
        CanvasGroup* group = nullptr;
        ClipRect* clip = nullptr;

        // As of this moment
        float alpha = 1;
        bool takesInput = true;
        bool isClipping = false;
        Box box;  // in the canvas's own axes
    };
    struct Part {
        Graphic* graphic;
        Drawable* drawable;  // or anything else that can be drawn
        int cover;
    };

    void Gather();
    void GatherAround(const Object& object);
    void GatherBelow(const Object& object, int cover);
    int AddCovers(const Object& object, int cover);
    void ReadCovers();

    Mode m_mode = Mode::Overlay;
    Ref<::Camera> m_camera;
    bool m_overridesSorting = false;
    bool m_takesInput = true;
    Vector2 m_reference = {1280, 720};
    float m_match = 1;

    // Everything to be drawn, from the back to the front, as long as nothing moves in the tree.
    std::vector<Part> m_parts;
    std::vector<Cover> m_covers;
    const Canvas* m_gatheredIn = nullptr;
    unsigned m_treeVersion = 0;
};
