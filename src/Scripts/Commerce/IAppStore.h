#pragma once

#include "InAppPurchase.h"
#include "Support/List.h"

#include <functional>

namespace Client {

/// How opening the store went.
enum class InitializationResult { Uninitialized, OK, NoProductsAvailable, PurchasingUnavailable, UnknownError };
ENUM_NAMES(InitializationResult, Uninitialized, OK, NoProductsAvailable, PurchasingUnavailable, UnknownError)

/// Hears what happens in the store.
class IAppStoreListener {
public:
    using InAppPurchases = Support::List<InAppPurchase>;

    virtual ~IAppStoreListener() = default;

    // Opening it ends with one of the two. The products are all that can be bought.

    virtual void OnInitialized(const InAppPurchases& purchases) = 0;
    virtual void OnInitializationError(InitializationResult result) = 0;
    virtual void OnProductsUpdated(const InAppPurchases& purchases) = 0;

    /// Somebody has paid. The store says so again at each start until the purchase is confirmed.
    virtual void ProcessPurchase(const InAppPurchaseData& purchase) = 0;
    virtual bool IsPurchaseProcessing(const GameLogic::TransactionId& transaction) const = 0;
    /// The payment takes longer.
    virtual void OnPurchaseDeferred(const GameLogic::ProductDefinitionId& product) = 0;
    /// Nobody has paid. The store may not say for what.
    virtual void OnPurchaseFailed(const GameLogic::ProductDefinitionId& product, const std::string& errorId,
        bool isCancelledByUser, bool isUnknownError)
        = 0;
};

/// The store of the platform, in terms of the game.
class IAppStore {
public:
    using ProductIds = Support::List<GameLogic::ProductDefinitionId>;

    virtual ~IAppStore() = default;

    virtual void Init(const ProductIds& products, IAppStoreListener& listener) = 0;
    virtual void FetchAdditionalProducts(const ProductIds& products, std::function<void()> onFail) = 0;
    virtual void StartPurchase(const GameLogic::ProductDefinitionId& product) = 0;
    /// The player has what he paid for.
    virtual void ConfirmPurchase(const GameLogic::TransactionId& transaction) = 0;
};

} // namespace Client
