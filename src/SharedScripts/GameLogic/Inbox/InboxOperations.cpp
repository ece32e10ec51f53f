/*
 * Describes the JSON form of the mail operations and delivers an incoming mail to the inbox
 * through AddMail.
 */
#include "GameLogic/Inbox/InboxOperations.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo MailOperation::GetJsonInfo()
{
    return Describe<MailOperation, Operation>("MailOperation").Member("mailId", &MailOperation::MailId);
}

JsonInfo ReadMailOperation::GetJsonInfo()
{
    // Adds no member: the mailId described by the base is all that this operation and the two
    // below carry beyond Operation.
    return Describe<ReadMailOperation, MailOperation>("ReadMailOperation");
}

JsonInfo ApplyMailOperation::GetJsonInfo()
{
    return Describe<ApplyMailOperation, MailOperation>("ApplyMailOperation");
}

JsonInfo DeleteMailOperation::GetJsonInfo()
{
    return Describe<DeleteMailOperation, MailOperation>("DeleteMailOperation");
}

JsonInfo IncomingMailPendingOperation::GetJsonInfo()
{
    return Describe<IncomingMailPendingOperation, PendingOperation>("IncomingMailPendingOperation")
        .Member("newMail", &IncomingMailPendingOperation::NewMail);
}

void IncomingMailPendingOperation::Apply(GameProgress& progress)
{
    // Applying this twice keeps one mail, as AddMail skips an id that is present.
    progress.InboxState->AddMail(NewMail);
}

} // namespace GameLogic
