#include "InAppPurchasesManager.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Language/Language.h"
#include "Support/QorLog.h"

namespace Client {

using GameLogic::ProductDefinitionId;

DESCRIBE_CLASS(InAppPurchasesManager) { }

const InAppPurchase* InAppPurchasesManager::GetInAppPurchase(const ProductDefinitionId&) const
{
    return nullptr;
}

QorCore::TextKey InAppPurchasesManager::GetFormattedPrice(const ProductDefinitionId& product) const
{
    const InAppPurchase* const offer = GetInAppPurchase(product);
    return QorCore::Language::Literal(offer ? offer->FormattedPrice : "");
}

void InAppPurchasesManager::Purchase(const ProductDefinitionId& product, const GameLogic::PurchasePayload*)
{
    Support::QorLog::Warn("IAPM: There is no store to buy " + product.ToString() + " from");
}

std::string InAppPurchasesManager::GetStoreProductId(const ProductDefinitionId& product)
{
    return "lark_" + product.ToString();
}

} // namespace Client
