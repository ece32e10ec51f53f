#pragma once

#include "Engine/Core/Event.h"
#include "GameLogic/Quests/QuestsState.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;

/// Keeps the list of quests to show, and refreshes the quest slots when a quest begins or ends.
class QuestManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(QuestManager, QorCore::QorBehaviour);

public:
    using QuestStates = Support::List<Support::Ref<const GameLogic::QuestState>>;

    void Initialize() override;

    const QuestStates& GetActiveQuestStates() const { return _quests; }
    Engine::Event<> OnQuestsChanged;

private:
    void RefreshQuests();
    void RefreshWhenDue();

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    QuestStates _quests;
    /// When the next quest begins or ends, in seconds of server time.
    int64_t _nextUpdate = 0;
};

} // namespace Client
