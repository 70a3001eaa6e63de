#pragma once

#include <functional>

#include "engine/time/Routine.h"
#include "game/core/TimeFormatter.h"
#include "game/store/offers/Offer.h"

class Label;

namespace Offers {

using TimeFormat = TimeFormatter::FormattedInterval (*)(double seconds);

/// Keeps the time that is left in the pattern's "{0}", for as long as the label is there. An offer without
/// end says so instead.
Routine KeepCaption(Label& caption, SharedOffer offer, std::string pattern, TimeFormat format,
                    std::function<void()> onExpired = nullptr);

}  // namespace Offers
