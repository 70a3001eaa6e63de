/*
 * Keeps the registered canvases sorted by drawing order and remembers for each one which tokens
 * hide it. CanvasCameraFinder registers its canvas on the first run and takes it out on
 * destruction. Hide enters a new token for each canvas it covers; releasing the token removes
 * those entries and enables the canvases that have none left. Registering, hiding and showing end
 * in TryRaiseEvent, which announces a new topmost visible canvas. All of this state lives in one
 * persistent instance.
 */
#include "game/ui/canvases/CanvasManager.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/graphics/SortingLayers.h"
#include "engine/objects/Known.h"

namespace Canvases {

static const Known<CanvasManager> known("CanvasManager");
static const Known<CanvasCameraFinder> knownFinder("CanvasCameraFinder");

Ref<CanvasManager> CanvasManager::m_instance;

namespace {

// The two layers above all screens: the loading overlay and the developers' tools.
constexpr int32_t serviceLayers[] = {102881499, -553418405};

/// While one screen follows another both have a camera; the own one is there to stay.
Camera* MainCameraOf(const Canvas& canvas) {
    // Only a camera of the canvas's own scene that has no target will do; otherwise the main
    // camera serves.
    for (Camera* camera : Camera::all())
        if (camera->object().scene() == canvas.object().scene() && !camera->target()) return camera;
    return Camera::main();
}

void ShowThroughMainCamera(Canvas& canvas) {
    canvas.camera(MainCameraOf(canvas));
    canvas.mode(Canvas::Mode::Camera);
}

}  // namespace

// The manager stores plain pointers to tokens, so the destructor has to release: otherwise a dead
// pointer would stay in the sets and keep its canvases hidden.
class CanvasManager::InnerToken : public Canvases::Token {
public:
    explicit InnerToken(std::vector<Ref<Canvas>> canvases) : m_hiddenCanvases(std::move(canvases)) {}
    ~InnerToken() override { Release(); }

    void Dispose() override { Release(); }
    void Release() override {
        if (m_isReleased) return;
        // Set before the manager is called, so that a listener to the event raised there can
        // release again without effect.
        m_isReleased = true;
        if (m_instance) m_instance->OnTokenReleased(*this);
    }
    bool isReleased() const override { return m_isReleased; }

    const std::vector<Ref<Canvas>>& hiddenCanvases() const { return m_hiddenCanvases; }

private:
    std::vector<Ref<Canvas>> m_hiddenCanvases;
    bool m_isReleased = false;
};

void CanvasManager::OnCreate() {
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
}

// Such canvases are neither hidden by tokens nor taken for the topmost one.
bool CanvasManager::IsServiceCanvas(const Canvas& canvas) {
    return std::find(std::begin(serviceLayers), std::end(serviceLayers), canvas.sortingLayer()) !=
           std::end(serviceLayers);
}

std::vector<Ref<Canvas>> CanvasManager::availableCanvases() const {
    std::vector<Ref<Canvas>> available;
    for (auto& canvas : m_canvases)
        if (canvas && !IsServiceCanvas(*canvas)) available.push_back(canvas);
    return available;
}

Canvas* CanvasManager::topCanvas() const {
    auto available = availableCanvases();
    return available.empty() ? nullptr : available.back().get();
}

Canvas* CanvasManager::topActiveCanvas() const {
    for (size_t i = m_canvases.size(); i-- > 0;)
        if (m_canvases[i] && !IsServiceCanvas(*m_canvases[i]) && m_canvases[i]->isOn()) return m_canvases[i];
    return nullptr;
}

Scene* CanvasManager::topActiveScene() {
    Canvas* top = m_instance ? m_instance->topActiveCanvas() : nullptr;
    return top ? top->object().scene() : nullptr;
}

// The registry

void CanvasManager::Register(Canvas& canvas, bool showOnTop) {
    if (m_instance) m_instance->Add(canvas, showOnTop);
}

void CanvasManager::Add(Canvas& canvas, bool showOnTop) {
    // Done even for a canvas that is known already, so registering again renews its camera but not
    // its place.
    ShowThroughMainCamera(canvas);
    if (!m_tokens.contains(&canvas)) {
        if (showOnTop && !m_canvases.empty()) {
            // Looked up before the new canvas joins the list, so it can't find itself. Hidden
            // canvases count too: above a top one with order 5 the new one gets 6 in the same
            // layer.
            Canvas* top = topCanvas();
            canvas.sortingLayer(top ? top->sortingLayer() : 0);
            canvas.sortingOrder(top ? top->sortingOrder() + 1 : 0);
        }
        m_canvases.push_back(&canvas);
        // Creates an empty set, which marks the canvas as registered and held by no token.
        m_tokens[&canvas];
        Sort();
    }
    if (canvas.enabled()) TryRaiseEvent();
}

void CanvasManager::Sort() {
    std::sort(m_canvases.begin(), m_canvases.end(), [](const Ref<Canvas>& a, const Ref<Canvas>& b) {
        // Canvases that are gone come first and equal one another, as std::sort needs a consistent
        // order. Service canvases come last, so the others keep their order below them.
        if (!a || !b) return !a && b;
        if (IsServiceCanvas(*a) != IsServiceCanvas(*b)) return IsServiceCanvas(*b);
        int first = SortingLayers::Rank(a->sortingLayer()), second = SortingLayers::Rank(b->sortingLayer());
        return first != second ? first < second : a->sortingOrder() < b->sortingOrder();
    });
}

void CanvasManager::Unregister(Canvas& canvas) {
    if (!m_instance) return;
    std::erase_if(m_instance->m_canvases, [&](auto& one) { return !one || one == &canvas; });
    // A token that still lists this canvas finds no entry on its release and passes it over.
    m_instance->m_tokens.erase(&canvas);
    m_instance->TryRaiseEvent();
}

// Hiding

std::shared_ptr<Canvases::Token> CanvasManager::HideAll() {
    if (m_instance) return m_instance->Hide(m_instance->availableCanvases());
    auto token = std::make_shared<InnerToken>(std::vector<Ref<Canvas>>());
    token->Release();
    return token;
}

std::shared_ptr<Canvases::Token> CanvasManager::HideAllExceptTop() {
    if (!m_instance) return HideAll();
    auto canvases = m_instance->availableCanvases();
    if (!canvases.empty()) canvases.pop_back();
    return m_instance->Hide(std::move(canvases));
}

std::shared_ptr<Canvases::Token> CanvasManager::HideAllBehind(const Component& screen) {
    if (!m_instance) return HideAll();
    auto canvases = m_instance->availableCanvases();
    auto own = std::find(canvases.begin(), canvases.end(), screen.object().GetAbove<Canvas>());
    if (own == canvases.end()) return HideAllExceptTop();
    // Drops the screen's canvas and all above it from the list. With A, B, the screen and C in
    // this order, only A and B are hidden, while HideAllExceptTop would hide the screen as well.
    canvases.erase(own, canvases.end());
    return m_instance->Hide(std::move(canvases));
}

std::shared_ptr<Canvases::Token> CanvasManager::Hide(std::vector<Ref<Canvas>> canvases) {
    auto token = std::make_shared<InnerToken>(std::move(canvases));
    bool hasHidden = false;
    for (auto& canvas : token->hiddenCanvases()) {
        // Entered before the test for enabled, so a canvas that another token hides already is
        // held by both, and releasing one of them leaves it hidden.
        m_tokens[canvas.get()].insert(token.get());
        if (!canvas->enabled()) continue;
        canvas->enabled(false);
        hasHidden = true;
    }
    if (hasHidden) TryRaiseEvent();
    return token;
}

void CanvasManager::OnTokenReleased(InnerToken& token) {
    bool hasShown = false;
    for (auto& canvas : token.hiddenCanvases()) {
        // The canvas may have been destroyed or unregistered since it was hidden.
        auto tokens = canvas ? m_tokens.find(canvas.get()) : m_tokens.end();
        if (tokens == m_tokens.end()) continue;
        tokens->second.erase(&token);
        if (!tokens->second.empty() || canvas->enabled()) continue;
        canvas->enabled(true);
        hasShown = true;
    }
    if (hasShown) TryRaiseEvent();
}

void CanvasManager::TryRaiseEvent() {
    Canvas* top = topActiveCanvas();
    if (m_previousTopCanvas == top) return;
    // Stored before the event, so a listener that hides or shows canvases is compared with the new
    // top. Having no top is stored too but raises nothing; when a canvas becomes visible again,
    // the event follows.
    m_previousTopCanvas = top;
    if (top) EventManager::Raise(OnCanvasChanged());
}

// The canvas's own part

void CanvasCameraFinder::OnFirstRun() {
    if (!m_canvas) return;
    ShowThroughMainCamera(*m_canvas);
    CanvasManager::Register(*m_canvas, m_showOnTheTop);
}

void CanvasCameraFinder::OnDestroy() {
    if (auto* canvas = static_cast<Canvas*>(m_canvas.who())) CanvasManager::Unregister(*canvas);
}

}  // namespace Canvases
