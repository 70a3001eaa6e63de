/*
 * Finds the link under a click in the label's text and opens it; an empty address opens nothing.
 */
#include "game/ui/texts/RichTextLinkOpener.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/ui/Links.h"

static const Known<RichTextLinkOpener> known("RichTextLinkOpener");

void RichTextLinkOpener::OnPointerClick(const Pointer& pointer) {
    std::string address = Get<Label>()->LinkAt(pointer.position);
    if (!address.empty()) Links::OpenInGame(address);
}
