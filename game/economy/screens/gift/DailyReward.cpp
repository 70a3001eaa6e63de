/*
 * Picks a gift when the popup is created, switches on the one tile that fits it and hands it over
 * on a claim. The gift waits in `m_reward`, which both claim handlers empty through `Claim`. A
 * claim closes the popup, passes the gift to the controller and then has the rewards manager show
 * it.
 */
#include "game/economy/screens/gift/DailyReward.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/economy/prizes/DailyRewardController.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/player/Player.h"
#include "game/ui/popups/PopupFrame.h"

static const Known<DailyReward> known("DailyReward");

void DailyReward::OnCreate() {
    m_reward = DailyRewardController::ChooseGift();
    m_adButton->active(!Player::ads().noAdsPurchased);
    m_button->active(Player::ads().noAdsPurchased);
    m_badgeText->text(Localization::GetText(LocalizationAlias::DAILY_REWARD_BADGE));
    for (Label* caption : {m_buttonText, m_freeButtonText})
        caption->text(Localization::GetText(LocalizationAlias::BUTTON_CLAIM));
    for (Object* look : {m_goldReward, m_gemsReward, m_gachaReward, m_partsReward}) look->active(false);
    // Without a gift all four looks stay off and the title keeps the text it had.
    if (m_reward) Present(*m_reward);
}

void DailyReward::OnFirstRun() {
    DailyRewardController::OnShown(m_reward);
}

void DailyReward::Present(const Rewards::Reward& gift) {
    auto choose = [this](Object& look, const LocalizationKey& title) {
        look.active(true);
        m_title->text(Localization::GetText(title));
    };
    // The first match wins: a gift of 50 gold and 5 gems shows the gold tile with 50 and does not
    // mention the gems.
    if (int gold = gift.GetCurrency(Currency::Gold); gold > 0) {
        choose(*m_goldReward, LocalizationAlias::DAILY_REWARD_YOU_FOUND_GOLD);
        m_goldRewardValue->text(std::to_string(gold));
    } else if (int gems = gift.GetCurrency(Currency::Gems); gems > 0) {
        choose(*m_gemsReward, LocalizationAlias::DAILY_REWARD_YOU_FOUND_GEMS);
        m_gemsRewardValue->text(std::to_string(gems));
    } else if (gift.HasGacha()) {
        choose(*m_gachaReward, LocalizationAlias::DAILY_REWARD_YOU_FOUND_CHEST);
        GachaBoxVisual::Fill(*gift.gachas().front(), *m_gachaRewardContainer);
    } else if (!gift.shards().empty() && gift.shards().front().count() > 0) {
        choose(*m_partsReward, LocalizationAlias::DAILY_REWARD_YOU_FOUND_PARTS);
        m_partsRewardContent->content(gift);
    }
}

AdPrize DailyReward::LatePrize() const {
    // The function holds its own copy of the gift, so it can run when this component is gone. That
    // is why it touches neither the popup nor the reward screen.
    return [gift = m_reward] {
        if (gift) DailyRewardController::Claim(*gift, "daily_reward_video");
    };
}

void DailyReward::Claim(std::string_view reason) {
    // The field is emptied before anything else, so a second call finds no gift and returns
    // without paying again.
    const auto gift = std::exchange(m_reward, std::nullopt);
    if (!gift) return;
    m_unmanagedPopup->Close();
    DailyRewardController::Claim(*gift, reason);
    RewardsManager::ShowReward(*gift, reason, false, true);
}
