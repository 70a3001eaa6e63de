/*
 * Records the pressed button before handing the press to the base class, so that `result()` can
 * report it.
 */
#include "game/ui/popups/CustomContentPopup.h"

#include "engine/objects/Known.h"

static const Known<CustomContentPopup> known("CustomContentPopup");

void CustomContentPopup::OnButton(BasePopupButtonType buttonType) {
    m_result.pressedButton = buttonType;
    BasePopup::OnButton(buttonType);
}
