#include "GameLogic/Operations/Operation.h"

#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestOperations.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

/// CustomerCare, AddPendingPurchasePayload and ViewVideoAd are missing, since no client may send them.
const JsonInfo& Operation::GetJsonInfo()
{
    using enum OperationType;
    static const JsonInfo info
        = Describe<Operation>("Operation")
              .TypeTag<&Operation::GetOperationType>("operationType",
                  {
                      {Donate, DonateOperation::GetJsonInfo},
                      {ConfigUpdated, ConfigUpdatedOperation::GetJsonInfo},
                      {PurchaseProduct, PurchaseProductOperation::GetJsonInfo},
                      {PurchaseProductWithRandom, PurchaseProductWithRandomOperation::GetJsonInfo},
                      {UpdateProfileName, UpdateProfileNameOperation::GetJsonInfo},
                      {UpdateProfileAvatar, UpdateProfileAvatarOperation::GetJsonInfo},
                      {ApplyPendingOperations, ApplyPendingOperationsOperation::GetJsonInfo},
                      {ReadMail, ReadMailOperation::GetJsonInfo},
                      {ApplyMail, ApplyMailOperation::GetJsonInfo},
                      {DeleteMail, DeleteMailOperation::GetJsonInfo},
                      {AcceptTermsOfService, AcceptTermsOfServiceOperation::GetJsonInfo},
                      {UpdateGdprConsent, UpdateGdprConsentOperation::GetJsonInfo},
                      {StartAutomaticTesting, StartAutomaticTestingOperation::GetJsonInfo},
                      {DeclineSaleOfPersonalInformation, DeclineSaleOfPersonalInformationOperation::GetJsonInfo},
                      {StartTutorialLevelBattle, StartTutorialLevelBattleOperation::GetJsonInfo},
                      {StartMainLevelBattle, StartMainLevelBattleOperation::GetJsonInfo},
                      {StartQuestLevelBattle, StartQuestLevelBattleOperation::GetJsonInfo},
                      {StartPvpBattle, StartPvpBattleOperation::GetJsonInfo},
                      {StartHordeBattle, StartHordeBattleOperation::GetJsonInfo},
                      {RetryBattleWithJokerBonus, RetryBattleWithJokerBonusOperation::GetJsonInfo},
                      {FinishBattle, FinishBattleOperation::GetJsonInfo},
                      {FuseCards, FuseCardsOperation::GetJsonInfo},
                      {UpdateTowerDeck, UpdateTowerDeckOperation::GetJsonInfo},
                      {UpdateMonsterDeck, UpdateMonsterDeckOperation::GetJsonInfo},
                      {ForceTowerDeck, ForceTowerDeckOperation::GetJsonInfo},
                      {RequestOpponent, RequestOpponentOperation::GetJsonInfo},
                      {LevelUpCard, LevelUpCardOperation::GetJsonInfo},
                      {StartTutorial, StartTutorialOperation::GetJsonInfo},
                      {AbortTutorial, AbortTutorialOperation::GetJsonInfo},
                      {AdvanceOrCompleteCurrentTutorial, AdvanceOrCompleteCurrentTutorialOperation::GetJsonInfo},
                      {CollectPendingMilestoneReward, CollectPendingMilestoneRewardOperation::GetJsonInfo},
                      {CollectMonsterLoot, CollectMonsterLootOperation::GetJsonInfo},
                      {RefreshQuests, RefreshQuestsOperation::GetJsonInfo},
                      {BlockPlayer, BlockPlayerOperation::GetJsonInfo},
                      {UnblockPlayer, UnblockPlayerOperation::GetJsonInfo},
                  })
              .Member("hash", &Operation::Hash)
              .Member("time", &Operation::Time)
              .Member("isRequest", &Operation::IsRequest, Optional);
    return info;
}

DeterministicRandom& Operation::GetServerRandom(const IOperationWithServerInput<ServerRandom>& operation)
{
    GetServerRandomSeed(operation);
    return operation.ServerInput->Random();
}

int Operation::GetServerRandomSeed(const IOperationWithServerInput<ServerRandom>& operation)
{
    GLH::AssertWithContext(bool(operation.ServerInput), "Required server random is not available");
    GLH::AssertWithContext(operation.ServerInput->Seed != 0, "Server random is not assigned");
    return operation.ServerInput->Seed;
}

std::string Operation::ToString() const
{
    return ToText(GetOperationType()) + (IsRequest ? "(R)" : "");
}

} // namespace GameLogic
