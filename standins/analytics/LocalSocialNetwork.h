#pragma once

#include "engine/outside/SocialNetwork.h"
#include "standins/StandIn.h"

/// Only writes into the journal how it was set up.
class LocalSocialNetwork : public StandIn, public SocialNetwork {
public:
    LocalSocialNetwork() : StandIn("social network") {}

    void SetAutomaticAppEvents(bool isOn) override { Note("SetAutomaticAppEvents", {{"isOn", isOn}}); }
    void SetAdvertiserIdCollection(bool isOn) override {
        Note("SetAdvertiserIdCollection", {{"isOn", isOn}});
    }
    void Initialize(const Options& options) override;
};
