/*
 * Walks a balance document and logs broken references, missing texts and lists of the wrong
 * length. Validate creates one Validation and calls its checks in turn; nothing is thrown or
 * returned, and the document isn't changed. The checks share a set of used reward ids, which
 * CheckReward fills as it resolves them. CheckRewards without arguments reads that set to list the
 * rewards that nothing refers to, which is why it has to run after the others.
 */
#include "game/configuration/ConfigValidator.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "engine/base/Log.h"
#include "engine/objects/EnumNames.h"
#include "game/configuration/ApplicationSettings.h"

namespace {

using Ids = std::vector<std::string>;

// Walks the rows from the start at each call, so a check costs about the number of references
// times the number of rows.
template <class R, class B>
bool Has(const std::vector<R>& rows, std::string_view text, std::string B::* field) {
    return std::ranges::find(rows, text, field) != rows.end();
}

/// One run over a document.
class Validation {
public:
    explicit Validation(const ConfigLoader::ConfigData& document) : m_document(document) {}

    void CheckMachines() {
        for (const auto& machine : m_document.machinePresets) {
            // Both weapons are looked up even if their id is empty, so a machine without one is
            // reported. An empty ultimate is allowed; one that is named must also be a row of the
            // weapons section.
            CheckPart(machine.mainWeapon, machine.uniqId);
            CheckPart(machine.secondaryWeapon, machine.uniqId);
            // Slots count from 1, so 1, 2 and 3 pass while 0 and 4 are reported.
            if (machine.secondaryWeaponSlot < 1 || machine.secondaryWeaponSlot > 3)
                Log::Error("secondary weapon slot error at {0}", machine.uniqId);
            if (!machine.ultimate.empty()) CheckPart(machine.ultimate, machine.uniqId);
        }
    }

    void CheckPlayerLevels() {
        for (size_t i = 1; i < m_document.playerProgression.size(); ++i) {
            const auto& row = m_document.playerProgression[i];
            CheckReward(row.reward, Format("player progression level {0} line {1}", row.level, i + 1));
        }
    }

    void CheckRooms() {
        for (const auto& room : m_document.competitiveRooms) {
            const std::string location = Format("room {0}", room.roomId);
            if (room.raritiesChances.size() != 4)
                Log::In("configs").Error("rarity chances should contain 4 values");
            CheckArenas(room.arenas, location);
            CheckArenaBackground(room.background, location);
            // The entry fee is the id of a reward row, just like the two rewards, so an empty one
            // is reported too.
            CheckReward(room.entryFee, location);
            CheckReward(room.winReward, location);
            CheckReward(room.loseReward, location);
        }
    }

    void CheckLeagues() {
        for (const auto& league : m_document.competitiveLeagues) {
            CheckRewards(league.rewards, Format("league {0}", league.id));
            if (league.rewards.size() < 3) Log::Error("league must have 3 rewards at least");
            // Only the lengths are compared: four rewards with three limits give an error,
            // whatever the limits are.
            if (league.rewards.size() != league.rewardLimits.size())
                Log::Error("reward count should be the same as limit count");
        }
    }

    void CheckStoreItems() {
        if (m_document.storeItems.empty()) Log::Error("shop items not in the config");
        for (const auto& item : m_document.storeItems) {
            // Tested here rather than left to CheckReward, so that the message names the store
            // item as the culprit.
            if (item.rewardId.empty())
                Log::Error("store item '{0}' doesn't have any reward assigned", item.id);
            else
                CheckReward(item.rewardId, " store item " + item.id);
            // A price paid in the game is itself the id of a reward row. Checking it also marks
            // that row as used, which keeps it out of the list of unused rewards.
            if (!item.inGamePrice.empty())
                CheckReward(item.inGamePrice, " store item inGamePrice " + item.id);
        }
    }

    void CheckBoxes() {
        for (const auto& box : m_document.gacha) {
            // An empty list passes, as there is nothing to look up in it. An empty id within a
            // list is reported.
            for (const Ids* rewards :
                 {&box.staticRewards, &box.dynamicRewards0, &box.dynamicRewards1, &box.dynamicRewards2})
                CheckRewards(*rewards, box.id + " gacha");
            // Chances are only needed by boxes that have an info reward, so the others are done
            // here.
            if (box.infoReward.empty()) continue;
            CheckReward(box.infoReward, box.id + " gaha info");
            const std::vector<int>& chances = box.infoRarityChances;
            if (chances.empty()) {
                Log::Error("gacha {0} has info but no chances for rarities", box.id);
                // Without this, an empty list would also be reported for its sum of 0 and its
                // length of 0.
                continue;
            }
            // Chances are whole percents: 70, 20, 8 and 2 pass. Without the 2 they sum to 98 and
            // are only three, which gives both errors.
            if (std::accumulate(chances.begin(), chances.end(), 0) != 100)
                Log::Error("rarity chances should sum to a 100");
            if (chances.size() != 4) Log::Error("rarity chances must have 4 numbers");
        }
    }

    void CheckBackgrounds() {
        for (const auto& background : m_document.arenaBackgrounds) {
            // Only an empty name is caught here. A prefab that no template is called after shows
            // up later, when ArenaBackgrounds looks for it.
            if (background.prefab.empty())
                Log::Error("background '{0}' doesn't have a prefab", background.uniqId);
            if (background.backgroundColor.empty())
                Log::Error("background '{0}' doesn't have a background color", background.uniqId);
        }
    }

    void CheckOffers() {
        const ConfigLoader::Version* version = m_document.Version();
        // Offers aren't checked for VersionA. A document without a version row, or with a name
        // that isn't known, is checked.
        if (version && EnumNamed<Versions>(version->version) == Versions::VersionA) return;
        for (const auto& offer : m_document.offers) {
            if (offer.storeItemId.empty()) Log::Error("offer '{0}' has empty store item id", offer.id);
            if (offer.titleId.empty()) Log::Error("offer '{0}' has empty title id", offer.id);
            if (offer.descriptionId.empty()) Log::Error("offer '{0}' has empty description id", offer.id);
        }
    }

    void CheckAgeGate() {
        // The order of the tests matters: the first keeps the later ones from reading through a
        // null pointer, and the sizes are compared only when both lists have entries. So at most
        // one of these errors is logged.
        const ConfigLoader::Coppa* coppa = m_document.Coppa();
        if (!coppa || coppa->ageGroups.empty())
            Log::Error("Coppa: empty age list");
        else if (coppa->isChildrenGroup.empty())
            Log::Error("Coppa: empty children age list");
        else if (coppa->ageGroups.size() != coppa->isChildrenGroup.size())
            Log::Error("Coppa: different size of age and children age lists");
    }

    void CheckSpecialMovements() {
        // Leaves before the access to row 0, which needs the section to have a row. Several rows
        // are an error as well, since only one counts.
        if (m_document.specialMovements.size() != 1)
            return Log::Error("SpecialMovements: incorrect count of special movements rows");
        const ConfigLoader::SpecialMovements& moves = m_document.specialMovements[0];
        // Each row of the machine progression is one level, and both damage lists need one entry
        // for each. With 10 levels and 9 stomp entries the message says 9 instead of 10.
        const size_t levels = m_document.machinesProgression.size();
        if (moves.stompDamageProgression.size() != levels)
            Log::Error(
                "SpecialMovements: invalid stomp progresion length: {0} instead {1} (as car levels length)",
                moves.stompDamageProgression.size(), levels);
        if (moves.dashDamageProgression.size() != levels)
            Log::Error(
                "SpecialMovements: invalid dash progresion length: {0} instead {1} (as car levels length)",
                moves.dashDamageProgression.size(), levels);
    }

    void CheckPrizes() {
        const ConfigLoader::Ads* ads = m_document.Ads();
        // A document without an ads row is accepted, and its prizes are then not looked at.
        if (!ads) return;
        CheckReward(ads->topPrize, " prize_machine top");
        CheckRewards(ads->prizePoolMidTier, " prize machine mid tier");
        CheckRewards(ads->prizePool, " prize machine rewards");
        CheckRewards(ads->dailyGiftRewardList, " daily rewards");
    }

    /// Comes last, when all that uses rewards was seen.
    void CheckRewards() {
        // Collected into one text, so that many unused rewards give a single warning instead of a
        // line each.
        std::string unused;
        for (const auto& reward : m_document.rewards) {
            for (const std::string& shard : reward.shards)
                if (!Has(m_document.shards, shard, &ConfigLoader::Shards::id))
                    Log::Error("shardId preset '{0}' from reward '{1}' doesn't exist", shard, reward.id);
            CheckGachas(reward.gachas, "reward " + reward.id);
            CheckPresetIds(reward.cars, "reward " + reward.id);
            // Rewards whose id starts with "cheat_" may be unreferenced; the rest must have been
            // seen by CheckReward during this run.
            if (!m_usedRewards.contains(reward.id) && !reward.id.starts_with("cheat_"))
                unused += "\n" + reward.id;
        }
        if (!unused.empty()) Log::In("configs").Warning("unused rewards:{0}", unused);
    }

private:
    void CheckReward(const std::string& id, const std::string& location) {
        if (id.empty())
            Log::Error("reward of {0} is empty", location);
        else if (Has(m_document.rewards, id, &ConfigLoader::Rewards::id))
            m_usedRewards.insert(id);
        else
            Log::Error("reward '{0}' of '{1}' doesn't exist", id, location);
    }
    void CheckRewards(const Ids& ids, const std::string& location) {
        for (const std::string& id : ids) CheckReward(id, location);
    }
    void CheckGacha(const std::string& id, const std::string& location) const {
        if (!Has(m_document.gacha, id, &ConfigLoader::Gacha::id))
            Log::Error("gacha '{0}' from '{1}' doesn't exist", id, location);
    }

    void CheckGachas(const Ids& ids, const std::string& location) const {
        for (const std::string& id : ids) CheckGacha(id, location);
    }
    void CheckPresetIds(const Ids& ids, const std::string& location) const {
        for (const std::string& id : ids)
            if (!Has(m_document.machinePresets, id.substr(0, id.find(':')),
                     &ConfigLoader::MachinePresets::uniqId))
                Log::Error("preset '{0}' from '{1}' doesn't exist", id, location);
    }
    void CheckPart(const std::string& id, const std::string& location) const {
        if (!Has(m_document.weapons, id, &ConfigLoader::Weapons::uniqId))
            Log::Error("Part '{0}' of {1} doesn't exist", id, location);
    }
    void CheckArenas(const Ids& ids, const std::string& location) const {
        // The list itself must not be empty. The loop below would otherwise pass over such a room
        // without a word.
        if (ids.empty()) Log::Error("{0} has no arenas", location);
        for (const std::string& id : ids)
            if (!Has(m_document.arenas, id, &ConfigLoader::Arenas::uniqId))
                Log::Error("arena '{0}' from '{1}' doesn't exist", id, location);
    }
    void CheckArenaBackground(const std::string& id, const std::string& location) const {
        if (id.empty())
            Log::Error("background of {0} is empty", location);
        else if (!Has(m_document.arenaBackgrounds, id, &ConfigLoader::ArenaBackgrounds::uniqId))
            Log::Error("arena background '{0}' from '{1}' doesn't exist", id, location);
    }

    // Held by reference, so the document must outlive the run. The helpers also read its sections
    // directly.
    const ConfigLoader::ConfigData& m_document;
    std::set<std::string> m_usedRewards;
};

}  // namespace

void ConfigValidator::Validate(const ConfigLoader::ConfigData& document) {
    // A new object for each call, so that rewards used by one document don't count as used in the
    // next.
    Validation validation(document);
    validation.CheckMachines();
    validation.CheckPlayerLevels();
    validation.CheckRooms();
    validation.CheckLeagues();
    validation.CheckStoreItems();
    validation.CheckBoxes();
    validation.CheckBackgrounds();
    validation.CheckOffers();
    validation.CheckAgeGate();
    validation.CheckSpecialMovements();
    validation.CheckPrizes();
    // A new check that refers to rewards belongs above this line; below it, its rewards would be
    // listed as unused.
    validation.CheckRewards();
}
