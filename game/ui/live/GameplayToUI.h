#pragma once

#include <optional>

#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "game/ui/live/GameplayToUITexturesStorage.h"
#include "game/ui/live/RectOffsetFloat.h"

/// Shows an object of the world, such as a machine, as a picture in the interface, framed by what it draws.
/// The object may stand anywhere outside a canvas; its creator puts it on `layer()`, which no camera shows.
class GameplayToUI : public Graphic {
public:
    Object* contentToRender() const { return m_contentToRender; }
    void contentToRender(Object* value);
    bool hasContent() const { return static_cast<bool>(m_contentToRender); }
    /// The object ends together with this element.
    bool removeContentAfterUsing() const { return m_removeContentAfterUsing; }
    void removeContentAfterUsing(bool value) { m_removeContentAfterUsing = value; }

    Ref<GameplayToUITexturesStorage> texturesStorage() const { return m_texturesStorage; }
    void texturesStorage(Ref<GameplayToUITexturesStorage> value) { m_texturesStorage = value; }
    /// Whole pixels, from 1 to 2048.
    Vector2 textureSize() const { return m_textureSize; }
    void textureSize(Vector2 value);
    Texture::Filter filterMode() const { return m_filterMode; }
    void filterMode(Texture::Filter value);
    bool allowAntialiasing() const { return m_allowAntialiasing; }
    void allowAntialiasing(bool value);
    /// Drawn anew in every frame, or else only once.
    bool isAnimated() const { return m_isAnimated; }
    void isAnimated(bool value);
    Alignment contentAnchor() const { return m_contentAnchor; }
    void contentAnchor(Alignment value);
    /// Room for what moves beyond the first measure, in world units. It reaches out of the rectangle.
    const RectOffsetFloat& contentPadding() const { return m_contentPadding; }
    void contentPadding(const RectOffsetFloat& value);

    /// Whether it lies wholly outside the screen, where it holds no texture.
    bool isClippedByCanvas();
    bool isVisible() { return hasContent() && !isClippedByCanvas(); }
    Texture* mainTexture() const { return m_held.texture.get(); }
    /// Where the object is seen, in the element's own coordinates. Empty while it draws nothing.
    Box contentRect();
    Box contentRectWithPadding();

    /// To be called when the object has changed its shape.
    void InvalidateContentBoundingBox();
    /// Brings the picture up to date now instead of just before the frame is drawn.
    void ForceUpdate();
    void Restart();

    /// The number of the layer "GamePlayToUI".
    static int layer();
    static Vector2 AnchorToVector(Alignment anchor) { return PointOf(anchor); }
    static void SetLayerRecursively(Object& object, int layer) { object.SetLayerOfAll(layer); }
    static void SetLayerRecursivelyForChildren(Object& object, int layer);
    static void DestroyCorrect(Object* object) { Destroy(object); }

    Texture* texture() const override { return mainTexture(); }
    void OnAuthored() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnDestroy() override;

    static void Describe(auto& view) {
        Graphic::Describe(view);
        view("m_texturesStorage", &GameplayToUI::m_texturesStorage);
        view("m_textureSize", &GameplayToUI::m_textureSize);
        view("m_filterMode", &GameplayToUI::m_filterMode);
        view("m_allowAntialiasing", &GameplayToUI::m_allowAntialiasing);
        view("m_isAnimated", &GameplayToUI::m_isAnimated);
        view("m_contentAnchor", &GameplayToUI::m_contentAnchor);
        view("m_contentPadding", &GameplayToUI::m_contentPadding);
        view("m_customScale", &GameplayToUI::m_customScale);
        view("m_contentToRender", &GameplayToUI::m_contentToRender);
        view("m_removeContentAfterUsing", &GameplayToUI::m_removeContentAfterUsing);
    }

protected:
    void Build(Mesh& mesh) override;

private:
    /// The box in the world around what the object draws: measured once, then carried along with it.
    Box sourceAABB();
    Box sourceAABBWithPadding() { return m_contentPadding.Around(sourceAABB()); }
    /// Canvas units to one unit of the world.
    float ContentScale(const Box& source) const;
    void OnStayHidden();
    void OnStayShown();
    void RenderImage();
    void RenderInto(Picture& target);

    Ref<GameplayToUITexturesStorage> m_texturesStorage;
    Vector2 m_textureSize = {32, 32};
    Texture::Filter m_filterMode = Texture::Filter::Bilinear;
    bool m_allowAntialiasing = true;
    bool m_isAnimated = false;
    Alignment m_contentAnchor = Alignment::LowerCenter;
    RectOffsetFloat m_contentPadding;
    float m_customScale = -1;  // negative: as large as fits
    Ref<Object> m_contentToRender;
    bool m_removeContentAfterUsing = false;

    GameplayToUITexturesStorage::CachedTexture m_held;
    bool m_alreadyRendered = false;
    std::optional<Box> m_cachedContentBox;  // seen from the object's position
};
