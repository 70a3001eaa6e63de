/*
 * Words the outcome of a fight in two texts, who has won and what became of the loser, and writes
 * them to two lists of labels. Tell takes the two cars from the arena, NameOf names each with
 * regard to the other, and ReasonFor picks the text key from the mode and the loser's last hit.
 */
#include "game/leagues/screens/results/FightVerdict.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/arena/ArenaController.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/core/localization/Localization.h"

static const Known<FightVerdict> known("FightVerdict");

static std::string Text(const char* key, const std::string& name) {
    return Format(Localization::GetText(LocalizationKey(key)), name);
}

/// In a room the driver's, else the machine's. Two machines of a kind are told apart by their colours.
static std::string NameOf(const Car& car, const Car& other) {
    bool isOwn = car.playerNumber() == 1;
    std::string driver = GameModeManager::Instance()->GetDriver(car.playerNumber()).name;
    // A driver's name goes into label markup, so it is escaped.
    if (!driver.empty()) return Label::Escape(driver);
    std::string name = CarHelper::GetCarName(car._carId());
    return car._carId() == other._carId() ? Text(isOwn ? "result-own-twin" : "result-other-twin", name)
                                          : name;
}

static const char* ReasonFor(const Car& loser, GameMode mode) {
    // Asked first, so in this mode the last hit does not matter.
    if (mode == GameMode::Deathmatch) return "result-time-up";
    const std::string& hitBy = loser.lastHitBy();
    if (hitBy == "walls" || hitBy == "wall") return "result-crushed";
    return hitBy == "danger_zone" ? "result-burnt" : "result-blown-up";
}

void FightVerdict::Tell(const GameModeManager::State& state) {
    // While the series is still in progress the single fight decides. Whatever is not a win makes
    // car 2 the winner.
    bool isWon =
        (state.result == GameResult::InProgress ? state.fightResult : state.result) == GameResult::Won;
    const ArenaController* arena = ArenaController::instance();
    const Car* winner = arena ? arena->GetOwnCar(isWon ? 1 : 2) : nullptr;
    const Car* loser = arena ? arena->GetOwnCar(isWon ? 2 : 1) : nullptr;
    // These stay empty without an arena or one of the cars, which blanks the labels instead of
    // leaving an old verdict.
    std::string who, why;
    if (winner && loser) {
        who = Text("result-winner", NameOf(*winner, *loser));
        why = Text(ReasonFor(*loser, state.mode), NameOf(*loser, *winner));
    }
    for (auto& label : m_winners) label->text(who);
    for (auto& label : m_reasons) label->text(why);
}
