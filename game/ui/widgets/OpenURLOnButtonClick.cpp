/*
 * Connects to the button at the first run, if there is one; the address is read at each click, so
 * later changes count.
 */
#include "game/ui/widgets/OpenURLOnButtonClick.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "game/ui/Links.h"

static const Known<OpenURLOnButtonClick> known("OpenURLOnButtonClick");

void OpenURLOnButtonClick::OnFirstRun() {
    if (auto* button = Get<Button>()) button->click.Add(this, &OpenURLOnButtonClick::Open);
}

void OpenURLOnButtonClick::Open() {
    Links::OpenInBrowser(url);
}
