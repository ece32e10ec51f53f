#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Levels/LevelConfiguration.h"

namespace GameLogic {

class MixedRewardConfiguration;
class MonsterLootChestConfiguration;

/// A range of trophies and the reward of a victory in it.
class PvpTierConfiguration {
public:
    PvpTierConfigId Id;
    int MinTrophies = 0;
    Ref<MixedRewardConfiguration> BattleReward;

    static JsonInfo GetJsonInfo();
};

/// Battles against the monster decks of other players.
class PvpConfiguration {
public:
    bool Enabled = false;
    /// A main level index.
    int LevelUnlocked = 0;
    GameLogic::BattlefieldConfigId BattlefieldId;
    GameLogic::LevelTheme LevelTheme {};
    /// The cost of replacing an opponent.
    Bag RerollCost;
    /// The number of cards of the opponent's deck in each wave.
    List<int> WaveSizes;
    /// By wave.
    List<Fix> WaveMonsterHealthMultiplier;
    int MaxHistoryResults = 0;
    /// Seconds for which a result is shown.
    int64_t HistoryTTL = 0;
    /// By ascending trophies.
    IndexedDictionary<PvpTierConfigId, Ref<PvpTierConfiguration>> Tiers;
    Ref<MonsterLootChestConfiguration> MonsterLoot;

    void Init(const LogicConfiguration& logicConfig) { Validate(logicConfig); }

    /// The first tier when the trophies are below all of them.
    const Ref<PvpTierConfiguration>& GetTier(int trophies) const;
    /// The health multiplier of the wave in which a card of the deck comes; the last one for cards beyond all waves.
    Fix GetHealthMultiplierForDeckIndex(int index) const;

    static JsonInfo GetJsonInfo();

private:
    void Validate(const LogicConfiguration& logicConfig) const;
};

} // namespace GameLogic
