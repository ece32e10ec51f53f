/*
 * Turns prices, costs and rarities into texts with pictures. A cost in a bag is split into its
 * entries; one CostKey finds the player's balance for each, and the other joins the picture with
 * the amount in the colour for enough or too little. Prices take a shorter way that compares no
 * balance and sets no cost colour. The cost colours come from UiStyles, so that asset must be
 * loadable when a cost is built.
 */
#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "Support/StringSharedUtils.h"

namespace Client {

using namespace GameLogic;

namespace {

TextKey CostKey(TextSpriteType sprite, int amount, int balance)
{
    // Having exactly the amount is enough: a cost of 10 is available with a balance of 10 and
    // unavailable with 9.
    const Engine::Color color = Language::GetCostColor(balance >= amount);
    return Language::GetTextSpriteAndText(
        sprite, Language::Literal(Language::ColoredText(std::to_string(amount), color)));
}

TextKey CostKey(const EntityConfigId& id, int amount, const GameProgress& progress)
{
    return id.Match(
        [&](CurrencyType currency) {
            return CostKey(TextSpriteTypes::FromCurrencyType(currency), amount, progress.GetBalance(currency));
        },
        [&](const ItemConfigId& item) {
            // Items are treated as emblems here: the configuration supplies the element that
            // decides the picture, while the balance is counted by the item's id.
            const auto& emblem = progress.GetConfig()->Inventory->GetEmblemConfiguration(item.AsEmblemConfigId());
            return CostKey(TextSpriteTypes::EmblemFromDamageType(emblem->Element), amount,
                progress.InventoryState->GetItemAmount(item));
        },
        [](const CardConfigId&) -> TextKey {
            throw NotImplementedException("Friendly cost display logic is not implemented for card ids");
        },
        [&](EnergyType energy) {
            // A null result means that the player's progress has no such energy, which is an error
            // and not a balance of 0.
            const TimedResourceState* const resource = progress.GetEnergy(energy);
            if (!resource)
                throw ArgumentOutOfRangeException("There is no energy " + ToText(energy));
            return Language::GetFriendlyCost(energy, amount, resource->GetCurrentAmount());
        });
}

} // namespace

std::string Language::GetTextSprite(TextSpriteType type)
{
    // The sprite names are the enum's names in snake case, so RarityStar asks for "rarity_star".
    return "<sprite name=\"" + StringSharedUtils::ToSnakeCase(ToText(type)) + "\">";
}

TextKey Language::GetTextSpriteAndText(TextSpriteType type, TextKey text)
{
    return TextKey::Format(CombinedUnbreakableTexts, {GetTextSprite(type), std::move(text)});
}

TextKey Language::GetUnspacedTextSpriteAndText(TextSpriteType type, TextKey text)
{
    return TextKey::Format(CombinedUnspacedTexts, {GetTextSprite(type), std::move(text)});
}

TextKey Language::GetFriendlyRarity(int rarity)
{
    // Rarities count from 0, so the value 2 gives three stars.
    return Literal(Repeat(GetTextSprite(TextSpriteType::RarityStar), rarity + 1));
}

Engine::Color Language::GetCostColor(bool hasEnough)
{
    return UiStyles::Instance().GetCommonColor(
        hasEnough ? CommonColor::ResourceAvailable : CommonColor::ResourceUnavailable);
}

TextKey Language::GetFriendlyCurrencyAmount(CurrencyType currency, int amount)
{
    return GetTextSpriteAndText(TextSpriteTypes::FromCurrencyType(currency), TextKey::Number(amount));
}

TextKey Language::GetFriendlyPrice(const Bag& price)
{
    const auto [currency, amount] = price.AsAnyCurrency();
    return GetFriendlyCurrencyAmount(currency, amount);
}

TextKey Language::GetFriendlyPrice(const ProductDefinition& product, const GameProgress& progress,
    const std::function<TextKey(const ProductDefinitionId&)>& getFormattedPrice)
{
    // The price in the game's currency is worked out only for products that aren't sold for real
    // money.
    return product.IsRealMoneyProduct() ? getFormattedPrice(product.Id) : GetFriendlyPrice(product.GetPrice(progress));
}

TextKey Language::GetFriendlyCost(EnergyType energy, int cost, int currentEnergy)
{
    return CostKey(TextSpriteTypes::FromEnergyType(energy), cost, currentEnergy);
}

TextKey Language::GetFriendlyCost(const Bag& cost, const GameProgress& progress)
{
    std::vector<TextKey> keys;
    for (const auto& [id, amount] : cost.GetUniqueContents()) {
        // Items with an amount of 0 are left out, while currencies and energies show their 0. A
        // card passes this test even with 0 and makes CostKey throw.
        if (amount != 0 || !id.Holds<ItemConfigId>())
            keys.push_back(CostKey(id, amount, progress));
    }
    return TextKey::Intersperse(CombinedTexts, keys);
}

TextKey Language::WithFriendlyCost(TextKey key, const Bag& cost, const GameProgress& progress)
{
    return TextKey::Combine(std::move(key), GetFriendlyCost(cost, progress));
}

} // namespace Client
