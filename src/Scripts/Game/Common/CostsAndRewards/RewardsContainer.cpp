/*
 * Shows the rewards once they are known. Init closes the box and may start a spinner;
 * ConfigureRewards stops the spinner, opens the box if there is something in it, and passes the
 * rewards, or an empty bag, to the summary.
 */
#include "Game/Common/CostsAndRewards/RewardsContainer.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using namespace GameLogic;
using Engine::Vector2;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(RewardsContainer)
{
    describe.Field("box", &RewardsContainer::_rewardsContainer)
        .Field("spinner", &RewardsContainer::_rewardsWaitSpinner)
        .Field("summary", &RewardsContainer::_rewardSummary);
}

void RewardsContainer::Init(bool useWaitSpinner)
{
    _rewardsWaitSpinner->SetActive(useWaitSpinner);
    _rewardsContainer->Object().SetActive(false);
}

void RewardsContainer::ConfigureRewards(const std::optional<Bag>& rewards)
{
    _rewardsWaitSpinner->SetActive(false);
    if (rewards && !rewards->IsEmpty()) {
        // Read once and before Open, which sets the height to 0; a later reading could find the
        // box half open.
        if (!_size)
            _size = _rewardsContainer->Size();
        _rewardsContainer->Object().SetActive(true);
        StartTask(*this, Open(_rewardsContainer, *_size));
    }
    _rewardSummary->Init(rewards.value_or(Bag()), true);
}

/// Each frame covers a growing part of the remaining way.
Engine::Routine RewardsContainer::Open(Engine::Handle<Engine::Rectangle> box, Vector2 size)
{
    box->SetSize({size.X, 0});
    co_yield Task::SoftTween(1, [=](float phase) {
        // The box may be gone before the tween ends. Toward a height of 100, phases of 0.5 and
        // then 0.6 give 50 and 80.
        if (box)
            box->SetSize(box->Size() + (size - box->Size()) * std::min(phase, 1.0f));
    });
}

} // namespace Client
