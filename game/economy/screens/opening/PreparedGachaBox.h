#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/time/Task.h"

class Animator;
class Image;
namespace Gacha {
class GachaBox;
class GachaBoxVisual;
}  // namespace Gacha

/// A box that drops in, rattles, bursts open and stays until its contents were seen.
class PreparedGachaBox : public Component {
public:
    /// Ends when the box is open; at once for one without a picture.
    Task<> Launch(const Gacha::GachaBox& gachaBox);
    /// Opens it now.
    void Skip();
    /// The next thing comes out; with an omen the box shudders in that colour first.
    void Cough(std::optional<Color> omen);
    void Leave();

    // Called by the clips
    void RunTask();
    void OnFinished() { RunTask(); }
    void OnPreparedToDestroy();

    void OnCreate() override;
    void OnLateFrame() override;

    static void Describe(auto& box) {
        box.Needed("m_animator", &PreparedGachaBox::m_animator);
        box.Needed("m_gachaBoxPlace", &PreparedGachaBox::m_gachaBoxPlace);
        box.Needed("m_omen", &PreparedGachaBox::m_omen);
        box("m_lid", &PreparedGachaBox::m_lid);
        box("m_light", &PreparedGachaBox::m_light);
        box("m_rattle", &PreparedGachaBox::m_rattle);
        box.Awaited("OnFinished", &PreparedGachaBox::OnFinished);
        box("RunTask", &PreparedGachaBox::RunTask);
        box.Awaited("OnPreparedToDestroy", &PreparedGachaBox::OnPreparedToDestroy);
    }

private:
    Ref<Animator> m_animator;
    Ref<Object> m_gachaBoxPlace;
    Ref<Image> m_omen;
    Ref<Gacha::GachaBoxVisual> m_picture;
    // The picture's pose, which the clips cannot reach since it comes later
    float m_lid = 0;
    float m_light = 0;
    float m_rattle = 0;
    std::optional<TaskSource<>> m_task;
};
