#include "CommonUI/RewardsContainer.h"
#include "Engine/Data/Describe.h"

namespace Client {

/// Fills rows with rewards: four things, seven, none, and what a battle has brought.
class SomeRewards final : public Engine::Component {
    DESCRIBED_CLASS(SomeRewards, Engine::Component);

protected:
    void OnStart() override
    {
        Bag few(CurrencyType::Gold, 520);
        few.Add(CurrencyType::Gems, 10);
        few.Add(ItemConfigId(EmblemConfigId("fire_rare")), 3);
        few.Add(CardConfigId(TowerConfigId("bow")), 1);
        Bag many = few;
        many.Add(EnergyType::PveEnergy, 5);
        many.Add(CurrencyType::FuseCoin, 2);
        many.Add(CurrencyType::BasicRareCardToken, 1);
        const Bag rewards[] = {few, many, {}};
        for (size_t i = 0; i < std::size(rewards); ++i)
            _rows[int(i)]->GetInChildren<RewardSummary>()->Init(rewards[i], true);
        _box->Init(false);
        _box->ConfigureRewards(few);
    }

private:
    Support::List<Engine::Handle<Engine::SceneObject>> _rows;
    Engine::Handle<RewardsContainer> _box;
};

DESCRIBE_CLASS(SomeRewards)
{
    describe.Field("rows", &SomeRewards::_rows).Field("box", &SomeRewards::_box);
}

} // namespace Client
