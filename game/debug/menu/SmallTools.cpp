/*
 * Gathers small helpers for scenes under test: circles made of debug lines, access to the
 * clipboard, an input field tied to a stored preference and a car with its physics components
 * disabled.
 */
#include "game/debug/menu/SmallTools.h"

#include "engine/base/Numbers.h"
#include "engine/device/Clipboard.h"
#include "engine/files/PreferenceStore.h"
#include "engine/graphics/DebugLines.h"
#include "engine/ui/InputField.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"

static const Known<InputFieldChangeSave> knownField("InputFieldChangeSave");
static const Known<TestScene> knownScene("TestScene");
static const Known<VModules::EditorGoodies::Comment> knownComment("Comment");

static Color gizmoColour = {1, 1, 1, 1};

void GizmoHelper::DrawCircle(Vector2 position, float radius, Color colour, int sides) {
    // The colour outlives this call, so later circles drawn without one take it too.
    gizmoColour = colour;
    DrawCircle(position, radius, sides);
}

void GizmoHelper::DrawCircle(Vector2 position, float radius, int sides) {
    Vector2 offset = {radius, 0};
    for (int side = 0; side < sides; ++side) {
        // Four sides turn the offset by 90 degrees each time. With no sides the loop doesn't run,
        // so nothing is divided by 0.
        Vector2 next = offset.Turned(360 / static_cast<float>(sides));
        // The exchange yields the side's start and leaves its end as the next start, which closes
        // the ring without storing the corners.
        DebugLines::Show(position + std::exchange(offset, next), position + next, gizmoColour);
    }
}

void EditorBoard::SetText(const std::string& text) {
    Clipboard::text(text);
}

std::string EditorBoard::GetText() {
    return Clipboard::text();
}

void InputFieldChangeSave::OnCreate() {
    auto* field = Get<InputField>();
    if (!field) return;
    field->text(_parameterType == ParameterType::Int
                    ? std::to_string(PreferenceStore::GetInt(_parameterName, _default))
                    : Format("{0}", PreferenceStore::GetFloat(_parameterName, static_cast<float>(_default))));
}

void InputFieldChangeSave::OnParameterChanged() {
    const std::string& text = Get<InputField>()->text();
    // The default serves only for reading; a text that can't be parsed doesn't bring it back.
    if (_parameterType == ParameterType::Int)
        PreferenceStore::SetInt(_parameterName, ParseNumber<int>(text).value_or(0));
    else
        PreferenceStore::SetFloat(_parameterName, ParseNumber<float>(text).value_or(0));
}

void TestScene::OnFirstRun() {
    CarHelper::DisablePhysicsComponents(_car->object());
}
