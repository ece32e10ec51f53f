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
    /// What it last was when the player no longer has it.
    const GameLogic::QuestState& QuestState() const;
    const GameLogic::QuestConfiguration& Configuration() const;
    const Client::QuestClientData& QuestClientData() const;
    bool IsOver() const;

    void StartQuestInformationActivity(int levelIndex);
    GameLogic::OperationResult StartQuestLevelBattle(const GameLogic::QuestSlotConfigId& slotId, int levelIndex);
    void Close() { ResumeParentActivity(); }
    /// Unless something else lies above it.
    void CloseWhenOver();

protected:
    void EnterActivity() override;

private:
    QuestViewController& QuestView() const;
    /// In the progress that is in force; null when another quest has taken its place.
    Quest FindQuest() const;
    void OnQuestsChanged();
    void LeadToLevelIfNeeded();

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<QuestManager> _questManager;

    Quest _questState;
};

} // namespace Client
