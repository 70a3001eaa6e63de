#pragma once

#include <functional>
#include <memory>
#include <set>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "game/core/EventManager.h"

/// Another canvas is the topmost visible one.
struct OnCanvasChanged : GameEvent {};

namespace Canvases {

/// One act of hiding canvases, which ends when it is released or its last handle is let go.
class Token {
public:
    virtual ~Token() = default;
    virtual void Dispose() = 0;
    virtual void Release() = 0;
    virtual bool isReleased() const = 0;
};

/// Knows all canvases in their order of drawing and hides them for whoever asks. A canvas held by several
/// tokens comes back when the last of them is released.
class CanvasManager : public Component {
public:
    // Without a registry these do nothing, and hiding gives a token that is released already.
    static void Register(Canvas& canvas, bool showOnTop);
    static void Unregister(Canvas& canvas);
    static std::shared_ptr<Canvases::Token> HideAll();
    static std::shared_ptr<Canvases::Token> HideAllExceptTop();
    /// The same for a screen that has just come to cover the others. When yet another one was quicker and
    /// lies on top, this does not hide the screen itself, which could then never be closed.
    static std::shared_ptr<Canvases::Token> HideAllBehind(const Component& screen);
    /// Where the topmost visible canvas lies, or none.
    static Scene* topActiveScene();

    void OnCreate() override;

private:
    class InnerToken;

    static bool IsServiceCanvas(const Canvas& canvas);
    std::vector<Ref<Canvas>> availableCanvases() const;
    Canvas* topCanvas() const;
    Canvas* topActiveCanvas() const;
    void Add(Canvas& canvas, bool showOnTop);
    void Sort();
    std::shared_ptr<Canvases::Token> Hide(std::vector<Ref<Canvas>> canvases);
    void OnTokenReleased(InnerToken& token);
    void TryRaiseEvent();

    std::vector<Ref<Canvas>> m_canvases;
    std::unordered_map<const Canvas*, std::set<InnerToken*>> m_tokens;
    Ref<Canvas> m_previousTopCanvas;

    static Ref<CanvasManager> m_instance;
};

/// Sits on every canvas, gives it the main camera and makes it known.
class CanvasCameraFinder : public Component {
public:
    void OnFirstRun() override;
    void OnDestroy() override;

    static void Describe(auto& finder) {
        finder("m_canvas", &CanvasCameraFinder::m_canvas);
        finder("m_showOnTheTop", &CanvasCameraFinder::m_showOnTheTop);
    }

private:
    Ref<Canvas> m_canvas;
    bool m_showOnTheTop = false;
};

}  // namespace Canvases

using Canvases::CanvasCameraFinder;
using Canvases::CanvasManager;
