#pragma once

#include "game/ui/modal/ModalElement.h"

namespace LevelUp {

/// Opens the level-up screen when one is due and the menu or the road is on top.
class LevelUpModalController : public ModalElement {
public:
    bool needToShow() override;
    ModalType type() const override { return ModalType::LevelUp; }

protected:
    Task<> InnerShow() override;
};

}  // namespace LevelUp
