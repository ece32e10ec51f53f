/*
 * Passes the game's requests to the engine's store and the store's answers to an
 * IAppStoreListener, translating product ids both ways. Init subscribes to the store's events and
 * then starts Open, which hands over the products and goes on to retry the missing ones. Purchases
 * take another path: StartPurchase asks the store to buy, and the outcome comes back through one
 * of the subscribed events. A completed purchase is confirmed only by a later call of
 * ConfirmPurchase. Init has to run first, since it sets the store and the listener that the other
 * methods use.
 */
#include "StoreInAppPurchases.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Conductor.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "InAppPurchasesManager.h"
#include "QorCore/Tools/ListUtils.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

namespace Client {

using Engine::PurchaseFailure;
using Engine::StoreAnswer;
using Engine::StoreProduct;
using Engine::StorePurchase;
using Engine::StoreStatus;
using Engine::WhileAlive;
using GameLogic::ProductDefinitionId;
using Support::QorLog;

// The configuration manager is injected. Init calls EnsureInjection before a routine can read it.
DESCRIBE_CLASS(StoreInAppPurchases)
{
    describe.Inject("configurationManager", &StoreInAppPurchases::_configurationManager);
}

static Support::List<std::string> NamesInStore(const IAppStore::ProductIds& products)
{
    Support::List<std::string> names;
    for (const ProductDefinitionId& product : products)
        names.Add(InAppPurchasesManager::GetStoreProductId(product));
    return names;
}

/// An id without the prefix is kept as it is: unexpected data from the store must not throw.
static ProductDefinitionId IdOf(const std::string& storeId)
{
    // "lark_gems" goes through GetProductDefinitionId, while a plain "gems" becomes the id as it
    // stands. In a list of products, GetProductPricings drops such an id unless the configuration
    // contains it.
    return storeId.starts_with(InAppPurchasesManager::StoreProductPrefix)
        ? InAppPurchasesManager::GetProductDefinitionId(storeId)
        : ProductDefinitionId(storeId);
}

// ---- Products ------------------------------------------------------------------------------------------------------

void StoreInAppPurchases::Init(const ProductIds& products, IAppStoreListener& listener)
{
    EnsureInjection();
    // Not owned. The listener must outlive this object, because routines and store events call it
    // later without a check.
    _listener = &listener;
    _store = Engine::Services::Current().Store;
    // The handlers are subscribed before Open starts the store, so a purchase reported during the
    // start is not missed. WhileAlive is needed because they capture this, while the store comes
    // from the engine's services and may live longer.
    _store->Completed.Subscribe(
        WhileAlive(this, [this](const StorePurchase& purchase) { OnPurchaseCompleted(purchase); }));
    _store->Failed.Subscribe(WhileAlive(
        this, [this](const std::string& storeId, PurchaseFailure reason) { OnPurchaseFailed(storeId, reason); }));
    _store->Deferred.Subscribe(WhileAlive(this, [this](const StorePurchase& purchase) {
        QorLog::Warn("AppStore: the payment for " + purchase.ProductId + " is awaited");
        _listener->OnPurchaseDeferred(IdOf(purchase.ProductId));
    }));
    // Kept after the start: FindMissing compares answers with this list, and
    // FetchAdditionalProducts extends it.
    _requested = NamesInStore(products);
    QorLog::Info("AppStore: initializing with " + std::to_string(_requested.Count()) + " products");
    StartRoutine(Open());
}

Engine::Routine StoreInAppPurchases::Open()
{
    // Held until the routine ends, because answer refers to its result.
    const auto start = _store->Start(_requested);
    co_yield start;
    const StoreAnswer& answer = start->Result();
    // After a failed start the listener gets an error instead of OnInitialized, and no retries
    // begin.
    if (answer.Status != StoreStatus::Ok) {
        OnInitializeFailed(answer);
        co_return;
    }
    QorLog::Info("AppStore: received " + std::to_string(answer.Products.Count()) + " products");
    _listener->OnInitialized(GetProductPricings(answer));
    // Started after OnInitialized, so the listener has its first list before these retries can
    // update it. If nothing is missing, the routine ends at once.
    StartRoutine(RetryFetchMissingProducts(FindMissing(answer)));
}

void StoreInAppPurchases::OnInitializeFailed(const StoreAnswer& answer)
{
    // An unknown application is reported like disabled purchases, so the listener can't tell these
    // two apart; only the log does. A status without its own case becomes UnknownError and is
    // logged as an error.
    switch (answer.Status) {
    case StoreStatus::PurchasingUnavailable:
        QorLog::Info("AppStore initalization failed because In App Purchases are disabled in the device settings.");
        return _listener->OnInitializationError(InitializationResult::PurchasingUnavailable);
    case StoreStatus::NoProductsAvailable:
        QorLog::Info("AppStore initialization failed because no products were available");
        return _listener->OnInitializationError(InitializationResult::NoProductsAvailable);
    case StoreStatus::ApplicationUnknown:
        QorLog::Info("AppStore initialization failed because app is not known");
        return _listener->OnInitializationError(InitializationResult::PurchasingUnavailable);
    default:
        QorLog::Error(
            "AppStore initialization failed: error=" + Support::ToText(answer.Status) + " reason=" + answer.Message);
        return _listener->OnInitializationError(InitializationResult::UnknownError);
    }
}

// The result can be empty although the store answered Ok, and the listener is still called with
// it.
IAppStoreListener::InAppPurchases StoreInAppPurchases::GetProductPricings(const StoreAnswer& answer) const
{
    const auto& sold = _configurationManager->LogicConfiguration()->Shop->Products;
    IAppStoreListener::InAppPurchases purchases;
    for (const StoreProduct& product : answer.Products) {
        const ProductDefinitionId id = IdOf(product.Id);
        // A configuration update may have withdrawn it.
        if (product.IsAvailable && sold.ContainsKey(id))
            purchases.Add({id, product.Title, product.Description, product.PriceText, product.Price, product.Currency});
    }
    return purchases;
}

// A product that is listed but not available counts as missing, and one that the configuration no
// longer contains does not. If A, B and C were requested, A is available, B is listed as
// unavailable and C is withdrawn, only B is returned.
StoreInAppPurchases::StoreIds StoreInAppPurchases::FindMissing(const StoreAnswer& answer) const
{
    const auto& sold = _configurationManager->LogicConfiguration()->Shop->Products;
    StoreIds missing;
    for (const std::string& storeId : _requested) {
        const bool isThere = std::any_of(answer.Products.begin(), answer.Products.end(),
            [&](const StoreProduct& product) { return product.Id == storeId && product.IsAvailable; });
        if (!isThere && sold.ContainsKey(IdOf(storeId)))
            missing.Add(storeId);
    }
    return missing;
}

// The list is taken by value, because the routine goes on after its caller has returned and a
// reference would dangle.
Engine::Routine StoreInAppPurchases::RetryFetchMissingProducts(StoreIds missing)
{
    for (int attempt = 1; !missing.IsEmpty(); ++attempt) {
        // Read again for each attempt, so an updated configuration changes the limit and the delay
        // of a running retry.
        const auto shop = _configurationManager->LogicConfiguration()->Shop;
        const std::string names = QorCore::ListUtils::Print(missing);
        // With a limit of 3, attempts 1 to 3 wait and fetch, and the fourth gives up, hence
        // attempt - 1 in the message. With a limit of 0 it gives up before the first fetch.
        if (attempt > shop->RetriesWhenProductsAreMissing) {
            QorLog::Warn(Support::Format(
                "Remaining unavailable products after all {0} retries: {1}.", {std::to_string(attempt - 1), names}));
            // The next start initializes the store again.
            Conductor::ForceQuitOnNextSafePause("Failed to query all products", false);
            co_return;
        }
        QorLog::Info("Remaining unavailable products: " + names + ". Attempt " + std::to_string(attempt));
        // The wait grows with each attempt: a delay of 10 seconds gives 10, 20 and 30.
        co_yield Engine::RealSeconds(float(attempt * shop->MissingProductsRetryDelaySeconds));
        const auto fetch = _store->Fetch(missing);
        co_yield fetch;
        const StoreAnswer& answer = fetch->Result();
        // A failed fetch uses up an attempt as well, and the same ids are asked for again after a
        // longer wait.
        if (answer.Status != StoreStatus::Ok) {
            QorLog::Info("Failed to fetch additional products! Reason: " + answer.Message);
            continue;
        }
        const StoreIds stillMissing = FindMissing(answer);
        // An attempt that doesn't shorten the list causes no update.
        if (stillMissing.Count() < missing.Count())
            _listener->OnProductsUpdated(GetProductPricings(answer));
        missing = stillMissing;
        if (missing.IsEmpty())
            QorLog::Info("Successfully fetched all missing products!");
    }
}

void StoreInAppPurchases::FetchAdditionalProducts(const ProductIds& products, std::function<void()> onFail)
{
    const StoreIds ids = NamesInStore(products);
    // Added before the answer is known and kept even if the fetch fails, so a retry that is still
    // running looks for these products too.
    _requested.AddRange(ids);
    StartRoutine(Fetch(ids, std::move(onFail)));
}

// Both parameters are values, since the routine outlives the call. onFail runs only when the
// status is not Ok; an Ok answer that lacks some of the products does not trigger it.
Engine::Routine StoreInAppPurchases::Fetch(StoreIds ids, Engine::RoutineFunction<void()> onFail)
{
    const auto fetch = _store->Fetch(ids);
    co_yield fetch;
    const StoreAnswer& answer = fetch->Result();
    if (answer.Status == StoreStatus::Ok) {
        _listener->OnProductsUpdated(GetProductPricings(answer));
        QorLog::Info("Successfully fetched all missing products!");
    } else {
        QorLog::Info("Failed to fetch additional products! Reason: " + answer.Message);
        onFail();
    }
}

// ---- Purchases -----------------------------------------------------------------------------------------------------

void StoreInAppPurchases::StartPurchase(const ProductDefinitionId& product)
{
    QorLog::Info("AppStore: starting the purchase of " + product.ToString());
    // Nothing is returned here. The outcome arrives through Completed, Failed or Deferred.
    _store->Buy(InAppPurchasesManager::GetStoreProductId(product));
}

void StoreInAppPurchases::OnPurchaseCompleted(const StorePurchase& purchase)
{
    const InAppPurchaseData data {IdOf(purchase.ProductId), GameLogic::TransactionId(purchase.TransactionId)};
    // The store may report a transaction again while it is still being handled. Passing it on
    // twice would process one payment twice.
    if (_listener->IsPurchaseProcessing(data.TransactionId))
        QorLog::Info("AppStore: already being delivered: " + data.ToString());
    else
        _listener->ProcessPurchase(data);
}

void StoreInAppPurchases::OnPurchaseFailed(const std::string& storeId, PurchaseFailure reason)
{
    const std::string name = Support::ToText(reason);
    if (storeId.empty())
        QorLog::Error("Purchased failed with null product, failure reason: " + name);
    else
        QorLog::Info("AppStore: the purchase of " + storeId + " failed: " + name);
    // Without a store id the listener gets a default product id, so it must cope with one that
    // names no product. Both flags are false for reasons other than a cancellation or an unknown
    // error.
    _listener->OnPurchaseFailed(storeId.empty() ? ProductDefinitionId() : IdOf(storeId), name,
        reason == PurchaseFailure::UserCancelled, reason == PurchaseFailure::Unknown);
}

// Call this only once the server has acknowledged the delivery, because a confirmed payment is
// settled for the store. Unwrap gives back the store's own form of the id.
void StoreInAppPurchases::ConfirmPurchase(const GameLogic::TransactionId& transaction)
{
    QorLog::Info("AppStore: confirming " + transaction.ToString());
    _store->Confirm(transaction.Unwrap());
}

// Only writes to the log. The store is not told, so the payment stays unconfirmed there.
void StoreInAppPurchases::FailPurchase(const GameLogic::TransactionId& transaction)
{
    QorLog::Warn("AppStore: not delivered, so not confirmed: " + transaction.ToString());
}

} // namespace Client
