#pragma once

#include "engine/objects/Component.h"

class Animator;

namespace Offers::Inner {

/// Keeps the rays of several offers from turning in step.
class RaysRandomizator : public Component {
public:
    void OnFirstRun() override;

    static void Describe(auto& rays) { rays("m_animator", &RaysRandomizator::m_animator); }

private:
    Ref<Animator> m_animator;
};

}  // namespace Offers::Inner
