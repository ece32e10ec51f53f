#include "AsyncPvpBattleResultsDialog.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(AsyncPvpBattleResultsDialog)
{
    describe.Field("total", &AsyncPvpBattleResultsDialog::_total);
}

void AsyncPvpBattleResultsDialog::ConfigureDialog(const Results& unseenPvpResults)
{
    AbstractPvpResultsDialog::ConfigureDialog();
    SetResults(unseenPvpResults);
    int total = 0;
    for (const auto& result : unseenPvpResults)
        total += result->TrophyDelta;
    _total->SetLiteralText(std::to_string(total));
}

} // namespace Client
