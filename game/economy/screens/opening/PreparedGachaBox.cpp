/*
 * Plays the box's animation and tells the waiting code when it is open. `Launch` places the
 * picture, starts the animator and leaves a task open, which the clips complete through `RunTask`.
 * After that `Cough` and `Leave` just set triggers.
 */
#include "game/economy/screens/opening/PreparedGachaBox.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"

static const Known<PreparedGachaBox> known("PreparedGachaBox");

void PreparedGachaBox::OnCreate() {
    m_animator->enabled(false);
}

Task<> PreparedGachaBox::Launch(const Gacha::GachaBox& gachaBox) {
    if (m_task) return Task<>::Done();
    m_picture = GachaBoxVisual::Fill(gachaBox, *m_gachaBoxPlace, 0, 1);
    if (!m_picture) {
        // Without a picture no clip would be started to complete a task, so the object removes
        // itself and the caller goes on at once.
        Destroy(&object());
        return Task<>::Done();
    }
    m_animator->enabled(true);
    return m_task.emplace().task();
}

void PreparedGachaBox::Skip() {
    m_animator->SetTrigger("Open");
}

void PreparedGachaBox::Cough(std::optional<Color> omen) {
    if (omen) m_omen->color(*omen);
    m_animator->SetTrigger(omen ? AnimationId("Shudder") : AnimationId("Cough"));
}

void PreparedGachaBox::Leave() {
    m_animator->SetTrigger("Leave");
}

void PreparedGachaBox::OnLateFrame() {
    if (m_picture) m_picture->Pose(m_lid, m_light, m_rattle);
}

void PreparedGachaBox::RunTask() {
    // Several clip events lead here; after the first there is no task left to complete.
    if (auto task = std::exchange(m_task, std::nullopt)) task->Complete();
}

void PreparedGachaBox::OnPreparedToDestroy() {
    // Releases whoever still waits before the object goes.
    RunTask();
    Destroy(&object());
}
