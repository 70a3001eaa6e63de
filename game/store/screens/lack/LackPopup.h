#pragma once

#include "game/core/localization/LocalizationKey.h"
#include "game/store/screens/ButtonLook.h"
#include "game/terms/Currency.h"
#include "game/ui/popups/UnmanagedPopup.h"

/// What the player is short of.
struct LackContent : IPopupContent {
    LackContent(Currency currency, int fullNecessaryCount)
        : currency(currency), fullNecessaryCount(fullNecessaryCount) {}
    Currency currency;
    int fullNecessaryCount;  // all that is needed, not what is missing
};

struct LackResult : IPopupResult {
    bool enoughСurrency = false;
};

/// Offers gems in exchange for what is missing, or else the way to the shop.
class LackPopup : public UnmanagedPopup<LackContent, LackResult> {
public:
    static LocalizationKey GetTitleId(Currency currency, bool canExchange, bool allowStore);
    static LocalizationKey GetDescriptionId(Currency currency, bool canExchange, bool allowStore);

    void Exchange();
    void Close() override;

    static void Describe(auto& popup) {
        UnmanagedPopup::Describe(popup);
        popup.Needed("m_description", &LackPopup::m_description);
        popup("m_pictures", &LackPopup::m_pictures);
        popup("m_trade", &LackPopup::m_trade);
        popup("m_tradeLook", &LackPopup::m_tradeLook);
        popup("Exchange", &LackPopup::Exchange);
    }

protected:
    void InitVisual(const Content* content) override;
    void OnButton(BasePopupButtonType buttonType) override;
    Result result() const override;

private:
    struct Picture {
        Currency currency = Currency::Gold;
        Ref<Object> object;

        static void Describe(auto& picture) {
            picture("currency", &Picture::currency);
            picture("object", &Picture::object);
        }
    };

    void InitTexts();
    void InitPictures();
    Task<> GetWhatIsMissing();

    Ref<Label> m_description;
    std::vector<Picture> m_pictures;  // of what is missing
    Ref<Object> m_trade;              // gems and an arrow before it
    ButtonLook m_tradeLook;

    Currency m_currencyToBuy = Currency::Gold;
    int m_fullNecessaryCount = 0;
    int m_currencyToBuyCount = 0;   // what is missing
    std::optional<int> m_exchange;  // its price in gems
    bool m_allowStore = false;
    bool m_isAnswered = false;
};
