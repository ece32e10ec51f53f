/*
 * Plays a store on this device: requests are recorded and answered later through LocalServices,
 * with the outcome set there. Start and Fetch share Offer, which fills the product list that Buy
 * checks when its answer is due. A sale enters the ledger, is reported by an event and leaves the
 * ledger at Confirm. Each change copies the ledger from Read, edits the copy and hands it to
 * Write, which stores it on disk before replacing the one in memory.
 */
#include "LocalStore.h"

#include "Engine/Files/DataFolder.h"
#include "LocalServices.h"

#include <algorithm>
#include <random>
#include <sstream>

namespace Engine {

using Outcome = LocalServices::Outcome;

// ---- Products -------------------------------------------------------------------------------------------------------

Support::Ref<AsyncResult<StoreAnswer>> LocalStore::Start(const Support::List<std::string>& productIds)
{
    _local.Record("store.start", {std::to_string(productIds.Count())});
    // Only paid sales are reported again; deferred ones wait for CompleteDeferred. The outcome is
    // ignored, as these payments are already made.
    for (const StorePurchase& purchase : Unconfirmed())
        _local.AnswerLater([this, purchase](Outcome) { Completed.Fire(purchase); });
    return Offer(productIds);
}

Support::Ref<AsyncResult<StoreAnswer>> LocalStore::Fetch(const Support::List<std::string>& productIds)
{
    _local.Record("store.fetch", {std::to_string(productIds.Count())});
    return Offer(productIds);
}

Support::Ref<AsyncResult<StoreAnswer>> LocalStore::Offer(const Support::List<std::string>& productIds)
{
    auto operation = Support::New<AsyncResult<StoreAnswer>>();
    // The ids are copied, since the answer comes after this call has returned. Defer counts as
    // success here, as it has a meaning only for payments.
    _local.AnswerLater([this, operation, productIds](Outcome outcome) {
        if (outcome == Outcome::Cancel || outcome == Outcome::Fail)
            return operation->Complete({StoreStatus::PurchasingUnavailable, "The local store is closed", {}});
        for (const std::string& id : productIds)
            _products.Set(id, _local.Describe(id));
        StoreAnswer answer;
        for (const auto& [id, product] : _products)
            answer.Products.Add(product);
        operation->Complete(answer);
    });
    return operation;
}

// ---- Sales ---------------------------------------------------------------------------------------------------------

void LocalStore::Buy(const std::string& productId)
{
    _local.Record("store.buy", {productId});
    _local.AnswerLater([this, productId](Outcome outcome) {
        // Looked up when the answer is due, not when Buy is called, so products offered in between
        // can be sold.
        const StoreProduct* const product = _products.TryGetValue(productId);
        if (!product || !product->IsAvailable)
            Failed.Fire(productId, PurchaseFailure::ProductUnavailable);
        else if (outcome == Outcome::Cancel)
            Failed.Fire(productId, PurchaseFailure::UserCancelled);
        else if (outcome == Outcome::Fail)
            Failed.Fire(productId, PurchaseFailure::PaymentDeclined);
        else
            Sell(productId, outcome == Outcome::Succeed);
    });
}

void LocalStore::Sell(const std::string& productId, bool isPaid)
{
    Ledger ledger = Read();
    // With the name 77 and 4 earlier transactions this gives local-77-5.
    const std::string transaction = "local-" + ledger.Name + "-" + std::to_string(++ledger.LastTransaction);
    const Sale sale {{productId, transaction}, isPaid};
    ledger.Sales.Add(sale);
    // The sale must be in the ledger before the event, as a handler may call Confirm at once.
    Write(std::move(ledger));
    (isPaid ? Completed : Deferred).Fire(sale.Purchase);
}

void LocalStore::CompleteDeferred()
{
    Ledger ledger = Read();
    for (Sale& sale : ledger.Sales) {
        // Marks the sale as paid and tells whether it was so before, so that a second call doesn't
        // report it again.
        if (std::exchange(sale.IsPaid, true))
            continue;
        _local.AnswerLater([this, purchase = sale.Purchase](Outcome) { Completed.Fire(purchase); });
    }
    Write(std::move(ledger));
}

void LocalStore::Confirm(const std::string& transactionId)
{
    _local.Record("store.confirm", {transactionId});
    Ledger ledger = Read();
    // An unknown id removes nothing. LastTransaction stays as it is, so SoldCount still includes
    // the confirmed sale.
    std::erase_if(ledger.Sales, [&](const Sale& sale) { return sale.Purchase.TransactionId == transactionId; });
    Write(std::move(ledger));
}

Support::List<StorePurchase> LocalStore::Unconfirmed()
{
    Support::List<StorePurchase> purchases;
    for (const Sale& sale : Read().Sales) {
        if (sale.IsPaid)
            purchases.Add(sale.Purchase);
    }
    return purchases;
}

int LocalStore::SoldCount()
{
    // Confirmed sales are gone from the list but not from the counter: after 5 transactions, 2 of
    // them unpaid, the result is 3.
    const Ledger& ledger = Read();
    return ledger.LastTransaction
        - int(std::count_if(ledger.Sales.begin(), ledger.Sales.end(), [](const Sale& sale) { return !sale.IsPaid; }));
}

// ---- The ledger ----------------------------------------------------------------------------------------------------

/// In the data folder, as lines.
static constexpr const char* LedgerFile = "LocalStore";

const LocalStore::Ledger& LocalStore::Read()
{
    if (_ledger)
        return *_ledger;
    _ledger = Ledger();
    std::istringstream text(World::Current().Part<DataFolder>().Read(LedgerFile).value_or(""));
    text >> _ledger->Name >> _ledger->LastTransaction;
    // The fields are split at white space, so ids must not contain any. Reading stops at the first
    // incomplete sale.
    for (Sale sale; text >> sale.IsPaid >> sale.Purchase.TransactionId >> sale.Purchase.ProductId;)
        _ledger->Sales.Add(sale);
    // A new or lost ledger gets a random name, which reaches the disk with the first Write.
    if (_ledger->Name.empty())
        _ledger->Name = std::to_string(std::random_device()());
    return *_ledger;
}

void LocalStore::Write(Ledger ledger)
{
    std::ostringstream text;
    text << ledger.Name << " " << ledger.LastTransaction << "\n";
    for (const Sale& sale : ledger.Sales)
        text << sale.IsPaid << " " << sale.Purchase.TransactionId << " " << sale.Purchase.ProductId << "\n";
    World::Current().Part<DataFolder>().Write(LedgerFile, text.str());
    _ledger = std::move(ledger);
}

} // namespace Engine
