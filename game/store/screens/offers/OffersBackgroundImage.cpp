#include "game/store/screens/offers/OffersBackgroundImage.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<OffersBackgroundImage> known("OffersBackgroundImage");

/// In the picture's own units, which also works while the button is still scaled to nothing.
void OffersBackgroundImage::LayoutToSmallIcon() {
    Rectangle& picture = *object().rect();
    Vector2 middle = m_virtualViewForSmallOfferIcon->localPosition().flat();
    Vector2 view = m_virtualViewForSmallOfferIcon->rect()->size();
    Vector2 room = object().parent()->rect()->size();
    Box own = picture.box();
    picture.pivot({(middle.x - own.min.x) / own.Size().x, (middle.y - own.min.y) / own.Size().y});
    object().localPosition(Vector2());
    float scale = std::min(room.x / view.x, room.y / view.y);
    object().localScale({scale, scale});
}
