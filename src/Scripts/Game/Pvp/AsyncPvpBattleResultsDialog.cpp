/*
 * Shows the unseen duel results together with the total change in trophies.
 */
#include "AsyncPvpBattleResultsDialog.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(AsyncPvpBattleResultsDialog)
{
    describe.Field("total", &AsyncPvpBattleResultsDialog::_total);
}

void AsyncPvpBattleResultsDialog::ConfigureDialog(const Results& unseenPvpResults, int trophyChange)
{
    constexpr Engine::Vector2 SizeWithoutList {1016, 660};
    // The base must create the list before SetResults can fill it.
    AbstractPvpResultsDialog::ConfigureDialog();
    SetResults(unseenPvpResults);
    // Without results the dialog takes a fixed size of 1016 by 660.
    if (unseenPvpResults.IsEmpty())
        SetExactSize(SizeWithoutList);
    _total->SetNumber(trophyChange);
}

} // namespace Client
