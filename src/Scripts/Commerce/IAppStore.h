#pragma once

#include "InAppPurchase.h"
#include "Support/List.h"

#include <functional>

namespace Client {

/// The result of the store's initialization.
DEFINE_ENUM(InitializationResult, Uninitialized, OK, NoProductsAvailable, PurchasingUnavailable, UnknownError);

/// Receives the store's events.
class IAppStoreListener {
public:
    using InAppPurchases = Support::List<InAppPurchase>;

    virtual ~IAppStoreListener() = default;

    // Init ends with OnInitialized or OnInitializationError. Lists of products are always complete.

    virtual void OnInitialized(const InAppPurchases& purchases) = 0;
    virtual void OnInitializationError(InitializationResult result) = 0;
    virtual void OnProductsUpdated(const InAppPurchases& purchases) = 0;

    /// A purchase was paid. The store reports it again at each start until it is confirmed.
    virtual void ProcessPurchase(const InAppPurchaseData& purchase) = 0;
    virtual bool IsPurchaseProcessing(const GameLogic::TransactionId& transaction) const = 0;
    /// The payment is still to be made, for example in cash.
    virtual void OnPurchaseDeferred(const GameLogic::ProductDefinitionId& product) = 0;
    /// Nothing was paid. The store may leave the product empty.
    virtual void OnPurchaseFailed(const GameLogic::ProductDefinitionId& product, const std::string& errorId,
        bool isCancelledByUser, bool isUnknownError)
        = 0;
};

/// The platform's store.
class IAppStore {
public:
    using ProductIds = Support::List<GameLogic::ProductDefinitionId>;

    virtual ~IAppStore() = default;

    virtual void Init(const ProductIds& products, IAppStoreListener& listener) = 0;
    virtual void FetchAdditionalProducts(const ProductIds& products, std::function<void()> onFail) = 0;
    virtual void StartPurchase(const GameLogic::ProductDefinitionId& product) = 0;
    /// The product was delivered.
    virtual void ConfirmPurchase(const GameLogic::TransactionId& transaction) = 0;
    /// The product could not be delivered. The purchase stays unconfirmed, so the store reports it again.
    virtual void FailPurchase(const GameLogic::TransactionId& transaction) = 0;
};

} // namespace Client
