#include "GameLogic/Operations/RootOperations.h"

#include "GameLogic/Operations/PendingOperation.h"
#include "Support/Json/JsonInfo.h"
#include "Support/ListHelper.h"

namespace GameLogic {

const JsonInfo& DonateOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<DonateOperation, Operation>("DonateOperation")
                                     .Member("completeMainLevel", &DonateOperation::CompleteMainLevel)
                                     .Member("questSlotConfigId", &DonateOperation::QuestSlotConfigId, Optional)
                                     .Member("bag", &DonateOperation::Bag, Optional);
    return info;
}

const JsonInfo& CustomerCareOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<CustomerCareOperation, Operation>("CustomerCareOperation");
    return info;
}

const JsonInfo& ConfigUpdatedOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ConfigUpdatedOperation, Operation>("ConfigUpdatedOperation")
                                     .Member("configId", &ConfigUpdatedOperation::ConfigId);
    return info;
}

const JsonInfo& ApplyPendingOperationsOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ApplyPendingOperationsOperation, Operation>("ApplyPendingOperationsOperation")
                                     .Member("operationIds", &ApplyPendingOperationsOperation::OperationIds);
    return info;
}

const JsonInfo& AcceptTermsOfServiceOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<AcceptTermsOfServiceOperation, Operation>("AcceptTermsOfServiceOperation")
                                     .Member("version", &AcceptTermsOfServiceOperation::Version);
    return info;
}

const JsonInfo& UpdateGdprConsentOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateGdprConsentOperation, Operation>("UpdateGdprConsentOperation")
                                     .Member("agreed", &UpdateGdprConsentOperation::Agreed)
                                     .Member("version", &UpdateGdprConsentOperation::Version);
    return info;
}

const JsonInfo& StartAutomaticTestingOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<StartAutomaticTestingOperation, Operation>("StartAutomaticTestingOperation");
    return info;
}

const JsonInfo& DeclineSaleOfPersonalInformationOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<DeclineSaleOfPersonalInformationOperation, Operation>("DeclineSaleOfPersonalInformationOperation")
              .Member("declineSaleOfPersonalInformation",
                  &DeclineSaleOfPersonalInformationOperation::DeclineSaleOfPersonalInformation);
    return info;
}

const JsonInfo& UpdateDeckOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<UpdateDeckOperation, Operation>("UpdateDeckOperation").Member("deck", &UpdateDeckOperation::Deck);
    return info;
}

const JsonInfo& UpdateTowerDeckOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<UpdateTowerDeckOperation, UpdateDeckOperation>("UpdateTowerDeckOperation");
    return info;
}

const JsonInfo& UpdateMonsterDeckOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<UpdateMonsterDeckOperation, UpdateDeckOperation>("UpdateMonsterDeckOperation");
    return info;
}

const JsonInfo& ForceTowerDeckOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ForceTowerDeckOperation, Operation>("ForceTowerDeckOperation")
                                     .Member("deck", &ForceTowerDeckOperation::Deck);
    return info;
}

const JsonInfo& LevelUpCardOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<LevelUpCardOperation, Operation>("LevelUpCardOperation")
                                     .Member("cardId", &LevelUpCardOperation::CardId);
    return info;
}

ApplyPendingOperationsOperation::ApplyPendingOperationsOperation(List<Ref<PendingOperation>> operations)
    : Operations(std::move(operations))
{
    for (const Ref<PendingOperation>& operation : Operations)
        OperationIds.Add(operation->Id);
}

std::string ApplyPendingOperationsOperation::ToString() const
{
    return Operation::ToString() + "(" + ListHelper::ToString(OperationIds) + ")";
}

} // namespace GameLogic
