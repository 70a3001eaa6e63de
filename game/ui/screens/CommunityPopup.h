#pragma once

#include "engine/objects/Component.h"

/// Leads to where the players meet, if the balance names such a place.
class CommunityPopup : public Component {
public:
    void OnCommunityBtnPressed();

    static void Describe(auto& popup) {
        popup("OnCommunityBtnPressed", &CommunityPopup::OnCommunityBtnPressed);
    }
};
