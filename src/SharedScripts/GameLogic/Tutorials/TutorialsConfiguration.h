#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Battle/DeckData.h"

namespace GameLogic {

class GameProgress;
class OpponentData;

enum class TutorialId { None, Onboarding, Fusion, Alliances, Quests, LevelUp, AddToDeck, Jokers, Pvp };
ENUM_NAMES(TutorialId, None, Onboarding, Fusion, Alliances, Quests, LevelUp, AddToDeck, Jokers, Pvp)

/// How far a running tutorial has come. The client shows the steps between two of them.
enum class TutorialCheckpointId {
    None,
    OnboardingWelcomeBattle,
    OnboardingSecondBattle,
    OnboardingChestCollection,
    OnboardingChestCollectionRemarks,
    FusionUnlocked,
    AlliancesUnlocked,
    QuestsUnlocked,
    QuestsBattle,
    FirstLevelUp,
    AddNewCardToDeck,
    JokerIntro,
    PvpUnlocked,
    PvpRewards,
};
ENUM_NAMES(TutorialCheckpointId, None, OnboardingWelcomeBattle, OnboardingSecondBattle, OnboardingChestCollection,
    OnboardingChestCollectionRemarks, FusionUnlocked, AlliancesUnlocked, QuestsUnlocked, QuestsBattle, FirstLevelUp,
    AddNewCardToDeck, JokerIntro, PvpUnlocked, PvpRewards)

/// The battle that belongs to a checkpoint.
class TutorialBattleConfiguration {
public:
    TutorialCheckpointId Id {};
    LevelConfigId LevelId;
    /// None: the player's own towers.
    std::optional<GameLogic::DeckData> DeckData;
    int RandomSeed = 0;
    std::optional<std::string> CustomLevelTextKey;

    static const JsonInfo& GetJsonInfo();
};

class FusionTutorialConfiguration {
public:
    /// What the client shows as being fused.
    List<CardDefinition> CardsToFuse;
    CardConfigId FusionResult;
    /// For completing the tutorial of the quests.
    Bag Rewards;

    static const JsonInfo& GetJsonInfo();
};

class QuestsTutorialConfiguration {
public:
    /// Its first level is the tutorial's battle.
    QuestSlotConfigId QuestSlot;

    static const JsonInfo& GetJsonInfo();
};

class LevelUpTutorialConfiguration {
public:
    CardConfigId CardToLevelUp;
    /// How many levels the player must be able to pay for.
    int LevelUpToLevel = 0;

    /// The cost from level 1 on, up to the highest level at most.
    Bag GetLevelUpTutorialCost(const GameProgress& progress) const;

    static const JsonInfo& GetJsonInfo();
};

class JokersTutorialConfiguration {
public:
    CardConfigId ForcedJokerCard;
    List<int> FixedJokerHands;

    static const JsonInfo& GetJsonInfo();
};

class PvpTutorialConfiguration {
public:
    /// Monster cards that the player gets at the start.
    List<CardConfigId> InitialMonsterDeck;
    Ref<OpponentData> MockOpponentData;
    /// For the tutorial's battle, however it ends.
    Bag Rewards;

    static const JsonInfo& GetJsonInfo();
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

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
