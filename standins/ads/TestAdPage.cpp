/*
 * Runs a test advert from a copied page: Open fills it and starts the countdown, OnFrame counts
 * down until the page is watched or closed. Nothing here removes it at that point; whoever opened
 * it polls isOver and calls Leave.
 */
#include "standins/ads/TestAdPage.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

void TestAdPage::Describe(auto& page) {
    page.Needed("m_adverts", &TestAdPage::m_adverts);
    page.Needed("m_stage", &TestAdPage::m_stage);
    page.Needed("m_countdown", &TestAdPage::m_countdown);
    page.Needed("m_ring", &TestAdPage::m_ring);
    page.Needed("m_warning", &TestAdPage::m_warning);
    page.Needed("m_leaving", &TestAdPage::m_leaving);
    page("Close", &TestAdPage::Close);
}

static const Known<TestAdPage> known("TestAdPage");

TestAdPage& TestAdPage::Open(int number, float seconds, bool isRewarded) {
    TestAdPage& page = Copy(*Load<TestAdPage>("ads/page"));
    page.object().name("TestAd");
    Scenes::MakePersistent(page.object());
    // With three adverts, show 3 wraps round to the first.
    Copy(*page.m_adverts.at(static_cast<size_t>(number) % page.m_adverts.size()), page.m_stage);
    page.m_warning->active(isRewarded);
    // Must be set before ShowCountdown, which divides by m_seconds.
    page.m_seconds = page.m_secondsLeft = seconds;
    page.ShowCountdown();
    return page;
}

void TestAdPage::OnFrame() {
    if (isOver()) return;
    // The first frame after the window was hidden brings all of that time along.
    constexpr float longestFrame = 0.1f;
    // A frame of 30 seconds counts as 0.1, so time spent away doesn't pass for watching.
    m_secondsLeft -= std::min(Clock::realFrameTime(), longestFrame);
    ShowCountdown();
}

void TestAdPage::ShowCountdown() {
    // Rounded up, so 0 appears only at the end: 1.2 of 5 seconds left shows 2, with the ring at
    // 0.24.
    m_countdown->text(std::to_string(std::max(static_cast<int>(std::ceil(m_secondsLeft)), 0)));
    m_ring->amount(std::max(m_secondsLeft / m_seconds, 0.0f));
}

void TestAdPage::OnPointerClick(const Pointer&) {
    if (!isOver()) clicked();
}

Routine TestAdPage::Leave() {
    m_leaving->Play();
    // The object must outlive its own clip, so it is destroyed only after that.
    co_await Until([this] { return !m_leaving->isPlaying(); });
    Destroy(&object());
}
