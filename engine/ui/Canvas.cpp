/*
 * Fits root canvases to screen or camera, draws what lies below them and finds the graphic under a
 * point. `Gather` flattens the tree into parts in drawing order and a chain of covers, and keeps
 * both until the tree changes. `ReadCovers` then works out fades, clips and input afresh, so it
 * must run after `Gather` and before a cover is used. `Draw` walks the parts forwards, `GraphicAt`
 * backwards.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "engine/time/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"

Event<> Canvas::aboutToDraw;

namespace {

std::vector<Canvas*>& All() {
    static std::vector<Canvas*> all;
    return all;
}

void Prepare() {
    // Canvases are fitted before the layout, which thus finds their new sizes. The index stays
    // usable if the list changes during a `Fit`.
    for (size_t i = 0; i < All().size(); ++i) All()[i]->Fit();
    Layout::Update();
    Canvas::aboutToDraw();
}

bool isPrepared = false;

const FrameWork work(Stage::Picture, [] {
    Prepare();
    isPrepared = true;
});

// What is touched must stand in its place whether or not somebody looks.
const FrameWork unseen(
    Stage::EndOfFrame,
    [] {
        // Runs only when the picture stage didn't, and resets the flag for the next frame.
        if (!std::exchange(isPrepared, false)) Prepare();
    },
    -100);

Box Carried(const Box& box, const Matrix& by) {
    Box carried;
    // All four corners are needed: under a rotation any of them can be the outermost. The result
    // is the upright box around the turned one.
    for (Vector2 corner : {box.min, {box.min.x, box.max.y}, box.max, {box.max.x, box.min.y}})
        carried.Add(by.Point(corner));
    return carried;
}

Box Common(const Box& a, const Box& b) {
    // Boxes that lie apart give a min beyond the max: 0 to 10 and 20 to 30 become 20 to 10.
    return {{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)},
            {std::min(a.max.x, b.max.x), std::min(a.max.y, b.max.y)}};
}

}  // namespace

const std::vector<Canvas*>& Canvas::all() {
    return All();
}

void Canvas::mode(Mode value) {
    m_mode = value;
    Fit();
}

void Canvas::camera(Ref<::Camera> value) {
    m_camera = value;
    Fit();
}

// The setter leaves the tree version as it is, so each canvas that is on must be told to gather
// again.
void Canvas::overridesSorting(bool value) {
    if (m_overridesSorting == value) return;
    m_overridesSorting = value;
    // Its graphics change sides.
    for (Canvas* canvas : All()) canvas->m_gatheredIn = nullptr;
}

void Canvas::reference(Vector2 value) {
    m_reference = value;
    Fit();
}

void Canvas::match(float value) {
    m_match = value;
    Fit();
}

Canvas& Canvas::root() const {
    const Canvas* top = this;
    // Doesn't stop at the first canvas found, as the last one on the way up is the root.
    for (Object* at = object().parent(); at; at = at->parent())
        if (auto* above = at->Get<Canvas>()) top = above;
    return const_cast<Canvas&>(*top);
}

bool Canvas::isOverlay() const {
    const Canvas& top = root();
    return top.m_mode == Mode::Overlay || (top.m_mode == Mode::Camera && !top.m_camera);
}

float Canvas::scaleFactor() const {
    const Canvas& top = root();
    if (top.m_mode == Mode::World) {
        ::Camera* camera = top.m_camera ? top.m_camera.get() : ::Camera::main();
        // Pixels to one world unit: a picture 1080 high with a half view of 5 gives 108.
        float pixels =
            camera ? static_cast<float>(camera->pixelHeight()) / (2 * std::abs(camera->halfView().y)) : 1;
        return std::abs(top.object().scale().y) * pixels;
    }
    Vector2 ratio = pixelRect().Size() / top.m_reference;
    // A weighted geometric mean. With ratios of 2 and 1, a match of 0 gives 2, 1 gives 1, and 0.5
    // gives about 1.41.
    return std::pow(ratio.x, 1 - top.m_match) * std::pow(ratio.y, top.m_match);
}

Box Canvas::pixelRect() const {
    const Canvas& top = root();
    if (top.m_mode == Mode::World) {
        Box box = top.bounds();
        return {ToScreen(box.min), ToScreen(box.max)};
    }
    if (top.isOverlay()) return {{0, 0}, Screen::size()};
    return {
        {0, 0},
        {static_cast<float>(top.m_camera->pixelWidth()), static_cast<float>(top.m_camera->pixelHeight())}};
}

Vector2 Canvas::ToScreen(Vector2 world) const {
    if (isOverlay()) return world;
    const Canvas& top = root();
    ::Camera* camera = top.m_camera ? top.m_camera.get() : ::Camera::main();
    return camera ? camera->WorldToScreen(world) : world;
}

Vector2 Canvas::ToWorld(Vector2 screen) const {
    if (isOverlay()) return screen;
    const Canvas& top = root();
    ::Camera* camera = top.m_camera ? top.m_camera.get() : ::Camera::main();
    return camera ? camera->ScreenToWorld(screen) : screen;
}

void Canvas::Fit() {
    if (m_mode == Mode::World || !object().scene() || !isRoot()) return;
    // `m_camera` is set whenever `view` is called, since a root in camera mode without one counts
    // as an overlay.
    Box area = isOverlay() ? pixelRect() : m_camera->view();
    // In canvas units: 1920 by 1080 pixels at a factor of 1.5 make 1280 by 720. The scale below
    // stretches that over the area again.
    Vector2 size = pixelRect().Size() / scaleFactor();
    Rectangle& rect = object().MakeRect();
    if (rect.size() != size) rect.size(size);
    Vector2 place = area.min + area.Size() * rect.pivot();
    if (object().position().flat() != place) object().position(place);
    Vector2 scale = area.Size() / size;
    // The local scale is multiplied by the parent's, so that is divided out first.
    if (Object* parent = object().parent()) scale = scale / parent->scale();
    if (object().localScale() != scale) object().localScale(scale);
}

void Canvas::OnCreate() {
    Fit();
}

void Canvas::OnEnable() {
    // `OnDisable` must undo both entries, or the list and the event would keep a canvas that is
    // off.
    All().push_back(this);
    Screen::changed.Add(this, &Canvas::Fit);
    Fit();
}

void Canvas::OnDisable() {
    std::erase(All(), this);
    Screen::changed.Remove(this, &Canvas::Fit);
}

Box Canvas::bounds() const {
    return object().rect() ? Carried(object().rect()->box(), object().toWorld()) : Box();
}

bool Canvas::IsSeenBy(const ::Camera* camera) const {
    const Canvas& top = root();
    // The canvas around it has gathered these graphics already; seen here too, they would be drawn
    // twice.
    if (this != &top && !m_overridesSorting) return false;
    if (!top.isOn()) return false;
    if (top.isOverlay()) return !camera;
    if (top.m_mode == Mode::Camera) return camera && camera == top.m_camera.get();
    return Drawable::IsSeenBy(camera);
}

// What is drawn

void Canvas::Gather() {
    const Canvas& top = root();
    unsigned version = top.object().treeVersion();
    // Parts and covers hold plain pointers, which are good only as long as the tree version
    // stands.
    if (m_gatheredIn == &top && m_treeVersion == version) return;
    m_gatheredIn = &top;
    m_treeVersion = version;
    m_parts.clear();
    m_covers.clear();
    if (object().parent()) GatherAround(*object().parent());
    // Starts from the innermost cover above, or -1 if there is none. The canvas then adds itself
    // as a cover, so its parts have an index of 0 or more.
    GatherBelow(object(), static_cast<int>(m_covers.size()) - 1);
}

/// Covers on objects above the canvas, outermost first.
void Canvas::GatherAround(const Object& from) {
    if (from.parent()) GatherAround(*from.parent());
    AddCovers(from, static_cast<int>(m_covers.size()) - 1);
}

// Chains what it finds: with three covers present, a group and a clip on one object become 3 and
// 4, and 4 has 3 as its outer. An outer index is thus lower than its own, as `ReadCovers` needs.
int Canvas::AddCovers(const Object& from, int cover) {
    for (auto& component : from.components()) {
        if (!component->isAlive()) continue;
        Cover own = {cover, dynamic_cast<Canvas*>(component.get()),
                     dynamic_cast<CanvasGroup*>(component.get()), dynamic_cast<ClipRect*>(component.get())};
        if (!own.canvas && !own.group && !own.clip) continue;
        cover = static_cast<int>(m_covers.size());
        m_covers.push_back(own);
    }
    return cover;
}

void Canvas::GatherBelow(const Object& from, int cover) {
    if (!from.isAlive()) return;
    if (&from != &object())
        if (auto* inner = from.Get<Canvas>(); inner && inner->m_overridesSorting) return;
    // Comes before the parts, so a group also fades graphics on its own object.
    cover = AddCovers(from, cover);
    for (auto& component : from.components()) {
        // Without the last test the canvas could become a part of itself and draw itself without
        // end.
        if (!component->isAlive() || component.get() == this) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component.get()))
            m_parts.push_back({graphic, nullptr, cover});
        else if (auto* drawable = dynamic_cast<Drawable*>(component.get());
                 drawable && !drawable->drawsAllBelow())
            m_parts.push_back({nullptr, drawable, cover});
    }
    // Children follow their parent and so lie on top of it.
    for (const Object* child : from.children()) GatherBelow(*child, cover);
}

void Canvas::ReadCovers() {
    Matrix toOwn = object().toWorld().Inverse();
    for (Cover& cover : m_covers) {
        const Cover nothing = {-1};
        // Already worked out in this pass, because it stands earlier in the list.
        const Cover& outer = cover.outer < 0 ? nothing : m_covers[static_cast<size_t>(cover.outer)];
        cover.alpha = outer.alpha;
        cover.takesInput = outer.takesInput;
        cover.isClipping = outer.isClipping;
        cover.box = outer.box;
        if (cover.canvas) {
            // Inner covers only multiply or copy alpha, so the 0 hides everything inside.
            if (!cover.canvas->isOn()) cover.alpha = 0;
            cover.takesInput &= cover.canvas->takesInput();
        } else if (cover.group && cover.group->isOn()) {
            cover.alpha *= cover.group->alpha();
            cover.takesInput &= cover.group->takesInput();
        } else if (cover.clip && cover.clip->isOn() && cover.clip->object().rect()) {
            Object& clip = cover.clip->object();
            // Goes by way of the world into the canvas's axes, where boxes of different objects
            // can be intersected.
            Box box = Carried(cover.clip->margins().Inside(clip.rect()->box()), toOwn * clip.toWorld());
            cover.box = outer.isClipping ? Common(outer.box, box) : box;
            cover.isClipping = true;
        }
    }
}

void Canvas::Draw(Painter& painter) {
    Gather();
    ReadCovers();
    const Cover* shown = nullptr;
    bool isClipping = false;
    for (const Part& part : m_parts) {
        Component* component = part.graphic ? static_cast<Component*>(part.graphic) : part.drawable;
        const Cover& cover = m_covers[static_cast<size_t>(part.cover)];
        if (!component->isOn() || !component->isAlive() || cover.alpha <= 0) continue;
        bool clips = cover.isClipping && (!part.graphic || part.graphic->maskable());
        if (clips && cover.box.isEmpty()) continue;
        if (&cover != shown) painter.Fade(cover.alpha);
        // Graphics under one cover can differ in `maskable`, so the clip may change where the fade
        // doesn't.
        if (&cover != shown || clips != isClipping)
            painter.Clip(clips ? &cover.box : nullptr, object().toWorld());
        shown = &cover;
        isClipping = clips;
        if (part.graphic)
            part.graphic->Draw(painter, part.graphic->object().toWorld());
        else
            part.drawable->Draw(painter);
    }
}

Graphic* Canvas::GraphicAt(Vector2 screen) {
    // The camera may have moved since the last picture, which nobody may have seen.
    root().Fit();
    Gather();
    // Needed even if `Gather` kept its lists, as alpha and clips change without a new tree
    // version.
    ReadCovers();
    Vector2 world = ToWorld(screen);
    Vector2 own = object().toWorld().Inverse().Point(world);
    // From the back of the list, so what was drawn last is found first.
    for (size_t i = m_parts.size(); i-- > 0;) {
        Graphic* graphic = m_parts[i].graphic;
        if (!graphic || !graphic->isOn() || !graphic->isAlive() || !graphic->takesInput()) continue;
        const Cover& cover = m_covers[static_cast<size_t>(m_parts[i].cover)];
        if (!cover.takesInput || cover.alpha <= 0) continue;
        // The clip box is in the canvas's axes and is tested with `own`; the graphic's rectangle
        // is tested in its own axes, so a turned graphic is hit by its true shape.
        if (cover.isClipping && graphic->maskable() && !cover.box.Contains(own)) continue;
        const Rectangle* rect = graphic->object().rect();
        const Matrix& toWorld = graphic->object().toWorld();
        // What is squeezed to nothing would lie everywhere.
        if (!rect || toWorld.Determinant() == 0) continue;
        if (rect->box().Contains(toWorld.Inverse().Point(world))) return graphic;
    }
    return nullptr;
}

static const Known<Canvas> known("Canvas");
