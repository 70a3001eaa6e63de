/*
 * Draws an object of the world into a texture with one camera shared by the elements, and shows
 * that texture as a quad in the interface. Before the frame is drawn, ForceUpdate leads either to
 * OnStayShown, which takes a texture from the storage and renders, or to OnStayHidden, which gives
 * it back. The measured box of the content drives both sides: with its padding it frames the
 * camera, and scaled to the rectangle it places the quad. Setters don't draw; they give back a
 * texture that no longer fits, or mark the picture, the box or the quad as stale.
 */
#include "game/ui/live/GameplayToUI.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Known.h"
#include "engine/physics/Layers.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/live/Corners.h"

static const Known<GameplayToUI> known("GameplayToUI");

namespace {

constexpr float largestTexture = 2048;
constexpr float cameraDepth = 500;

Ref<Camera> s_camera;
int s_activeElements = 0;

int RenderingLayer() {
    static const int layer = Layers::Named("GamePlayToUIRendering");
    return layer;
}

/// It is always off, and draws only when it is asked to.
Camera& SharedCamera() {
    // OnDisable destroys the camera with the last active element, so a later drawing may have to
    // make it again.
    if (s_camera) return *s_camera;
    s_camera = &Create<Camera>("GamePlayToUICamera");
    Scenes::MakePersistent(s_camera->object());
    s_camera->enabled(false);
    s_camera->background({0, 0, 0, 0});
    // One bit for each layer: layer 9 would give 1 << 9 = 512. The camera sees nothing but the
    // layer that RenderInto lends to the content.
    s_camera->mask(1u << RenderingLayer());
    // The camera stands at the centre of the content, not in front of it, so the near plane lies
    // behind it: depths from -500 to 500 are drawn.
    s_camera->nearPlane(-cameraDepth);
    s_camera->farPlane(cameraDepth);
    return *s_camera;
}

void AddBounds(const Object& object, Box& box) {
    // An inactive object ends the walk here, so its children aren't measured either.
    if (!object.isAlive() || !object.isActiveInTree()) return;
    for (auto& component : object.components()) {
        auto* drawable = component->isOn() ? dynamic_cast<Drawable*>(component.get()) : nullptr;
        // Particles don't stretch the frame; contentPadding can make room for them.
        if (drawable && !dynamic_cast<ParticleSystem*>(drawable)) box.Add(drawable->bounds());
    }
    for (const Object* child : object.children()) AddBounds(*child, box);
}

void UpdateAll() {
    static const Class& own = Class::Of(typeid(GameplayToUI));
    for (Component* one : own.on)
        if (one && one->isAlive()) static_cast<GameplayToUI*>(one)->ForceUpdate();
}

// After animation and layout, so that neither pose nor place is a frame late.
const FrameWork work(Stage::Picture, UpdateAll, Renderer::place - 1);

}  // namespace

int GameplayToUI::layer() {
    static const int layer = Layers::Named("GamePlayToUI");
    return layer;
}

void GameplayToUI::SetLayerRecursivelyForChildren(Object& object, int layer) {
    // The object itself keeps its layer.
    for (Object* child : object.children()) child->SetLayerOfAll(layer);
}

void GameplayToUI::contentToRender(Object* value) {
    m_contentToRender = value;
    InvalidateContentBoundingBox();
}

void GameplayToUI::textureSize(Vector2 value) {
    // Rounds first and clamps after, so 0.4 becomes 1, 100.6 becomes 101 and 3000 becomes 2048.
    auto pixels = [](float wish) { return std::clamp(std::round(wish), 1.0f, largestTexture); };
    m_textureSize = {pixels(value.x), pixels(value.y)};
    // A held texture of another size goes back at once, and the next update takes one that fits.
    // With nothing held, OnStayHidden returns without effect.
    if (!m_held.IsSuitable(m_textureSize, m_isAnimated)) OnStayHidden();
}

void GameplayToUI::isAnimated(bool value) {
    m_isAnimated = value;
    // The two modes need different kinds of texture, and the cast in RenderImage relies on holding
    // the right one.
    if (!m_held.IsSuitable(m_textureSize, m_isAnimated)) OnStayHidden();
}

void GameplayToUI::filterMode(Texture::Filter value) {
    m_filterMode = value;
    m_alreadyRendered = false;
}

void GameplayToUI::allowAntialiasing(bool value) {
    m_allowAntialiasing = value;
    m_alreadyRendered = false;
}

void GameplayToUI::contentAnchor(Alignment value) {
    m_contentAnchor = value;
    // The anchor only moves the quad; the picture stays as it was drawn.
    ShapeChanged();
}

void GameplayToUI::contentPadding(const RectOffsetFloat& value) {
    m_contentPadding = value;
    // Padding widens the view of the camera as well as the quad, so both are renewed. The cached
    // box is measured without padding and stays valid.
    m_alreadyRendered = false;
    ShapeChanged();
}

void GameplayToUI::InvalidateContentBoundingBox() {
    m_alreadyRendered = false;
    m_cachedContentBox.reset();
    ShapeChanged();
}

void GameplayToUI::OnAuthored() {
    // Described fields are reached directly, without the setters, so their limits are applied
    // here.
    textureSize(m_textureSize);
    m_contentPadding.Validate();
}

void GameplayToUI::OnEnable() {
    Graphic::OnEnable();
    ++s_activeElements;
    if (!m_isAnimated) OnStayShown();
}

void GameplayToUI::OnDisable() {
    // The count must match the calls of OnEnable, or the camera would go while others still draw
    // with it.
    if (--s_activeElements <= 0 && s_camera) Destroy(&s_camera->object());
    OnStayHidden();
    // The content may change while the element is off, so it is measured anew afterwards.
    InvalidateContentBoundingBox();
}

void GameplayToUI::OnFrame() {
    // Frames that nobody can see have no picture stage.
    if (!Renderer::isStarted()) ForceUpdate();
}

void GameplayToUI::OnDestroy() {
    if (m_removeContentAfterUsing) DestroyCorrect(m_contentToRender);
}

void GameplayToUI::Restart() {
    // For an element that is off, OnDisable would lower s_activeElements a second time.
    if (!isOn()) return;
    OnDisable();
    OnEnable();
}

// Framing

Box GameplayToUI::sourceAABB() {
    if (!hasContent()) return {};
    Vector2 place = m_contentToRender->position().flat();
    if (!m_cachedContentBox) {
        Box box;
        AddBounds(*m_contentToRender, box);
        // Its pictures may still be on their way, so this is not the last word.
        if (box.Size().x <= 0 || box.Size().y <= 0) return {};
        // Kept relative to the object, so moving it needs no new measure: bounds from 10 to 14
        // with the object at 12 are stored as -2 to 2, and give 28 to 32 once it stands at 30.
        // Other changes of shape need InvalidateContentBoundingBox.
        m_cachedContentBox = Box{box.min - place, box.max - place};
    }
    return {m_cachedContentBox->min + place, m_cachedContentBox->max + place};
}

float GameplayToUI::ContentScale(const Box& source) const {
    if (m_customScale >= 0) return m_customScale;
    // The smaller ratio fits both ways: a source of 4x2 in a rectangle of 100x60 gives 25 and 30,
    // so 25 is used and the content covers 100x50. The source must not be empty, since its size
    // divides.
    Vector2 fit = object().rect()->size() / source.Size();
    return std::min(fit.x, fit.y);
}

Box GameplayToUI::contentRect() {
    Box source = sourceAABB();
    if (source.isEmpty() || !object().rect()) return {};
    Box own = object().rect()->box();
    Vector2 size = source.Size() * ContentScale(source);
    // The anchor shares out the room left over: of 10 spare units, 0 puts the content at own.min,
    // 0.5 leaves 5 on each side.
    Vector2 corner = own.min + (own.Size() - size) * AnchorToVector(m_contentAnchor);
    return {corner, corner + size};
}

Box GameplayToUI::contentRectWithPadding() {
    Box content = contentRect();
    return content.isEmpty() ? content : m_contentPadding.Around(content, ContentScale(sourceAABB()));
}

bool GameplayToUI::isClippedByCanvas() {
    Canvas* on = canvas();
    // Without a working canvas it counts as clipped, so ForceUpdate lets it hold no texture.
    if (!on || !on->isOn() || !on->root().isOn() || !object().rect()) return true;
    Box own = contentRectWithPadding();
    // Content that can't be measured yet is judged by the plain rectangle.
    if (own.isEmpty()) own = object().rect()->box();
    // A turned element is tested by the upright box around its corners, which may overlap the
    // screen a little before the element does.
    return !Corners(own).Transform(object().toWorld()).aabb().Overlaps(on->root().bounds());
}

void GameplayToUI::Build(Mesh& mesh) {
    Box box = contentRectWithPadding();
    // The whole texture covers the padded box because RenderInto framed that same box. If the
    // proportions of the texture differ, the picture is squeezed there and stretched back here.
    if (mainTexture() && !box.isEmpty()) mesh.AddQuad(box, {{0, 0}, {1, 1}}, color());
}

// Drawing

void GameplayToUI::ForceUpdate() {
    isOn() && isVisible() ? OnStayShown() : OnStayHidden();
}

void GameplayToUI::OnStayHidden() {
    if (!m_held.texture) return;
    // Build makes no quad without a texture, so the mesh has to be made again. Both ways below
    // leave m_held empty.
    ShapeChanged();
    m_texturesStorage ? m_texturesStorage->RemoveToCache(m_held)
                      : GameplayToUITexturesStorage::DestroyCorrect(m_held);
}

void GameplayToUI::OnStayShown() {
    if (!m_texturesStorage || sourceAABB().isEmpty()) return OnStayHidden();
    if (!m_held.IsSuitable(m_textureSize, m_isAnimated)) {
        OnStayHidden();
        m_held = m_isAnimated ? m_texturesStorage->GetRenderTextureFromCache(m_textureSize)
                              : m_texturesStorage->GetTextureFromCache(m_textureSize);
        // A texture from the cache may still carry the picture of another element.
        m_alreadyRendered = false;
        ShapeChanged();
    }
    RenderImage();
}

void GameplayToUI::RenderImage() {
    Texture& shown = *m_held.texture;
    shown.filter(m_filterMode);
    // Leaves m_alreadyRendered unset, so a still picture is drawn once the renderer runs.
    if (!Renderer::isStarted()) return;
    if (m_isAnimated) {
        // The cast holds because OnStayShown has just made sure that an animated element holds a
        // render texture.
        RenderInto(static_cast<Picture&>(shown));
    } else if (!m_alreadyRendered) {
        // The camera draws only into a Picture, so a still image is drawn into a short-lived one
        // and copied to the plain texture.
        auto temporary = GameplayToUITexturesStorage::GetTemporaryRenderTexture(m_textureSize, m_filterMode);
        RenderInto(*temporary);
        temporary->CopyTo(shown);
    }
    m_alreadyRendered = true;
}

void GameplayToUI::RenderInto(Picture& target) {
    Box source = sourceAABBWithPadding();
    Camera& camera = SharedCamera();
    camera.object().position(source.Center());
    camera.halfView(source.Size() / 2);
    camera.smoothsEdges(m_allowAntialiasing);
    camera.target(&target);
    // The content is on the camera's layer only during Render, so the contents of other elements,
    // waiting on layer(), stay out of this picture. Afterwards it goes to layer(), whatever layer
    // it had before.
    SetLayerRecursively(*m_contentToRender, RenderingLayer());
    camera.Render();
    SetLayerRecursively(*m_contentToRender, layer());
    // A still image's target is destroyed right after this call, so the shared camera must let go
    // of it.
    camera.target(nullptr);
}
