/*
 * Looks up a car's rarity and colours the gradients and images of its tile from two tables, one
 * for each kind.
 */
#include "game/economy/screens/tiles/ShardsRewardCustomization.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Gradient.h"
#include "engine/ui/Image.h"
#include "game/economy/rewards/Reward.h"

static const Known<ShardsRewardCustomization> known("ShardsRewardCustomization");

namespace {

// The first entry of that rarity wins. Without one, an error is logged and a default entry is
// returned, so the caller still has colours to set.
template <class Entry>
Entry EntryFor(const std::vector<Entry>& entries, Cars::Rarity rarity, std::string_view what) {
    auto found = std::ranges::find(entries, rarity, &Entry::rarity);
    if (found != entries.end()) return *found;
    Log::Error("can't find {0} for rarity {1}", what, EnumName(rarity));
    return {};
}

}  // namespace

void ShardsRewardCustomization::Init(std::string_view carId) {
    const Cars::Rarity rarity = Rewards::RarityOfCar(carId);
    for (Gradient* gradient : {m_back.get(), m_gradient2.get()}) {
        if (!gradient) continue;
        RarityGradientColor colors = EntryFor(m_backColors, rarity, "gradient color");
        gradient->first(colors.colorB);
        gradient->second(colors.colorA);
    }
    for (Image* image : {m_outline.get(), m_glow.get()}) {
        if (!image) continue;
        // The table gives only the hue; each image keeps its own opacity.
        image->color(EntryFor(m_outlineColors, rarity, "color").color.WithAlpha(image->color().a));
    }
}
