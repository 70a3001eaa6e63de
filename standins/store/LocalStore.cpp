/*
 * Plays a whole platform store: it stocks products from the definitions and the balance data,
 * takes purchases through a coroutine, and reports to one listener. A purchase is written to the
 * file before it is reported, and it stays there until Confirm, so an interrupted one is told
 * again after the next initialization. Static switches choose failures, delays and double reports.
 * FindProduct finds nothing until Wake has run, which happens later than Initialize.
 */
#include "standins/store/LocalStore.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "standins/store/PurchaseQuestion.h"

static const Known<LocalStore> known("LocalStore");

LocalStore::Switches LocalStore::switches;

// Products

void LocalStore::Initialize(std::vector<Definition> products, Ref<Listener> listener) {
    Note("Initialize", {{"products", static_cast<int>(products.size())}});
    m_listener = listener;
    // Calls that come before Wake has run replace the listener but plan no second Wake; the
    // products of the first call are the ones used.
    if (!std::exchange(m_isWaking, true))
        After(0, [this, products = std::move(products)] { Wake(products); });
}

void LocalStore::Wake(const std::vector<Definition>& products) {
    // Cleared before the listener is told, so that a listener which initializes again from
    // OnInitializeFailed gets a new Wake.
    m_isWaking = false;
    if (!m_listener) return;
    if (switches.failedInitializations > 0) {
        // With a count of 2, two attempts fail and the third goes through.
        --switches.failedInitializations;
        return m_listener->OnInitializeFailed(InitializationFailure::NotReachable);
    }
    // An unknown product is left out altogether, so FindProduct gives null for it; an unavailable
    // one is in the map but can't be bought.
    for (const Definition& definition : products)
        if (!switches.unknownProducts.contains(definition.id)) m_products[definition.id] = Stock(definition);
    // Products and transactions must be in place before OnInitialized, since the listener may use
    // the store at once and Read would discard a purchase made earlier.
    Read();
    m_listener->OnInitialized(*this);
    // Goes through a copy, because the listener may call Confirm while it is told, and that erases
    // from m_transactions.
    for (const Transaction& transaction : std::vector(m_transactions))
        if (!transaction.isConfirmed) Tell(transaction);
}

Product LocalStore::Stock(const Definition& definition) {
    Product product = {.id = definition.id, .type = definition.type, .isoCurrencyCode = switches.currency};
    auto row = std::ranges::find(Config::storeItems(), definition.id, &ConfigLoader::StoreItems::purchaseId);
    // Without a row in the balance data the product keeps its default availability and price.
    if (row == Config::storeItems().end()) return product;
    product.isAvailable = !switches.unavailableProducts.contains(definition.id);
    // Bounds the price before rounding, so that the hundredths fit an integer: 4.99 becomes 499, a
    // negative price becomes 0.
    constexpr double mostDollars = 1e9;
    product.localizedPrice =
        switches.prices.contains(definition.id)
            ? switches.prices[definition.id]
            : Decimal::FromHundredths(std::llround(std::clamp(row->analyticsPrice, 0.0, mostDollars) * 100));
    return product;
}

const Product* LocalStore::FindProduct(std::string_view id) const {
    auto found = m_products.find(id);
    return found == m_products.end() ? nullptr : &found->second;
}

// Purchases

void LocalStore::Purchase(const Product& product, std::string payload) {
    Note("Purchase", {{"product", product.id}, {"payload", payload}});
    PurchaseRoutine(product, std::move(payload));
}

Routine LocalStore::PurchaseRoutine(const Product& product, std::string payload) {
    Answer answer = product.isAvailable ? switches.answer : Answer::Failure;
    // Silence reports neither success nor failure, like a store that never answers.
    if (answer == Answer::Silence) co_return;
    if (answer == Answer::Ask) {
        while (m_isAsking) co_await NextFrame();
        // One question stands at a time; further purchases wait in the loop above, frame by frame,
        // until the flag falls.
        m_isAsking = true;
        answer = co_await PurchaseQuestion::Ask(product) ? Answer::Accept : Answer::Cancel;
        m_isAsking = false;
    }
    // Recorded before the delay: if the game ends while waiting, the purchase is already in the
    // file.
    auto transaction = answer == Answer::Accept ? Record(product, std::move(payload)) : std::nullopt;
    co_await RealSeconds(switches.delay);
    if (transaction) {
        Tell(*transaction);
        // The second report uses its own copy, so it comes even when the listener confirmed the
        // first one and the entry is gone.
        if (switches.reportsTwice) After(0, [this, transaction] { Tell(*transaction); });
    } else if (m_listener) {
        using enum PurchaseFailure;
        // Accept can reach this branch only when Record failed to write; an unavailable product
        // arrives as Failure and is declined.
        m_listener->OnPurchaseFailed(product, answer == Answer::Cancel   ? Cancelled
                                              : answer == Answer::Accept ? NotRecorded
                                                                         : Declined);
    }
}

std::optional<LocalStore::Transaction> LocalStore::Record(const Product& product, std::string payload) {
    m_transactions.push_back({Guid::New().Text(), product.id, std::move(payload)});
    if (Write()) return m_transactions.back();
    // Takes the entry back, so that memory doesn't hold a purchase which the file lacks.
    m_transactions.pop_back();
    return std::nullopt;
}

void LocalStore::Tell(const Transaction& transaction) const {
    const Product* product = FindProduct(transaction.product);
    if (product && m_listener)
        m_listener->ProcessPurchase(
            {*product, transaction.id, switches.dropsPayload ? "" : transaction.payload});
}

void LocalStore::Confirm(std::string_view transactionId) {
    Note("Confirm", {{"transaction", transactionId}});
    auto found = std::ranges::find(m_transactions, transactionId, &Transaction::id);
    // A repeated or unknown confirmation changes nothing and writes nothing.
    if (found == m_transactions.end() || found->isConfirmed) return;
    // A non-consumable stays, marked as confirmed, for Restore to tell again; anything else is
    // forgotten once confirmed.
    if (FindProduct(found->product)->type == ProductType::NonConsumable)
        found->isConfirmed = true;
    else
        m_transactions.erase(found);
    Write();
}

void LocalStore::Restore(std::function<void(bool)> answer) {
    Note("Restore");
    After(switches.delay, [this, answer = std::move(answer)] {
        // The answer comes before the restored purchases, which follow in the same call.
        answer(true);
        for (const Transaction& transaction : std::vector(m_transactions))
            if (transaction.isConfirmed) Tell(transaction);
    });
}

// The file

void LocalStore::Read() {
    m_transactions.clear();
    auto text = DataFolder::Read(fileName);
    if (!text) return;
    try {
        const Json file = ParseJson(*text);
        for (const Json& one : file.at("transactions"))
            m_transactions.push_back(
                {one.at("id"), one.at("product"), one.at("payload"), one.at("isConfirmed")});
    } catch (const Json::exception& problem) {
        // Entries read before the faulty one stay in the list.
        Log::Error("the test store's purchases can't be read: {0}", problem.what());
        DataFolder::SetAside(fileName);
    }
}

bool LocalStore::Write() const {
    Json all = Json::array();
    for (const Transaction& one : m_transactions)
        all.push_back({{"id", one.id},
                       {"product", one.product},
                       {"payload", one.payload},
                       {"isConfirmed", one.isConfirmed}});
    // The replace handler puts a substitute character for invalid UTF-8, where dump would
    // otherwise throw and the purchase would not be saved.
    return DataFolder::Write(fileName,
                             Json{{"transactions", all}}.dump(2, ' ', false, Json::error_handler_t::replace));
}
