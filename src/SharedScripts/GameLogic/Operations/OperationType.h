#pragma once

#include "Support/Enum.h"

namespace GameLogic {

using namespace Support;

/// All types of operations. Not every type has a class.
DEFINE_ENUM(OperationType, Donate, CustomerCare, ConfigUpdated, AddPendingPurchasePayload, PurchaseProduct, BuyResource,
    PurchaseProductWithRandom, UpdateProfileName, UpdateProfileAvatar, ApplyPendingOperations, ReadMail, ApplyMail,
    DeleteMail, ViewVideoAd, AcceptTermsOfService, UpdateGdprConsent, StartAutomaticTesting,
    DeclineSaleOfPersonalInformation, StartTutorialLevelBattle, StartMainLevelBattle, StartQuestLevelBattle,
    StartPvpBattle, StartHordeBattle, RetryBattleWithJokerBonus, FinishBattle, StartFusingCards, FuseCards,
    UpdateTowerDeck, UpdateMonsterDeck, ForceTowerDeck, RequestOpponent, LevelUpCard, StartTutorial, AbortTutorial,
    AdvanceOrCompleteCurrentTutorial, CollectPendingMilestoneReward, CollectMonsterLoot, RefreshQuests, BlockPlayer,
    UnblockPlayer);

} // namespace GameLogic
