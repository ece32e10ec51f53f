#pragma once

#include "Support/Enum.h"

namespace Client {

/// One instruction of a lesson. The rules know only checkpoints, each of which consists of some steps.
DEFINE_ENUM(TutorialStepId, None = 0, WelcomeBattleIntroduction = 1, WelcomeBattlePlaceTower = 2,
    WelcomeBattleCardEnergyInfo = 3, WelcomeBattlePlaceTower2 = 4, WelcomeBattleMergeInfo = 5,
    WelcomeBattleMergeTower = 6, WelcomeBattleBattleFreely = 7, SecondBattleIntroduction = 10,
    SecondBattleLevelTap = 11, SecondBattleInfoView = 12, SecondBattleBattleFreely = 13,
    ChestCollectionIntroduction = 20, ChestCollectionChestTap = 21, ChestCollectionDetails = 22,
    ChestCollectionDetailsTap = 23, ChestCollectionFinalRemarks = 24, ChestCollectionDetailsClaim = 25,
    FusionUnlockedGoToFusion = 30, FusionOpenCardSelector = 31, FusionPickFirstCard = 32, FusionPickSecondCard = 33,
    FusionPressSelectionOkButton = 34, FusionFuse = 35, FusionResultsRevealCard = 36, FusionResultsClaimCard = 37,
    FusionDone = 38, QuestsUnlockedGoToQuests = 40, QuestsUnlockedIntroduction = 41, QuestsUnlockedFirstQuest = 42,
    QuestsUnlockedLevelsIntro = 43, QuestsUnlockedLevelPick = 44, QuestsUnlockedLevelPlay = 45,
    QuestsUnlockedBattleFreely = 46, FirstLevelUpGoTo = 50, FirstLevelUpPickCard = 51, FirstLevelUpLevelUp = 52,
    FirstLevelUpMoreLevelUp = 53, AlliancesUnlockedPromptShow = 100, AlliancesUnlockedPromptDismiss = 101,
    AddToDeckGoTo = 110, AddToDeckDeckEdit = 111, AddToDeckRemoveCard = 112, AddToDeckAddCard = 113,
    AddToDeckSave = 114, PvpUnlockedGoToPvp = 120, PvpMonsterDeckSave = 121, PvpBattle = 122, PvpOutro = 123,
    JokersIntro = 130,
    /// Belongs to no checkpoint.
    TestStep = 100000);

} // namespace Client
