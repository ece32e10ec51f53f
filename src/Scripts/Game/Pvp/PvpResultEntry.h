#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Lists/PooledScroll.h"
#include "GameLogic/Pvp/PvpResult.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;

struct PvpResultItemConfig {
    Support::Ref<GameLogic::PvpResult> Result;
    /// In the list.
    bool IsLast = false;
};

/// A past duel: the opponent, the result, and buttons for the decks and for who attacked whom.
class PvpResultEntry final : public QorCore::QorBehaviour, public IScrollListEntry<PvpResultItemConfig> {
    DESCRIBED_CLASS(PvpResultEntry, QorCore::QorBehaviour);

public:
    int Spacing() const override { return 40; }
    int Height(const PvpResultItemConfig&) override { return 200; }
    void UpdateConfiguration(const PvpResultItemConfig& config) override;

private:
    void ShowDetails(const GameLogic::PvpResult& result) const;

    Engine::Handle<QorCore::QorTextUI> _enemyName;
    Engine::Handle<Engine::Image> _enemyAvatar;
    Engine::Handle<QorCore::QorTextUI> _timeAgo;
    Engine::Handle<QorCore::QorTextUI> _trophyDelta;
    Engine::Handle<Engine::SceneObject> _victory;
    Engine::Handle<Engine::SceneObject> _defeat;
    Engine::Handle<QorButton> _decksButton;
    Engine::Handle<QorButton> _detailsButton;
    /// The player was attacked, or has attacked.
    Engine::Handle<Engine::SceneObject> _monsterSide;
    Engine::Handle<Engine::SceneObject> _towerSide;
    Engine::Handle<Engine::Image> _trophyBanner;
    /// The line to the next duel.
    Engine::Handle<Engine::SceneObject> _road;
    Engine::Color _winColor;
    Engine::Color _defeatColor;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
