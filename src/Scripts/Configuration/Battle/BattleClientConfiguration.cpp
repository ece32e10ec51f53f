#include "Configuration/Battle/BattleClientConfiguration.h"

#include "Engine/Data/Describe.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/QorLog.h"

namespace Client {

using namespace Support;

DESCRIBE_CLASS(BattleClientConfiguration)
{
    using T = BattleClientConfiguration;
    // The quoted names differ from the members' names: "monster" belongs to MonsterObject. The
    // record caches are not listed, as they have resource paths of their own.
    describe.Field("postReaperGameOverWait", &T::PostReaperGameOverWaitSeconds)
        .Field("postGameOverWait", &T::PostGameOverWaitSeconds)
        .Field("cardMaxDistanceToSlot", &T::CardMaxDistanceToSlot)
        .Field("monsterScaleVarianceMin", &T::MonsterScaleVarianceMin)
        .Field("monsterScaleVarianceMax", &T::MonsterScaleVarianceMax)
        .Field("monster", &T::MonsterObject)
        .Field("tower", &T::TowerObject)
        .Field("weapon", &T::WeaponObject)
        .Field("towerSlot", &T::TowerSlotObject)
        .Field("spell", &T::SpellObject)
        .Field("teleportEffect", &T::TeleportEffectTemplate)
        .Field("resurrectionEffect", &T::ResurrectionEffectTemplate)
        .Field("missingMonster", &T::MissingMonsterTemplate)
        .Field("missingTower", &T::MissingTowerTemplate)
        .Field("missingWeapon", &T::MissingWeaponTemplate)
        .Field("missingSpell", &T::MissingSpellTemplate)
        .Field("missingBattleEffect", &T::MissingBattleEffectTemplate)
        .Field("towerPlaceSound", &T::TowerPlaceSoundReference)
        .Field("discardSound", &T::DiscardSoundReference)
        .Field("towerMergeSound", &T::TowerMergeSoundReference)
        .Field("cardsRevealSound", &T::CardsRevealSoundReference)
        .Field("heartBreakSound", &T::HeartBreakSoundReference)
        .Field("newWaveSound", &T::NewWaveSoundReference)
        .Field("victorySound", &T::VictorySoundReference)
        .Field("defeatSound", &T::DefeatSoundReference);
}

// For the static functions below, which have no configuration object to work on.
const BattleClientConfiguration& BattleClientConfiguration::ConfigurationInstance()
{
    constexpr const char* ResourcePath = "Configuration/Battle/BattleConfig";
    return *Engine::Handle(Engine::World::Current().Resources().LoadForGood<BattleClientConfiguration>(ResourcePath));
}

WeaponClientData& BattleClientConfiguration::GetWeaponData(const GameLogic::WeaponConfiguration& weapon)
{
    // The class is found by its name: a kind written "ArrowLike" leads to
    // ArrowLikeWeaponClientData. Each weapon type therefore needs a class named in this way,
    // because the result is dereferenced next.
    const auto* const neededClass = Engine::ClassInfo::Find(ToText(weapon.GetWeaponType()) + "WeaponClientData");
    // Uses the same cache as the lookup by id alone, but passes the class found at run time
    // instead of leaving it to the template argument.
    return _weaponsData.Get<WeaponClientData>(weapon.Id, *this, *neededClass);
}

Engine::SceneObject& BattleClientConfiguration::GetMissingMonsterTemplate(const std::string& context)
{
    // Logged on every call, so the context should say which record lacks its template.
    QorLog::Warn(context);
    return *ConfigurationInstance().MissingMonsterTemplate;
}

Engine::SceneObject& BattleClientConfiguration::GetMissingBattleEffectTemplate(const std::string& context)
{
    QorLog::Warn(context);
    return *ConfigurationInstance().MissingBattleEffectTemplate;
}

} // namespace Client
