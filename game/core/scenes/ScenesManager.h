#pragma once

#include <functional>
#include <string>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Task.h"
#include "game/core/scenes/ScenesConfig.h"

/// Opens the game's screens: knows what closes when one opens and keeps the loading overlay up until it
/// stands.
class ScenesManager {
public:
    using Action = std::function<void()>;

    enum class ActionWithBackgroundCanvases { None = 0, DisableCanvas = 1 };

    /// `onOpen` runs once the scene is open, `onClose` when it closes later or has failed to load. Both may
    /// be none.
    static void Open(const std::string& sceneName, Action onOpen, Action onClose, bool reloadIfExists);
    /// With `DisableCanvas` all other canvases are hidden as long as the scene is open.
    static void Open(const std::string& sceneName, Action onOpen, Action onClose, bool reloadIfExists,
                     ActionWithBackgroundCanvases actionWithBackgroundCanvases);

    /// Hands over the first component of class T once the scene is open, or none with an error line.
    template <class T>
    static void OpenWithController(
        const std::string& sceneName, std::function<void(T*)> onOpen, Action onClose, bool reloadIfExists,
        ActionWithBackgroundCanvases actionWithBackgroundCanvases = ActionWithBackgroundCanvases::None) {
        Open(sceneName, WrapControllerAction(sceneName, std::move(onOpen)), std::move(onClose),
             reloadIfExists, actionWithBackgroundCanvases);
    }

    /// Opens a scene and ends when it has closed. Also when it can't be opened, or when the loader ends first
    /// and drops the call.
    static Task<> Visit(const std::string& sceneName, Action onOpen, bool reloadIfExists,
                        ActionWithBackgroundCanvases actionWithBackgroundCanvases);
    template <class T>
    static Task<> Visit(const std::string& sceneName, std::function<void(T*)> onOpen, bool reloadIfExists,
                        ActionWithBackgroundCanvases actionWithBackgroundCanvases) {
        return Visit(sceneName, WrapControllerAction(sceneName, std::move(onOpen)), reloadIfExists,
                     actionWithBackgroundCanvases);
    }

    static void OpenMainMenu(Action onOpen = nullptr, Action onClose = nullptr, bool reloadIfExists = false);
    static void OpenXpRoad(Action onOpen = nullptr, Action onClose = nullptr, bool reloadIfExists = false);
    static void OpenGame(Action onOpen = nullptr, Action onClose = nullptr);
    static void OpenCompetitiveLeagues(Action onOpen = nullptr, Action onClose = nullptr);
    static void OpenPrizeMachine(Action onOpen = nullptr, Action onClose = nullptr);
    /// Starts the application's first scene anew.
    static void ReloadToInit(Action onOpen = nullptr, Action onClose = nullptr);
    /// Closes the scene that holds the component.
    static void CloseCurrent(const Component& source, Action onClose = nullptr);
    static void CloseCurrent(const Object& source, Action onClose = nullptr);

    /// Whether `Open` knows it; other scenes only come along with a screen.
    static bool IsScreen(std::string_view sceneName);
    static bool IsOpen(std::string_view sceneName);
    static const std::string& activeSceneName() { return Scenes::active()->name(); }

private:
    template <class T>
    static Action WrapControllerAction(const std::string& sceneName, std::function<void(T*)> onOpen) {
        return [sceneName, onOpen = std::move(onOpen)] {
            T* controller = Find<T>();
            if (!controller)
                Log::Error("Not found controller {0} for scene {1}", ValueTypes::NameOf(typeid(T)),
                           sceneName);
            if (onOpen) onOpen(controller);
        };
    }
};
