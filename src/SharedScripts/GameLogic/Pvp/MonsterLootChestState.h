#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressPointer.h"
#include "Support/DeterministicRandom.h"

namespace GameLogic {

class CollectMonsterLootOperation;
class MonsterLootChestConfiguration;
class MonsterLootTierConfiguration;

/// A monster card that counts for the chest.
class MonsterLootMember {
public:
    Ref<const CardInstance> Card;
    RarityType Rarity {};
    int Power = 0;
};

/// The chest that the player's strongest monsters fill. Its fixed rewards depend on their current power, the drawn ones
/// on the power at the last collection.
class MonsterLootChestState {
public:
    /// The chest keeps the generator when that of the progress is replaced.
    void Init(GameProgress& progress, Ref<DeterministicRandom> random, bool firstTime);

    /// The rewards of collecting now.
    Bag GetCurrentRewards() const;
    bool CanCollect() const;
    bool IsFull() const;
    int SecondsPassed() const;
    int SecondsUntilFull() const;
    int SecondsUntilCollect() const;
    /// The position of the current tier.
    int CurrentTier() const;
    LevelTheme CurrentTierTheme() const;
    /// The content of a full chest of the current tier, for display.
    Bag CurrentFullRewards() const;
    /// The strongest first.
    List<MonsterLootMember> GetTopMonsters() const;

    void Collect(CollectMonsterLootOperation& operation);

    /// Must be called when the player's monsters change.
    void UpdateMonsterPower() { _currentMonsterPower = CalculateMonsterPower(); }

    static JsonInfo GetJsonInfo();

private:
    const MonsterLootChestConfiguration& Config() const;
    int CalculateMonsterPower() const;
    void Reset();

    ProgressPointer _progress;
    Ref<DeterministicRandom> _random;
    int _currentMonsterPower = 0;

    /// Seconds of server time.
    int64_t _lastCollectTime = 0;
    int _rewardSeed = 0;
    int _referenceMonsterPower = 0;
};

} // namespace GameLogic
