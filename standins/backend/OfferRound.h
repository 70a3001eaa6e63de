#pragma once

#include <string_view>

#include "standins/backend/Account.h"
#include "standins/backend/Rows.h"

namespace LocalBackEnd {

/// A player's offers at one moment. Those with a duration take turns, with a pause after each; the others run
/// beside them until they are bought.
class OfferRound {
public:
    struct Running {
        std::string id;
        int64_t millisecondsLeft = 0;  // 0: no end
    };

    /// A start that lies in the future becomes now.
    OfferRound(const Rows& rows, OfferRuns& runs, int64_t now);

    /// Begins the next offer if it is due.
    std::vector<Running> Ask();
    void Begin(const std::string& id, int64_t milliseconds);
    /// The item with this analytics id was paid for at that time.
    void Buy(std::string_view analyticsId, int64_t time);

private:
    std::vector<Running> AllRunning() const;
    /// None while an offer runs, or the pause after it.
    const Rows::Offer* Due() const;
    OfferRun Latest() const;
    const OfferRun* RunOf(const Rows::Offer& row) const;
    bool IsGone(const Rows::Offer& row) const;

    const std::vector<Rows::Offer>& m_rows;
    OfferRuns& m_runs;
    int64_t m_now;
};

}  // namespace LocalBackEnd
