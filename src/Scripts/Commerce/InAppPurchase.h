#pragma once

#include "GameLogic/Ids.h"

namespace Client {

/// What the store says about a product.
struct InAppPurchase {
    GameLogic::ProductDefinitionId ConfigId;
    std::string ProductName;
    std::string Description;
    /// As the store writes it, with the currency's sign.
    std::string FormattedPrice;
    double Price = 0;
    /// Three letters, as "EUR".
    std::string CurrencyCode;
};

} // namespace Client
