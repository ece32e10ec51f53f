#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Game/Battle/BattleActivity.h"
#include "GameLogic/Battle/BattleType.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

class BattleCamera;
class BattleController;
class BattleHand;
class DuelStatus;
class EnergyBar;
class HordeStatus;

/// The interface of a battle: the castle with its hearts, the hand, the energy, the waves. It loads and unloads the
/// battle's scene.
class BattleViewController final : public ActivityView<BattleActivity> {
    DESCRIBED_CLASS(BattleViewController, ActivityView<BattleActivity>);

public:
    void PrepareView() override;
    void EnterView() override;
    void SuspendView() override;
    void LeaveView() override;
    QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const override;
    Engine::Routine LoadSceneAndPrepareBattle();

    BattleController& Controller() const { return *_battleController; }
    const Engine::Rectangle& CardRectangle(int index) const;
    const Engine::Rectangle& EnergyBarRectangle() const;

    /// A lesson deals the first hand itself.
    bool SkipInitialCardDealingAnimation = false;
    void RunCardDealingAnimation();
    void RefreshBattleInteractability(bool interactable);
    void RefreshTutorialInteractability(bool interactable);
    void SetCardsInteractable(bool canInteract);

    // Called by the battle controller.

    void OnBattleTick();
    void OnNewHand(const Support::List<GameLogic::CardDefinition>& cards, int jokerIndex, int jokerRank);
    void OnEnergyFull();
    /// Null for a discarded hand.
    void OnCardPlayed(const GameLogic::CardDefinition* playedCard);
    void EnergyRewarded(GameLogic::FixVector2 position, GameLogic::Fix energy);
    void OnMonsterKilled();
    /// With the number of all lives lost so far.
    void OnLifeLost(int damage);
    void OnNewWave();
    void OnGameOver(float delay);
    void ShowAnnouncement(const QorCore::TextKey& text);

protected:
    void OnFrame() override;

private:
    using Hud = Engine::Handle<BattleViewController>;

    GameLogic::BattleType BattleType() const;
    void FillTitle();
    void PrepareDuel();
    void UpdateWave();
    void SetMonsterWavePreview(int waveIndex);
    void UpdateMonstersLeft();
    /// The field stays below it.
    const Engine::Rectangle& LowestSign() const;
    void OnBattleSpeedChanged(float multiplier);
    static Engine::Routine AnimateCastleIn(Hud self);
    static Engine::Routine AnimateHeartsIn(Hud self);

    /// The sounds that only this battle needs.
    QorCore::QorAssetCatalog::References GetBattleOnlyAssetReferences() const;

    /// Darkens the battlefield below a notch.
    Engine::Handle<Engine::SceneObject> _topFade;
    Engine::Handle<GenericButton> _pauseButton;
    Engine::Handle<GenericButton> _fleeButton;
    Engine::Handle<Engine::SceneObject> _levelContent;
    Engine::Handle<Engine::Rectangle> _levelSign;
    Engine::Handle<Engine::Rectangle> _duelSign;
    Engine::Handle<QorCore::QorTextUI> _levelText;
    /// The name of a quest, in a frame of its own.
    Engine::Handle<QorCore::QorTextUI> _levelTitleText;
    Engine::Handle<Engine::SceneObject> _levelTitle;
    Engine::Handle<QorCore::QorTextUI> _wavesText;
    Support::List<Engine::Handle<Engine::Image>> _waveSteps;
    Engine::Handle<QorCore::QorTextUI> _monstersLeftText;
    Engine::Handle<Engine::Image> _currentWaveMonsterIcon;
    /// Shown instead when several kinds come.
    Engine::Handle<Engine::SceneObject> _currentWaveMonsterIconMultiple;
    Engine::Handle<QorButton> _monsterInfoButton;
    Engine::Handle<Engine::Animator> _monsterInfoAnimator;
    Engine::Handle<DuelStatus> _duel;
    Engine::Handle<HordeStatus> _hordeContent;
    Engine::Handle<Engine::CanvasGroup> _announcementTextGroup;
    Engine::Handle<QorCore::QorTextUI> _announcementText;
    Engine::Curve _announcementTextAlphaCurve;
    Engine::Handle<Engine::Rectangle> _castle;
    /// The parent of the discard area, scaled as the castle.
    Engine::Handle<Engine::SceneObject> _gate;
    /// Slides in from this offset when the battle begins.
    Engine::Handle<Engine::Rectangle> _castleGraphic;
    Engine::Vector2 _castleStartPos {0, -200};
    Engine::Handle<Engine::Sprite> _heart;
    Engine::Handle<Engine::Sprite> _lostHeart;
    Support::List<Engine::Handle<Engine::Image>> _hearts;
    /// They beat as long as the battle runs.
    Engine::Handle<Engine::Animator> _heartbeat;
    Support::List<Engine::Handle<Engine::SceneObject>> _heartBreaks;
    Engine::Handle<EnergyBar> _energyBar;
    Engine::Handle<BattleHand> _hand;

    Engine::Handle<BattleController> _battleController;
    Engine::Handle<BattleCamera> _battleCamera;
    QorCore::QorAssetCatalog::References _loadedSounds;
    Support::Ref<QorCore::Task> _volumeChangeTask;
};

} // namespace Client
