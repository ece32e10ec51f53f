#include "GameLogic/Inbox/InboxOperations.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MailOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<MailOperation, Operation>("MailOperation").Member("mailId", &MailOperation::MailId);
    return info;
}

const JsonInfo& ReadMailOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ReadMailOperation, MailOperation>("ReadMailOperation");
    return info;
}

const JsonInfo& ApplyMailOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<ApplyMailOperation, MailOperation>("ApplyMailOperation");
    return info;
}

const JsonInfo& DeleteMailOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<DeleteMailOperation, MailOperation>("DeleteMailOperation");
    return info;
}

const JsonInfo& IncomingMailPendingOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<IncomingMailPendingOperation, PendingOperation>("IncomingMailPendingOperation")
              .Member("newMail", &IncomingMailPendingOperation::NewMail);
    return info;
}

void IncomingMailPendingOperation::Apply(GameProgress& progress)
{
    progress.InboxState->AddMail(NewMail);
}

} // namespace GameLogic
