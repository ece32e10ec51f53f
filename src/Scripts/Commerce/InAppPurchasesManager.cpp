/*
 * Runs purchases with real money from the opening of the store to the delivery. Initialize starts
 * a routine that waits for the configuration, the progress and the game services, then opens the
 * store, which answers through the listener methods. Purchase checks the status and the shop's
 * rules, marks one product as in progress and hands over to the store. A paid purchase goes into
 * the queue of _deliveries, which OnFrame updates with what the moment permits. Its events lead to
 * OnDelivered, which confirms the payment to the store, or to OnDelayed, which leaves it
 * unconfirmed.
 */
#include "InAppPurchasesManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/BattleActivity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Language/Language.h"
#include "QorCore/Time/TimeProvider.h"
#include "StoreInAppPurchases.h"
#include "Support/GLH.h"
#include "Support/GameServicesManager.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/AnalyticsManager.h"

namespace Client {

using GameLogic::OperationResult;
using GameLogic::ProductDefinitionId;
using GameLogic::TransactionId;
using QorCore::TextKey;
using Support::QorLog;

DESCRIBE_CLASS(InAppPurchasesManager)
{
    describe.Inject("activityManager", &InAppPurchasesManager::_activityManager)
        .Inject("analyticsManager", &InAppPurchasesManager::_analyticsManager)
        .Inject("configurationManager", &InAppPurchasesManager::_configurationManager)
        .Inject("gameProgressManager", &InAppPurchasesManager::_gameProgressManager)
        .Inject("gameServicesManager", &InAppPurchasesManager::_gameServicesManager)
        .Inject("serverConnector", &InAppPurchasesManager::_serverConnector);
}

// ---- Opening the store ---------------------------------------------------------------------------------------------

void InAppPurchasesManager::Initialize()
{
    _store = Object().Add<StoreInAppPurchases>();
    // Made before the store is opened, because ProcessPurchase and IsPurchaseProcessing use it
    // without a check.
    _deliveries = std::make_unique<PurchaseDeliveries>(*_gameProgressManager);
    _deliveries->OnDelivered.Subscribe(
        [this](const InAppPurchaseData& purchase, bool isToldAgain) { OnDelivered(purchase, isToldAgain); });
    _deliveries->OnDelayed.Subscribe(
        [this](const InAppPurchaseData& purchase, const std::string& reason) { OnDelayed(purchase, reason); });
    _deliveries->OnDeliveryMissed.Subscribe([this] {
        _activityManager->ShowInItsTurn(
            [this] { _activityManager->ShowLightweightNotification("shop.successful", 0, true); });
    });
    // This subscription sits in another object, so WhileAlive keeps it from calling a manager that
    // is gone. The handlers above belong to _deliveries, which this object owns.
    _configurationManager->OnConfigurationUpdated.Subscribe(Engine::WhileAlive(this, [this] { FetchNewProducts(); }));
    StartRoutine(OpenStore());
    QorBehaviour::Initialize();
}

Engine::Routine InAppPurchasesManager::OpenStore()
{
    constexpr float PatienceSeconds = 60;
    // The products come from the logic configuration, so Init can't be called before it is ready.
    while (!_gameProgressManager->IsConfigAndProgressReady())
        co_yield Engine::NextFrame();
    while (!_gameServicesManager->IsReady())
        co_yield Engine::NextFrame();
    // Only logs: the store isn't given up, and an answer after the 60 seconds still counts.
    QorCore::ExecuteDelayedAction(*this, PatienceSeconds, [this] {
        if (_initializationResult == InitializationResult::Uninitialized)
            QorLog::Info("IAPM: Purchasing still uninitialized after 60 seconds.");
    });
    _store->Init(ActiveRealMoneyProducts(), *this);
}

IAppStore::ProductIds InAppPurchasesManager::ActiveRealMoneyProducts() const
{
    IAppStore::ProductIds products;
    for (const auto& product : _configurationManager->LogicConfiguration()->Shop->Products.Values()) {
        if (product->IsRealMoneyProduct() && !product->Disabled)
            products.Add(product->Id);
    }
    return products;
}

void InAppPurchasesManager::OnInitialized(const InAppPurchases& purchases)
{
    // The result and the offers must be set before the status is asked for, or it would be
    // Uninitialized or NoProductsAvailable.
    _initializationResult = InitializationResult::OK;
    SetPurchases(purchases);
    const Client::PurchasingStatus status = PurchasingStatus();
    // PurchasingStatus tests the embargo last, so Embargoed means that all else is in order. It is
    // logged as able to process: an embargo bars new purchases, but WhatMayBeDelivered doesn't
    // look at it.
    const bool isEmbargoed = status == PurchasingStatus::Embargoed;
    QorLog::Info(Support::Format("IAPM: InAppPurchasesManager initialised, available products: {0} "
                                 "CanProcessPurchases: {1} Embargoed: {2}",
        {std::to_string(purchases.Count()), status == PurchasingStatus::Ok || isEmbargoed ? "True" : "False",
            isEmbargoed ? "True" : "False"}));
    OnInAppPurchasesReceived.Fire();
}

void InAppPurchasesManager::OnInitializationError(InitializationResult result)
{
    if (result == InitializationResult::PurchasingUnavailable)
        QorLog::Info("IAPM: InAppPurchasesManager initialization error " + Support::ToText(result));
    else
        QorLog::Warn("IAPM: InAppPurchasesManager initialization failed " + Support::ToText(result));
    _purchases.Clear();
    _initializationResult = result;
}

void InAppPurchasesManager::OnProductsUpdated(const InAppPurchases& purchases)
{
    // The list is complete, not only the additions: with 10 offers before and 12 in the new list,
    // 2 are logged.
    const int countBefore = _purchases.Count();
    SetPurchases(purchases);
    QorLog::Info(
        "IAPM: InAppPurchaseManager additional products received: " + std::to_string(_purchases.Count() - countBefore));
    OnInAppPurchasesReceived.Fire();
}

void InAppPurchasesManager::SetPurchases(const InAppPurchases& purchases)
{
    _purchases.Clear();
    for (const InAppPurchase& purchase : purchases)
        _purchases.Add(purchase.ConfigId, purchase);
}

void InAppPurchasesManager::FetchNewProducts()
{
    if (_initializationResult != InitializationResult::OK)
        return;
    IAppStore::ProductIds products = ActiveRealMoneyProducts();
    // Only products without an offer are asked for. One that the store doesn't offer is asked for
    // again at each update.
    std::erase_if(products, [this](const ProductDefinitionId& product) { return _purchases.ContainsKey(product); });
    if (products.IsEmpty())
        return;
    _store->FetchAdditionalProducts(
        products, [] { Conductor::ForceQuitOnNextSafePause("Failed to fetch new products", true); });
}

// ---- What can be bought --------------------------------------------------------------------------------------------

Client::PurchasingStatus InAppPurchasesManager::PurchasingStatus() const
{
    using enum Client::PurchasingStatus;
    switch (_initializationResult) {
    case InitializationResult::Uninitialized:
        return Uninitialized;
    case InitializationResult::NoProductsAvailable:
        return NoProductsAvailable;
    case InitializationResult::PurchasingUnavailable:
        return PurchasingUnavailable;
    case InitializationResult::UnknownError:
        return InitializationError;
    case InitializationResult::OK:
        break;
    }
    // The order decides which reason is given: without a connection and without valid progress it
    // is NoServerConnection. These tests are live, so the status can change from one call to the
    // next.
    return _purchases.IsEmpty()                               ? NoProductsAvailable
        : !_serverConnector->MainServiceConnected()           ? NoServerConnection
        : !_gameProgressManager->HasValidGameProgress()       ? NoGameProgress
        : _serverConnector->ConnectionBasedConfig().Embargoed ? Embargoed
                                                              : Ok;
}

TextKey InAppPurchasesManager::GetFormattedPrice(const ProductDefinitionId& product) const
{
    const InAppPurchase* const offer = GetInAppPurchase(product);
    return QorCore::Language::Literal(offer ? offer->FormattedPrice : "");
}

std::string InAppPurchasesManager::GetStoreProductId(const ProductDefinitionId& product)
{
    return std::string(StoreProductPrefix) + product.ToString();
}

ProductDefinitionId InAppPurchasesManager::GetProductDefinitionId(const std::string& storeProductId)
{
    // The counterpart of GetStoreProductId: cutting off as many characters as the prefix has gives
    // the right id only if the text starts with it.
    Support::GLH::Assert(storeProductId.starts_with(StoreProductPrefix));
    return ProductDefinitionId(storeProductId.substr(StoreProductPrefix.size()));
}

// ---- Buying --------------------------------------------------------------------------------------------------------

static double SecondsOfPlay()
{
    return QorCore::TimeProvider::Instance().SecondsSinceStartup();
}

void InAppPurchasesManager::Purchase(const ProductDefinitionId& product, const GameLogic::PurchasePayload* payload)
{
    const Client::PurchasingStatus status = PurchasingStatus();
    QorLog::Info("IAPM: Started to purchase product " + product.ToString()
        + " canMakePurchases: " + (CanMakePurchases() ? "True" : "False"));
    if (status != PurchasingStatus::Ok) {
        const std::string name = Support::ToLowerAscii(Support::ToText(status));
        return ShowPurchaseStatusMessage(product, name, "purchasing.dialog." + name);
    }
    // One product at a time, since _purchaseInProgressConfigId and _answerDue hold only one.
    if (PurchaseInProgress())
        return QorLog::Error("IAPM: Concurrent purchase call");
    // Asked before the store takes money, so that a product the shop's rules refuse isn't paid
    // for.
    const OperationResult result = _gameProgressManager->CurrentProgress().ShopState->CanPurchaseProduct(product);
    if (result != OperationResult::Ok) {
        QorLog::Warn(Support::Format("IAPM: Tried starting a purchase for {0}, but shop logic returned operation "
                                     "result {1}",
            {product.ToString(), Support::ToText(result)}));
        return ShowPurchaseStatusMessage(product, "error", "purchasing.dialog.error");
    }
    if (payload)
        _gameProgressManager->AddPendingPurchaseProductPayload(*payload);
    UpdatePurchaseInProgress(product);
    constexpr double PatienceSeconds = 30;
    // A purchase that starts at second 100 is given up by OnFrame after second 130, unless
    // ProcessPurchase clears the limit first.
    _answerDue = SecondsOfPlay() + PatienceSeconds;
    _analyticsManager->TrackPurchaseStart(product);
    // Comes last, so that even an answer during this call finds the purchase in progress.
    _store->StartPurchase(product);
}

void InAppPurchasesManager::UpdatePurchaseInProgress(std::optional<ProductDefinitionId> product)
{
    if (_purchaseInProgressConfigId == product)
        return;
    // The two differ here, so at least one holds a product; at the end of a purchase it is the old
    // one that is logged.
    QorLog::Info(Support::Format("Updating purchase in progress: {0} configId: {1}",
        {product ? "True" : "False", (product ? product : _purchaseInProgressConfigId)->ToString()}));
    _purchaseInProgressConfigId = std::move(product);
    OnPurchasingStatusChanged.Fire();
}

void InAppPurchasesManager::EndPurchaseOf(const ProductDefinitionId& product)
{
    // Payments from earlier starts can be delivered during a purchase; for another product they
    // must not end it.
    if (_purchaseInProgressConfigId == product)
        UpdatePurchaseInProgress({});
}

void InAppPurchasesManager::OnPurchaseDeferred(const ProductDefinitionId& product)
{
    // The purchase ends here although it may still be paid. The payment then comes through
    // ProcessPurchase, which doesn't need a purchase in progress.
    TellAbout(product, "deferred");
    EndPurchaseOf(product);
}

void InAppPurchasesManager::OnPurchaseFailed(
    const ProductDefinitionId& product, const std::string& errorId, bool isCancelledByUser, bool isUnknownError)
{
    // Without a product there is nothing to compare, so whatever is in progress ends, with no
    // report and no message.
    if (!product)
        return UpdatePurchaseInProgress({});
    // A cancelled purchase or an unknown error leads to no message; the failure is still reported,
    // with this flag.
    const bool isShown = !isCancelledByUser && !isUnknownError;
    _analyticsManager->TrackPurchaseFailure(product, errorId, "", isShown);
    if (isShown)
        TellAbout(product, errorId == "PurchasingUnavailable" ? "purchasing_unavailable" : "error");
    EndPurchaseOf(product);
}

// ---- Delivering ----------------------------------------------------------------------------------------------------

void InAppPurchasesManager::ProcessPurchase(const InAppPurchaseData& purchase)
{
    QorLog::Info("IAPM: Queueing process purchase " + purchase.ToString());
    _deliveries->Add(purchase);
    // From now on the delivery ends the purchase.
    if (_purchaseInProgressConfigId == purchase.ConfigId)
        _answerDue.reset();
}

bool InAppPurchasesManager::IsPurchaseProcessing(const TransactionId& transaction) const
{
    return _deliveries->Contains(transaction);
}

void InAppPurchasesManager::OnFrame()
{
    // The store may never answer. Then nothing could be bought until the next start.
    if (_answerDue && SecondsOfPlay() > *_answerDue) {
        // Cleared first, so that this runs once for a purchase. The store isn't told: a payment
        // that comes later is still queued by ProcessPurchase. If the purchase has ended already,
        // the next call changes nothing.
        _answerDue.reset();
        UpdatePurchaseInProgress({});
    }
    if (_deliveries)
        _deliveries->Update(WhatMayBeDelivered());
}

// Asked in each frame, so a payment that arrives in a battle waits until it is over. Nothing is
// tested first: a lesson without a connection gives Nothing, not AllButPacks.
PurchaseDeliveries::Moment InAppPurchasesManager::WhatMayBeDelivered() const
{
    using enum PurchaseDeliveries::Moment;
    const Activity* const top = _activityManager->CurrentActivity();
    // Not in a battle: if the server rejects a delivery, the game restarts and the battle is lost.
    if (_initializationResult != InitializationResult::OK || !_serverConnector->MainServiceConnected()
        || IsAccountChanging() || _configurationManager->IsBattlePlayed
        || _activityManager->ExistsInStack<BattleActivity>())
        return Nothing;
    // A pack blocks input until the server has answered, which some screens and lessons can't have.
    return _gameProgressManager->IsInLesson() || (top && top->HandlesServerWait()) ? AllButPacks : Everything;
}

void InAppPurchasesManager::OnDelivered(const InAppPurchaseData& purchase, bool isToldAgain)
{
    // There may be no offer, for example for a payment from an earlier start. The report then has
    // the product's id but no price, and its last argument is false.
    const InAppPurchase* const offer = GetInAppPurchase(purchase.ConfigId);
    _analyticsManager->TrackPurchase(offer ? *offer : InAppPurchase {.ConfigId = purchase.ConfigId},
        purchase.TransactionId, purchase.TransactionId, offer && !isToldAgain);
    // A dialog from OnDelayed about this product is out of date now. Its name begins with
    // "PurchaseStatus", and _toldProduct holds the product it is about.
    const Activity* const top = _activityManager->CurrentActivity();
    // Messages about other purchases stay, since they are shown only once.
    if (top && top->ActivityName().find("PurchaseStatus") != std::string::npos && _toldProduct == purchase.ConfigId)
        _activityManager->ResumeParentActivity();
    // Comes after the delivery: if the game ends between the two, the store reports the payment
    // again.
    _store->ConfirmPurchase(purchase.TransactionId);
    EndPurchaseOf(purchase.ConfigId);
}

void InAppPurchasesManager::OnDelayed(const InAppPurchaseData& purchase, const std::string& reason)
{
    const std::string product = purchase.ConfigId.ToString();
    const auto track = [&](const std::string& errorId, const std::string& details) {
        _analyticsManager->TrackPurchaseFailure(purchase.ConfigId, errorId, details, true);
    };
    if (reason == "invalid")
        track("DeliveryException", "Unexpected error delivering product");
    else if (GetInAppPurchase(purchase.ConfigId))
        track("RejectedBasedOnProgress", "Product delivery rejected for configId: " + product);
    else
        track("UnknownProduct", "Unknown productId " + product);
    _store->FailPurchase(purchase.TransactionId);
    // With the transaction the message shows its id, and is dropped if the payment has left the
    // queue before its turn.
    TellAbout(purchase.ConfigId, reason, purchase.TransactionId);
    EndPurchaseOf(purchase.ConfigId);
}

// ---- Messages ------------------------------------------------------------------------------------------------------

void InAppPurchasesManager::ShowPurchaseStatusMessage(
    const ProductDefinitionId& product, const std::string& name, const TextKey& message)
{
    // Lets OnDelivered find out whether the open dialog is about its product.
    _toldProduct = product;
    _activityManager->ShowSimpleDialog({"PurchaseStatus" + name, "shop.title", message,
        {{"button.ok", [this] { _activityManager->ResumeParentActivity(); }, GenericButtonStyle::Blue}},
        DialogType::MultiAction, SimpleDialog::MediumPriority, DialogSize::Medium});
}

void InAppPurchasesManager::TellAbout(
    const ProductDefinitionId& product, const std::string& name, const TransactionId& transaction)
{
    constexpr int LongestId = 64;
    // An id of 80 characters shows its first 64. For callers that give no transaction it is empty,
    // and the message is shown without the test below.
    const std::string id = Support::CutToUtf16Length(transaction.Unwrap(), LongestId);
    const TextKey message("purchasing.dialog." + name, QorCore::Language::PreventBidiMangling(id));
    // The parameters are references, and the turn may come after their objects are gone, so the
    // lambda holds copies.
    _activityManager->ShowInItsTurn([=, this] {
        // It may have been delivered by then.
        if (id.empty() || IsPurchaseProcessing(transaction))
            ShowPurchaseStatusMessage(product, name, message);
    });
}

} // namespace Client
