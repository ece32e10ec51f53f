/*
 * Gives the inbox screen its mails from the player's current progress and opens a chosen mail in a
 * dialog, passing on the read-only mode.
 */
#include "InboxActivity.h"

#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"

namespace Client {

DESCRIBE_CLASS(InboxActivity)
{
    describe.Inject("gameProgressManager", &InboxActivity::_gameProgressManager);
}

const GameLogic::InboxState& InboxActivity::Inbox() const
{
    // Looked up anew on every call, so callers see the current progress.
    return *_gameProgressManager->CurrentProgress().InboxState;
}

void InboxActivity::OpenMail(const Support::Ref<const GameLogic::Mail>& mail)
{
    ActivityManager->ShowMailDialog(mail, _readonlyMode);
}

} // namespace Client
