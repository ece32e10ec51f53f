#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "Engine/Services/Store.h"
#include "IAppStore.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ConfigurationManager;

/// Adapter to the platform's store. It translates product ids and retries missing products.
class StoreInAppPurchases final : public QorCore::QorBehaviour, public IAppStore {
    DESCRIBED_CLASS(StoreInAppPurchases, QorCore::QorBehaviour);

public:
    void Init(const ProductIds& products, IAppStoreListener& listener) override;
    void FetchAdditionalProducts(const ProductIds& products, std::function<void()> onFail) override;
    void StartPurchase(const GameLogic::ProductDefinitionId& product) override;
    void ConfirmPurchase(const GameLogic::TransactionId& transaction) override;
    void FailPurchase(const GameLogic::TransactionId& transaction) override;

private:
    using StoreIds = Support::List<std::string>;

    Engine::Routine Open();
    Engine::Routine Fetch(StoreIds ids, Engine::RoutineFunction<void()> onFail);
    /// Retries with growing delays.
    Engine::Routine RetryFetchMissingProducts(StoreIds missing);
    void OnInitializeFailed(const Engine::StoreAnswer& answer);

    /// The products that can be bought.
    IAppStoreListener::InAppPurchases GetProductPricings(const Engine::StoreAnswer& answer) const;
    /// Requested products that the store doesn't offer, without withdrawn ones.
    StoreIds FindMissing(const Engine::StoreAnswer& answer) const;

    void OnPurchaseCompleted(const Engine::StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& storeId, Engine::PurchaseFailure reason);

    std::shared_ptr<Engine::Store> _store;
    IAppStoreListener* _listener = nullptr;
    StoreIds _requested;

    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
