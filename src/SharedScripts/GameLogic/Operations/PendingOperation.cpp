#include "GameLogic/Operations/PendingOperation.h"

#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& PendingOperation::GetJsonInfo()
{
    using enum PendingOperationType;
    static const JsonInfo info = Describe<PendingOperation>("PendingOperation")
                                     .TypeTag<&PendingOperation::GetOperationType>("operationType",
                                         {
                                             {IncomingMail, IncomingMailPendingOperation::GetJsonInfo},
                                             {ShowPopup, ShowPopupPendingOperation::GetJsonInfo},
                                             {RestoreEnergies, RestoreEnergiesPendingOperation::GetJsonInfo},
                                             {ApplyAsyncPvpResult, ApplyAsyncPvpResultOperation::GetJsonInfo},
                                             {ApplyCost, ApplyCostPendingOperation::GetJsonInfo},
                                             {HordeResult, HordeResultPendingOperation::GetJsonInfo},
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
