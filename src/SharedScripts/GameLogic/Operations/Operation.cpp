/*
 * Describes the JSON form that operations share and gives them access to the random numbers of the
 * server. The two random functions check that the server's answer has arrived with a seed before
 * anything is drawn from it.
 */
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
JsonInfo Operation::GetJsonInfo()
{
    // The tag operationType tells which class an object has, so an operation that clients send
    // must be in this list and also have a handler in OperationDispatch. isRequest may be absent,
    // unlike hash and time.
    return Describe<Operation>("Operation")
        .TypeTag<&Operation::GetOperationType, DonateOperation, ConfigUpdatedOperation, PurchaseProductOperation,
            PurchaseProductWithRandomOperation, UpdateProfileNameOperation, UpdateProfileAvatarOperation,
            ApplyPendingOperationsOperation, ReadMailOperation, ApplyMailOperation, DeleteMailOperation,
            AcceptTermsOfServiceOperation, UpdateGdprConsentOperation, StartAutomaticTestingOperation,
            DeclineSaleOfPersonalInformationOperation, StartTutorialLevelBattleOperation, StartMainLevelBattleOperation,
            StartQuestLevelBattleOperation, StartPvpBattleOperation, StartHordeBattleOperation,
            RetryBattleWithJokerBonusOperation, FinishBattleOperation, FuseCardsOperation, UpdateTowerDeckOperation,
            UpdateMonsterDeckOperation, ForceTowerDeckOperation, RequestOpponentOperation, LevelUpCardOperation,
            StartTutorialOperation, AbortTutorialOperation, AdvanceOrCompleteCurrentTutorialOperation,
            CollectPendingMilestoneRewardOperation, CollectMonsterLootOperation, RefreshQuestsOperation,
            BlockPlayerOperation, UnblockPlayerOperation>("operationType")
        .Member("hash", &Operation::Hash)
        .Member("time", &Operation::Time)
        .Member("isRequest", &Operation::IsRequest, Optional);
}

DeterministicRandom& Operation::GetServerRandom(const IOperationWithServerInput<ServerRandom>& operation)
{
    // Called for its checks alone; ServerInput must not be dereferenced before them. The generator
    // belongs to the ServerRandom, so a second call continues the same sequence of numbers.
    GetServerRandomSeed(operation);
    return operation.ServerInput->Random();
}

int Operation::GetServerRandomSeed(const IOperationWithServerInput<ServerRandom>& operation)
{
    GLH::AssertWithContext(bool(operation.ServerInput), "Required server random is not available");
    // 0 stands for a seed that was not assigned, so the server can't use it as a real one.
    GLH::AssertWithContext(operation.ServerInput->Seed != 0, "Server random is not assigned");
    return operation.ServerInput->Seed;
}

// Marks a request with (R) after the type.
std::string Operation::ToString() const
{
    return ToText(GetOperationType()) + (IsRequest ? "(R)" : "");
}

} // namespace GameLogic
