#pragma once

#include "engine/objects/Asset.h"
#include "engine/ui/Gradient.h"
#include "game/store/screens/offers/OffersBackgroundImage.h"

class Image;

/// The colours of an offer.
struct OfferStyle {
    static const OfferStyle none;

    std::string name;
    std::vector<Gradient::Stop> gradient;
    Color raysColor = {0, 0, 0, 0};

    /// Without a gradient of its own it leaves the one that is there.
    void Paint(Gradient& background, std::span<const Ref<Image>> rays = {}) const;

    static void Describe(auto& style) {
        style("name", &OfferStyle::name);
        style("gradient", &OfferStyle::gradient);
        style("raysColor", &OfferStyle::raysColor);
    }
};

/// The styles and pictures that the rows of offers name. Of two with one name the later counts.
class OffersVisualSettings : public Asset {
public:
    using Style = OfferStyle;

    const Style& GetStyle(std::string_view name) const;
    OffersBackgroundImage* GetBackgroundImage(std::string_view id) const;

    static void Describe(auto& settings) {
        settings("m_styles", &OffersVisualSettings::m_styles);
        settings("m_backgroundImages", &OffersVisualSettings::m_backgroundImages);
    }

private:
    std::vector<Style> m_styles;
    std::vector<Ref<OffersBackgroundImage>> m_backgroundImages;
};
