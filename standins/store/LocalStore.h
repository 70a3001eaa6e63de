#pragma once

#include <set>

#include "engine/outside/PlatformStore.h"
#include "standins/StandIn.h"

/// A platform store that takes no money. It asks before each purchase, and keeps what was bought in a file of
/// its own until the game confirms it. Prices are those of the balance data.
class LocalStore : public StandIn, public PlatformStore {
public:
    static constexpr const char* fileName = "test-store.json";

    enum class Answer { Ask, Accept, Cancel, Failure, Silence };
    /// How a real store may behave, for tests.
    struct Switches {
        int failedInitializations = 0;  // counts down
        std::set<std::string> unknownProducts;
        std::set<std::string> unavailableProducts;
        std::map<std::string, Decimal> prices;  // by product
        std::string currency = "USD";
        Answer answer = Answer::Ask;
        double delay = 0;  // seconds before each report
        bool reportsTwice = false;
        bool dropsPayload = false;
        bool canRestore = false;
    };
    static Switches switches;

    LocalStore() : StandIn("store") {}

    void Initialize(std::vector<Definition> products, Ref<Listener> listener) override;
    const Product* FindProduct(std::string_view id) const override;
    void Purchase(const Product& product, std::string payload) override;
    void Confirm(std::string_view transactionId) override;
    std::string platformName() const override { return "TestStore"; }
    bool canRestore() const override { return switches.canRestore; }
    void Restore(std::function<void(bool)> answer) override;

private:
    struct Transaction {
        std::string id;
        std::string product;
        std::string payload;
        bool isConfirmed = false;  // such ones are kept for what is bought for ever
    };

    void Wake(const std::vector<Definition>& products);
    static Product Stock(const Definition& definition);
    Routine PurchaseRoutine(const Product& product, std::string payload);
    /// None when it could not be written down.
    std::optional<Transaction> Record(const Product& product, std::string payload);
    void Tell(const Transaction& transaction) const;

    void Read();
    bool Write() const;

    Ref<Listener> m_listener;
    bool m_isWaking = false;
    bool m_isAsking = false;
    std::map<std::string, Product, std::less<>> m_products;
    std::vector<Transaction> m_transactions;
};
