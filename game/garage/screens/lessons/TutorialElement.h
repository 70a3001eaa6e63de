#pragma once

#include "engine/objects/Component.h"
#include "game/terms/TutorialStage.h"

class Car;

/// One lesson in a controller's list: what it teaches, and the card that does.
class TutorialElement : public Component {
public:
    /// The player's selected machine, built to be asked what it can do. Keep it within one call: then nothing
    /// sees or touches it.
    class Specimen {
    public:
        Specimen();
        ~Specimen();
        Specimen(const Specimen&) = delete;

        Ref<Car> car;  // none when the selection names no machine
    };

    TutorialStage step = TutorialStage::None;
    Ref<Object> element;

    /// Whether the lesson fits the selected machine.
    bool CanStart() const { return CanStart(Specimen()); }
    bool CanStart(const Specimen& selected) const;
    /// Whether the machine has done in its fight what the lesson teaches. What belongs to the garage is
    /// never done there.
    bool WasDoneBy(Car& car) const;

    static void Describe(auto& lesson) {
        lesson("step", &TutorialElement::step);
        lesson.Needed("element", &TutorialElement::element);
    }
};
