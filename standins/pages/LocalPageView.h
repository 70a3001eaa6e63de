#pragma once

#include "engine/outside/PageView.h"
#include "standins/StandIn.h"

/// Shows the text content/texts/pages/PATH.txt in place of a web page; its first line is the title, and {0}
/// stands for the data folder. Translations lie in pages/LANGUAGE/. Of any other page it shows the address.
class LocalPageView : public StandIn, public PageView {
public:
    LocalPageView() : StandIn("page view") {}

    void Open(const std::string& address) override;
};
