#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/OperationResponse.h"

namespace GameLogic {

/// What else belongs to a purchase at the store: which of several contents the player chose.
class PurchasePayload {
public:
    static PurchasePayload Default(ProductDefinitionId productId);
    static PurchasePayload ForUserSelectableItemOffer(ProductDefinitionId productId, int index);
    static PurchasePayload ForPayloadErrorFallback(ProductDefinitionId productId, int index, std::string contentId);

    ProductDefinitionId ProductId;
    std::optional<std::string> ContentId;
    int64_t TimeStamp = 0;

    /// -1 when nothing was chosen.
    int UserSelectedContentIndex() const { return _userSelectedContentIndex - 1; }

    static const JsonInfo& GetJsonInfo();

private:
    /// One more than the index, so that 0 is no choice.
    int _userSelectedContentIndex = 0;
};

class PurchaseProductOperation : public Operation {
public:
    ProductDefinitionId ProductId;
    // What the store charged, for the server.
    std::optional<std::string> CurrencyCode;
    std::optional<std::string> LocalPrice;
    std::optional<Bag> EntitiesSpent;

    /// Filled by the rules.
    Bag EntitiesReceived;

    OperationType GetOperationType() const override { return OperationType::PurchaseProduct; }
    static const JsonInfo& GetJsonInfo();
};

/// Buys what chance decides.
class PurchaseProductWithRandomOperation final : public PurchaseProductOperation,
                                                 public IOperationWithServerInput<ServerRandom> {
public:
    /// Seconds of server time.
    int64_t PurchaseTime = 0;

    OperationType GetOperationType() const override { return OperationType::PurchaseProductWithRandom; }
    static const JsonInfo& GetJsonInfo();
};

/// Written for the server; no rule applies it.
class AddPendingPurchasePayloadOperation final : public Operation {
public:
    PurchasePayload Payload;

    OperationType GetOperationType() const override { return OperationType::AddPendingPurchasePayload; }
    static const JsonInfo& GetJsonInfo();
};

/// Written for the server; no rule applies it.
class ViewVideoAdOperation final : public Operation, public IOperationWithServerInput<ServerRandom> {
public:
    std::string Placement;
    std::string NetworkId;

    OperationType GetOperationType() const override { return OperationType::ViewVideoAd; }
    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
