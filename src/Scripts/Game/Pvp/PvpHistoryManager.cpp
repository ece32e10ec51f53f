#include "PvpHistoryManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "Networking/GameTime.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(PvpHistoryManager)
{
    describe.Inject("configurationManager", &PvpHistoryManager::_configurationManager);
}

PvpHistoryManager::Results PvpHistoryManager::ProcessPendingOperations(const List<Ref<PendingOperation>>& operations)
{
    const PvpConfiguration& settings = *_configurationManager->LogicConfiguration()->Pvp;
    PvpHistory unseen;
    unseen.Init(settings.MaxHistoryResults, settings.HistoryTTL);
    for (const auto& operation : operations) {
        if (const auto attack = operation.As<ApplyAsyncPvpResultOperation>())
            unseen.AddResult(attack->Result);
    }
    _queuedResults = unseen.GetAllResults(Networking::GameTime::ServerTimeSeconds());
    return _queuedResults;
}

} // namespace Client
