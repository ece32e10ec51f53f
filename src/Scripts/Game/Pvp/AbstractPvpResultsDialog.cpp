/*
 * Fills a pooled list with duel results and shows the current trophies. ConfigureDialog creates
 * the list and must run before SetResults, which hands it the entries.
 */
#include "AbstractPvpResultsDialog.h"

#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"

namespace Client {

DESCRIBE_CLASS(AbstractPvpResultsDialog)
{
    describe.Field("list", &AbstractPvpResultsDialog::_scrollView)
        .Field("entry", &AbstractPvpResultsDialog::_entryTemplate)
        .Field("trophies", &AbstractPvpResultsDialog::_trophies)
        .Inject("gameProgressManager", &AbstractPvpResultsDialog::_gameProgressManager);
}

void AbstractPvpResultsDialog::ConfigureDialog()
{
    EnsureInjection();
    // Built on the first call only; later calls keep the same list.
    if (!_results)
        _results = std::make_unique<ResultList>(ResultList::Pairs(), *_entryTemplate, *_scrollView);
    _trophies->SetNumber(_gameProgressManager->CurrentProgress().Trophies);
}

void AbstractPvpResultsDialog::SetResults(const Results& results)
{
    ResultList::Pairs entries;
    for (const auto& result : results) {
        // Counts from 1, so the last of three results has position 3, which equals the count, and
        // it alone gets the flag.
        const int position = entries.Count() + 1;
        entries.Add({position, {result, position == results.Count()}});
    }
    _results->UpdateConfigurations(entries);
}

void AbstractPvpResultsDialog::OnFrame()
{
    // A frame may come before ConfigureDialog has made the list.
    if (_results)
        _results->OnFrame();
}

} // namespace Client
