#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Car;

/// Circles of lines, for one frame.
class GizmoHelper {
public:
    static constexpr const char* TargetPoint = "TargetPoint.png";

    static void DrawCircle(Vector2 position, float radius, Color colour, int sides);
    /// In the colour named last.
    static void DrawCircle(Vector2 position, float radius, int sides);
};

/// The system's clipboard.
class EditorBoard {
public:
    virtual ~EditorBoard() = default;
    virtual void SetText(const std::string& text);
    virtual std::string GetText();
};

/// Binds the input field beside it to a preference.
class InputFieldChangeSave : public Component {
public:
    enum class ParameterType { Float = 0, Int = 1 };

    /// What is no number is stored as 0.
    void OnParameterChanged();
    void OnCreate() override;

    static void Describe(auto& field) {
        field("_parameterName", &InputFieldChangeSave::_parameterName);
        field("_parameterType", &InputFieldChangeSave::_parameterType);
        field("_default", &InputFieldChangeSave::_default);
        field("OnParameterChanged", &InputFieldChangeSave::OnParameterChanged);
    }

private:
    std::string _parameterName;
    ParameterType _parameterType = ParameterType::Float;
    int _default = 0;
};

/// Holds a machine still, to be looked at.
class TestScene : public Component {
public:
    void OnFirstRun() override;

    static void Describe(auto& scene) { scene.Needed("_car", &TestScene::_car); }

private:
    Ref<Car> _car;
};

namespace VModules::EditorGoodies {

/// A note for whoever reads the scene.
class Comment : public Component {
public:
    std::string text;

    static void Describe(auto& comment) { comment("text", &Comment::text); }
};

struct FolderReference {
    std::string GUID;
    std::string Path;

    static void Describe(auto& folder) {
        folder("GUID", &FolderReference::GUID);
        folder("Path", &FolderReference::Path);
    }
};

}  // namespace VModules::EditorGoodies
