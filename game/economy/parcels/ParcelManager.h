#pragma once

#include <set>

#include "game/core/Service.h"
#include "game/network/ServerEvents.h"
#include "game/ui/modal/ModalElement.h"

namespace Parcels {

/// Takes what the back end sends the player. A migration's message is shown in the main menu and then
/// claimed; all other parcels stay unclaimed.
class ParcelManager : public Service<ParcelManager>, public IModalElement {
public:
    static bool HasSomethingToShow() { return Instance() && !Instance()->m_parcelsToShow.empty(); }

    /// Tells the back end; this run will not take the parcel again.
    void ClaimParcel(const Server::Parcel& parcel);

    bool needToShow() override;
    ModalType type() const override { return ModalType::Parcels; }
    Task<> Show() override;

    void OnEnable() override;
    void OnDisable() override;

private:
    void OnParcels(const Server::OnParcels& arrival);
    void ShowParcels();
    static void ProcessMigrationParcel(const Server::Parcel& parcel);

    std::vector<Server::Parcel> m_parcelsToShow;
    // Ids
    std::set<std::string> m_storedParcels;
    std::set<std::string> m_claimedParcels;
};

}  // namespace Parcels

using Parcels::ParcelManager;
