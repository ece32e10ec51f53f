/*
 * Turns the stored start of a battle into what the simulation needs, a battlefield and a list of
 * waves, and describes the stored fields for JSON. Level battles find both through GetLevelConfig,
 * so a kind that looks up its level in another way, as the horde does, overrides that one method
 * and inherits the rest. Pvp battles have no level: the battlefield comes from the pvp
 * configuration and the waves are dealt from the opponent's deck.
 */
#include "GameLogic/Battle/BattleData.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const Ref<LevelConfiguration>& LevelBattleData::GetLevelConfig(const LogicConfiguration& config) const
{
    return config.GetLevelConfiguration(LevelId);
}

const Ref<BattlefieldConfiguration>& LevelBattleData::GetBattlefieldConfig(const LogicConfiguration& config) const
{
    return GLH::Resolve(GetLevelConfig(config)->BattlefieldId, config.Battle->Battlefields);
}

List<Ref<MonsterWaveConfiguration>> LevelBattleData::GetWaves(const LogicConfiguration& config) const
{
    return GetLevelConfig(config)->Waves;
}

// Goes by HordeConfigId and not by LevelId, so it works before LevelId is set.
// BattlingState::StartHordeBattle relies on this when it fills LevelId from the level returned
// here.
const Ref<LevelConfiguration>& HordeBattleData::GetLevelConfig(const LogicConfiguration& config) const
{
    return GLH::Resolve(HordeConfigId, config.Alliances->Hordes)->LevelConfig;
}

const Ref<BattlefieldConfiguration>& PvpBattleData::GetBattlefieldConfig(const LogicConfiguration& config) const
{
    return GLH::Resolve(config.Pvp->BattlefieldId, config.Battle->Battlefields);
}

// The card has to be a monster card. The health factor of the wave is put on each group, while the
// amount stays at one, so a card's strength varies by its level and its wave.
static MonsterGroupConfiguration MakeMonsterGroup(const CardDefinition& card, Fix healthMultiplier)
{
    GLH::AssertNotNull(card.ConfigId.AsMonsterConfigId());
    MonsterGroupConfiguration group;
    group.MonsterId = card.ConfigId.AsMonsterConfigId();
    group.Level = card.Level;
    group.MonsterAmountMultiplier = Fix::One;
    group.MonsterHealthMultiplier = healthMultiplier;
    return group;
}

// Deals the deck out in order; nextCard runs on from wave to wave, so no position of the deck is
// used twice. With wave sizes 2 and 3 and a deck of six, the first wave gets cards 0 and 1, the
// second cards 2 to 4, and card 5 stays out.
List<Ref<MonsterWaveConfiguration>> PvpBattleData::GetWaves(const LogicConfiguration& config) const
{
    const PvpConfiguration& pvp = *config.Pvp;
    const List<CardDefinition>& deck = OpponentData->MonsterDeck;
    // The factors are looked up by the number of the wave, so there must be one for each wave
    // size. Surplus factors are ignored.
    GLH::Assert(pvp.WaveMonsterHealthMultiplier.Count() >= pvp.WaveSizes.Count());

    List<Ref<MonsterWaveConfiguration>> waves;
    int nextCard = 0;
    for (const int waveSize : pvp.WaveSizes) {
        // Compares with the cards that are left, not with the whole deck: after four of five cards
        // are dealt, a wave of two fails here.
        GLH::Assert(waveSize <= deck.Count() - nextCard);
        // The wave is added at the end of the loop body, so until then the count is the index of
        // the wave being built: 0 for the first.
        const Fix healthMultiplier = pvp.WaveMonsterHealthMultiplier[waves.Count()];
        List<MonsterGroupConfiguration> groups;
        for (int i = 0; i < waveSize; ++i)
            groups.Add(MakeMonsterGroup(deck[nextCard++], healthMultiplier));

        const auto wave = New<MonsterWaveConfiguration>();
        // All groups of the wave go into a single entry, whatever the number of paths on the
        // battlefield.
        wave->GroupsByPath.Add(std::move(groups));
        // The groups already carry the health factor, so the factors of the wave itself stay
        // neutral.
        wave->MonsterHealthMultiplier = Fix::One;
        wave->MonsterAmountMultiplier = Fix::One;
        wave->Init(config, Fix::One, true);
        waves.Add(wave);
    }
    return waves;
}

// The tag from GetBattleType tells the concrete kinds apart behind a reference to the base. A new
// kind has to be added to this list as well as to the enum.
JsonInfo BattleData::GetJsonInfo()
{
    return Describe<BattleData>("BattleData")
        .TypeTag<&BattleData::GetBattleType, TutorialLevelBattleData, MainLevelBattleData, QuestLevelBattleData,
            PvpBattleData, HordeBattleData>("battleType")
        .Member("random", &BattleData::Random)
        .Member("startBattleProgressVersion", &BattleData::StartBattleProgressVersion)
        .Member("deck", &BattleData::Deck)
        .Member("jokerData", &BattleData::JokerData)
        .Member("discardHandEnabled", &BattleData::DiscardHandEnabled)
        .Member("towerSkillsEnabled", &BattleData::TowerSkillsEnabled)
        .Member("time", &BattleData::Time, Optional);
}

JsonInfo LevelBattleData::GetJsonInfo()
{
    return Describe<LevelBattleData, BattleData>("LevelBattleData").Member("levelId", &LevelBattleData::LevelId);
}

JsonInfo TutorialLevelBattleData::GetJsonInfo()
{
    return Describe<TutorialLevelBattleData, LevelBattleData>("TutorialLevelBattleData");
}

JsonInfo MainLevelBattleData::GetJsonInfo()
{
    return Describe<MainLevelBattleData, LevelBattleData>("MainLevelBattleData");
}

JsonInfo QuestLevelBattleData::GetJsonInfo()
{
    return Describe<QuestLevelBattleData, LevelBattleData>("QuestLevelBattleData")
        .Member("slotId", &QuestLevelBattleData::SlotId)
        .Member("questId", &QuestLevelBattleData::QuestId)
        .Member("questLevelIndex", &QuestLevelBattleData::QuestLevelIndex);
}

JsonInfo PvpBattleData::GetJsonInfo()
{
    return Describe<PvpBattleData, BattleData>("PvpBattleData")
        .Member("opponentData", &PvpBattleData::OpponentData)
        .Member("isTutorial", &PvpBattleData::IsTutorial);
}

// The current health is kept out of the hash because client and server may hold different numbers
// for it; hashed, it would make matching battles look different.
JsonInfo HordeBattleData::GetJsonInfo()
{
    return Describe<HordeBattleData, LevelBattleData>("HordeBattleData")
        .Member("hordeInstanceId", &HordeBattleData::HordeInstanceId)
        .Member("hordeConfigId", &HordeBattleData::HordeConfigId)
        .Member("hordeStars", &HordeBattleData::HordeStars)
        .Member("hordeLevel", &HordeBattleData::HordeLevel)
        .Member("hordeMaxHp", &HordeBattleData::HordeMaxHp)
        .Member("hordeHp", &HordeBattleData::HordeHp, IgnoreInHash)
        .Member("hordeEscapeTime", &HordeBattleData::HordeEscapeTime);
}

// The actions are a member of the replay because BattleData does not describe its own
// PlayerActions.
JsonInfo BattleReplay::GetJsonInfo()
{
    return Describe<BattleReplay>("BattleReplay")
        .Member("battleData", &BattleReplay::BattleData)
        .Member("playerActions", &BattleReplay::PlayerActions, Optional);
}

} // namespace GameLogic
