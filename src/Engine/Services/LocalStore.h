#pragma once

#include "Store.h"
#include "Support/IndexedDictionary.h"

namespace Engine {

class LocalServices;

/// A store in which nobody pays. What it has sold lies on the disk until it is confirmed, so that it can be reported at
/// each start, whatever ended the run before.
class LocalStore final : public Store {
public:
    explicit LocalStore(LocalServices& local) : _local(local) { }

    Support::Ref<AsyncResult<StoreAnswer>> Start(const Support::List<std::string>& productIds) override;
    Support::Ref<AsyncResult<StoreAnswer>> Fetch(const Support::List<std::string>& productIds) override;
    void Buy(const std::string& productId) override;
    void Confirm(const std::string& transactionId) override;

    /// The payments that took longer come through.
    void CompleteDeferred();
    /// How many payments have come through on this device.
    int SoldCount();
    /// What the next start reports.
    Support::List<StorePurchase> Unconfirmed();

private:
    struct Sale {
        StorePurchase Purchase;
        bool IsPaid = false;
    };
    struct Ledger {
        /// Part of all transaction ids, so that none comes again even when the ledger is lost.
        std::string Name;
        int LastTransaction = 0;
        /// Those that are not confirmed yet.
        Support::List<Sale> Sales;
    };

    Support::Ref<AsyncResult<StoreAnswer>> Offer(const Support::List<std::string>& productIds);
    void Sell(const std::string& productId, bool isPaid);
    const Ledger& Read();
    /// On the disk first: what was told must be known after a kill too.
    void Write(Ledger ledger);

    LocalServices& _local;
    Support::IndexedDictionary<std::string, StoreProduct> _products;
    std::optional<Ledger> _ledger;
};

} // namespace Engine
