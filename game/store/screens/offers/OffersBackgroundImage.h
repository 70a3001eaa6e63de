#pragma once

#include "engine/objects/Component.h"

/// The picture of an offer, which knows what of it a small button shows.
class OffersBackgroundImage : public Component {
public:
    const std::string& id() const { return object().name(); }
    /// Fits the marked part into the parent.
    void LayoutToSmallIcon();

    static void Describe(auto& image) {
        image("m_virtualViewForSmallOfferIcon", &OffersBackgroundImage::m_virtualViewForSmallOfferIcon);
    }

private:
    Ref<Object> m_virtualViewForSmallOfferIcon;
};
