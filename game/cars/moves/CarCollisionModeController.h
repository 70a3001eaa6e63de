/*
 * Lends out continuous collision as shared tokens, so that several holders can overlap without
 * knowing of each other. The mode lasts until the last token is released, by hand or by its
 * destruction.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/objects/Component.h"

class Car;

namespace Gameplay::Cars {

/// Makes all of a car's bodies collide continuously while anybody holds a token.
class CarCollisionModeController : public Component {
public:
    class Token {
    public:
        virtual ~Token() = default;
        virtual void Release() = 0;
        virtual bool isReleased() const = 0;
    };

    // The caller must keep the result: dropping the last copy releases the token at once.
    std::shared_ptr<Token> SetContinuousMode();

    static void Describe(auto& controller) { controller("m_car", &CarCollisionModeController::m_car); }

private:
    class InnerToken : public Token {
    public:
        explicit InnerToken(std::function<void(InnerToken*)> onReleased)
            : m_onTokenReleased(std::move(onReleased)) {}
        ~InnerToken() override { Release(); }
        void Release() override;
        // The callback doubles as the state: it is emptied on release, so a second Release does
        // nothing.
        bool isReleased() const override { return !m_onTokenReleased; }

    private:
        std::function<void(InnerToken*)> m_onTokenReleased;
    };

    void OnTokenReleased(InnerToken* token);
    void UpdateMode(int delta);

    Ref<Car> m_car;
    // Not owned. A token leaves the list when released, at the latest in its destructor.
    std::vector<InnerToken*> m_tokens;
};

}  // namespace Gameplay::Cars

using Gameplay::Cars::CarCollisionModeController;
