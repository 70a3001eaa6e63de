/*
 * Collects parcels from the server, each id once, and asks the modal manager for a turn when new
 * ones arrive. When shown, it processes and claims the migration parcels; other types stay in
 * `m_parcelsToShow`. Two id sets, stored and claimed, keep a parcel that is sent again from being
 * queued twice.
 */
#include "game/economy/parcels/ParcelManager.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ClientMessages.h"
#include "game/store/offers/OffersManager.h"
#include "game/ui/modal/ModalManager.h"
#include "game/ui/modal/ShowServerMessage.h"

namespace Parcels {

using Server::Parcel;

static const Known<ParcelManager> known("ParcelManager");

void ParcelManager::OnEnable() {
    Listen(this, &ParcelManager::OnParcels);
    ModalManager::Register(*this);
}

void ParcelManager::OnDisable() {
    ModalManager::Unregister(*this);
}

void ParcelManager::OnParcels(const Server::OnParcels& arrival) {
    const size_t before = m_parcelsToShow.size();
    for (const Parcel& parcel : arrival.parcels) {
        // The claimed ids are tested first, so a claimed parcel isn't stored again. `insert` then
        // fails for one that is already waiting.
        if (m_claimedParcels.contains(parcel.parcelId) || !m_storedParcels.insert(parcel.parcelId).second)
            continue;
        m_parcelsToShow.push_back(parcel);
        if (parcel.type != Parcel::Type::Offer) continue;
        if (auto offer = OffersManager::GetOffer(parcel.offerId)) offer->TestIfIsNew();
    }
    Log::In("parcels").Info("parcels: {0}", m_parcelsToShow.size());
    // A delivery of nothing but repeats asks for no turn.
    if (m_parcelsToShow.size() > before) ModalManager::RequestShow();
}

bool ParcelManager::needToShow() {
    return ModalElement::IsMainMenuOnTop() && HasSomethingToShow();
}

Task<> ParcelManager::Show() {
    // The manager may be gone by the end of the frame, so the reference is tested after the wait.
    const Ref<ParcelManager> self = this;
    co_await EndOfFrame();
    if (self) ShowParcels();
}

void ParcelManager::ShowParcels() {
    // Works on a copy, because the migration parcels leave the list before they are processed.
    const std::vector<Parcel> waiting = m_parcelsToShow;
    auto isMigration = [](const Parcel& parcel) { return parcel.type == Parcel::Type::Migration_17; };
    std::erase_if(m_parcelsToShow, isMigration);
    for (const Parcel& parcel : waiting) {
        if (!isMigration(parcel)) continue;
        ProcessMigrationParcel(parcel);
        ClaimParcel(parcel);
    }
}

void ParcelManager::ClaimParcel(const Parcel& parcel) {
    // Moves the id from stored to claimed before the server is told, so a repeated delivery is
    // ignored.
    m_claimedParcels.insert(parcel.parcelId);
    m_storedParcels.erase(parcel.parcelId);
    ClientMessages::ClaimParcel(parcel.parcelId);
}

void ParcelManager::ProcessMigrationParcel(const Parcel& parcel) {
    Log::In("parcels").Info("Migration 1.7");
    if (parcel.popupInfo) ServerAccessor::Instance()->serverPopups.push_back(parcel.popupInfo);
    EventManager::Raise(ShowServerMessage());
    EventManager::Raise(CurrencyChangeEvent(Currency::Xp, 0, 0, "migration", ""));
}

}  // namespace Parcels
