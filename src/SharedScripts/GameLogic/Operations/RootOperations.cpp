/*
 * Describes the JSON form of the general and card operations and builds the list of ids for
 * pending ones. Each description names its base class, so members of the base are declared once
 * and shared. The keys and class names are what client and server exchange, so both sides must
 * agree on them. Apart from ApplyPendingOperationsOperation, the operations have no logic here;
 * they are plain data.
 */
#include "GameLogic/Operations/RootOperations.h"

#include "GameLogic/Operations/PendingOperation.h"
#include "Support/Json/JsonInfo.h"
#include "Support/ListHelper.h"

namespace GameLogic {

JsonInfo DonateOperation::GetJsonInfo()
{
    // The slot and the bag may be left out of the JSON; completeMainLevel is not marked Optional.
    return Describe<DonateOperation, Operation>("DonateOperation")
        .Member("completeMainLevel", &DonateOperation::CompleteMainLevel)
        .Member("questSlotConfigId", &DonateOperation::QuestSlotConfigId, Optional)
        .Member("bag", &DonateOperation::Bag, Optional);
}

JsonInfo CustomerCareOperation::GetJsonInfo()
{
    return Describe<CustomerCareOperation, Operation>("CustomerCareOperation");
}

JsonInfo ConfigUpdatedOperation::GetJsonInfo()
{
    return Describe<ConfigUpdatedOperation, Operation>("ConfigUpdatedOperation")
        .Member("configId", &ConfigUpdatedOperation::ConfigId);
}

JsonInfo ApplyPendingOperationsOperation::GetJsonInfo()
{
    // Operations is left out on purpose. An operation read from JSON has its ids but an empty
    // Operations list, so the reader must look the changes up by id.
    return Describe<ApplyPendingOperationsOperation, Operation>("ApplyPendingOperationsOperation")
        .Member("operationIds", &ApplyPendingOperationsOperation::OperationIds);
}

JsonInfo AcceptTermsOfServiceOperation::GetJsonInfo()
{
    return Describe<AcceptTermsOfServiceOperation, Operation>("AcceptTermsOfServiceOperation")
        .Member("version", &AcceptTermsOfServiceOperation::Version);
}

JsonInfo UpdateGdprConsentOperation::GetJsonInfo()
{
    return Describe<UpdateGdprConsentOperation, Operation>("UpdateGdprConsentOperation")
        .Member("agreed", &UpdateGdprConsentOperation::Agreed)
        .Member("version", &UpdateGdprConsentOperation::Version);
}

JsonInfo StartAutomaticTestingOperation::GetJsonInfo()
{
    return Describe<StartAutomaticTestingOperation, Operation>("StartAutomaticTestingOperation");
}

JsonInfo DeclineSaleOfPersonalInformationOperation::GetJsonInfo()
{
    return Describe<DeclineSaleOfPersonalInformationOperation, Operation>("DeclineSaleOfPersonalInformationOperation")
        .Member("declineSaleOfPersonalInformation",
            &DeclineSaleOfPersonalInformationOperation::DeclineSaleOfPersonalInformation);
}

JsonInfo UpdateDeckOperation::GetJsonInfo()
{
    // Both deck operations get "deck" from here; renaming the key changes the two of them.
    return Describe<UpdateDeckOperation, Operation>("UpdateDeckOperation").Member("deck", &UpdateDeckOperation::Deck);
}

JsonInfo UpdateTowerDeckOperation::GetJsonInfo()
{
    return Describe<UpdateTowerDeckOperation, UpdateDeckOperation>("UpdateTowerDeckOperation");
}

JsonInfo UpdateMonsterDeckOperation::GetJsonInfo()
{
    return Describe<UpdateMonsterDeckOperation, UpdateDeckOperation>("UpdateMonsterDeckOperation");
}

JsonInfo ForceTowerDeckOperation::GetJsonInfo()
{
    // Does not build on UpdateDeckOperation: its "deck" holds card definitions, not ids of card
    // instances, although the key is the same.
    return Describe<ForceTowerDeckOperation, Operation>("ForceTowerDeckOperation")
        .Member("deck", &ForceTowerDeckOperation::Deck);
}

JsonInfo LevelUpCardOperation::GetJsonInfo()
{
    return Describe<LevelUpCardOperation, Operation>("LevelUpCardOperation")
        .Member("cardId", &LevelUpCardOperation::CardId);
}

// The loop reads the member Operations, since the parameter of similar name has been moved from.
// Ids keep the order of the operations, and duplicates stay. Every Ref must point to an operation,
// because its Id is read without a check.
ApplyPendingOperationsOperation::ApplyPendingOperationsOperation(List<Ref<PendingOperation>> operations)
    : Operations(std::move(operations))
{
    for (const Ref<PendingOperation>& operation : Operations)
        OperationIds.Add(operation->Id);
}

// Uses the ids rather than Operations, so the text is also complete for an operation that was read
// from JSON. The ids follow the base text in parentheses.
std::string ApplyPendingOperationsOperation::ToString() const
{
    return Operation::ToString() + "(" + ListHelper::ToString(OperationIds) + ")";
}

} // namespace GameLogic
