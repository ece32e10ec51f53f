#pragma once

#include "Engine/Core/Event.h"
#include "GameLogic/Bag.h"
#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Items/ItemState.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/IndexedDictionary.h"

namespace Client {

class GameProgressManager;

/// What the player's counters show: the balances without rewards that are not taken yet or still fly to the counters.
/// An animation reserves its reward in a slot, lowers the slot as the reward lands, and releases it in the end.
class VisibleProgress {
public:
    explicit VisibleProgress(GameProgressManager& progressManager);

    int GetBalance(GameLogic::CurrencyType currency) const;
    int GetItemAmount(const GameLogic::ItemConfigId& item) const;
    int GetReservedAmount(const GameLogic::EntityConfigId& entity) const;

    /// Leaves a reward that the player owns already out of the counters as long as the result exists. Drop it when the
    /// player has taken the reward.
    std::shared_ptr<const GameLogic::Bag> HoldBack(const GameLogic::Bag& rewards);

    /// Gives the number of a new slot.
    int GetResourceReserveSlot(const GameLogic::EntityConfigId& entity, int amount);
    void UpdateReserve(const GameLogic::EntityConfigId& entity, int slot, int amount);
    /// A negative number stands for all slots.
    void ReleaseResource(const GameLogic::EntityConfigId& entity, int slot);
    void ReleaseAll();

    Engine::Event<const GameLogic::CurrencyBalanceChangedEvent&> OnCurrencyBalanceChanged;
    Engine::Event<const GameLogic::ItemCountChangedEvent&> OnItemCountChanged;

private:
    int GetShownAmount(const GameLogic::EntityConfigId& entity, int amount) const;
    void OnResourceChanged(const GameLogic::EntityConfigId& entity, int delta);

    GameProgressManager& _progressManager;
    std::vector<std::weak_ptr<const GameLogic::Bag>> _heldBack;
    /// The amounts in the slots of each resource. A released slot keeps its number.
    Support::IndexedDictionary<GameLogic::EntityConfigId, Support::List<int>> _entityReserves {
        {GameLogic::CurrencyType::Gems, {}}, {GameLogic::CurrencyType::Gold, {}},
        {GameLogic::CurrencyType::FuseCoin, {}}};
};

} // namespace Client
