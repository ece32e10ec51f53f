#pragma once

#include "Configuration/Battle/MonsterClientData.h"
#include "Configuration/Battle/SpellClientData.h"
#include "Configuration/Battle/StatusEffectClientData.h"
#include "Configuration/Battle/TowerClientData.h"
#include "Configuration/Battle/WeaponClientData.h"
#include "Configuration/QuestClientData.h"
#include "GameLogic/Ids.h"

namespace GameLogic {

class WeaponConfiguration;

} // namespace GameLogic

namespace Client {

using QorCore::RequiredUiSfxVariantReference;

/// The presentation of battles, from "Configuration/Battle/BattleConfig", and the records of their entities.
class BattleClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(BattleClientConfiguration, Engine::DataAsset);

public:
    static constexpr float TowerRotationDegreesPerSecond = 360;
    /// For weapons whose tower has no shooting time.
    static constexpr int WeaponSpawningDefaultAnimationDurationTicks = 5;

    using Template = Engine::Handle<Engine::SceneObject>;

    // Records by id. They are never missing: what a newer server added gets a stand-in. A subclass is asked for by its
    // name: GetWeaponData<ArrowLikeWeaponClientData>(id).

    template <std::derived_from<MonsterClientData> T = PathingMonsterClientData>
    T& GetMonsterData(const GameLogic::MonsterConfigId& id)
    {
        return _monstersData.Get<T>(id, *this);
    }
    template <std::derived_from<TowerClientData> T = WeaponSpawningTowerClientData>
    T& GetTowerData(const GameLogic::TowerConfigId& id)
    {
        return _towersData.Get<T>(id, *this);
    }
    template <std::derived_from<WeaponClientData> T = WeaponClientData>
    T& GetWeaponData(const GameLogic::WeaponConfigId& id)
    {
        return _weaponsData.Get<T>(id, *this);
    }
    /// For battles: of the class that the weapon's kind needs, also when an update has changed that kind.
    WeaponClientData& GetWeaponData(const GameLogic::WeaponConfiguration& weapon);
    SpellClientData& GetSpellData(const GameLogic::SpellConfigId& id)
    {
        return _spellsData.Get<SpellClientData>(id, *this);
    }
    StatusEffectClientData& GetStatusEffectData(const GameLogic::StatusEffectConfigId& id)
    {
        return _statusEffects.Get<StatusEffectClientData>(id, *this);
    }
    QuestClientData& GetQuestClientData(const GameLogic::QuestConfigId& id)
    {
        return _questsClientData.Get<QuestClientData>(id, *this);
    }

    // For records without a template. The context is logged.

    static Engine::SceneObject& GetMissingMonsterTemplate(const std::string& context);
    static Engine::SceneObject& GetMissingBattleEffectTemplate(const std::string& context);

    // Seconds from the end of a battle to its result. The first applies when the reaper attacks.
    float PostReaperGameOverWaitSeconds = 2.5f;
    float PostGameOverWaitSeconds = 1;
    /// How far from a slot a tower card may be dropped.
    float CardMaxDistanceToSlot = 0;
    // The random size factor of regular and minor monsters.
    float MonsterScaleVarianceMin = 0.9f;
    float MonsterScaleVarianceMax = 1.05f;

    // The view objects.
    Template MonsterObject;
    Template TowerObject;
    Template WeaponObject;
    Template TowerSlotObject;
    Template SpellObject;

    Template TeleportEffectTemplate;
    Template ResurrectionEffectTemplate;

    // Stand-ins for missing templates.
    Template MissingMonsterTemplate;
    Template MissingTowerTemplate;
    Template MissingWeaponTemplate;
    Template MissingSpellTemplate;
    Template MissingBattleEffectTemplate;

    RequiredUiSfxVariantReference TowerPlaceSoundReference;
    RequiredUiSfxVariantReference DiscardSoundReference;
    RequiredUiSfxVariantReference TowerMergeSoundReference;
    RequiredUiSfxVariantReference CardsRevealSoundReference;
    RequiredUiSfxVariantReference HeartBreakSoundReference;
    RequiredUiSfxVariantReference NewWaveSoundReference;
    RequiredUiSfxVariantReference VictorySoundReference;
    RequiredUiSfxVariantReference DefeatSoundReference;

private:
    static const BattleClientConfiguration& ConfigurationInstance();

    TypedResourceCache<GameLogic::MonsterConfigId, MonsterClientData> _monstersData {
        "Configuration/Battle/Monsters/", 15};
    TypedResourceCache<GameLogic::TowerConfigId, TowerClientData> _towersData {"Configuration/Battle/Towers/", 15};
    TypedResourceCache<GameLogic::WeaponConfigId, WeaponClientData> _weaponsData {"Configuration/Battle/Weapons/", 15};
    TypedResourceCache<GameLogic::SpellConfigId, SpellClientData> _spellsData {"Configuration/Battle/Spells/", 15};
    TypedResourceCache<GameLogic::StatusEffectConfigId, StatusEffectClientData> _statusEffects {
        "Configuration/Battle/StatusEffects/", 5};
    TypedResourceCache<GameLogic::QuestConfigId, QuestClientData> _questsClientData {"Configuration/Quests/", 4};
};

} // namespace Client
