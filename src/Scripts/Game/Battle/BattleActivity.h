#pragma once

#include "CommonUI/Layout/QorCanvasScaler.h"
#include "Core/Screens/Activity.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattleData;
class CardDefinition;

} // namespace GameLogic

namespace Client {

class BattleViewController;
class ConfigurationManager;
class FinishedBattle;
class GameProgressManager;
class ServerConnector;

/// The screen of a battle. The result dialog opens on top of it.
class BattleActivity final : public Activity {
    DESCRIBED_CLASS(BattleActivity, Activity);

public:
    void ConfigureActivity(Support::Ref<GameLogic::BattleData> battleData) { _battleData = std::move(battleData); }

    bool IsRootActivity() const override { return true; }
    bool BackActionPutsAppToBackground() const override { return true; }
    /// The result is sent while the end is still shown, and its dialog shows the wait.
    bool HandlesServerWait() const override { return true; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Battle; }
    Engine::Vector2 ReferenceResolution() const override { return QorCanvasScaler::Resolution21By9; }

    Engine::Routine PredownloadContent() override;
    void HandleTutorialStepIfNeeded() override;
    void OnTutorialStepReset() override;

    const Support::Ref<GameLogic::BattleData>& BattleData() const { return _battleData; }
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    GameProgressManager& Progress() const { return *_progressManager; }
    /// Whether a full energy bar brings the hint to play a card.
    bool CanShowPlayCardInstruction = true;

    // Called by the view.

    void Pause();
    void Flee();
    /// Sends the result and saves the progress, so that a restart doesn't lose it.
    void OnGameOver();
    /// Opens the result dialog, after the end was shown.
    void FinishBattle();
    void OnCardsFlipped(int handNumber);
    void OnCardPlayed();
    /// Opens the card's information, but not in a lesson.
    void CardLongClicked(const GameLogic::CardDefinition& card);
    void ShowWaveInfoDialog();

protected:
    void PrepareActivity() override { CanShowPlayCardInstruction = true; }
    void EnterActivity() override;
    void ResumeActivity() override;
    void OnFrame() override;

private:
    BattleViewController& Hud() const;
    void ForceCardDrag(int slotIndex, int cardIndex);
    /// Shows the story of the lesson's step; the next step follows it.
    void TellAndAdvance();

    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Support::Ref<GameLogic::BattleData> _battleData;
    /// Set from the end of the battle until the result dialog opens.
    Support::Ref<FinishedBattle> _finishedBattle;
};

} // namespace Client
