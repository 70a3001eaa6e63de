#pragma once

#include "game/ui/modal/ModalElement.h"

struct SavingFailed;

/// Tells that nothing can be saved: once, until it works again.
class SaveWarning : public ModalElement {
public:
    bool needToShow() override;
    ModalType type() const override { return ModalType::ServerMessage; }

    void OnEnable() override;

protected:
    Task<> InnerShow() override;

private:
    void OnSavingFailed(const SavingFailed&);
};
