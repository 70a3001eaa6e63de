/*
 * Decides which offers a player has at the moment given to the constructor, from the rows and a
 * map with the latest run of each offer. Ask first begins an offer if one is due, then lists what
 * runs. Turn numbers order the runs: the highest marks where the rotation stands, and turn 0 marks
 * a purchase of an offer that had not been begun.
 */
#include "standins/backend/OfferRound.h"

#include <algorithm>

namespace LocalBackEnd {

// The game drops an offer a second early, and would take 0 ms for no end.
constexpr int64_t shortestRest = 2000;

OfferRound::OfferRound(const Rows& rows, OfferRuns& runs, int64_t now)
    : m_rows(rows.offers), m_runs(runs), m_now(now) {
    // A copy, because the loop changes the runs.
    const OfferRun latest = Latest();
    for (auto& [id, run] : runs) {
        // What had ended before the latest began stays ended.
        if (run.turn < latest.turn && run.end <= latest.start) run.end = std::min(run.end, now);
        if (run.start <= now) continue;
        // Keeps the length: at 100, a run from 150 to 180 becomes 100 to 130. The end comes first
        // because it needs the old start. A run just cut to now has a negative length, which
        // counts as 0.
        run.end = now + std::max<int64_t>(0, run.end - run.start);
        run.start = now;
    }
}

std::vector<OfferRound::Running> OfferRound::Ask() {
    if (const Rows::Offer* due = Due()) Begin(due->id, due->duration);
    return AllRunning();
}

void OfferRound::Begin(const std::string& id, int64_t milliseconds) {
    m_runs[id] = {Latest().turn + 1, m_now, m_now + milliseconds};
}

OfferRun OfferRound::Latest() const {
    OfferRun latest;
    for (auto& [id, run] : m_runs)
        if (run.turn > latest.turn) latest = run;
    return latest;
}

void OfferRound::Buy(std::string_view analyticsId, int64_t time) {
    for (const Rows::Offer& row : m_rows) {
        if (row.analyticsId.empty() || row.analyticsId != analyticsId) continue;
        const OfferRun* run = RunOf(row);
        // An event that comes again must not buy an offer that has returned since.
        if (run && row.multipurchase && time <= run->start) continue;
        // The turn is kept so that the rotation goes on from here, and the earlier end makes the
        // pause count from the purchase.
        if (run && run->turn > 0)
            m_runs[row.id] = {run->turn, run->start, std::min(run->end, m_now), true};
        else
            m_runs[row.id] = {0, m_now, m_now, true};
    }
}

std::vector<OfferRound::Running> OfferRound::AllRunning() const {
    std::vector<Running> running;
    for (const Rows::Offer& row : m_rows) {
        const OfferRun* run = RunOf(row);
        if (run && !run->isBought && run->end - m_now >= shortestRest)
            running.push_back({row.id, run->end - m_now});
        else if (!row.duration && !IsGone(row) && (!run || m_now >= run->end + row.cooldown))
            running.push_back({row.id, 0});
    }
    return running;
}

const Rows::Offer* OfferRound::Due() const {
    size_t next = 0;
    for (size_t i = 0; i < m_rows.size(); ++i) {
        const OfferRun* run = RunOf(m_rows[i]);
        if (!run || !run->turn) continue;
        // One run that is not over, or whose pause is not, holds back all the others.
        if (m_now < run->end + m_rows[i].cooldown) return nullptr;
        if (run->turn == Latest().turn) next = i + 1;
    }
    for (size_t i = 0; i < m_rows.size(); ++i) {
        // Starts behind the latest offer and wraps around: with 3 rows and the last one latest,
        // next is 3 and row 0 is tried first. The latest itself is tried last, so a lone offer can
        // repeat.
        const Rows::Offer& row = m_rows[(next + i) % m_rows.size()];
        if (row.duration && !IsGone(row)) return &row;
    }
    return nullptr;
}

const OfferRun* OfferRound::RunOf(const Rows::Offer& row) const {
    auto found = m_runs.find(row.id);
    return found == m_runs.end() ? nullptr : &found->second;
}

bool OfferRound::IsGone(const Rows::Offer& row) const {
    return RunOf(row) && RunOf(row)->isBought && !row.multipurchase;
}

}  // namespace LocalBackEnd
