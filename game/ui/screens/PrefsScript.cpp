/*
 * Sets the toggle from the stored choice on creation, taking it as on if nothing is stored, and
 * writes each change out at once.
 */
#include "game/ui/screens/PrefsScript.h"

#include "engine/files/PreferenceStore.h"
#include "engine/objects/Known.h"
#include "engine/ui/Toggle.h"

static const Known<PrefsScript> known("PrefsScript");

static constexpr char moveControls[] = "MoveControls";

void PrefsScript::OnCreate() {
    Get<Toggle>()->value(PreferenceStore::GetInt(moveControls, 1) == 1);
}

void PrefsScript::SetMoveControls(bool hasArrows) {
    PreferenceStore::SetInt(moveControls, hasArrows ? 1 : 0);
    PreferenceStore::Flush();
}
