#pragma once

#include "Game/Common/CostsAndRewards/RewardSummary.h"

namespace Client {

/// The box with the rewards of a battle, which opens when the server has sent them.
class RewardsContainer final : public Engine::Component {
    DESCRIBED_CLASS(RewardsContainer, Engine::Component);

public:
    /// When the result is shown.
    void Init(bool useWaitSpinner);
    /// Without any the box stays closed.
    void ConfigureRewards(const std::optional<GameLogic::Bag>& rewards);

private:
    static Engine::Routine Open(Engine::Handle<Engine::Rectangle> box, Engine::Vector2 size);

    Engine::Handle<Engine::Rectangle> _rewardsContainer;
    Engine::Handle<Engine::SceneObject> _rewardsWaitSpinner;
    Engine::Handle<RewardSummary> _rewardSummary;
    /// Of the open box.
    std::optional<Engine::Vector2> _size;
};

} // namespace Client
