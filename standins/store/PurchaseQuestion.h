#pragma once

#include "engine/objects/Component.h"
#include "engine/outside/PlatformStore.h"
#include "engine/time/Task.h"

class Label;
class ShowHideController;

/// The test store's question. Like a real store's it stands above the game, which knows nothing of it.
class PurchaseQuestion : public Component {
public:
    /// Whether the player accepts.
    static Task<bool> Ask(const Product& product);

    void Accept() { Answer(true); }
    void Cancel() { Answer(false); }

    static void Describe(auto& question) {
        question.Needed("m_product", &PurchaseQuestion::m_product);
        question.Needed("m_price", &PurchaseQuestion::m_price);
        question.Needed("m_panel", &PurchaseQuestion::m_panel);
        question("Accept", &PurchaseQuestion::Accept);
        question("Cancel", &PurchaseQuestion::Cancel);
    }

private:
    void Answer(bool accepts);

    Ref<Label> m_product;
    Ref<Label> m_price;
    Ref<ShowHideController> m_panel;
    TaskSource<bool> m_answer;
};
