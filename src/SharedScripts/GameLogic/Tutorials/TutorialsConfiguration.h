#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Battle/DeckData.h"

namespace GameLogic {

class GameProgress;
class OpponentData;

DEFINE_ENUM(TutorialId, None, Onboarding, Fusion, Alliances, Quests, LevelUp, AddToDeck, Jokers, Pvp);

/// The checkpoints of the tutorials. The client shows the steps between two of them.
DEFINE_ENUM(TutorialCheckpointId, None, OnboardingWelcomeBattle, OnboardingSecondBattle, OnboardingChestCollection,
    OnboardingChestCollectionRemarks, FusionUnlocked, AlliancesUnlocked, QuestsUnlocked, QuestsBattle, FirstLevelUp,
    AddNewCardToDeck, JokerIntro, PvpUnlocked, PvpRewards);

/// The battle of a checkpoint.
class TutorialBattleConfiguration {
public:
    TutorialCheckpointId Id {};
    LevelConfigId LevelId;
    /// The player's own towers when it is absent.
    std::optional<GameLogic::DeckData> DeckData;
    int RandomSeed = 0;
    std::optional<std::string> CustomLevelTextKey;

    static JsonInfo GetJsonInfo();
};

class FusionTutorialConfiguration {
public:
    /// The cards that the client shows in the fusion.
    List<CardDefinition> CardsToFuse;
    CardConfigId FusionResult;
    /// The rewards for completing the tutorial of the quests.
    Bag Rewards;

    static JsonInfo GetJsonInfo();
};

class QuestsTutorialConfiguration {
public:
    /// The slot whose first level is the battle of the tutorial.
    QuestSlotConfigId QuestSlot;

    static JsonInfo GetJsonInfo();
};

class LevelUpTutorialConfiguration {
public:
    CardConfigId CardToLevelUp;
    /// The level that the player must be able to pay for.
    int LevelUpToLevel = 0;

    /// The cost of all steps from level 1 on, at most up to the highest level.
    Bag GetLevelUpTutorialCost(const GameProgress& progress) const;

    static JsonInfo GetJsonInfo();
};

class JokersTutorialConfiguration {
public:
    CardConfigId ForcedJokerCard;
    List<int> FixedJokerHands;

    static JsonInfo GetJsonInfo();
};

class PvpTutorialConfiguration {
public:
    /// The monster cards that the player gets at the start.
    List<CardConfigId> InitialMonsterDeck;
    Ref<OpponentData> MockOpponentData;
    /// The rewards of the tutorial's battle, whether it is won or lost.
    Bag Rewards;

    static JsonInfo GetJsonInfo();
};

class TutorialsConfiguration {
public:
    List<TutorialId> EnabledTutorials;
    IndexedDictionary<TutorialCheckpointId, Ref<TutorialBattleConfiguration>> TutorialBattleConfigByCheckpoint;
    FusionTutorialConfiguration FusionTutorialConfig;
    QuestsTutorialConfiguration QuestsTutorialConfig;
    LevelUpTutorialConfiguration LevelUpTutorialConfig;
    JokersTutorialConfiguration JokersTutorialConfig;
    GameLogic::PvpTutorialConfiguration PvpTutorialConfiguration;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
