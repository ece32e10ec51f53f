#include "GameLogic/Shop/ShopOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& PurchasePayload::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<PurchasePayload>("PurchasePayload")
              .Member("productId", &PurchasePayload::ProductId)
              .Member("userSelectedContentIndex", &PurchasePayload::_userSelectedContentIndex, Optional)
              .Member("contentId", &PurchasePayload::ContentId, Optional)
              .Member("timeStamp", &PurchasePayload::TimeStamp, Optional);
    return info;
}

const JsonInfo& PurchaseProductOperation::GetJsonInfo()
{
    using Purchase = PurchaseProductOperation;
    static const JsonInfo info = Describe<Purchase, Operation>("PurchaseProductOperation")
                                     .Member("productId", &Purchase::ProductId)
                                     .Member("currencyCode", &Purchase::CurrencyCode, Optional)
                                     .Member("localPrice", &Purchase::LocalPrice, Optional)
                                     .Member("entitiesSpent", &Purchase::EntitiesSpent, Optional);
    return info;
}

const JsonInfo& PurchaseProductWithRandomOperation::GetJsonInfo()
{
    using Purchase = PurchaseProductWithRandomOperation;
    static const JsonInfo info = Describe<Purchase, PurchaseProductOperation>("PurchaseProductWithRandomOperation")
                                     .Member("purchaseTime", &Purchase::PurchaseTime, Optional);
    return info;
}

const JsonInfo& AddPendingPurchasePayloadOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<AddPendingPurchasePayloadOperation, Operation>("AddPendingPurchasePayloadOperation")
              .Member("payload", &AddPendingPurchasePayloadOperation::Payload);
    return info;
}

const JsonInfo& ViewVideoAdOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ViewVideoAdOperation, Operation>("ViewVideoAdOperation")
                                     .Member("placement", &ViewVideoAdOperation::Placement)
                                     .Member("networkId", &ViewVideoAdOperation::NetworkId);
    return info;
}

PurchasePayload PurchasePayload::Default(ProductDefinitionId productId)
{
    return ForUserSelectableItemOffer(std::move(productId), -1);
}

PurchasePayload PurchasePayload::ForUserSelectableItemOffer(ProductDefinitionId productId, int index)
{
    PurchasePayload payload;
    payload.ProductId = std::move(productId);
    payload._userSelectedContentIndex = index + 1;
    return payload;
}

PurchasePayload PurchasePayload::ForPayloadErrorFallback(
    ProductDefinitionId productId, int index, std::string customContentId)
{
    PurchasePayload payload = ForUserSelectableItemOffer(std::move(productId), index);
    payload.ContentId = std::move(customContentId);
    return payload;
}

} // namespace GameLogic
