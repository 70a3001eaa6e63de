/*
 * Brings the texture pages of a scene to Gpu before it opens, spread over frames, and holds on to
 * them afterwards. Prepare lists the pages in `byScene` and takes them one by one; the work `keep`
 * goes through that list in each frame, one place after the renderer.
 */
#include "engine/graphics/ScenePictures.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/base/Log.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/TexturePixels.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

struct Listed {
    std::vector<Texture*> pages;
    std::vector<Ref<Texture>> lastSeen;  // when another scene opened: whichever machine stood there
    int64_t expectedUntil = 0;           // the frame by which its scene will stand
};

std::map<std::string, Listed> byScene;

const FrameWork keep(
    Stage::Picture,
    [] {
        for (auto& [scene, listed] : byScene) {
            // Neither open nor expected any more: nothing of it is kept.
            if (Clock::frame() > listed.expectedUntil && !Scenes::Find(scene)) continue;
            for (Texture* page : listed.pages) Gpu::Keep(*page);
            // What was seen last matters only for scenes behind the active one.
            if (scene == Scenes::active()->name()) continue;
            for (auto& page : listed.lastSeen)
                if (page) Gpu::Keep(*page);
        }
        if (Gpu::isOn()) Gpu::MakeRoom();
    },
    Renderer::place + 1);

void NoteWhatIsSeen() {
    auto active = byScene.find(Scenes::active()->name());
    // Only scenes that have been prepared have an entry to note it in.
    if (active == byScene.end()) return;
    const std::vector<Texture*> seen = Gpu::SeenLately();
    active->second.lastSeen.assign(seen.begin(), seen.end());
}

/// Counts the page in, if this frame can take it as well.
bool HasTimeFor(const Texture& page) {
    // Driven frames are the same whether or not they are drawn, and in the first ones nothing moves yet.
    if (Clock::isDriven() || Clock::frame() < 10) return true;
    constexpr int mostPixels = 5'000'000;
    static int64_t frame = 0;
    static int pixels = 0;
    // The count starts afresh with each new frame.
    if (std::exchange(frame, Clock::frame()) != Clock::frame()) pixels = 0;
    const int own = page.width() * page.height();
    // The first page always passes, even one above the limit, or it would wait forever. Two of
    // 2048 by 2048, 4.2 million pixels each, need two frames.
    if (pixels > 0 && pixels + own > mostPixels) return false;
    pixels += own;
    return true;
}

}  // namespace

// Both arguments are taken by value, as the task goes on after the caller's own may be gone.
Task<> ScenePictures::Prepare(std::string scene, std::vector<std::string> groups) {
    if (!Renderer::isStarted()) co_return;
    std::vector<Texture*> pages;
    for (const std::string& group : groups) {
        const std::vector<Texture*> own = Sprite::PagesOf(group);
        if (own.empty()) Log::Error("scene {0}: there is no group of pictures {1}", scene, group);
        pages.insert(pages.end(), own.begin(), own.end());
    }
    constexpr int framesToOpen = 30;
    Listed& listed = byScene[scene];
    if (!Scenes::Find(scene)) {
        NoteWhatIsSeen();
        // Starts the list anew; asked for in frame 100, it is kept until 130 even if the scene is
        // not there yet.
        listed = {.expectedUntil = Clock::frame() + framesToOpen};
    }
    // All are listed before the first wait, so pages already taken are kept while others are still
    // due.
    for (Texture* page : pages)
        if (std::ranges::count(listed.pages, page) == 0) listed.pages.push_back(page);
    for (Texture* page : pages) {
        while (!Gpu::IsReady(*page) && !HasTimeFor(*page)) co_await NextFrame();
        Gpu::Take(*page);
    }
}

void ScenePictures::Enlarge(const std::string& group) {
    for (Texture* page : Sprite::PagesOf(group)) page->pixels().density = 0;
}
