#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/OperationResponse.h"

namespace GameLogic {

/// Further data of a purchase at the store: the selected content, if there are several.
class PurchasePayload {
public:
    static PurchasePayload Default(ProductDefinitionId productId);
    static PurchasePayload ForUserSelectableItemOffer(ProductDefinitionId productId, int index);
    static PurchasePayload ForPayloadErrorFallback(ProductDefinitionId productId, int index, std::string contentId);

    ProductDefinitionId ProductId;
    std::optional<std::string> ContentId;
    int64_t TimeStamp = 0;

    /// -1 when nothing was selected.
    int UserSelectedContentIndex() const { return _userSelectedContentIndex - 1; }

    static JsonInfo GetJsonInfo();

private:
    /// The selected index plus one, so that 0 means no selection.
    int _userSelectedContentIndex = 0;
};

class PurchaseProductOperation : public Operation {
public:
    ProductDefinitionId ProductId;
    // The price at the store, for the server.
    std::optional<std::string> CurrencyCode;
    std::optional<std::string> LocalPrice;
    std::optional<Bag> EntitiesSpent;

    // Not sent: what the player received, and the payload.

    Bag EntitiesReceived;
    std::optional<PurchasePayload> Payload;

    OperationType GetOperationType() const override { return OperationType::PurchaseProduct; }
    static JsonInfo GetJsonInfo();
};

/// Buys a product with random content.
class PurchaseProductWithRandomOperation final : public PurchaseProductOperation,
                                                 public IOperationWithServerInput<ServerRandom> {
public:
    /// Seconds of server time.
    int64_t PurchaseTime = 0;

    OperationType GetOperationType() const override { return OperationType::PurchaseProductWithRandom; }
    static JsonInfo GetJsonInfo();
};

/// Written for the server; no rule applies it.
class AddPendingPurchasePayloadOperation final : public Operation {
public:
    PurchasePayload Payload;

    OperationType GetOperationType() const override { return OperationType::AddPendingPurchasePayload; }
    static JsonInfo GetJsonInfo();
};

/// Written for the server; no rule applies it.
class ViewVideoAdOperation final : public Operation, public IOperationWithServerInput<ServerRandom> {
public:
    std::string Placement;
    std::string NetworkId;

    /// Not sent.
    Bag EntitiesReceived;

    OperationType GetOperationType() const override { return OperationType::ViewVideoAd; }
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
