#pragma once

#include <string>
#include <vector>

#include "game/services/analytics/AnalyticsController.h"

/// The analytics events that are logged while it lives, whether or not anybody is there to send them to.
class HeardEvents : public Living {
public:
    HeardEvents() { AnalyticsController::logged.Add(this, &HeardEvents::Hear); }
    /// Hands each one on as well.
    explicit HeardEvents(std::function<void(const AnalyticsEvent&)> hear) : HeardEvents() {
        AnalyticsController::logged.Add({this, std::move(hear)});
    }

    /// "type=tos number=1"
    static std::string Text(const ValueMap& parameters) {
        std::string text;
        for (auto& [key, value] : parameters) text += (text.empty() ? "" : " ") + key + "=" + value.Text();
        return text;
    }

    std::vector<std::string> names() const {
        std::vector<std::string> found;
        for (auto& event : all) found.push_back(event.name);
        return found;
    }
    /// The parameters of each event of this name.
    std::vector<ValueMap> Named(std::string_view name) const {
        std::vector<ValueMap> found;
        for (auto& event : all)
            if (event.name == name) found.push_back(event.givenParameters);
        return found;
    }
    std::vector<std::string> Texts(std::string_view name) const {
        std::vector<std::string> found;
        for (auto& parameters : Named(name)) found.push_back(Text(parameters));
        return found;
    }

    std::vector<AnalyticsEvent> all;

private:
    void Hear(const AnalyticsEvent& event) { all.push_back(event); }
};
