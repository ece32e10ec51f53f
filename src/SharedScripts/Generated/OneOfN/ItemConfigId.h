#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

/// The configuration of an inventory item, or none. Emblems are the only kind of item.
class ItemConfigId {
public:
    ItemConfigId() = default;
    ItemConfigId(EmblemConfigId id);

    bool IsNone() const { return _emblem.IsNone(); }
    explicit operator bool() const { return !IsNone(); }

    /// False for an empty id.
    bool Is(const EmblemConfigId& id) const { return id && _emblem == id; }
    const EmblemConfigId& AsEmblemConfigId() const { return _emblem; }
    template <typename Emblem> decltype(auto) Match(Emblem emblem) const { return emblem(_emblem); }

    const std::string& ToString() const { return _emblem.ToString(); }

    friend bool operator==(const ItemConfigId&, const ItemConfigId&) = default;

    static JsonInfo GetJsonInfo();

private:
    void Validate();

    EmblemConfigId _emblem;
};

} // namespace GameLogic

template <> struct std::hash<GameLogic::ItemConfigId> {
    size_t operator()(const GameLogic::ItemConfigId& id) const { return std::hash<std::string>()(id.ToString()); }
};
