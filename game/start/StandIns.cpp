/*
 * Creates one object that carries the local services as components and plugs each of them into the
 * interface that the game calls. The static reference to that object is what makes a later call
 * return at once.
 */
#include "game/start/StandIns.h"

#include "engine/scenes/Scenes.h"
#include "game/arena/runs/FightRuns.h"
#include "standins/Journal.h"
#include "standins/ads/LocalAdvertisingId.h"
#include "standins/ads/TestAds.h"
#include "standins/analytics/LocalAttribution.h"
#include "standins/analytics/LocalProductAnalytics.h"
#include "standins/analytics/LocalSecondAnalytics.h"
#include "standins/analytics/LocalSocialNetwork.h"
#include "standins/pages/LocalPageView.h"
#include "standins/reminders/LocalNotifications.h"
#include "standins/store/LocalStore.h"

void StandIns::Plug() {
    static Ref<Object> home;
    if (home) return;
    home = &CreateObject("Stand-ins");
    // Without this the services would go away with the scene they were made in, while they are
    // still plugged in.
    Scenes::MakePersistent(*home);
    home->Add<Journal>();

    ProductAnalytics::Plug(home->Add<LocalProductAnalytics>());
    SecondAnalytics::Plug(home->Add<LocalSecondAnalytics>());
    AttributionService::Plug(home->Add<LocalAttribution>());
    SocialNetwork::Plug(home->Add<LocalSocialNetwork>());
    AdvertisingIdService::Plug(home->Add<LocalAdvertisingId>());
    NotificationService::Plug(home->Add<LocalNotifications>());
    PageView::Plug(home->Add<LocalPageView>());
    PlatformStore::Plug(home->Add<LocalStore>());
    AdService::Plug(home->Add<TestAds>());
    // Fight runs get test ads that are switched to having none.
    if (FightRuns::isWanted()) TestAds::switches.hasNoAd = true;
}
