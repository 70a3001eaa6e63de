#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"

/// Notes what its object's colliders touch, as "own begin other", and then does what a test wants. Fails the
/// test when a touch begins twice, or goes on or ends without having begun.
class Witness : public Component {
public:
    static inline std::vector<std::string> lines;
    static inline std::function<void(Witness& witness, const std::string& line, const Contact& contact)>
        react;

    Contact last;

    /// An object that is off hears of no end.
    void OnDisable() override { m_touched.clear(); }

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
        if (what == "begin" || what == "enter")
            EXPECT_TRUE(m_touched.insert(contact.other).second) << lines.back();
        else if (what == "end" || what == "exit")
            EXPECT_TRUE(m_touched.erase(contact.other)) << lines.back();
        else
            EXPECT_TRUE(m_touched.contains(contact.other)) << lines.back();
        if (react) react(*this, std::string(lines.back()), contact);
    }

    std::set<Collider*> m_touched;
};
