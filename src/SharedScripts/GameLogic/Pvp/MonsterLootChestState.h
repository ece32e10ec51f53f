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

/// The chest that the player's strongest monsters fill. Its fixed rewards follow their present power, the drawn ones
/// the power from when the filling began.
class MonsterLootChestState {
public:
    /// The chest keeps the generator, also when the progress gets another one.
    void Init(GameProgress& progress, Ref<DeterministicRandom> random, bool firstTime);

    /// What collecting would give now.
    Bag GetCurrentRewards() const;
    bool CanCollect() const;
    bool IsFull() const;
    int SecondsPassed() const;
    int SecondsUntilFull() const;
    int SecondsUntilCollect() const;
    /// The position of the tier.
    int CurrentTier() const;
    LevelTheme CurrentTierTheme() const;
    /// What a full chest of the current tier would give, for display.
    Bag CurrentFullRewards() const;
    /// The strongest first.
    List<MonsterLootMember> GetTopMonsters() const;

    void Collect(CollectMonsterLootOperation& operation);

    /// Called whenever the monsters that the player owns changed.
    void UpdateMonsterPower() { _currentMonsterPower = CalculateMonsterPower(); }

    static const JsonInfo& GetJsonInfo();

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
