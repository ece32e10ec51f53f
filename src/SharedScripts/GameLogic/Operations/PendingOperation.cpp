#include "GameLogic/Operations/PendingOperation.h"

#include "GameLogic/GameProgress.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& PendingOperation::GetJsonInfo()
{
    using enum PendingOperationType;
    static const JsonInfo info = Describe<PendingOperation>("PendingOperation")
                                     .TypeTag<&PendingOperation::GetOperationType>("operationType",
                                         {
                                             {ShowPopup, ShowPopupPendingOperation::GetJsonInfo},
                                             {RestoreEnergies, RestoreEnergiesPendingOperation::GetJsonInfo},
                                             {ApplyCost, ApplyCostPendingOperation::GetJsonInfo},
                                         })
                                     .Member("id", &PendingOperation::Id);
    return info;
}

const JsonInfo& ShowPopupPendingOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ShowPopupPendingOperation, PendingOperation>("ShowPopupPendingOperation")
                                     .Member("key", &ShowPopupPendingOperation::Key)
                                     .Member("params", &ShowPopupPendingOperation::Params, Optional);
    return info;
}

const JsonInfo& RestoreEnergiesPendingOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<RestoreEnergiesPendingOperation, PendingOperation>("RestoreEnergiesPendingOperation");
    return info;
}

const JsonInfo& ApplyCostPendingOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ApplyCostPendingOperation, PendingOperation>("ApplyCostPendingOperation")
                                     .Member("cost", &ApplyCostPendingOperation::Cost);
    return info;
}

std::string PendingOperation::ToString() const
{
    return Id + "=" + ToText(GetOperationType());
}

void ApplyCostPendingOperation::Apply(GameProgress& progress)
{
    progress.RemoveBag(Cost);
}

} // namespace GameLogic
