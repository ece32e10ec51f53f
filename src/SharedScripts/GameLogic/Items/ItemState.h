#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "Generated/OneOfN/ItemConfigId.h"

namespace GameLogic {

/// How many the player has of one item.
class ItemState {
public:
    ItemConfigId Id;
    int Amount = 0;

    std::string ToString() const;

    friend bool operator<(const ItemState& a, const ItemState& b) { return a.Amount < b.Amount; }

    static const JsonInfo& GetJsonInfo();
};

class ItemCountChangedEvent final : public GameProgressEvent {
public:
    ItemCountChangedEvent(ItemState changedItemState, int change)
        : ChangedItemState(std::move(changedItemState)), Change(change)
    {
    }

    /// With the new amount.
    ItemState ChangedItemState;
    int Change;

    GameProgressEventType Type() const override { return GameProgressEventType::ItemCountChanged; }
};

} // namespace GameLogic
