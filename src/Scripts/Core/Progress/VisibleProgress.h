#pragma once

#include "Engine/Core/Event.h"
#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Items/ItemState.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/IndexedDictionary.h"

namespace Client {

class GameProgressManager;

/// What the player's counters show: his balances without what still flies to them. An animation reserves a reward in a
/// slot, lowers the slot as the reward lands, and releases it in the end.
class VisibleProgress {
public:
    explicit VisibleProgress(GameProgressManager& progressManager);

    int GetBalance(GameLogic::CurrencyType currency) const;
    int GetItemAmount(const GameLogic::ItemConfigId& item) const;
    int GetReservedAmount(const GameLogic::EntityConfigId& entity) const;

    /// Gives the number of a new slot.
    int GetResourceReserveSlot(const GameLogic::EntityConfigId& entity, int amount);
    void UpdateReserve(const GameLogic::EntityConfigId& entity, int slot, int amount);
    /// A negative number stands for all slots.
    void ReleaseResource(const GameLogic::EntityConfigId& entity, int slot);
    void ReleaseAll();

    Engine::Event<const GameLogic::CurrencyBalanceChangedEvent&> OnCurrencyBalanceChanged;
    Engine::Event<const GameLogic::ItemCountChangedEvent&> OnItemCountChanged;

private:
    void OnResourceChanged(const GameLogic::EntityConfigId& entity, int delta);

    GameProgressManager& _progressManager;
    /// The amounts in the slots of each resource. A released slot keeps its number.
    Support::IndexedDictionary<GameLogic::EntityConfigId, Support::List<int>> _entityReserves {
        {GameLogic::CurrencyType::Gems, {}}, {GameLogic::CurrencyType::Gold, {}},
        {GameLogic::CurrencyType::FuseCoin, {}}};
};

} // namespace Client
