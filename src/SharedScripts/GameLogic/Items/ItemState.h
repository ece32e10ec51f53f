#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "Generated/OneOfN/ItemConfigId.h"

namespace GameLogic {

/// The amount of one item.
class ItemState {
public:
    ItemConfigId Id;
    int Amount = 0;

    std::string ToString() const;

    friend bool operator<(const ItemState& a, const ItemState& b) { return a.Amount < b.Amount; }

    static JsonInfo GetJsonInfo();
};

class ItemCountChangedEvent final : public GameProgressEvent {
public:
    ItemCountChangedEvent(ItemState changedItemState, int change, std::string context = "")
        : ChangedItemState(std::move(changedItemState)), Change(change), Context(std::move(context))
    {
    }

    /// Has the new amount.
    ItemState ChangedItemState;
    int Change;
    /// The reason, if the caller gave one.
    std::string Context;

    GameProgressEventType Type() const override { return GameProgressEventType::ItemCountChanged; }
};

} // namespace GameLogic
