#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Enums.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/Monsters/MonsterCategory.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The pictures that code asks for by name. Those of the damage types have the damage types' numbers.
DEFINE_ENUM(IconType, Metal = 1, Nature = 2, Fire = 3, Earth = 4, Electric = 5, Poison = 6, Cold = 7, Wind = 8,
    Water = 9, MonsterNormal = 15, MonsterElite = 16, MonsterBoss = 17, Monster = 21, MissingGraphics = 22,
    MissingPortrait = 23, ResourceBarCoins = 24, LevelPreviewBaseRegular = 25, LevelPreviewBasePvp = 26,
    LevelPreviewPortalRegular = 27, LevelPreviewPortalPvp = 28, TextBulletPoint = 30, RewardCardBack = 40,
    MailText = 57, MailDonation = 58, MailTextUnopened = 98, MailDonationOpened = 167, ResourceBarPvE = 230,
    ResourceBarPvP = 231, Clock = 240, Close = 400, Pause = 401, Gear = 402, Search = 403, Hamburger = 404,
    Envelope = 405, MonsterRush = 500);

/// The icons of everything, from "Configuration/IconsConfiguration". What has none gets the one for missing graphics,
/// and a warning.
class IconsConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(IconsConfiguration, Engine::DataAsset);

public:
    using Sprite = Engine::Sprite;

    /// Loads the icons in the background. Otherwise their first use blocks the frame.
    static Engine::Routine Load();

    static Sprite* GetIcon(IconType type);

    // Replacements for missing pictures and objects. The context is logged.

    static Sprite* GetMissingGraphicsIcon(const std::string& context);
    static Engine::SceneObject& GetMissingGraphicsObject(const std::string& context);
    /// Without a warning, for callers that have logged one.
    static Engine::SceneObject& GetMissingGraphicsObject();

    // What the player has.

    static Sprite* GetEntityIcon(const GameLogic::EntityConfigId& id);
    static Sprite* GetCurrencyTypeIcon(GameLogic::CurrencyType currency);
    static Sprite* GetEnergyTypeIcon(GameLogic::EnergyType energy);
    static Sprite* GetItemIcon(const GameLogic::ItemConfigId& id);
    static Sprite* GetEmblemIcon(const GameLogic::EmblemConfigId& id);
    /// For the energies that have a bar.
    static Sprite* GetBarSprite(const GameLogic::EntityConfigId& id);
    static Sprite* GetMailIcon(GameLogic::MailType type, bool isOpened);
    static Sprite* GetPvpTierIcon(const GameLogic::PvpTierConfigId& id);

    // Properties of cards.

    static Sprite* GetElementTypeIcon(GameLogic::DamageType type);
    static Sprite* GetStatSprite(GameLogic::StatType stat);
    static Sprite* GetStatusEffectIcon(const GameLogic::StatusEffectConfigId& id);
    static Sprite* GetTowerPropertyIcon(GameLogic::TowerPropertyType type);
    static Sprite* GetMonsterPropertyIcon(const GameLogic::MonsterPropertyConfigId& id);
    static Sprite* GetMonsterCategoryIcon(GameLogic::MonsterCategory category);
    /// The rank of a monster that comes in a level.
    static Sprite* GetMonsterIcon(GameLogic::MonsterCategory category);

private:
    template <typename TKey> using Icons = Support::IndexedDictionary<TKey, Engine::Handle<Sprite>>;

    static const IconsConfiguration& ConfigurationInstance();

    Icons<IconType> _commonIcons;
    Icons<GameLogic::CurrencyType> _currencyIcons;
    Icons<GameLogic::EnergyType> _energyIcons;
    Icons<GameLogic::StatType> _statIcons;
    Icons<GameLogic::TowerPropertyType> _towerPropertyIcons;
    Icons<GameLogic::MonsterCategory> _monsterCategoryIcons;
    // By the texts of their ids.
    Icons<std::string> _monsterPropertyIcons;
    Icons<std::string> _statusEffectIcons;
    Icons<std::string> _emblemIcons;
    Icons<std::string> _pvpTierIcons;
    Engine::Handle<Engine::SceneObject> _missingGraphicsTemplate;
};

} // namespace Client
