/*
 * Tracks who is waiting for a loading to end and shows the overlay accordingly. ShowLoading hands
 * out a token and notes its address in one of two sets, by whether touches stay available;
 * releasing or dropping the token takes it out. Both ways end in UpdateVisuals, which blocks
 * touches at once but lets the progress bar wait.
 */
#include "game/core/scenes/LoadingManager.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ui/animation/FadeOut.h"

static const Known<LoadingManager> known("LoadingManager");

Ref<LoadingManager> LoadingManager::m_instance;

namespace {

/// It is off at once, so that touches pass; what was seen of it fades as a copy.
void Hide(Object& part) {
    auto* seen = part.Get<CanvasGroup>();
    // A copy is made only when something can be seen, so hiding a part that is already off leaves
    // no second copy.
    if (part.isActiveInTree() && seen && seen->alpha() > 0 && part.Get<ClipPlayer>()) {
        Object& copy = Copy(part, part.parent());
        copy.Get<ClipPlayer>()->enabled(false);
        copy.Get<CanvasGroup>()->alpha(seen->alpha());
        FadeAway(&copy).Forget();
        seen->alpha(0);  // from where its clip brings it in again
    }
    part.active(false);
}

}  // namespace

class LoadingManager::InnerToken : public Token {
public:
    explicit InnerToken(bool touchesIsAvailable) : m_touchesIsAvailable(touchesIsAvailable) {}
    // The sets hold plain pointers, so a token must leave them before its memory goes.
    ~InnerToken() override { Release(); }

    void Dispose() override { Release(); }
    void Release() override {
        if (isReleased()) return;
        m_isReleased = true;
        if (m_instance) m_instance->OnTokenReleased(*this);
    }
    bool isReleased() const override { return m_isReleased; }

    bool touchesIsAvailable() const { return m_touchesIsAvailable; }

private:
    bool m_touchesIsAvailable;
    bool m_isReleased = false;
};

std::shared_ptr<LoadingManager::Token> LoadingManager::ShowLoading(bool touchesIsAvailable) {
    auto token = std::make_shared<InnerToken>(touchesIsAvailable);
    // Without a manager the token is still valid but counts for nothing, even if a manager comes
    // later.
    if (m_instance) {
        (touchesIsAvailable ? m_instance->m_nonBlockTouchTokens : m_instance->m_blockTouchTokens)
            .insert(token.get());
        m_instance->UpdateVisuals();
    }
    return token;
}

void LoadingManager::OnCreate() {
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
    for (auto& part : {m_touchBlocker, m_progressBar, m_debugLoadingMarker})
        if (part) part->active(false);
}

void LoadingManager::OnTokenReleased(InnerToken& token) {
    if ((token.touchesIsAvailable() ? m_nonBlockTouchTokens : m_blockTouchTokens).erase(&token))
        UpdateVisuals();
}

void LoadingManager::UpdateVisuals() {
    // Stands before the early return, as a blocking token can go while a non-blocking one keeps
    // isLoading true.
    if (m_touchBlocker) isTouchBlocking() ? m_touchBlocker->active(true) : Hide(*m_touchBlocker);
    if (isLoading() == m_wasLoading) return;
    m_wasLoading = isLoading();
    // With a delay of 0.5 seconds, a loading that ends after 0.3 stops the wait here and its bar
    // never appears.
    m_delay.Stop();
    if (m_wasLoading)
        m_delay = ShowProgressBar();
    else if (m_progressBar)
        Hide(*m_progressBar);
}

Routine LoadingManager::ShowProgressBar() {
    co_await RealSeconds(static_cast<double>(m_timeBeforeProgressBarShown));
    if (m_progressBar) m_progressBar->active(isLoading());
}
