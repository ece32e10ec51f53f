#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/Profile/PersonalData.h"

namespace Client {

/// A product as the store offers it.
struct InAppPurchase {
    GameLogic::ProductDefinitionId ConfigId;
    std::string ProductName;
    std::string Description;
    /// Formatted by the store, with the currency's sign.
    std::string FormattedPrice;
    double Price = 0;
    /// ISO 4217, such as "EUR".
    std::string CurrencyCode;

    /// The price in plain digits, for reports.
    std::string PriceText() const;
};

/// A paid purchase.
struct InAppPurchaseData {
    GameLogic::ProductDefinitionId ConfigId;
    GameLogic::TransactionId TransactionId;

    std::string ToString() const
    {
        return "ConfigId: " + ConfigId.ToString() + " TransactionId: " + TransactionId.ToString();
    }
};

} // namespace Client
