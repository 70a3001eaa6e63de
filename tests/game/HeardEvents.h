#pragma once

#include <string>
#include <vector>

#include "game/services/analytics/AnalyticsController.h"

/// The analytics events that are logged while it lives, whether or not anybody is there to send them to.
class HeardEvents : public Living {
public:
    HeardEvents() { AnalyticsController::logged.Add(this, &HeardEvents::Hear); }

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
    /// The same as texts: "type=tos number=1".
    std::vector<std::string> Texts(std::string_view name) const {
        std::vector<std::string> found;
        for (auto& parameters : Named(name)) {
            std::string& text = found.emplace_back();
            for (auto& [key, value] : parameters)
                text += (text.empty() ? "" : " ") + key + "=" + value.Text();
        }
        return found;
    }

    std::vector<AnalyticsEvent> all;

private:
    void Hear(const AnalyticsEvent& event) { all.push_back(event); }
};
