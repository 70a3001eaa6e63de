/*
 * Answers questions of test cases from three sources: the player's progress, the configuration,
 * and the objects of the running fight. Answers about the fight need its scene to be open, with
 * the bot, health bars or arena in it.
 */
#include "game/debug/driver/PlayerManager.h"

#include "game/arena/CustomArena.h"
#include "game/bots/BotContext.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/debug/driver/Session.h"
#include "game/player/Player.h"

// Turns a null pointer into an exception that names what is lacking, so the callers can use the
// result directly.
template <class T>
static T& Existing(T* thing, const std::string& what) {
    if (!thing) throw std::runtime_error("there is no " + what);
    return *thing;
}

static PlayerManager::Ids CarsThatAre(bool unlocked) {
    // A copy, so the erasing below leaves the settings alone. If only b of a, b and c is unlocked,
    // true gives b, and false gives a and c.
    PlayerManager::Ids ids = Config::Settings()->presetCarIds;
    std::erase_if(
        ids, [=](const std::string& id) { return Player::progress().PlayerHasUnlockedCar(id) != unlocked; });
    return ids;
}

PlayerManager::Ids PlayerManager::GetUnlockedCars() {
    return CarsThatAre(true);
}

PlayerManager::Ids PlayerManager::GetLockedCars() {
    return CarsThatAre(false);
}

std::string PlayerManager::GetPlayerCarID() {
    return Player::progress().campaignSelectedCar;
}

// The answer is the name of the object that holds the bot's car, not an id from the configuration.
std::string PlayerManager::GetBotCarID() {
    BotContext& bot = Existing(Session::getElement("GameBot").Get<BotContext>(), "bot");
    return Existing(bot.botCar.get(), "machine of the bot").object().name();
}

std::string PlayerManager::GetCarName(const std::string& carId) {
    return Existing(Config::Instance()->GetCarSettings(carId), "machine " + carId).name;
}

std::string PlayerManager::GetCarAnalyticsId(const std::string& carId) {
    return Existing(Config::Instance()->GetPresetSettings(carId), "machine " + carId).analyticsId;
}

int PlayerManager::GetPlayerCarLevel() {
    // `stoi` needs a number at the start: "12" gives 12, while an empty text or one that begins
    // with a letter throws.
    return std::stoi(Session::getElementValue("Healthbar1/CarLvl/CarLvlText"));
}

int PlayerManager::GetOppenentCarLevel() {
    return std::stoi(Session::getElementValue("Healthbar2/CarLvl/CarLvlText"));
}

// The layout is known by the name of the object that carries the arena component.
std::string PlayerManager::GetLayoutID() {
    return Existing(Find<CustomArena>(), "arena").object().name();
}
