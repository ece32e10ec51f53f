#pragma once

#include "GameLogic/Battle/BattleType.h"
#include "GameLogic/Battle/DeckData.h"
#include "GameLogic/Battle/JokerData.h"
#include "Support/DeterministicRandom.h"

namespace GameLogic {

class BattleSimulationDebugData;
class BattlefieldConfiguration;
class LevelConfiguration;
class MonsterWaveConfiguration;
class OpponentData;
class PlayerAction;

/// What a battle starts from. It is stored with the progress while the battle lasts; client and server build the same
/// simulation on it.
class BattleData {
public:
    virtual ~BattleData() = default;
    virtual GameLogic::BattleType GetBattleType() const = 0;
    virtual const Ref<BattlefieldConfiguration>& GetBattlefieldConfig(const LogicConfiguration& config) const = 0;
    /// Some kinds build new waves on every call.
    virtual List<Ref<MonsterWaveConfiguration>> GetWaves(const LogicConfiguration& config) const = 0;

    DeterministicRandom Random;
    int StartBattleProgressVersion = 0;
    DeckData Deck;
    GameLogic::JokerData JokerData;
    bool DiscardHandEnabled = false;
    bool TowerSkillsEnabled = false;
    /// Seconds of server time at the start.
    int64_t Time = 0;

    // Not stored: the actions of the player so far, and the log of the simulation.

    List<Ref<PlayerAction>> PlayerActions;
    Ref<BattleSimulationDebugData> ClientSimulationDebugData;

    static JsonInfo GetJsonInfo();
};

/// A battle on a configured level.
class LevelBattleData : public BattleData {
public:
    LevelConfigId LevelId;

    virtual const Ref<LevelConfiguration>& GetLevelConfig(const LogicConfiguration& config) const;
    const Ref<BattlefieldConfiguration>& GetBattlefieldConfig(const LogicConfiguration& config) const override;
    List<Ref<MonsterWaveConfiguration>> GetWaves(const LogicConfiguration& config) const override;

    static JsonInfo GetJsonInfo();
};

class TutorialLevelBattleData final : public LevelBattleData {
public:
    GameLogic::BattleType GetBattleType() const override { return BattleType::TutorialLevel; }

    static JsonInfo GetJsonInfo();
};

class MainLevelBattleData final : public LevelBattleData {
public:
    GameLogic::BattleType GetBattleType() const override { return BattleType::MainLevel; }

    static JsonInfo GetJsonInfo();
};

class QuestLevelBattleData final : public LevelBattleData {
public:
    GameLogic::BattleType GetBattleType() const override { return BattleType::QuestLevel; }

    QuestSlotConfigId SlotId;
    QuestConfigId QuestId;
    int QuestLevelIndex = 0;

    static JsonInfo GetJsonInfo();
};

/// A battle against the monster deck of another player.
class PvpBattleData final : public BattleData {
public:
    GameLogic::BattleType GetBattleType() const override { return BattleType::Pvp; }

    Ref<const GameLogic::OpponentData> OpponentData;
    bool IsTutorial = false;

    const Ref<BattlefieldConfiguration>& GetBattlefieldConfig(const LogicConfiguration& config) const override;
    /// The cards of the opponent's deck, some in each wave. The waves are new ones at every call.
    List<Ref<MonsterWaveConfiguration>> GetWaves(const LogicConfiguration& config) const override;

    static JsonInfo GetJsonInfo();
};

/// A battle against the horde that the player's alliance fights.
class HordeBattleData final : public LevelBattleData {
public:
    GameLogic::BattleType GetBattleType() const override { return BattleType::Horde; }

    GameLogic::HordeInstanceId HordeInstanceId;
    GameLogic::HordeConfigId HordeConfigId;
    int HordeStars = 0;
    int HordeLevel = 0;
    int HordeMaxHp = 0;
    /// The health that is left at the start. Other members attack the horde, too, so client and server may have
    /// different numbers.
    int HordeHp = 0;
    /// Seconds of server time.
    int64_t HordeEscapeTime = 0;

    const Ref<LevelConfiguration>& GetLevelConfig(const LogicConfiguration& config) const override;

    static JsonInfo GetJsonInfo();
};

/// A battle with all actions of the player.
class BattleReplay {
public:
    Ref<GameLogic::BattleData> BattleData;
    std::optional<List<Ref<PlayerAction>>> PlayerActions;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
