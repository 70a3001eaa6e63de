/*
 * Recolors the label on its object; without a label nothing happens.
 */
#include "game/ui/states/TextFader.h"

#include "engine/objects/Known.h"

static const Known<TextFader> known("TextFader");

void TextFader::SetColor(Color color) {
    if (Label* label = Get<Label>()) label->color(color);
}
