#pragma once

#include "CommonUI/Texts/TextSpriteTypes.h"
#include "Configuration/NamedStatClientConfiguration.h"
#include "GameLogic/Bag.h"
#include "QorCore/Language/Language.h"

namespace GameLogic {

class GameProgress;
class LogicConfiguration;
class MonsterGroupFormation;
class ProductDefinition;
class ProfileConfiguration;
class StatusEffectConfiguration;
class WeaponDefinition;
enum class AllianceType;
enum class Direction;
enum class EntityType;
enum class MonsterCategory;
enum class MonsterPropertyType;
enum class TowerPropertyType;

} // namespace GameLogic

namespace Client {

using QorCore::TextKey;

/// The library's Language, which also speaks of the things of the rules. What it gives as plain text is the id of a
/// text unless it says otherwise.
class Language : public QorCore::Language {
public:
    // Pictures in texts.

    /// The markup.
    static std::string GetTextSprite(TextSpriteType type);
    static TextKey GetTextSpriteAndText(TextSpriteType type, TextKey text);
    /// With nothing in between.
    static TextKey GetUnspacedTextSpriteAndText(TextSpriteType type, TextKey text);
    /// One star for common things, five for legendary ones.
    static TextKey GetFriendlyRarity(RarityType rarity) { return GetFriendlyRarity(int(rarity)); }
    static TextKey GetFriendlyRarity(int rarity);

    // Prices and costs. What the player can't pay stands in another colour.

    static Engine::Color GetCostColor(bool hasEnough);
    static TextKey GetFriendlyCurrencyAmount(CurrencyType currency, int amount);
    /// The price must be an amount of one currency.
    static TextKey GetFriendlyPrice(const Bag& price);
    /// The store says what a product costs in real money.
    static TextKey GetFriendlyPrice(const ProductDefinition& product, const GameProgress& progress,
        const std::function<TextKey(const ProductDefinitionId&)>& getFormattedPrice);
    static TextKey GetFriendlyCost(EnergyType energy, int cost, int currentEnergy);
    /// Cards are no cost.
    static TextKey GetFriendlyCost(const Bag& cost, const GameProgress& progress);
    static TextKey WithFriendlyCost(TextKey key, const Bag& cost, const GameProgress& progress);

    // What the player has.

    static TextKey GetEntityName(const EntityConfigId& id);
    static TextKey GetEntityDescription(const EntityConfigId& id);
    static std::string GetCurrencyName(CurrencyType currency);
    static std::string GetCurrencyDescription(CurrencyType currency);
    static std::string GetItemNameKey(const ItemConfigId& id);
    static std::string GetItemDescriptionKey(const ItemConfigId& id);
    static std::string GetEnergyNameKey(EnergyType energy);
    static std::string GetEnergyDescriptionKey(EnergyType energy);
    static std::string GetCardNameKey(const CardConfigId& id);
    static std::string GetCardDescriptionKey(const CardConfigId& id);
    static std::string GetRarityNameKey(RarityType rarity, bool shorter);
    static std::string GetRarityWithEntityTypeNameKey(RarityType rarity, EntityType type);

    // Shop, quests, competition and alliances.

    static std::string GetShopProductNameKey(const ProductDefinitionId& id);
    static std::string GetShopProductDescriptionKey(const ProductDefinitionId& id);
    static std::string GetQuestNameKey(const QuestConfigId& id);
    static TextKey GetQuestDifficulty(int levelIndex);
    static TextKey GetPvpTierKey(const PvpTierConfigId& id);
    static std::string GetAllianceTypeKey(AllianceType type);
    static TextKey NameAndValue(TextKey name, std::string value);

    // Errors by the server's codes.

    static std::string GetErrorKey(const std::string& error);
    static TextKey GetAllianceErrorKey(const std::string& error);
    static TextKey GetInvalidNameMessage(const std::string& error, const ProfileConfiguration& profile);

    // Damage types.

    static TextKey GetDamageTypeTextKey(DamageType type, bool showIcon);
    static TextKey GetDamageTypeIconKey(DamageType type);
    static TextKey GetDamageTypeStrengthDescription(DamageType type);
    static TextKey GetDamageTypeWeaknessDescription(DamageType type);

    // The stats on a card. The modifier tells apart what different weapons call by the same name; it may be empty.

    static std::string GetCardStatTitleKey(StatType stat, const std::string& modifier);
    static std::string GetCardStatDescriptionKey(StatType stat, const std::string& modifier);
    static std::string GetCombinedCardStatNameKey(StatType stat);
    static std::string GetCombinedCardStatTitleKey(StatType stat);
    static std::string GetCombinedStatDescriptionKey(StatType stat, const std::string& modifier);
    /// A word for the value, or nothing for a stat that is shown as a number.
    static TextKey GetNamedStat(StatType stat, float value);
    static TextKey FormatStatLevelUpInfoWithCurrentAndDelta(TextKey current, TextKey levelUp, float delta);
    /// From ticks.
    static TextKey FormatSpeedStat(float speed);
    static TextKey FormatRangeStat(float range);
    static TextKey FormatMovementSpeedStat(float speed);
    static TextKey FormatPushForceStat(float pushSpeed);
    static TextKey FormatDamagePerSecondStat(float damage);
    static TextKey FormatDirectionStat(Direction direction);
    static TextKey FormatBeamTypeStat(bool followTarget);

    // What monsters, towers and status effects are like.

    static std::string GetMonsterPropertySubtitle(
        const MonsterPropertyConfigId& id, const LogicConfiguration& configuration);
    static std::string GetMonsterPropertyName(
        const MonsterPropertyConfigId& id, const LogicConfiguration& configuration);
    static std::string GetMonsterPropertyDescription(MonsterPropertyType type, const std::string& modifier);
    static std::string GetMonsterCategoryName(MonsterCategory category);
    static std::string GetMonsterCategoryTitle();
    static std::string GetMonsterCategoryDescription(MonsterCategory category);
    static std::string GetMonsterGroupFormationTextKey(const MonsterGroupFormation& formation);
    static std::string GetTowerPropertyTitleKey(TowerPropertyType type);
    static std::string GetTowerPropertyNameKey(const TowerPropertyConfigId& id, StatType stat, float value);
    static std::string GetTowerPropertyDescriptionKey(TowerPropertyType type, const std::string& modifier);
    static std::string GetStatusEffectNameKey(
        const StatusEffectConfiguration& statusEffect, const WeaponDefinition& weapon);
    static std::string GetStatusEffectDescriptionKey(const std::string& modifier);
};

} // namespace Client
