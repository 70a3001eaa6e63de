#pragma once

#include <string>

#include "engine/outside/Outside.h"

/// Counts starts of the game by itself, once it is set up.
class SocialNetwork : public Outside<SocialNetwork> {
public:
    struct Options {
        std::string appId;
        bool cookie = false;
        bool logging = false;
        bool status = false;
        bool xfbml = false;
        bool frictionlessRequests = false;
        std::string locale;
    };

    virtual void SetAutomaticAppEvents(bool isOn) = 0;
    virtual void SetAdvertiserIdCollection(bool isOn) = 0;
    virtual void Initialize(const Options& options) = 0;
};
