/*
 * Fills a list of duels from the history manager, at once if a history is there and otherwise when
 * the manager's event brings one. Both ways end in OnPvpHistoryUpdated, which replaces the whole
 * list.
 */
#include "PvpHistoryDialog.h"

#include "Core/Connection/ServerConnector.h"
#include "Engine/Data/Describe.h"
#include "Networking/GameTime.h"
#include "PvpHistoryManager.h"

namespace Client {

using GameLogic::PvpHistory;

DESCRIBE_CLASS(PvpHistoryDialog)
{
    describe.Field("quiet", &PvpHistoryDialog::_quiet)
        .Inject("pvpHistoryManager", &PvpHistoryDialog::_pvpHistoryManager)
        .Inject("serverConnector", &PvpHistoryDialog::_serverConnector);
}

void PvpHistoryDialog::PrepareDialog()
{
    ConfigureDialog();
    // Listening starts before the request below, so an answer cannot slip in between unheard.
    Heard.Add(_pvpHistoryManager, &PvpHistoryManager::OnHistoryUpdated,
        [this](const PvpHistory& history) { OnPvpHistoryUpdated(history); });
    // The answer was lost with the connection.
    Heard.Add(_serverConnector, &ServerConnector::OnMainServiceConnectionChanged, [this](bool isConnected) {
        if (isConnected)
            ShowHistory();
    });
    ShowHistory();
}

void PvpHistoryDialog::ShowHistory()
{
    // Null means that the history is still to come; the list then stays as it is until the event.
    if (const auto history = _pvpHistoryManager->RequestHistory())
        OnPvpHistoryUpdated(*history);
}

void PvpHistoryDialog::OnPvpHistoryUpdated(const PvpHistory& history)
{
    Results results = history.GetAllResults(Networking::GameTime::ServerTimeSeconds());
    // Times 100, 300, 200 become 300, 200, 100; duels with equal times keep their order.
    std::stable_sort(
        results.begin(), results.end(), [](const auto& a, const auto& b) { return a->ServerTime > b->ServerTime; });
    SetResults(results);
    _quiet->SetActive(results.IsEmpty());
}

} // namespace Client
