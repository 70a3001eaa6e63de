/*
 * Fills the VIP screen from the settings and sells the two packs they name. Init runs once, keeps
 * the reason, shows the plate and fills it; each pack passes through a Period, which joins its
 * reward with its store product. A press waits for the connection, logs, buys, and closes the
 * screen on success.
 */
#include "game/store/screens/vip/VIPPlateController.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/Percent.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/screens/Connection.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<VIPPlateController> known("VIPPlateController");

namespace {

struct Period {
    // A missing item gives an empty reward and no product, which Show turns into zero days, an
    // empty price and a disabled button.
    explicit Period(const StoreItem& item)
        : reward(item ? RewardsManager::GetReward(item->reward()).value_or(Rewards::Reward())
                      : Rewards::Reward()),
          product(item ? StoreController::GetProduct(item->purchaseId()) : nullptr) {}

    void Show(Label& days, Label& price) const {
        // The reward counts VIP time in seconds: 604800 becomes 7 days.
        days.text(Format("{0}", reward.vip() / 86400));
        price.text(product ? StoreController::FormatPrice(*product) : "");
        price.object().GetAbove<Button>()->interactable(product);
    }

    Rewards::Reward reward;
    const Product* product;
};

}  // namespace

void VIPPlateController::OnEnable() {
    ServerAccessor::CheckConnection().Forget();
}

void VIPPlateController::Init(std::string analyticsReason) {
    // The reason doubles as the mark of a finished Init, and LogEvent dereferences it, so it must
    // be set before any event is logged.
    if (m_analyticReason) return;
    m_analyticReason = std::move(analyticsReason);
    Show();
    InitVisual();
    LogEvent("OFFER_POPUP_SHOWN", "vip");
}

void VIPPlateController::InitVisual() {
    const auto settings = Config::VIPSettings() ? *Config::VIPSettings() : ConfigLoader::VIP();
    m_discountRewardValue->text(Format("-{0}%", Percent(settings.competitiveRoomsDiscount)));
    m_bonusRewardValue->text(Format("+{0}%", Percent(settings.bonusReputation)));
    if (!Player::passport().name.empty()) m_nickname->text(Label::Escape(Player::passport().name));

    m_item1 = StoreController::GetItemInfo(settings.storeId1);
    m_item2 = StoreController::GetItemInfo(settings.storeId2);
    Period first(m_item1), second(m_item2);
    first.Show(*m_days1, *m_price1);
    second.Show(*m_days2, *m_price2);

    bool hasOldPrice = first.product && second.product && first.reward.vip() > 0;
    m_price2Old->object().active(hasOldPrice);
    if (hasOldPrice) {
        // Prices the second period at the first one's rate: 5.00 for 7 days makes 20.00 for 28.
        // The check above keeps the divisor from being zero.
        Decimal atFirstRate = first.product->localizedPrice.Times(second.reward.vip(), first.reward.vip());
        m_price2Old->text(StoreController::FormatPrice(atFirstRate, first.product->isoCurrencyCode));
    }

    int gold = first.reward.GetCurrency(Currency::Gold);
    m_goldRewardValue->text(Format("{0}", gold));
    m_goldBlock->active(gold > 0);
    if (m_goldBlockSeparator) m_goldBlockSeparator->active(gold > 0);
}

void VIPPlateController::LogEvent(std::string_view name, std::string_view id) const {
    // Shown and pressed events share this counter: if a showing gets 5, the press after it gets 6.
    int number = ++Player::analytics().vipShown;
    AnalyticsController::LogEvent(
        AnalyticsFlag::ServerEvent, name,
        {{"type", "vip"}, {"id", id}, {"reason", *m_analyticReason}, {"number", number}});
}

Task<> VIPPlateController::PurchaseElement(StoreItem item) {
    // Both buttons share m_buying, so one cannot start a purchase while the other's is running.
    if (m_closing || m_buying || !item) co_return;
    Ref<VIPPlateController> self = this;
    auto purchase = m_buying.Begin();
    bool isBought = false;
    if (co_await Store::AwaitConnection() && self && !m_closing) {
        LogEvent("OFFER_POPUP_PRESSED", item->purchaseId());
        isBought = (co_await StoreController::BuyStoreItem(item->id())).success;
    }
    // The screen may have gone while the purchase ran, so it is checked again before closing.
    if (self && isBought) Close();
}
