/*
 * Shows pages from the game's own assets in a popup. The address becomes a path, whose text is
 * looked for in the player's language first and then without one. If neither exists, a page that
 * names the address takes its place.
 */
#include "standins/pages/LocalPageView.h"

#include "engine/files/DataFolder.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Known.h"
#include "game/core/localization/Localization.h"
#include "game/core/localization/LocalizationManager.h"
#include "game/ui/Links.h"
#include "game/ui/popups/PopupsManager.h"
#include "standins/pages/PagePopup.h"

static const Known<LocalPageView> known("LocalPageView");

namespace {

/// Addresses may come from the back end: none of them reaches a file outside the pages.
Ref<TextAsset> TextOf(const std::string& address) {
    std::string path = Links::PathOf(address);
    // Without dots and slashes a path can't lead into another folder.
    if (path.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") != std::string::npos) return nullptr;
    const std::string& language = LocalizationManager::instance().languageKey();
    if (auto translated = Load<TextAsset>("pages/" + language + "/" + path)) return translated;
    return Load<TextAsset>("pages/" + path);
}

Page PageAt(const std::string& address) {
    Page page;
    if (auto text = TextOf(address)) {
        // The first line is the title, and the line breaks after it are skipped: "Help\n\nText"
        // gives "Help" and "Text".
        size_t titleEnd = text->text.find('\n');
        page.title = text->text.substr(0, titleEnd);
        // The text is a format pattern that can name the data folder, which is escaped so that its
        // characters aren't read as markup.
        page.text = Format(text->text.substr(text->text.find_first_not_of('\n', titleEnd)),
                           Label::Escape(DataFolder::path()));
    } else {
        page.title = Localization::GetText(LocalizationKey("page-title"));
        page.text = Format(Localization::GetText(LocalizationKey("page-not-loaded")), Label::Escape(address));
    }
    return page;
}

}  // namespace

void LocalPageView::Open(const std::string& address) {
    Note("Open", {{"address", address}});
    PopupsManager::Show(*Load<PagePopup>("popups/page"), PageAt(address)).Forget();
}
