/*
 * Keeps a list of elements that want to open windows and shows them one after another by priority.
 * Registrations and game events end in RequestShow, which raises a flag and starts ShowAll; that
 * one loop makes passes with Show until the flag stays down. Elements may come and go while a
 * window is awaited, so Add and Unregister work around m_lastShownElementIndex, the position of
 * the pass under way.
 */
#include "game/ui/modal/ModalManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/core/scenes/SceneLoader.h"

static const Known<ModalManager> known("ModalManager");

Ref<ModalManager> ModalManager::m_instance;

void ModalManager::OnCreate() {
    // A second manager removes its own object, and the first stays in charge.
    if (m_instance) return Destroy(&object());
    m_instance = this;
    Scenes::MakePersistent(object());
    m_orderingSettings = Load<ModalOrderingSettings>("ModalOrderingSettings");
    if (!m_orderingSettings)
        Log::Error(
            "Can't find ModalOrderingSettings - place ModalOrderingSettings asset to root of Resources "
            "folder!");
}

void ModalManager::OnEnable() {
    Listen(this, &ModalManager::OnAllPopupsClosed);
    Listen(this, &ModalManager::OnTopCanvasChanged);
    Listen(this, &ModalManager::OnCarUnlockStarted);
}

// The list

void ModalManager::Register(IModalElement& element) {
    if (m_instance) m_instance->Add(element);
}

/// Behind the element that is being shown, so that the pass under way reaches it.
void ModalManager::Add(IModalElement& element) {
    Element added = &element;
    // An element already in the list is neither added twice nor causes a new request.
    if (std::find(m_elements.begin(), m_elements.end(), added) != m_elements.end()) return;
    // While the element at 1 is shown, the search starts at 2, then passes those of equal or lower
    // number. A more important newcomer thus still gets its turn in this pass; the next pass sorts
    // the list anyway.
    size_t place = std::min(m_elements.size(), static_cast<size_t>(std::max(m_lastShownElementIndex, 0) + 1));
    while (place < m_elements.size() && PriorityOf(m_elements[place]) <= PriorityOf(added)) ++place;
    m_elements.insert(m_elements.begin() + static_cast<ptrdiff_t>(place), added);
    RequestShow();
}

void ModalManager::Unregister(IModalElement& element) {
    if (!m_instance) return;
    auto& elements = m_instance->m_elements;
    auto found = std::find_if(elements.begin(), elements.end(),
                              [&](const Element& one) { return one.SameAs(Element(&element)); });
    if (found == elements.end()) return;
    // Removing an element at or before the position moves it back by one. If the element at 2
    // leaves while it is shown, the position becomes 1, and the increment in Show brings it to 2,
    // where the next element now stands.
    if (m_instance->m_lastShownElementIndex >= found - elements.begin())
        --m_instance->m_lastShownElementIndex;
    elements.erase(found);
}

int ModalManager::PriorityOf(const Element& element) const {
    // Without settings every element gets the same number, so none goes before another.
    return m_orderingSettings && element ? m_orderingSettings->GetPriority(element->type())
                                         : ModalOrderingSettings::m_invalidPriority;
}

std::vector<std::string> ModalManager::infoElements() const {
    std::vector<std::string> lines;
    for (int index = 0; index < std::ssize(m_elements); ++index) {
        IModalElement* element = m_elements[static_cast<size_t>(index)];
        if (!element) continue;
        std::string line = Format("{0} <color=gray>({1})</color>", EnumName(element->type()),
                                  ValueTypes::NameOf(typeid(*element)));
        line = Format(element->needToShow() ? "active:  {0}" : "ignored: {0}", line);
        lines.push_back(Format(index == m_lastShownElementIndex ? "=> <b>{0}</b>" : "   <b>{0}</b>", line));
    }
    return lines;
}

// Showing

void ModalManager::RequestShow() {
    if (!m_instance) return;
    // Set before the call: if a loop is already running, the new ShowAll returns at once and the
    // running one sees the flag.
    m_instance->m_hasShowRequest = true;
    m_instance->ShowAll().Forget();
}

Task<> ModalManager::ShowAll() {
    if (m_alreadyShow) co_return;
    Ref<ModalManager> self = this;
    m_alreadyShow = true;
    std::exception_ptr failure;
    try {
        while (self && m_hasShowRequest) {
            // The flag stays up while a screen loads, so the request isn't lost.
            if (SceneLoader::instance().isBusy()) {
                co_await NextFrame();
                continue;
            }
            // Lowered before the pass, so that a request made during it leads to another pass.
            m_hasShowRequest = false;
            co_await Show();
        }
    } catch (...) {
        // Held back until m_alreadyShow is reset; otherwise one failed window would block all
        // later requests.
        failure = std::current_exception();
    }
    if (self) m_alreadyShow = false;
    if (failure) std::rethrow_exception(failure);
}

Task<> ModalManager::Show() {
    // The manager may be destroyed during an await, so self is checked before its members are used
    // again.
    Ref<ModalManager> self = this;
    m_lastShownElementIndex = 0;
    std::sort(m_elements.begin(), m_elements.end(),
              [this](const Element& a, const Element& b) { return PriorityOf(a) < PriorityOf(b); });
    while (self && m_lastShownElementIndex >= 0 &&
           m_lastShownElementIndex < static_cast<int>(m_elements.size())) {
        // A copy, since the list may change or move in memory while the window is open.
        Element element = m_elements[static_cast<size_t>(m_lastShownElementIndex)];
        if (element && element->needToShow()) {
            // An open popup ends the whole pass; OnAllPopupsClosed asks for a new one, which
            // starts from the top.
            if (!canShowModalElement()) co_return;
            co_await element->Show();
        }
        if (self) ++m_lastShownElementIndex;
    }
}
