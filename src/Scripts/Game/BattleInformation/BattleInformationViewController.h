#pragma once

#include "BattleInformationActivity.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Animation/Animator.h"

namespace Client {

class BattleInfoPlayerNameplate;
class DeckInfoPanel;
class HordeStatusView;
class LevelPreview;
class LevelTypeTag;
class RewardSummary;

/// Shows the battlefield, the monsters or the opponent, and the player's deck.
class BattleInformationViewController final : public ActivityView<BattleInformationActivity> {
    DESCRIBED_CLASS(BattleInformationViewController, ActivityView<BattleInformationActivity>);

public:
    void PrepareView() override;
    void RefreshView() override { RefreshDeck(); }

    /// They are coloured by what the player can pay, which changes with time.
    void RefreshCosts();
    /// Hides the parts that describe an opponent until there is one.
    void SetLoadingOpponent(bool isLoading);
    void ShowOpponent(const GameLogic::OpponentData& opponent);
    /// Blocks all taps until the battle opens.
    void SetStartingBattle(bool isStarting);

    // What lessons point to.

    const Engine::Rectangle& PlayButton() const { return _playButton->Rectangle(); }
    const Engine::Rectangle& EditDeckButton() const { return _editDeckButton->Rectangle(); }

private:
    void RefreshDeck();
    void PreparePvePreview();
    void PreparePvpPreview();
    void ShowMonsters();
    void ShowReward(const GameLogic::OpponentData& opponent);
    void StartBattle();

    /// Arranges the parts for a level, a duel or a horde.
    Engine::Handle<Engine::Animator> _layout;
    Engine::Handle<QorButton> _playButton;
    Engine::Handle<GenericButton> _editDeckButton;
    Engine::Handle<Engine::SceneObject> _battleLoadingBar;
    Engine::Handle<Engine::SceneObject> _touchBlocker;
    Engine::Handle<LevelPreview> _levelPreview;
    Engine::Handle<MonstersInfoPanel> _monstersPanel;
    Engine::Handle<Engine::Image> _monstersPanelBackground;
    Engine::Handle<DeckInfoPanel> _deckPanel;
    Engine::Handle<Engine::Image> _deckPanelBackground;

    Support::List<Engine::Handle<Engine::SceneObject>> _pveParts;
    Engine::Handle<LevelTypeTag> _levelTypeTag;
    Engine::Handle<HordeStatusView> _hordeStatusView;

    Support::List<Engine::Handle<Engine::SceneObject>> _pvpParts;
    Engine::Handle<GenericButton> _rerollButton;
    Engine::Handle<QorButton> _pvpMenuButton;
    Engine::Handle<BattleInfoPlayerNameplate> _opponentNameplate;
    Engine::Handle<BattleInfoPlayerNameplate> _playerNameplate;
    Engine::Handle<QorCore::QorTextUI> _trophyDelta;
    Engine::Handle<QorCore::QorTextUI> _tierText;
    Engine::Handle<Engine::Image> _tierIcon;
    Engine::Handle<RewardSummary> _opponentReward;
};

} // namespace Client
