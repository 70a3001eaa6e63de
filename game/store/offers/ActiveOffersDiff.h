#pragma once

#include <set>
#include <string>

#include "game/core/EventManager.h"
#include "game/store/offers/Offer.h"

/// Which offers have come and gone. Removing and adding the same one cancel out.
class ActiveOffersDiff {
public:
    using Ids = std::set<std::string>;

    void Add(const std::string& id) {
        if (!m_removed.erase(id)) m_added.insert(id);
    }
    void Remove(const std::string& id) {
        if (!m_added.erase(id)) m_removed.insert(id);
    }
    void Add(const std::vector<Offers::SharedOffer>& offers) {
        for (auto& offer : offers) Add(offer->id());
    }
    void Remove(const std::vector<Offers::SharedOffer>& offers) {
        for (auto& offer : offers) Remove(offer->id());
    }

    const Ids& removed() const { return m_removed; }
    const Ids& added() const { return m_added; }
    bool hasChanges() const { return !m_removed.empty() || !m_added.empty(); }

private:
    Ids m_removed;
    Ids m_added;
};

/// Offers have come or gone, or at least their ends may be others.
struct ActiveOffersChanged : GameEvent {
    explicit ActiveOffersChanged(const ActiveOffersDiff& diff)
        : removed(diff.removed()), added(diff.added()) {}
    ActiveOffersDiff::Ids removed;
    ActiveOffersDiff::Ids added;
};
