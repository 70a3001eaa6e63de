#pragma once

#include <string>

#include "engine/outside/Outside.h"

/// Shows a web page inside the game, over whatever is there, until the player closes it.
class PageView : public Outside<PageView> {
public:
    virtual void Open(const std::string& address) = 0;
};
