#pragma once

#include <vector>

#include "engine/objects/Asset.h"

/// What lies behind the result of a fight.
class ResultBackgroundsSettings : public Asset {
public:
    enum class Type { None = 0, Skulls = 1, Leagues = 2 };
    enum class Status { Won = 0, Defeat = 1 };

    struct BackgroundsSet {
        Type type = Type::None;
        Ref<Object> wonTemplate;
        Ref<Object> defeatTemplate;
        static void Describe(auto& set) {
            set("type", &BackgroundsSet::type);
            set("wonTemplate", &BackgroundsSet::wonTemplate);
            set("defeatTemplate", &BackgroundsSet::defeatTemplate);
        }
    };

    Object* GetTemplate(Type type, Status status = Status::Won) const;
    /// Puts a new copy in place of all that the parent holds. None without a template.
    Object* AddToParent(Object& parent, Type type, Status status = Status::Won) const;

    static void Describe(auto& settings) {
        settings("m_backgrounds", &ResultBackgroundsSettings::m_backgrounds);
    }

private:
    std::vector<BackgroundsSet> m_backgrounds;
};
