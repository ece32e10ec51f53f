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

/// The chest that fills with time. The stronger the player's best monsters are, the more it holds.
class MonsterLootDialog final : public AbstractDialog {
    DESCRIBED_CLASS(MonsterLootDialog, AbstractDialog);

public:
    /// For when another player uses this device: tiers are compared with the player's own last one.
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
    /// The text with its clock.
    Engine::Handle<Engine::SceneObject> _collectInSign;
    Engine::Handle<QorCore::QorTextUIWithTimer> _fullIn;
    Engine::Handle<ProgressBar> _progressBar;
    /// Its width shows the tier as stars.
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
    /// -1 before the first one.
    QorCore::CachedPrefInt _previousRewardTier {PreviousRewardTierPref, -1};
};

} // namespace Client
