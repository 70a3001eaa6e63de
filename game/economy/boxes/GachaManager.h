#pragma once

#include <set>

#include "game/core/Service.h"
#include "game/economy/boxes/GachaBox.h"

struct ConfigChanged;

namespace Gacha {

/// Owns the kinds of boxes and opens them, paid now or earlier.
class GachaManager : public Service<GachaManager> {
public:
    // None where there is no such box
    static Box GetGachaBox(std::string_view gachaId);
    static Box GetGachaBoxWithId(std::string_view gachaId, GachaPlace place);
    /// The first that is paid with it.
    static Box GetGachaBoxForCurrency(Currency currency);
    /// In the order in which they stand there.
    static std::vector<Box> GetGachaBoxesForPlace(GachaPlace place);
    /// Unknown ids are left out, with an error line.
    static std::vector<Box> GetGachaBoxes(const std::vector<std::string>& gachaIds);

    /// Pays, grants and shows; ends when the opening scene has closed. Does nothing while an opening runs.
    static Task<> TryOpenGacha(Box gachaBox, bool preserveBackground, bool alreadyClaimed,
                               bool openAllAvailableGachas);
    /// Likewise for the boxes that are paid for and wait in the save, one after the other.
    static Task<> TryOpenAllStoredGachas(bool preserveBackground);
    /// `GachaBox::TryOpen`, with the contents applied in the same frame. It shows nothing.
    static Task<std::optional<Rewards::Reward>> TryOpenAndApply(Box gachaBox, bool alreadyClaimed,
                                                                SinglePrice specialPrice = {},
                                                                bool isReopen = false);
    /// What owners of no-ads got with the last box, and others get for videos. It is applied.
    static std::vector<Rewards::Reward> TakeExtras();
    /// Rolls and applies one more lot of shards, if the box holds any.
    static std::optional<Rewards::Reward> ApplyAdditionalParts(const GachaBox& gachaBox);
    /// Whether one waits that can be opened. Those that the balance data lacks stay in the save.
    static bool HasStoredGachas();
    /// Takes the first of them out of the save, or none. It must be opened in the same frame.
    static Box TakeStoredGacha();

    void OnEnable() override;

protected:
    void OnStart() override;

private:
    void OnConfigChanged(const ConfigChanged&) { UpdateDescriptions(); }
    void UpdateDescriptions();
    static void HandOver(const Rewards::Reward& reward, const GachaBox& gachaBox);
    static std::optional<size_t> FirstStoredGacha();

    std::vector<Box> m_gachaBoxes;  // in the order of their rows
    std::vector<Rewards::Reward> m_extras;
    Ref<GachaVisualSettings> m_visualSettings;
    std::set<std::string> m_unknownStoredIds;  // told of already
};

}  // namespace Gacha

using Gacha::GachaManager;
