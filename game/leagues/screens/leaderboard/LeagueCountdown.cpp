/*
 * Runs the countdown text of a league as a coroutine that sleeps until the shown value is due to
 * change, then writes the closing text and hides what stood around it.
 */
#include "game/leagues/screens/leaderboard/LeagueCountdown.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "game/core/TimeFormatter.h"
#include "game/core/localization/Localization.h"

Routine CountLeagueDown(Component&, Ref<Label> label, CompetitiveLeagueController::League league,
                        std::string_view pattern, std::vector<Ref<Object>> around) {
    // By the id: new balance data brings new records, and the league runs on.
    auto secondsLeft = [&league] {
        // Without a current league, or with another one in its place, the time counts as 0 and the
        // countdown ends.
        auto current = CompetitiveLeagueController::currentLeague();
        return current && current->id() == league->id() ? current->timeUntilLeagueEnd() : 0;
    };
    while (secondsLeft() > 0) {
        const double left = secondsLeft();
        auto interval = TimeFormatter::ShortFormat(left);
        label->text(Format(pattern, interval.value));
        // With 150 seconds left and 30 to the next change, the label is rewritten once 120 or
        // fewer remain. The floor of 0 keeps the wait from aiming past the end.
        const double next = std::max(left - interval.timeToChangingInSeconds, 0.0);
        co_await Until([&] { return secondsLeft() <= next; });
    }
    label->text(Localization::GetText(LocalizationAlias::ENDED));
    for (Object* object : around) object->active(false);
}
