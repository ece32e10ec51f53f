#pragma once

#include "Answer.h"
#include "Engine/Core/Event.h"
#include "Support/Enum.h"
#include "Support/List.h"

namespace Engine {

struct StoreProduct {
    std::string Id;
    bool IsAvailable = false;
    std::string Title;
    std::string Description;
    /// The price as the store writes it, with the currency's sign.
    std::string PriceText;
    double Price = 0;
    /// Three letters: "EUR".
    std::string Currency;
};

DEFINE_ENUM(StoreStatus, Ok, PurchasingUnavailable, NoProductsAvailable, ApplicationUnknown, Failed);

struct StoreAnswer {
    StoreStatus Status = StoreStatus::Ok;
    /// The store's message about a failure.
    std::string Message;
    /// All products known so far, not only the requested ones.
    Support::List<StoreProduct> Products;
};

struct StorePurchase {
    std::string ProductId;
    std::string TransactionId;
};

DEFINE_ENUM(PurchaseFailure, UserCancelled, PurchasingUnavailable, ProductUnavailable, PaymentDeclined, Unknown);

/// Sells products for real money. A purchase is reported again at every start until it is confirmed, so that none is
/// lost between payment and delivery.
class Store : public std::enable_shared_from_this<Store> {
public:
    virtual ~Store() = default;

    virtual Support::Ref<AsyncResult<StoreAnswer>> Start(const Support::List<std::string>& /*productIds*/)
    {
        return Closed();
    }
    virtual Support::Ref<AsyncResult<StoreAnswer>> Fetch(const Support::List<std::string>& /*productIds*/)
    {
        return Closed();
    }

    /// One of the events below follows.
    virtual void Buy(const std::string& productId)
    {
        World::RunOnMain([store = weak_from_this(), productId] {
            if (const auto there = store.lock())
                there->Failed.Fire(productId, PurchaseFailure::PurchasingUnavailable);
        });
    }
    /// Must be called once the product was delivered.
    virtual void Confirm(const std::string& /*transactionId*/) { }

    Event<const StorePurchase&> Completed;
    Event<const std::string& /*productId*/, PurchaseFailure> Failed;
    /// The payment will complete later; another event follows then.
    Event<const StorePurchase&> Deferred;

private:
    static Support::Ref<AsyncResult<StoreAnswer>> Closed()
    {
        return Answer(StoreAnswer {StoreStatus::PurchasingUnavailable, "There is no store", {}});
    }
};

} // namespace Engine
