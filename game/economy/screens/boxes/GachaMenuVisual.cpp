/*
 * Draws a box button from m_progress, a copy of the box's progress that may differ from the
 * wallet. UpdateVisualFromBox refreshes that copy, putting in the fake count if there is one, and
 * UpdateVisual shows it. When keys fly in, the clips drive the rest: OnVisualProgressUpdate adds
 * one key to the copy, and OnUpgradeFinished starts the next round until none is left. A press
 * opens the box or, if none is available, the popup for the lacking currency.
 */
#include "game/economy/screens/boxes/GachaMenuVisual.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/core/Amounts.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/screens/boxes/GachaBoxVisual.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/economy/wallet/CurrencyVisualSettings.h"

namespace Gacha {

static const Known<GachaMenuVisual> known("GachaMenuVisual");

void GachaMenuVisual::OnEnable() {
    Listen(this, &GachaMenuVisual::OnCurrencyChanged);
    UpdateVisualFromBox();
}

void GachaMenuVisual::Init(Box gachaBox) {
    m_gachaBox = std::move(gachaBox);
    object().name(Format("GachaMenuVisual ({0})", m_gachaBox->id()));
    m_boxVisual = GachaBoxVisual::Fill(*m_gachaBox, *m_boxWrapper);
    UpdateVisualFromBox();
}

void GachaMenuVisual::InitFake(Box gachaBox, int fakeCurrencyCount) {
    // Must come before Init, which already draws the box and reads this count.
    m_fakeCurrencyCount = fakeCurrencyCount;
    Init(std::move(gachaBox));
}

void GachaMenuVisual::interactable(bool value) {
    m_interactable = value;
    m_button->interactable(value);
}

void GachaMenuVisual::OnCurrencyChanged(const CurrencyChangeEvent& change) {
    // With a fake count set, a refresh would put the bar back to that count and lose the keys that
    // have flown in since.
    if (change.currency == m_progress.currency && !m_fakeCurrencyCount) UpdateVisualFromBox();
}

void GachaMenuVisual::UpdateVisualFromBox() {
    // OnEnable may run before Init has given a box.
    if (!m_gachaBox) return;
    m_progress = m_gachaBox->progress();
    if (m_fakeCurrencyCount) m_progress.ChangeCurrencyValue(*m_fakeCurrencyCount);
    UpdateVisual(true);
}

void GachaMenuVisual::UpdateVisual(bool updateBadge) {
    m_button->interactable(m_interactable);
    // A maximum of 0 means there is nothing to collect, so the numbers, the bar and the key are
    // hidden, and UpdateBar returns before it would divide by it.
    const bool hasPrice = m_progress.maxProgress != 0;
    for (Label* label : {m_progressValue.get(), m_progressSlashValue.get(), m_progressMaxValue.get()})
        label->object().active(hasPrice);
    // Both numbers take the size the slash has in use, so that the three parts match.
    for (Label* number : {m_progressValue, m_progressMaxValue}) {
        number->autoSize(false);
        number->size(m_progressSlashValue->usedSize());
    }
    m_progressValue->text(std::to_string(m_progress.currencyValue));
    m_progressMaxValue->text(std::to_string(m_progress.maxProgress));
    m_progressBar->object().active(hasPrice);
    UpdateBar();

    // The currency is dereferenced only when there is a price.
    Sprite* key = hasPrice ? CurrencyManager::visualSettings()->GetSprite(*m_progress.currency) : nullptr;
    for (Image* image : {m_keyPlace.get(), m_flyingKey.get()}) {
        image->sprite(key);
        image->enabled(key);
    }

    const bool isAvailable = m_progress.availableBoxesCount > 0;
    m_boxAnimator->SetBool("IsAvailable", showJumpingAnimation && isAvailable);
    // So that neighbours don't jump in step.
    m_boxAnimator->SetFloat("WaitingDuration", 1 / Random::Looks().Range(0.001f, 0.4f));
    m_availableCountBadge->active(isAvailable);
    m_availableLook->active(isAvailable);
    if (m_boxVisual) m_boxVisual->glow(isAvailable ? 1 : 0);
    // Skipped when a key has just been counted: the clip calls OnUpdateBadge itself when the
    // number should change.
    if (updateBadge) OnUpdateBadge();
    m_mainAnimator->SetBool("IsAvailable", isAvailable);
}

void GachaMenuVisual::UpdateBar() {
    if (m_progress.maxProgress == 0) return;
    // With 3 keys of 10 and half a key arrived, the bar stands at 3.5 / 10 = 0.35. It is set again
    // in each late frame, so it follows m_progressAdditionalValue as that moves.
    m_progressBar->value(Clamp01((m_progressAdditionalValue + static_cast<float>(m_progress.currencyValue)) /
                                 static_cast<float>(m_progress.maxProgress)));
}

void GachaMenuVisual::OnPress() {
    Open().Forget();
}

Task<> GachaMenuVisual::Open() {
    // The button may be gone when the wait ends, so the coroutine holds the box itself and tests
    // this reference before it redraws.
    const Ref<GachaMenuVisual> self = this;
    const Box box = m_gachaBox;
    // A timer may have run out since the box was drawn.
    if (box->progress().availableBoxesCount > 0)
        co_await GachaManager::TryOpenGacha(box, false, false, true);
    else
        co_await CurrencyManager::TryOpenLackPopup(box->price().currency, box->price().count);
    if (self) UpdateVisualFromBox();
}

// Keys that fly in

void GachaMenuVisual::ShowUpgrade(int additionalCount) {
    // OnUpgradeFinished calls this with 0 to go on with what is left. After ShowUpgrade(2) the
    // count is 2, then 1, each with an "Upgrade" trigger; at 0 the fake count is dropped and
    // wallet changes redraw the button again.
    m_additionalVisualCurrencyCount = Amounts::Sum(m_additionalVisualCurrencyCount, additionalCount);
    if (m_additionalVisualCurrencyCount >= 1) {
        UpdateVisual(true);
        m_mainAnimator->SetTrigger("Upgrade");
    } else {
        m_fakeCurrencyCount.reset();
        m_mainAnimator->ResetTrigger("Upgrade");
    }
    m_mainAnimator->SetTrigger("UpgradeFinished");
}

void GachaMenuVisual::OnVisualProgressUpdate() {
    if (m_progress.maxProgress <= 0 || m_progress.timeToOpenInSeconds > 0) return;
    m_progress.ChangeCurrencyValue(Amounts::Sum(m_progress.currencyValue, 1));
    // The key is now counted whole, so its part must go: 3 keys and 0.9 would otherwise become 4.9
    // instead of 4.
    m_progressAdditionalValue = 0;
    if (m_progress.progress == 0) m_mainAnimator->SetTrigger("CountChanged");
    UpdateVisual(false);
}

void GachaMenuVisual::OnUpdateBadge() {
    m_availableCountValue->text(std::to_string(m_progress.availableBoxesCount));
}

void GachaMenuVisual::OnUpgradeFinished() {
    // Stops at 0, so that one finished clip too many does not eat into a later ShowUpgrade.
    m_additionalVisualCurrencyCount = std::max(0, m_additionalVisualCurrencyCount - 1);
    ShowUpgrade(0);
}

}  // namespace Gacha
