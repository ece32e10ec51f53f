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

/// A battle that the player fights. It leads to its result.
class BattleActivity final : public Activity {
    DESCRIBED_CLASS(BattleActivity, Activity);

public:
    void ConfigureActivity(Support::Ref<GameLogic::BattleData> battleData) { _battleData = std::move(battleData); }

    bool IsRootActivity() const override { return true; }
    bool BackActionPutsAppToBackground() const override { return true; }
    /// Its reward does, while the player still watches the end.
    bool HandlesServerWait() const override { return true; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Battle; }
    Engine::Vector2 ReferenceResolution() const override { return QorCanvasScaler::Resolution21By9; }

    Engine::Routine PredownloadContent() override;
    void HandleTutorialStepIfNeeded() override;
    void OnTutorialStepReset() override;

    const Support::Ref<GameLogic::BattleData>& BattleData() const { return _battleData; }
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    GameProgressManager& Progress() const { return *_progressManager; }
    /// A new player hears when it is his turn.
    bool CanShowPlayCardInstruction = true;

    // For the view.

    void Pause();
    void Flee();
    /// The battle is decided. From now on nothing can take away what it brings.
    void OnGameOver();
    /// Its end was shown.
    void FinishBattle();
    void OnCardsFlipped(int handNumber);
    void OnCardPlayed();
    /// A card of the hand explains itself, but not in a lesson.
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
    /// Tells the story of the lesson's step, and goes on after it.
    void TellAndAdvance();

    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Support::Ref<GameLogic::BattleData> _battleData;
    /// Between the end and its result.
    Support::Ref<FinishedBattle> _finishedBattle;
};

} // namespace Client
