#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"

/// Notes what its object's colliders touch, as "own begin other", and then does what a test wants.
class Witness : public Component {
public:
    static inline std::vector<std::string> lines;
    static inline std::function<void(Witness& witness, const std::string& line, const Contact& contact)>
        react;

    Contact last;

    void OnContactBegin(const Contact& contact) override { Note("begin", contact); }
    void OnContactStay(const Contact& contact) override { Note("stay", contact); }
    void OnContactEnd(const Contact& contact) override { Note("end", contact); }
    void OnTriggerEnter(const Contact& contact) override { Note("enter", contact); }
    void OnTriggerStay(const Contact& contact) override { Note("inside", contact); }
    void OnTriggerExit(const Contact& contact) override { Note("exit", contact); }

private:
    void Note(const std::string& what, const Contact& contact) {
        last = contact;
        lines.push_back(object().name() + " " + what + " " + contact.other->object().name());
        if (react) react(*this, std::string(lines.back()), contact);
    }
};
