/*
 * Describes the products for JSON and answers, for a player's progress, whether a product can be
 * used now and what it costs. The base class gives the defaults: usable, for its gem price. An
 * energy refill and a card pack add their own conditions, and a card pack can also replace the
 * price by a token. ShopState asks IsPurchasable first and takes GetPrice after the delivery, so
 * both must read the progress without changing it.
 */
#include "GameLogic/Shop/ProductDefinition.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo ProductDefinition::GetJsonInfo()
{
    using Product = ProductDefinition;
    // The value of "productType" selects the derived class, so a new kind of product must be
    // listed here as well as in ProductType.
    return Describe<Product>("ProductDefinition")
        .TypeTag<&Product::GetProductType, EnergyRefillProductDefinition, ResourcesProductDefinition,
            CardPackProductDefinition, BagProductDefinition>("productType")
        .Member("id", &Product::Id)
        .Member("gemPrice", &Product::GemPrice, Optional)
        .Member("dollarValue", &Product::DollarValue, Optional)
        .Member("disabled", &Product::Disabled, Optional);
}

JsonInfo EnergyRefillProductDefinition::GetJsonInfo()
{
    return Describe<EnergyRefillProductDefinition, ProductDefinition>("EnergyRefillProductDefinition")
        .Member("energyType", &EnergyRefillProductDefinition::EnergyType);
}

JsonInfo ResourcesProductDefinition::GetJsonInfo()
{
    return Describe<ResourcesProductDefinition, ProductDefinition>("ResourcesProductDefinition")
        .Member("resources", &ResourcesProductDefinition::Resources);
}

JsonInfo CardPackProductDefinition::GetJsonInfo()
{
    return Describe<CardPackProductDefinition, ProductDefinition>("CardPackProductDefinition")
        .Member("token", &CardPackProductDefinition::Token, Optional)
        .Member("rolls", &CardPackProductDefinition::Rolls);
}

JsonInfo BagProductDefinition::GetJsonInfo()
{
    return Describe<BagProductDefinition, ProductDefinition>("BagProductDefinition")
        .Member("contents", &BagProductDefinition::_contents);
}

OperationResult ProductDefinition::IsPurchasable(const GameProgress&) const
{
    return OperationResult::Ok;
}

Bag ProductDefinition::GetPrice(const GameProgress&) const
{
    return {CurrencyType::Gems, GemPrice};
}

OperationResult EnergyRefillProductDefinition::IsPurchasable(const GameProgress& progress) const
{
    const TimedResourceState* const energy = progress.GetEnergy(EnergyType);
    GLH::AssertNotNull(energy);
    return energy->IsFull() ? OperationResult::EnergyFull : OperationResult::Ok;
}

/// A roll without cards would take the price and give nothing.
OperationResult CardPackProductDefinition::IsPurchasable(const GameProgress& progress) const
{
    // One empty roll is enough to refuse the whole pack. A roll of 0 cards may have no buckets,
    // since nothing is drawn from it.
    const bool isAnyRollEmpty = GLH::Any(Rolls, [&](const Ref<CardPackRollConfiguration>& roll) {
        return roll->NumberOfCards > 0 && CardPackBuckets(*roll, *progress.GetConfig(), progress).TotalWeights <= 0;
    });
    return isAnyRollEmpty ? OperationResult::ItemUnavailable : OperationResult::Ok;
}

// The token goes before the gems: with 3 tokens the price is 1 token, with none it is GemPrice.
// The answer can change as soon as a token is removed.
Bag CardPackProductDefinition::GetPrice(const GameProgress& progress) const
{
    return ConsumesToken(progress) ? Bag(Token, 1) : ProductDefinition::GetPrice(progress);
}

// Counts the drawn cards only; forced cards come on top.
int CardPackProductDefinition::TotalNumberOfCards() const
{
    int total = 0;
    for (const Ref<CardPackRollConfiguration>& roll : Rolls)
        total += roll->NumberOfCards;
    return total;
}

bool CardPackProductDefinition::ConsumesToken(const GameProgress& progress) const
{
    return progress.GetBalance(Token) > 0;
}

Bag BagProductDefinition::Contents() const
{
    Bag bag;
    bag.Contents = _contents;
    return bag;
}

} // namespace GameLogic
