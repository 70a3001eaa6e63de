/*
 * Hides canvases through tokens and checks which ones are enabled while tokens are held and after
 * their release. The fixture counts OnCanvasChanged, and tests set the count to zero after
 * building their screens, so just the hiding is measured.
 */
#include "game/ui/canvases/CanvasManager.h"

#include "engine/graphics/SortingLayers.h"
#include "tests/game/ui/Screens.h"

class CanvasManagerTest : public Screens {
protected:
    CanvasManagerTest() { EventManager::AddListener(this, &CanvasManagerTest::OnChanged); }
    ~CanvasManagerTest() override { EventManager::RemoveListener(this, &CanvasManagerTest::OnChanged); }
    void OnChanged(const OnCanvasChanged&) { ++changes; }

    int changes = 0;
};

TEST_F(CanvasManagerTest, TokensMayEndInAnyOrder) {
    Canvas& top = MakeScreen("Top", 1);
    changes = 0;
    for (bool firstFirst : {true, false}) {
        auto first = CanvasManager::HideAllExceptTop();
        auto second = CanvasManager::HideAll();
        EXPECT_FALSE(menu.enabled() || top.enabled());
        EXPECT_FALSE(CanvasManager::topActiveScene());
        (firstFirst ? first : second)->Release();
        EXPECT_FALSE(menu.enabled());
        // HideAll alone holds the top canvas, so it returns when the second token ends, even if
        // the first is still held. The menu waits for both.
        EXPECT_EQ(top.enabled(), !firstFirst);
        (firstFirst ? second : first)->Release();
        EXPECT_TRUE(menu.enabled() && top.enabled());
    }
    // Nothing on top is no news; the same canvas coming back is.
    EXPECT_EQ(changes, 2);
}

TEST_F(CanvasManagerTest, ServiceCanvasesStayAndNeverCount) {
    Canvas& service = MakeScreen("Loading", -5);
    CanvasManager::Unregister(service);
    // Changed while the canvas is unregistered, so that it is registered with its new layer.
    service.sortingLayer(SortingLayers::Named("Service"));
    CanvasManager::Register(service, false);
    changes = 0;
    auto token = CanvasManager::HideAllExceptTop();
    // The menu counts as the top one here, because the service canvas is passed over.
    EXPECT_TRUE(menu.enabled() && service.enabled());
    EXPECT_EQ(changes, 0);
    token = CanvasManager::HideAll();
    EXPECT_TRUE(service.enabled());
    EXPECT_FALSE(menu.enabled());
}

TEST_F(CanvasManagerTest, WhatComesLaterOrGoesEarlierIsLeftAlone) {
    auto token = CanvasManager::HideAll();
    Canvas& later = MakeScreen("Later");
    EXPECT_TRUE(later.enabled());
    Destroy(&menu.object());
    Frame::RunDriven();
    // One hidden canvas no longer exists, and releasing has to cope with that.
    token->Release();
    EXPECT_TRUE(token->isReleased());
    EXPECT_TRUE(later.enabled());
}
