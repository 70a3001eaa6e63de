/*
 * Fills the width of the belt with copies of one roller and turns them in step with the goods,
 * late in the frame.
 */
#include "game/store/screens/shop/ConveyorBelt.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<ConveyorBelt> known("ConveyorBelt");

void ConveyorBelt::OnLateFrame() {
    auto covered = [this] { return m_spacing * static_cast<float>(object().children().size()); };
    // The number of children gives the covered width: at a spacing of 52, a belt 200 wide ends up
    // with 4 rollers, which cover 208. The spacing must be above zero for the loop to end.
    while (covered() < object().rect()->size().x) {
        Vector2 place = m_roller->rect()->anchoredPosition() + Vector2{covered(), 0};
        Copy(*m_roller, &object()).rect()->anchoredPosition(place);
    }
    // Goods at x = -10 with 2 degrees per unit give an angle of 20.
    float angle = -m_goods->rect()->anchoredPosition().x * m_degreesPerUnit;
    if (angle == m_roller->localAngle()) return;
    for (Object* roller : object().children()) roller->localAngle(angle);
}
