/*
 * Fills reward and cost widgets with fixed samples when the component starts, and the account
 * widget with the current progress. The widgets come from the described fields, and the data must
 * supply at least three rows and two costs, because they are addressed by index.
 */
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/CostsAndRewards/CostItem.h"
#include "Game/Common/CostsAndRewards/RewardsContainer.h"
#include "Game/Login/AccountInfo.h"

namespace Client {

using namespace GameLogic;

/// Fills rows with four rewards, seven, none, and those of a battle; and the widgets below them with costs and an
/// account.
class SomeRewards final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(SomeRewards, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        Bag few(CurrencyType::Gold, 520);
        few.Add(CurrencyType::Gems, 10);
        few.Add(ItemConfigId(EmblemConfigId("fire_rare")), 3);
        few.Add(CardConfigId(TowerConfigId("bow")), 1);
        // Copied once the four entries are in, so that three more make seven here while the first
        // bag keeps its four.
        Bag many = few;
        many.Add(EnergyType::PveEnergy, 5);
        many.Add(CurrencyType::FuseCoin, 2);
        many.Add(CurrencyType::BasicRareCardToken, 1);
        // The last, empty bag shows how a row looks without rewards.
        const Bag rewards[] = {few, many, {}};
        for (size_t i = 0; i < std::size(rewards); ++i)
            _rows[int(i)]->GetInChildren<RewardSummary>()->Init(rewards[i], true);
        _box->Init(false);
        _box->ConfigureRewards(few);
        _costs[0]->Initialize(CurrencyType::Gold, 1200);
        _costs[1]->Initialize(ItemConfigId(EmblemConfigId("fire_common")), 8);
        // The progress is read once, so the player must be known before this component starts.
        _account->SetInfo(_progressManager->CurrentProgress());
    }

private:
    Support::List<Engine::Handle<Engine::SceneObject>> _rows;
    Engine::Handle<RewardsContainer> _box;
    Support::List<Engine::Handle<CostItem>> _costs;
    Engine::Handle<AccountInfo> _account;
    Engine::Handle<GameProgressManager> _progressManager;
};

DESCRIBE_CLASS(SomeRewards)
{
    describe.Field("rows", &SomeRewards::_rows)
        .Field("box", &SomeRewards::_box)
        .Field("costs", &SomeRewards::_costs)
        .Field("account", &SomeRewards::_account)
        .Inject("progressManager", &SomeRewards::_progressManager);
}

} // namespace Client
