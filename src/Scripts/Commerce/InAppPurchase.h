#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/Profile/PersonalData.h"

namespace Client {

/// What the store says about a product.
struct InAppPurchase {
    GameLogic::ProductDefinitionId ConfigId;
    std::string ProductName;
    std::string Description;
    /// As the store writes it, with the currency's sign. LocalPlatform.cpp does so on this machine.
    std::string FormattedPrice;
    double Price = 0;
    /// Three letters, as "EUR".
    std::string CurrencyCode;

    /// The price for reports: all digits, and as few decimals as it has.
    std::string PriceText() const;
};

/// A payment that came through.
struct InAppPurchaseData {
    GameLogic::ProductDefinitionId ConfigId;
    GameLogic::TransactionId TransactionId;

    std::string ToString() const
    {
        return "ConfigId: " + ConfigId.ToString() + " TransactionId: " + TransactionId.ToString();
    }
};

} // namespace Client
