#pragma once

#include "Core/Screens/Activity.h"
#include "GameLogic/Quests/QuestsState.h"

namespace GameLogic {

class QuestConfiguration;
enum class OperationResult;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class QuestClientData;
class QuestManager;
class QuestViewController;

/// One quest with its levels. It closes when the quest runs out.
class QuestActivity final : public Activity {
    DESCRIBED_CLASS(QuestActivity, Activity);

public:
    using Quest = Support::Ref<const GameLogic::QuestState>;

    void ConfigureActivity(const Quest& quest) { _questState = quest; }

    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    void HandleTutorialStepIfNeeded() override;

    const GameLogic::GameProgress& Progress() const;
    /// The last known state when the quest is gone.
    const GameLogic::QuestState& QuestState() const;
    const GameLogic::QuestConfiguration& Configuration() const;
    const Client::QuestClientData& QuestClientData() const;
    bool IsOver() const;

    void StartQuestInformationActivity(int levelIndex);
    GameLogic::OperationResult StartQuestLevelBattle(const GameLogic::QuestSlotConfigId& slotId, int levelIndex);
    void Close() { ResumeParentActivity(); }
    /// Waits while something lies above the screen.
    void CloseWhenOver();

protected:
    void EnterActivity() override;

private:
    QuestViewController& QuestView() const;
    /// Its current state; null when another quest has taken its slot.
    Quest FindQuest() const;
    void OnQuestsChanged();
    void LeadToLevelIfNeeded();

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<QuestManager> _questManager;

    Quest _questState;
};

} // namespace Client
