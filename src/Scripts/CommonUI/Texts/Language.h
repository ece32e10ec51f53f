#pragma once

#include "CommonUI/Texts/NamedStatClientConfiguration.h"
#include "CommonUI/Texts/TextSpriteTypes.h"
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
enum class AllianceRank;
enum class AllianceType;
enum class Direction;
enum class EntityType;
enum class MonsterCategory;
enum class MonsterPropertyType;
enum class TowerPropertyType;

} // namespace GameLogic

namespace Client {

using QorCore::TextKey;

/// The library's Language with the texts for the game's rules. Strings that it returns are ids of texts unless stated
/// otherwise.
class Language : public QorCore::Language {
public:
    // Pictures in texts.

    /// The markup.
    static std::string GetTextSprite(TextSpriteType type);
    static TextKey GetTextSpriteAndText(TextSpriteType type, TextKey text);
    /// With nothing in between.
    static TextKey GetUnspacedTextSpriteAndText(TextSpriteType type, TextKey text);
    /// One star for common things, five for legendary ones.
    static TextKey GetFriendlyRarity(GameLogic::RarityType rarity) { return GetFriendlyRarity(int(rarity)); }
    static TextKey GetFriendlyRarity(int rarity);

    // Prices and costs. Amounts that the player can't pay have another colour.

    static Engine::Color GetCostColor(bool hasEnough);
    static TextKey GetFriendlyCurrencyAmount(GameLogic::CurrencyType currency, int amount);
    /// The price must be an amount of one currency.
    static TextKey GetFriendlyPrice(const GameLogic::Bag& price);
    /// The store says what a product costs in real money.
    static TextKey GetFriendlyPrice(const GameLogic::ProductDefinition& product,
        const GameLogic::GameProgress& progress,
        const std::function<TextKey(const GameLogic::ProductDefinitionId&)>& getFormattedPrice);
    static TextKey GetFriendlyCost(GameLogic::EnergyType energy, int cost, int currentEnergy);
    /// Cards are no cost.
    static TextKey GetFriendlyCost(const GameLogic::Bag& cost, const GameLogic::GameProgress& progress);
    static TextKey WithFriendlyCost(TextKey key, const GameLogic::Bag& cost, const GameLogic::GameProgress& progress);

    // Names and descriptions of what players collect.

    static TextKey GetEntityName(const GameLogic::EntityConfigId& id);
    static TextKey GetEntityDescription(const GameLogic::EntityConfigId& id);
    static std::string GetCurrencyName(GameLogic::CurrencyType currency);
    static std::string GetCurrencyDescription(GameLogic::CurrencyType currency);
    static std::string GetItemNameKey(const GameLogic::ItemConfigId& id);
    static std::string GetItemDescriptionKey(const GameLogic::ItemConfigId& id);
    static std::string GetEnergyNameKey(GameLogic::EnergyType energy);
    static std::string GetEnergyDescriptionKey(GameLogic::EnergyType energy);
    static std::string GetCardNameKey(const GameLogic::CardConfigId& id);
    static std::string GetCardDescriptionKey(const GameLogic::CardConfigId& id);
    static std::string GetRarityNameKey(GameLogic::RarityType rarity, bool shorter);
    static std::string GetRarityWithEntityTypeNameKey(GameLogic::RarityType rarity, GameLogic::EntityType type);

    // Shop, quests, competition and alliances.

    static std::string GetShopProductNameKey(const GameLogic::ProductDefinitionId& id);
    static std::string GetShopProductDescriptionKey(const GameLogic::ProductDefinitionId& id);
    static std::string GetQuestNameKey(const GameLogic::QuestConfigId& id);
    static TextKey GetQuestDifficulty(int levelIndex);
    static TextKey GetPvpTierKey(const GameLogic::PvpTierConfigId& id);
    static std::string GetAllianceTypeKey(GameLogic::AllianceType type);
    static std::string GetAllianceRankKey(GameLogic::AllianceRank rank);
    /// The language's own name.
    static std::string GetAllianceLanguageName(QorCore::LanguageType language);
    static TextKey NameAndValue(TextKey name, std::string value);

    // Errors by the server's codes.

    static std::string GetErrorKey(const std::string& error);
    static TextKey GetAllianceErrorKey(const std::string& error);
    static TextKey GetInvalidNameMessage(const std::string& error, const GameLogic::ProfileConfiguration& profile);

    // Damage types.

    static TextKey GetDamageTypeTextKey(GameLogic::DamageType type, bool showIcon);
    static TextKey GetDamageTypeIconKey(GameLogic::DamageType type);
    static TextKey GetDamageTypeStrengthDescription(GameLogic::DamageType type);
    static TextKey GetDamageTypeWeaknessDescription(GameLogic::DamageType type);

    // The stats on a card. The modifier distinguishes equal stats of different weapons; it may be empty.

    static std::string GetCardStatTitleKey(GameLogic::StatType stat, const std::string& modifier);
    static std::string GetCardStatDescriptionKey(GameLogic::StatType stat, const std::string& modifier);
    static std::string GetCombinedCardStatNameKey(GameLogic::StatType stat);
    static std::string GetCombinedCardStatTitleKey(GameLogic::StatType stat);
    static std::string GetCombinedStatDescriptionKey(GameLogic::StatType stat, const std::string& modifier);
    /// A word for the value, or nothing for a stat that is shown as a number.
    static TextKey GetNamedStat(GameLogic::StatType stat, float value);
    static TextKey FormatStatLevelUpInfoWithCurrentAndDelta(TextKey current, TextKey levelUp, float delta);

    // Durations in ticks of a battle.

    static TextKey GetFriendlyTickTime(float ticks, bool showFraction);
    static TextKey FormatSpeedStat(float ticks);

    // What other stats measure.

    static TextKey FormatRangeStat(float range);
    static TextKey FormatMovementSpeedStat(float speed);
    static TextKey FormatPushForceStat(float pushSpeed);
    static TextKey FormatDamagePerSecondStat(float damage);
    static TextKey FormatDirectionStat(GameLogic::Direction direction);
    static TextKey FormatBeamTypeStat(bool followTarget);

    // What monsters, towers and status effects are like.

    static std::string GetMonsterPropertySubtitle(
        const GameLogic::MonsterPropertyConfigId& id, const GameLogic::LogicConfiguration& configuration);
    static std::string GetMonsterPropertyName(
        const GameLogic::MonsterPropertyConfigId& id, const GameLogic::LogicConfiguration& configuration);
    static std::string GetMonsterPropertyDescription(GameLogic::MonsterPropertyType type, const std::string& modifier);
    static std::string GetMonsterCategoryName(GameLogic::MonsterCategory category);
    static std::string GetMonsterCategoryTitle();
    static std::string GetMonsterCategoryDescription(GameLogic::MonsterCategory category);
    static std::string GetMonsterGroupFormationTextKey(const GameLogic::MonsterGroupFormation& formation);
    static std::string GetTowerPropertyTitleKey(GameLogic::TowerPropertyType type);
    static std::string GetTowerPropertyNameKey(
        const GameLogic::TowerPropertyConfigId& id, GameLogic::StatType stat, float value);
    static std::string GetTowerPropertyDescriptionKey(GameLogic::TowerPropertyType type, const std::string& modifier);
    static std::string GetStatusEffectNameKey(
        const GameLogic::StatusEffectConfiguration& statusEffect, const GameLogic::WeaponDefinition& weapon);
    static std::string GetStatusEffectDescriptionKey(const std::string& modifier);
};

} // namespace Client
