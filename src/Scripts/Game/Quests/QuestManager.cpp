/*
 * Keeps the list of active quests and works out when it will next change. RefreshQuests has the
 * progress update its quests, takes over the result, finds the nearest start or end and fires
 * OnQuestsChanged. Events of the progress call it directly, whereas a tick does so only when
 * _nextUpdate has passed.
 */
#include "QuestManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"

#include <algorithm>
#include <limits>

namespace Client {

DESCRIBE_CLASS(QuestManager)
{
    describe.Inject("configurationManager", &QuestManager::_configurationManager)
        .Inject("gameProgressManager", &QuestManager::_gameProgressManager);
}

void QuestManager::Initialize()
{
    const auto refresh = [this](const auto&...) { RefreshQuests(); };
    // Not at once: the server has to learn of the new configuration before an operation that depends on it.
    _configurationManager->OnConfigurationUpdated.Subscribe([this] { _nextUpdate = 0; });
    _gameProgressManager->OnProgressSet.Subscribe(refresh);
    _gameProgressManager->OnMainLevelCompleted.Subscribe(refresh);
    _gameProgressManager->OnTutorialReset.Subscribe(refresh);
    _gameProgressManager->OnTick.Subscribe([this] { RefreshWhenDue(); });
    QorBehaviour::Initialize();
}

void QuestManager::RefreshWhenDue()
{
    if (_gameProgressManager->CurrentProgress().Time > _nextUpdate)
        RefreshQuests();
}

void QuestManager::RefreshQuests()
{
    // _nextUpdate stays as it is, so a refresh that was due is tried again on the next tick.
    if (!_gameProgressManager->CanModifyProgress())
        return;
    _quests.Clear();
    if (_gameProgressManager->CurrentProgress().QuestsUnlocked()) {
        _gameProgressManager->RefreshQuests();
        _quests = _gameProgressManager->CurrentProgress().QuestsState->GetActiveQuestStates();
    }

    const int64_t now = _gameProgressManager->CurrentProgress().Time;
    // Without a timed quest this stays at the maximum, and no tick finds a refresh due.
    _nextUpdate = std::numeric_limits<int64_t>::max();
    for (const auto& quest : _quests) {
        if (quest->IsTimeless() || quest->HasEnded(now))
            continue;
        // At time 100, a quest that starts at 150 and one that ends at 120 give 120, and the first
        // tick after 120 refreshes.
        _nextUpdate = std::min(_nextUpdate, quest->IsUpcoming(now) ? quest->StartTime : quest->EndTime);
    }
    OnQuestsChanged.Fire();
}

} // namespace Client
