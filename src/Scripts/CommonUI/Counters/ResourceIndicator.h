#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Subscriptions.h"
#include "Generated/OneOfN/EntityConfigId.h"

namespace Client {

class ActivityManager;
class GameProgressManager;

/// A counter in the head of a screen or dialog: what the player has of one thing, and for an energy the time until
/// there is more. A touch explains it.
class ResourceIndicator final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ResourceIndicator, QorCore::QorBehaviour);

public:
    void Prepare(const GameLogic::EntityConfigId& entity);

protected:
    void OnEnable() override;
    void OnDisable() override { _heard.Clear(); }

private:
    void Refresh();
    void ShowEnergy(GameLogic::EnergyType energy);

    /// Around gems.
    Engine::Handle<Engine::SceneObject> _ring;
    Engine::Handle<Engine::Image> _icon;
    /// Of an emblem; may be missing.
    Engine::Handle<Engine::SceneObject> _rarityStars;
    Engine::Handle<QorCore::QorTextUI> _amount;
    Engine::Handle<QorCore::QorTextUI> _countdownTimer;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ActivityManager> _activityManager;

    GameLogic::EntityConfigId _entity;
    Subscriptions _heard;
};

} // namespace Client
