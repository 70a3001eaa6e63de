#pragma once

/// Where a car is shown.
enum class GameplayElementMode {
    Gameplay = 0,  ///< In a fight.
    UI = 1,        ///< As a picture in menus.
};

/// Cars and their parts, which know whether they fight or only pose.
class IGameplayElement {
public:
    virtual ~IGameplayElement() = default;
    virtual GameplayElementMode mode() const = 0;
    virtual void mode(GameplayElementMode value) = 0;
    virtual bool isInUI() const = 0;
    virtual bool isInGameplay() const = 0;
};
