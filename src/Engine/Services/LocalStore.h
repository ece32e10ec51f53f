#pragma once

#include "Store.h"
#include "Support/IndexedDictionary.h"

namespace Engine {

class LocalServices;

/// A store without real payments. Sales stay on disk until they are confirmed, so that they are reported at each start,
/// however the last run ended.
class LocalStore final : public Store {
public:
    explicit LocalStore(LocalServices& local) : _local(local) { }

    Support::Ref<AsyncResult<StoreAnswer>> Start(const Support::List<std::string>& productIds) override;
    Support::Ref<AsyncResult<StoreAnswer>> Fetch(const Support::List<std::string>& productIds) override;
    void Buy(const std::string& productId) override;
    void Confirm(const std::string& transactionId) override;

    /// Completes the deferred payments.
    void CompleteDeferred();
    /// The number of completed payments on this device.
    int SoldCount();
    /// The purchases that the next start will report.
    Support::List<StorePurchase> Unconfirmed();

private:
    struct Sale {
        StorePurchase Purchase;
        bool IsPaid = false;
    };
    struct Ledger {
        /// A part of all transaction ids, so that none repeats even when the ledger is lost.
        std::string Name;
        int LastTransaction = 0;
        /// The unconfirmed sales.
        Support::List<Sale> Sales;
    };

    Support::Ref<AsyncResult<StoreAnswer>> Offer(const Support::List<std::string>& productIds);
    void Sell(const std::string& productId, bool isPaid);
    const Ledger& Read();
    /// Writes the disk first: a purchase that was reported must still be known after a crash.
    void Write(Ledger ledger);

    LocalServices& _local;
    Support::IndexedDictionary<std::string, StoreProduct> _products;
    std::optional<Ledger> _ledger;
};

} // namespace Engine
