/*
 * Describes the shop's operations for JSON and creates the payloads of store purchases. Derived
 * operations name their base in Describe and add only their own members. The three factories build
 * on each other, so that the shift of the selected index by one happens in a single place.
 */
#include "GameLogic/Shop/ShopOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo PurchasePayload::GetJsonInfo()
{
    // The JSON holds the shifted index: 0 for no selection, 1 for the first content. Whoever reads
    // it directly must subtract one.
    return Describe<PurchasePayload>("PurchasePayload")
        .Member("productId", &PurchasePayload::ProductId)
        .Member("userSelectedContentIndex", &PurchasePayload::_userSelectedContentIndex, Optional)
        .Member("contentId", &PurchasePayload::ContentId, Optional)
        .Member("timeStamp", &PurchasePayload::TimeStamp, Optional);
}

JsonInfo PurchaseProductOperation::GetJsonInfo()
{
    using Purchase = PurchaseProductOperation;
    // EntitiesReceived and Payload are left out on purpose; they exist only on the side that
    // applies the operation.
    return Describe<Purchase, Operation>("PurchaseProductOperation")
        .Member("productId", &Purchase::ProductId)
        .Member("currencyCode", &Purchase::CurrencyCode, Optional)
        .Member("localPrice", &Purchase::LocalPrice, Optional)
        .Member("entitiesSpent", &Purchase::EntitiesSpent, Optional);
}

JsonInfo PurchaseProductWithRandomOperation::GetJsonInfo()
{
    using Purchase = PurchaseProductWithRandomOperation;
    return Describe<Purchase, PurchaseProductOperation>("PurchaseProductWithRandomOperation")
        .Member("purchaseTime", &Purchase::PurchaseTime, Optional);
}

JsonInfo AddPendingPurchasePayloadOperation::GetJsonInfo()
{
    return Describe<AddPendingPurchasePayloadOperation, Operation>("AddPendingPurchasePayloadOperation")
        .Member("payload", &AddPendingPurchasePayloadOperation::Payload);
}

JsonInfo ViewVideoAdOperation::GetJsonInfo()
{
    return Describe<ViewVideoAdOperation, Operation>("ViewVideoAdOperation")
        .Member("placement", &ViewVideoAdOperation::Placement)
        .Member("networkId", &ViewVideoAdOperation::NetworkId);
}

PurchasePayload PurchasePayload::Default(ProductDefinitionId productId)
{
    // The index -1 is stored as 0, the same as in a payload that was never filled.
    return ForUserSelectableItemOffer(std::move(productId), -1);
}

PurchasePayload PurchasePayload::ForUserSelectableItemOffer(ProductDefinitionId productId, int index)
{
    PurchasePayload payload;
    payload.ProductId = std::move(productId);
    // Index 2 is stored as 3, and UserSelectedContentIndex gives 2 again.
    payload._userSelectedContentIndex = index + 1;
    return payload;
}

// Adds the content id to a payload with a selection. The other two factories leave ContentId
// unset, and none of them sets TimeStamp.
PurchasePayload PurchasePayload::ForPayloadErrorFallback(
    ProductDefinitionId productId, int index, std::string customContentId)
{
    PurchasePayload payload = ForUserSelectableItemOffer(std::move(productId), index);
    payload.ContentId = std::move(customContentId);
    return payload;
}

} // namespace GameLogic
