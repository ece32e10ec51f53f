#pragma once

#include "Engine/Core/Described.h"
#include "Support/Enum.h"
#include "Support/List.h"

#include <string>

namespace Engine {
class ValueType;
template <typename T> const ValueType& TypeOf();
} // namespace Engine

namespace Client {

using Support::List;

/// The place of a tile on the battlefield: so many to the right and up.
struct TilePosition {
    int X = 0;
    int Y = 0;

    constexpr TilePosition operator+(TilePosition other) const { return {X + other.X, Y + other.Y}; }
    constexpr bool operator==(const TilePosition&) const = default;
};

enum class GenericTileType {
    None,
    TowerSlot,
    Ground,
    PathHorizontal,
    PathVertical,
    PathLeftUp,
    PathLeftDown,
    PathRightUp,
    PathRightDown,
    DangerAreaMiddle,
    DangerAreaTop,
    DangerAreaBottom,
    DangerAreaTopLeft,
    DangerAreaBottomLeft,
    DangerAreaTopRight,
    DangerAreaBottomRight,
};
ENUM_NAMES(GenericTileType, None, TowerSlot, Ground, PathHorizontal, PathVertical, PathLeftUp, PathLeftDown,
    PathRightUp, PathRightDown, DangerAreaMiddle, DangerAreaTop, DangerAreaBottom, DangerAreaTopLeft,
    DangerAreaBottomLeft, DangerAreaTopRight, DangerAreaBottomRight)

/// A tile of a battlefield: a generic one, or a decoration that its theme knows by name.
struct MapTile {
    DESCRIBED_RECORD(MapTile);

    /// Of a decoration that is larger than one tile, the upper left one.
    TilePosition Pos;
    GenericTileType Type {};
    std::string DecorationName;

    bool IsEmpty() const { return Type == GenericTileType::None && !IsDecoration(); }
    bool IsDecoration() const { return !DecorationName.empty(); }
    bool IsPath() const { return Type >= GenericTileType::PathHorizontal && Type <= GenericTileType::PathRightDown; }
    bool IsDangerArea() const { return Type >= GenericTileType::DangerAreaMiddle; }
    std::string Name() const;

    // For whoever edits a map. They tell whether something has changed.

    bool Set(const MapTile& other);
    /// Puts a tile into a list, or takes it out when the new one is empty.
    static bool SetInMap(
        Support::List<MapTile>& tiles, TilePosition position, GenericTileType type, const std::string& decorationName);
};

} // namespace Client

template <> const Engine::ValueType& Engine::TypeOf<Client::TilePosition>();
