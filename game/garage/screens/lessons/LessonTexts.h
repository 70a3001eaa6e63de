/*
 * Declares three small components that hold label references and do their work in OnCreate. They
 * share no state, and their names are registered separately in the source file.
 */
#pragma once

#include "engine/objects/Component.h"

class Label;

// Each fills in the labels of one lesson; those that are not set are left out.

class TutorialEvolutions : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& lesson) {
        lesson("m_title", &TutorialEvolutions::m_title);
        lesson("m_gadgetTitle", &TutorialEvolutions::m_gadgetTitle);
        lesson("m_ultimateTitle", &TutorialEvolutions::m_ultimateTitle);
        lesson("m_dashTitle", &TutorialEvolutions::m_dashTitle);
    }

private:
    Ref<Label> m_title;
    Ref<Label> m_gadgetTitle;
    Ref<Label> m_ultimateTitle;
    Ref<Label> m_dashTitle;
};

// Shows amounts from the settings instead of translated texts, so its labels need no localization
// keys.
class TutorialKeys : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& lesson) {
        lesson("m_winKeys", &TutorialKeys::m_winKeys);
        lesson("m_quickKeys", &TutorialKeys::m_quickKeys);
        lesson("m_flawlessKeys", &TutorialKeys::m_flawlessKeys);
    }

private:
    // The three amounts are independent settings, and none is added to another here.
    Ref<Label> m_winKeys;
    Ref<Label> m_quickKeys;
    Ref<Label> m_flawlessKeys;
};

// Has just a title to fill.
class TutorialLeagues : public Component {
public:
    void OnCreate() override;

    static void Describe(auto& lesson) { lesson("m_title", &TutorialLeagues::m_title); }

private:
    Ref<Label> m_title;
};
