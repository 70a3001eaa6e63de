/*
 * Holds the look of each league style as one record of plate colours, button colours and an
 * emblem. The `Describe` functions tie field names to members, and a scheme's description leads on
 * to those of its plate and button. Users call `Get` with a style name and receive a reference to
 * the stored record, not a copy.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

class LeagueIcon;

/// The settings "LeagueColorScheme": colours and emblem of each style of league.
class LeagueColorScheme : public Asset {
public:
    struct Plate {
        Color backgroundColor;
        Color backgroundSideColor;
        Color timerColor;
        static void Describe(auto& plate) {
            plate("backgroundColor", &Plate::backgroundColor);
            plate("backgroundSideColor", &Plate::backgroundSideColor);
            plate("timerColor", &Plate::timerColor);
        }
    };
    struct Button {
        Color mainColor;
        Color secondaryColor;
        static void Describe(auto& button) {
            button("mainColor", &Button::mainColor);
            button("secondaryColor", &Button::secondaryColor);
        }
    };
    struct Scheme {
        std::string name;  // the style
        Plate plate;
        Button button;
        // Serves as a template: `LeagueIconCustomizer` puts a copy of it on the screen.
        Ref<LeagueIcon> icon;

        /// Makes all colours opaque.
        void Validate();
        static void Describe(auto& scheme) {
            scheme("name", &Scheme::name);
            scheme("plate", &Scheme::plate);
            scheme("button", &Scheme::button);
            scheme.Needed("icon", &Scheme::icon);
        }
    };

    /// The default one for an unknown style.
    const Scheme& Get(std::string_view name) const;

    void OnAuthored() override;

    static void Describe(auto& schemes) {
        schemes("m_defaultSheme", &LeagueColorScheme::m_defaultSheme);
        schemes("m_schemas", &LeagueColorScheme::m_schemas);
    }

private:
    // Its name plays no part in the lookup, but its icon does get drawn, for styles that
    // `m_schemas` lacks.
    Scheme m_defaultSheme;
    std::vector<Scheme> m_schemas;
};
