#pragma once

#include "game/ui/modal/ModalElement.h"
#include "game/ui/popups/UnmanagedPopup.h"

/// Asks a player who has fought enough for a rating: once, whatever the answer.
class RateMeController : public ModalElement {
public:
    bool needToShow() override;
    ModalType type() const override { return ModalType::RateMe; }

    static void Describe(auto& controller) {
        ModalElement::Describe(controller);
        controller.Needed("m_rateMePopupTemplate", &RateMeController::m_rateMePopupTemplate);
    }

protected:
    Task<> InnerShow() override;

private:
    Ref<UnmanagedPopup<>> m_rateMePopupTemplate;
};

/// The button of that question, which leads to the game's page in the store.
class RateMeButtonController : public Component {
public:
    void OnButtonPressed();

    static void Describe(auto& button) {
        button("OnButtonPressed", &RateMeButtonController::OnButtonPressed);
    }
};
