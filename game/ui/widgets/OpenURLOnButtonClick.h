#pragma once

#include "engine/objects/Component.h"

/// Lets the button on its object open an address in the browser.
class OpenURLOnButtonClick : public Component {
public:
    std::string url;

    void OnFirstRun() override;

    static void Describe(auto& opener) { opener("url", &OpenURLOnButtonClick::url); }

private:
    void Open();
};
