#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Configuration/QuestClientData.h"

namespace GameLogic {

class Bag;
class MixedRewardConfiguration;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;

/// A level of a quest with its difficulty and its best possible reward.
class QuestLevelEntry final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(QuestLevelEntry, QorCore::QorBehaviour);

public:
    /// Decided by the rules' QuestState. A locked level is grey.
    DEFINE_MEMBER_ENUM(LevelStatus, Locked, Unlocked, Completed);

    /// Only an unlocked level calls back, with its index.
    void Init(const QuestClientData& look, const GameLogic::MixedRewardConfiguration& reward, int levelIndex,
        LevelStatus status, std::function<void(int)> onClick);

    QorButton& Button() const { return *_button; }

private:
    void ShowStatus(LevelStatus status) const;
    void SetupRewardPreview(const GameLogic::MixedRewardConfiguration& reward);
    GameLogic::Bag GetPreview(const GameLogic::MixedRewardConfiguration& reward) const;

    Engine::Handle<QorButton> _button;
    Engine::Handle<Engine::Image> _levelButtonImage;
    Engine::Handle<QorCore::QorTextUI> _levelNumberText;
    Engine::Handle<QorCore::QorTextUI> _difficultyText;
    Engine::Handle<Engine::Image> _glowImage;
    Engine::Handle<Engine::SceneObject> _lockedContents;
    Engine::Handle<Engine::SceneObject> _unlockedContents;
    Engine::Handle<Engine::SceneObject> _completedContents;
    /// The line from the level before.
    Engine::Handle<Engine::Image> _trail;
    Engine::Color _travelled;

    Engine::Handle<Engine::SceneObject> _rewardContainer;
    Engine::Handle<QorButton> _rewardButton;
    Engine::Handle<Engine::Image> _rewardButtonImage;
    Engine::Handle<Engine::Image> _rewardIcon;
    Engine::Handle<Engine::SceneObject> _rewardStarsParent;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
