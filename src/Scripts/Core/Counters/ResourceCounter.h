#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Subscriptions.h"
#include "Generated/OneOfN/EntityConfigId.h"

namespace GameLogic {

class TimedResourceState;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class GameProgressManager;

/// The player's amount of one resource, and for an energy the time until there is more. A touch explains the resource.
/// Derived classes format the amount.
class ResourceCounter : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ResourceCounter, QorCore::QorBehaviour);

public:
    /// Empty until there is something to count.
    const GameLogic::EntityConfigId& Entity() const { return _entity; }

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { Heard.Clear(); }

    /// The explanation opens beside that place.
    void Count(const GameLogic::EntityConfigId& entity, const Engine::Rectangle& explainedAt);
    void Refresh();
    virtual int GetBalance(GameLogic::CurrencyType currency) const;
    virtual void ShowAmount(int amount) = 0;
    virtual void ShowEnergy(const GameLogic::TimedResourceState& energy) = 0;

    QorCore::QorTextUI& Amount() const { return *_amount; }
    Engine::Image& Icon() const { return *_icon; }

    Engine::Handle<GameProgressManager> ProgressManager;
    /// While the counter is enabled.
    Subscriptions Heard;

private:
    /// Around gems.
    Engine::Handle<Engine::SceneObject> _ring;
    Engine::Handle<Engine::Image> _icon;
    Engine::Handle<QorCore::QorTextUI> _amount;
    Engine::Handle<QorCore::QorTextUI> _countdown;
    Engine::Handle<ActivityManager> _activityManager;
    GameLogic::EntityConfigId _entity;
    /// Refreshed once at the end of a frame: a reward may arrive and be held back in the same one.
    bool _isStale = false;
};

} // namespace Client
