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

/// The position of a tile on the battlefield, counted to the right and up.
struct TilePosition {
    int X = 0;
    int Y = 0;

    constexpr TilePosition operator+(TilePosition other) const { return {X + other.X, Y + other.Y}; }
    constexpr bool operator==(const TilePosition&) const = default;
};

DEFINE_ENUM(GenericTileType, None, TowerSlot, Ground, PathHorizontal, PathVertical, PathLeftUp, PathLeftDown,
    PathRightUp, PathRightDown, DangerAreaMiddle, DangerAreaTop, DangerAreaBottom, DangerAreaTopLeft,
    DangerAreaBottomLeft, DangerAreaTopRight, DangerAreaBottomRight);

/// A tile of a battlefield: a generic one, or a decoration that its theme knows by name.
struct MapTile {
    DESCRIBED_RECORD(MapTile);

    /// For a decoration of several tiles, its upper left one.
    TilePosition Pos;
    GenericTileType Type {};
    std::string DecorationName;

    bool IsEmpty() const { return Type == GenericTileType::None && !IsDecoration(); }
    bool IsDecoration() const { return !DecorationName.empty(); }
    bool IsPath() const { return Type >= GenericTileType::PathHorizontal && Type <= GenericTileType::PathRightDown; }
    bool IsDangerArea() const { return Type >= GenericTileType::DangerAreaMiddle; }
    std::string Name() const;

    // For editing maps. They return whether something has changed.

    bool Set(const MapTile& other);
    /// Sets the tile at a position, or removes it when the new one is empty.
    static bool SetInMap(
        Support::List<MapTile>& tiles, TilePosition position, GenericTileType type, const std::string& decorationName);
};

} // namespace Client

template <> const Engine::ValueType& Engine::TypeOf<Client::TilePosition>();
