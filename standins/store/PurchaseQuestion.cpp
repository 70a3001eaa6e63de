/*
 * Shows a copy of the question's template with the product's name and price, and gives back a task
 * that the first button press completes.
 */
#include "standins/store/PurchaseQuestion.h"

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/ui/widgets/ShowHideController.h"

static const Known<PurchaseQuestion> known("PurchaseQuestion");

namespace {

std::string NameOf(const Product& product) {
    // Rows without a name are passed over; if none fits, the escaped product id is shown.
    for (const auto& row : Config::storeItems())
        if (row.purchaseId == product.id && !row.ingameNameId.empty())
            return Localization::GetText(LocalizationKey(row.ingameNameId));
    return Label::Escape(product.id);
}

}  // namespace

Task<bool> PurchaseQuestion::Ask(const Product& product) {
    PurchaseQuestion& question = Copy(*Load<PurchaseQuestion>("store/question"));
    question.object().name("PurchaseQuestion");
    // The caller awaits the answer, so the question has to outlive a change of scene.
    Scenes::MakePersistent(question.object());
    question.m_product->text(NameOf(product));
    question.m_price->text(product.localizedPriceString());
    question.m_panel->Show();
    return question.m_answer.task();
}

void PurchaseQuestion::Answer(bool accepts) {
    // A second press, perhaps while the panel closes, must not complete the task again.
    if (m_answer.isDone()) return;
    m_panel->Close();
    m_answer.Complete(accepts);
}
