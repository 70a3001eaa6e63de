#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Painter.h"
#include "engine/objects/Component.h"

/// Whatever is drawn as one in the order of the picture: a sprite, a ground, particles, a whole canvas. The
/// order is: camera by camera, then layer, order, priority, depth (farther first) and place in the hierarchy,
/// later on top.
class Drawable : public Component {
public:
    using IsDrawn = void;  // tells the engine to keep the order of drawing up to date

    /// Id of a layer of drawing; see SortingLayers.
    int32_t sortingLayer() const { return m_sortingLayer; }
    void sortingLayer(int32_t id) { m_sortingLayer = id; }
    /// Within the layer, higher ones on top.
    int sortingOrder() const { return m_sortingOrder; }
    void sortingOrder(int value) { m_sortingOrder = value; }
    int priority() const { return m_priority; }
    void priority(int value) { m_priority = value; }

    /// None means the plain picture.
    Ref<Material> material() const { return m_material.get(); }
    void material(Ref<Material> value) { m_material.Set(value); }
    /// A copy that only this one uses, made on first use.
    Material& ownMaterial() { return m_material.Own("sprite"); }

    /// The upright box in the world around all that it draws, also without a picture to make.
    virtual Box bounds() const = 0;
    /// Only while a picture is made and something of it may be seen.
    virtual void Draw(Painter& painter) = 0;

    /// Whether a camera shows it; null asks for the overlays that come after all cameras.
    virtual bool IsSeenBy(const Camera* camera) const;
    /// A canvas draws everything below itself, in its own order; only other canvases there count for the
    /// picture.
    virtual bool drawsAllBelow() const { return false; }

    static void Describe(auto& drawable) {
        drawable("sortingLayer", &Drawable::LayerName, &Drawable::LayerName);
        drawable("sortingOrder", &Drawable::m_sortingOrder);
        drawable("priority", &Drawable::m_priority);
        drawable("material", &Drawable::SharedMaterial, &Drawable::material);
    }

protected:
    Paint PaintWith(const Texture* texture) const { return {texture, m_material.get()}; }

private:
    std::string LayerName() const;
    void LayerName(const std::string& name);
    Ref<Material> SharedMaterial() const { return m_material.shared(); }

    int32_t m_sortingLayer = 0;
    int m_sortingOrder = 0;
    int m_priority = 0;
    MaterialPlace m_material;
};
