#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Generated/OneOfN/EntityConfigId.h"

namespace Client {

class ActivityManager;
class GameProgressManager;

/// A part of a price: its picture and the amount, in another colour while the player has less. A touch explains it.
class CostItem final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(CostItem, QorCore::QorBehaviour);

public:
    /// Cards are no cost.
    void Initialize(const GameLogic::EntityConfigId& id, int amount);

private:
    int GetOwnedAmount(const GameLogic::EntityConfigId& id) const;

    Engine::Handle<Engine::Image> _icon;
    /// Of an emblem; may be missing.
    Engine::Handle<Engine::SceneObject> _rarityStars;
    Engine::Handle<QorCore::QorTextUI> _amountText;
    // Colours of the amount.
    Engine::Color _enough;
    Engine::Color _lacking;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
