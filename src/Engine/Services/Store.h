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
    /// As the store writes it, with the currency's sign.
    std::string PriceText;
    double Price = 0;
    /// Three letters, as "EUR".
    std::string Currency;
};

enum class StoreStatus { Ok, PurchasingUnavailable, NoProductsAvailable, ApplicationUnknown, Failed };
ENUM_NAMES(StoreStatus, Ok, PurchasingUnavailable, NoProductsAvailable, ApplicationUnknown, Failed)

struct StoreAnswer {
    StoreStatus Status = StoreStatus::Ok;
    /// The store's own words about a failure.
    std::string Message;
    /// All that are known so far, not only the ones asked for.
    Support::List<StoreProduct> Products;
};

struct StorePurchase {
    std::string ProductId;
    std::string TransactionId;
};

enum class PurchaseFailure { UserCancelled, PurchasingUnavailable, ProductUnavailable, PaymentDeclined, Unknown };
ENUM_NAMES(PurchaseFailure, UserCancelled, PurchasingUnavailable, ProductUnavailable, PaymentDeclined, Unknown)

/// Sells for real money. A purchase is reported again at every start until it is confirmed, so none is lost between the
/// payment and the delivery.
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

    /// One of the events below answers.
    virtual void Buy(const std::string& productId)
    {
        World::RunOnMain([store = weak_from_this(), productId] {
            if (const auto there = store.lock())
                there->Failed.Fire(productId, PurchaseFailure::PurchasingUnavailable);
        });
    }
    /// The goods have been delivered.
    virtual void Confirm(const std::string& /*transactionId*/) { }

    Event<const StorePurchase&> Completed;
    Event<const std::string& /*productId*/, PurchaseFailure> Failed;
    /// The payment takes longer. One of the others follows.
    Event<const StorePurchase&> Deferred;

private:
    static Support::Ref<AsyncResult<StoreAnswer>> Closed()
    {
        return Answer(StoreAnswer {StoreStatus::PurchasingUnavailable, "There is no store", {}});
    }
};

} // namespace Engine
