#include "AllianceSearchDialog.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Alliance/AllianceSearchView.h"

namespace Client {

DESCRIBE_CLASS(AllianceSearchDialog)
{
    describe.Field("search", &AllianceSearchDialog::_allianceSearchView)
        .Inject("activityManager", &AllianceSearchDialog::_activityManager)
        .Inject("allianceManager", &AllianceSearchDialog::_allianceManager);
}

void AllianceSearchDialog::ConfigureDialog(AllianceActivity& alliance)
{
    _allianceSearchView->Init(alliance);
}

/// Players who were removed from their alliance search on the screen below.
void AllianceSearchDialog::OnFrame()
{
    if (!_allianceManager->AllianceJoined() && _activityManager->IsDialogActive<AllianceSearchDialog>())
        ResumeParentActivity();
}

} // namespace Client
