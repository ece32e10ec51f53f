#pragma once

#include "CommonUI/Bars/ProgressBar.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Engine/Animation/Animator.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"
#include "MonsterLootSimulationView.h"
#include "QorCore/Preferences/CachedPref.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace GameLogic {

class MonsterLootChestState;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class HighlightManager;

/// What the player's best monsters have found while time passed. The stronger they are, the more they bring.
class MonsterLootDialog final : public AbstractDialog {
    DESCRIBED_CLASS(MonsterLootDialog, AbstractDialog);

public:
    /// Another player's monsters are no measure for the next one's.
    static void ForgetPlayer();

    std::string TrackingId() const override { return "MonsterLootDialog"; }
    void EnterDialog() override;

private:
    const GameLogic::MonsterLootChestState& Chest() const;
    void RefreshView();
    void ShowTime();
    void ShowTier();
    void NoticeTierChange(int tier);
    GameLogic::Bag GetPossibleHourlyRewards() const;
    void CollectRewards();

    Engine::Handle<GenericButton> _collectButton;
    Engine::Handle<RewardSummary> _currentRewards;
    Engine::Handle<QorCore::QorTextUIWithTimer> _collectIn;
    /// With its clock.
    Engine::Handle<Engine::SceneObject> _collectInSign;
    Engine::Handle<QorCore::QorTextUIWithTimer> _fullIn;
    Engine::Handle<ProgressBar> _progressBar;
    /// As wide as its stars.
    Engine::Handle<Engine::Rectangle> _deckRanking;
    Engine::Handle<QorCore::QorTextUI> _goldRateText;
    Engine::Handle<MonsterLootSimulationView> _simulationView;
    Engine::Handle<GenericButton> _infoButton;
    Engine::Handle<Engine::Animator> _ratingIncreaseAnimation;
    Engine::Handle<Engine::Animator> _ratingDecreaseAnimation;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<HighlightManager> _highlightManager;

    static constexpr const char* PreviousRewardTierPref = "monster_loot_previous_reward_tier";
    /// -1 until the player has seen one.
    QorCore::CachedPrefInt _previousRewardTier {PreviousRewardTierPref, -1};
};

} // namespace Client
