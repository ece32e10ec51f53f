/*
 * Connects the dialog to its search view and passes the alliance activity on to it; the dialog has
 * no search logic itself.
 */
#include "AllianceSearchDialog.h"

#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceSearchView.h"

namespace Client {

DESCRIBE_CLASS(AllianceSearchDialog)
{
    describe.Field("search", &AllianceSearchDialog::_allianceSearchView);
}

void AllianceSearchDialog::ConfigureDialog(AllianceActivity& alliance)
{
    _allianceSearchView->Init(alliance);
}

} // namespace Client
