#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/OperationResult.h"

namespace GameLogic {

class CardPackRollConfiguration;
class GameProgress;

DEFINE_ENUM(ProductType, EnergyRefill, Resources, CardPack, Bag);

/// A product, wherever it is sold.
class ProductDefinition {
public:
    virtual ~ProductDefinition() = default;
    virtual ProductType GetProductType() const = 0;

    ProductDefinitionId Id;
    int GemPrice = 0;
    /// Above 0 when it is paid with real money.
    int DollarValue = 0;
    /// Not sold at the moment.
    bool Disabled = false;

    bool IsRealMoneyProduct() const { return DollarValue > 0; }
    /// Whether the player could use it now, whatever it costs.
    virtual OperationResult IsPurchasable(const GameProgress& progress) const;
    virtual Bag GetPrice(const GameProgress& progress) const;

    static JsonInfo GetJsonInfo();
};

/// Refills an energy.
class EnergyRefillProductDefinition final : public ProductDefinition {
public:
    GameLogic::EnergyType EnergyType {};

    ProductType GetProductType() const override { return ProductType::EnergyRefill; }
    OperationResult IsPurchasable(const GameProgress& progress) const override;

    static JsonInfo GetJsonInfo();
};

class ResourcesProductDefinition final : public ProductDefinition {
public:
    Bag Resources;

    ProductType GetProductType() const override { return ProductType::Resources; }

    static JsonInfo GetJsonInfo();
};

/// Random cards, paid with one token as long as the player has any.
class CardPackProductDefinition final : public ProductDefinition {
public:
    CurrencyType Token {};
    /// Drawn in this order.
    List<Ref<CardPackRollConfiguration>> Rolls;

    ProductType GetProductType() const override { return ProductType::CardPack; }
    OperationResult IsPurchasable(const GameProgress& progress) const override;
    Bag GetPrice(const GameProgress& progress) const override;

    int TotalNumberOfCards() const;
    bool ConsumesToken(const GameProgress& progress) const;

    static JsonInfo GetJsonInfo();
};

class BagProductDefinition final : public ProductDefinition {
public:
    ProductType GetProductType() const override { return ProductType::Bag; }
    Bag Contents() const;

    static JsonInfo GetJsonInfo();

private:
    List<BagEntry> _contents;
};

} // namespace GameLogic
