/*
 * Looks up offer styles and background pictures by name, and paints a style onto a background and
 * its rays. Searching from the back makes the later entry win: among A, B, A a search for A
 * returns the third.
 */
#include "game/store/screens/offers/OffersVisualSettings.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"

static const KnownAsset<OffersVisualSettings> known("OffersVisualSettings");

// Painting with it keeps the gradient that is there but turns the rays fully transparent.
const OfferStyle OfferStyle::none;

void OfferStyle::Paint(Gradient& background, std::span<const Ref<Image>> rays) const {
    if (!gradient.empty()) background.stops(gradient);
    for (auto& ray : rays) ray->color(raysColor);
}

const OfferStyle& OffersVisualSettings::GetStyle(std::string_view name) const {
    for (auto style = m_styles.rbegin(); style != m_styles.rend(); ++style)
        if (style->name == name) return *style;
    return Style::none;
}

OffersBackgroundImage* OffersVisualSettings::GetBackgroundImage(std::string_view id) const {
    for (auto image = m_backgroundImages.rbegin(); image != m_backgroundImages.rend(); ++image)
        if (*image && (*image)->id() == id) return *image;
    return nullptr;
}
