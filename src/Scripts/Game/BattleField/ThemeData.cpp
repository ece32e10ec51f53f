/*
 * Looks up what a theme provides for map tiles and edits maps with tiles larger than one position.
 * LoadThemeData finds the asset by the theme's name. Sprite, size and hit tests for decorations
 * all go through GetDecorationTileData, so they agree on which names are known. IsInside and
 * RectanglePositions both count a tile's area rightwards and downwards from its upper left
 * position, and SetInMap relies on both to clear the ground for a new tile.
 */
#include "Game/BattleField/ThemeData.h"

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using namespace Support;
using enum GenericTileType;

DESCRIBE_RECORD(DecorationTileData)
{
    describe.Field("sprite", &DecorationTileData::Sprite)
        .Field("size", &DecorationTileData::Size)
        .Field("isFlat", &DecorationTileData::Ground)
        .Field("orElse", &DecorationTileData::FallbackSmallTile);
}

DESCRIBE_CLASS(ThemeData)
{
    describe.Field("ground", &ThemeData::GroundTexture)
        .Field("yard", &ThemeData::Yard)
        .Field("yardTop", &ThemeData::YardTop)
        .Field("joint", &ThemeData::Joint)
        .Field("air", &ThemeData::Air)
        .Field("dangerArea", &ThemeData::DangerAreaAnimationTemplate)
        .Field("dangerAreaHit", &ThemeData::_dangerAreaHitAnimationTemplate)
        .Field("tiles", &ThemeData::GenericTiles)
        .Field("decorations", &ThemeData::DecorationTiles)
        .Field("layouts", &ThemeData::DecorationTemplates);
}

// The index is the sum of the neighbours' values. A path with neighbours below and to the left has
// 1 + 4 = 5, which gives PathLeftDown. The order of the entries is therefore fixed.
const std::array<GenericTileType, 16> ThemeData::PathTileTypes = {
    PathHorizontal,
    PathHorizontal,
    PathVertical,
    PathVertical,
    PathHorizontal,
    PathLeftDown,
    PathLeftUp,
    PathVertical,
    PathHorizontal,
    PathRightDown,
    PathRightUp,
    PathVertical,
    PathHorizontal,
    PathHorizontal,
    PathVertical,
    PathVertical,
};

// Neighbours below and to the right give 1 + 8 = 9, the top left corner. An area one tile wide
// yields None: its tiles reach at most 1 + 2 = 3, or 4 + 8 = 12 when it runs sideways.
const std::array<GenericTileType, 16> ThemeData::DangerAreaTileTypes = {
    None,
    None,
    None,
    None,
    None,
    DangerAreaTopRight,
    DangerAreaBottomRight,
    DangerAreaMiddle,
    None,
    DangerAreaTopLeft,
    DangerAreaBottomLeft,
    DangerAreaMiddle,
    None,
    DangerAreaTop,
    DangerAreaBottom,
    DangerAreaMiddle,
};

ThemeData& ThemeData::LoadThemeData(GameLogic::LevelTheme theme)
{
    static const std::string ThemesDirectory = "Configuration/Battle/Themes";
    Engine::Resources& resources = Engine::World::Current().Resources();
    const std::string name = Support::ToText(theme);
    if (auto* data = resources.Load<ThemeData>(ThemesDirectory + "/" + name))
        return *data;
    Support::QorLog::Warn("No data for theme " + name);
    return *Engine::Handle(resources.Load<ThemeData>(ThemesDirectory + "/Grass"));
}

const DecorationTileData* ThemeData::GetDecorationTileData(const MapTile& tile) const
{
    // Generic tiles have no decoration data, so callers must expect null for them as well as for
    // unknown names.
    return tile.IsDecoration() ? DecorationTiles.TryGetValue(tile.DecorationName) : nullptr;
}

Engine::Sprite* ThemeData::GetTileSprite(const MapTile& tile) const
{
    if (tile.IsDecoration()) {
        const DecorationTileData* decoration = GetDecorationTileData(tile);
        return decoration ? decoration->Sprite.Get() : nullptr;
    }
    const auto* sprite = GenericTiles.TryGetValue(tile.Type);
    return sprite ? sprite->Get() : nullptr;
}

TilePosition ThemeData::GetTileSize(const MapTile& tile) const
{
    const DecorationTileData* decoration = GetDecorationTileData(tile);
    // An unknown decoration counts as a single tile, so IsInside still finds it and it can be
    // removed.
    return decoration ? decoration->Size : TilePosition {1, 1};
}

bool ThemeData::IsInside(TilePosition position, const MapTile& tile) const
{
    const TilePosition size = GetTileSize(tile);
    // Y counts upwards and Pos is the upper left, so a 2 by 3 tile at (3, 10) covers X 3 to 4 and
    // Y 10 down to 8.
    return position.X >= tile.Pos.X && position.X < tile.Pos.X + size.X && position.Y <= tile.Pos.Y
        && position.Y > tile.Pos.Y - size.Y;
}

List<TilePosition> ThemeData::RectanglePositions(TilePosition position, TilePosition size)
{
    List<TilePosition> positions;
    for (int row = 0; row < size.Y; ++row) {
        for (int column = 0; column < size.X; ++column)
            positions.Add({position.X + column, position.Y - row});
    }
    return positions;
}

BattleEffect& ThemeData::GetDangerAreaHitAnimationTemplate() const
{
    if (_dangerAreaHitAnimationTemplate)
        return *_dangerAreaHitAnimationTemplate;
    return BattleClientConfiguration::GetMissingBattleEffectTemplate(
        "No danger area hit animation set for theme " + Name())
        .Require<BattleEffect>();
}

bool ThemeData::SetInMap(
    List<MapTile>& tiles, TilePosition position, GenericTileType type, const std::string& decorationName) const
{
    const MapTile made {position, type, decorationName};
    // Any tile whose area holds the position goes, so pointing at one corner of a large decoration
    // removes the whole of it.
    if (made.IsEmpty())
        return std::erase_if(tiles, [&](const MapTile& tile) { return IsInside(position, tile); }) > 0;
    // Each call with None and no name takes the branch above, so the recursion is one level deep.
    // It must come before Add, or the new tile would be erased as well.
    for (const TilePosition covered : RectanglePositions(position, GetTileSize(made)))
        SetInMap(tiles, covered, None, "");
    tiles.Add(made);
    return true;
}

} // namespace Client
