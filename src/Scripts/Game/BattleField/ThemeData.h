#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "Game/Battle/Objects/BattleEffect.h"
#include "Game/BattleField/MapTile.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "Support/IndexedDictionary.h"

#include <array>

namespace Client {

/// Something that stands or lies on the ground.
struct DecorationTileData {
    DESCRIBED_RECORD(DecorationTileData);

    Engine::Handle<Engine::Sprite> Sprite;
    /// In tiles.
    TilePosition Size = {1, 1};
    /// It is flat, so it may lie next to a path.
    bool Ground = false;
    /// The decoration that fills what is free when this one has no room.
    std::string FallbackSmallTile;
};

/// What battlefields of one theme are made of.
class ThemeData final : public Engine::DataAsset {
    DESCRIBED_CLASS(ThemeData, Engine::DataAsset);

public:
    /// A theme that has no data yet looks like Grass.
    static ThemeData& LoadThemeData(GameLogic::LevelTheme theme);

    // By which neighbours are of the same kind: 1 is the one below, 2 above, 4 to the left, 8 to the right.
    static const std::array<GenericTileType, 16> PathTileTypes;
    static const std::array<GenericTileType, 16> DangerAreaTileTypes;

    /// Null for a decoration that the theme doesn't know.
    Engine::Sprite* GetTileSprite(const MapTile& tile) const;
    const DecorationTileData* GetDecorationTileData(const MapTile& tile) const;
    TilePosition GetTileSize(const MapTile& tile) const;
    bool IsInside(TilePosition position, const MapTile& tile) const;
    /// Row by row from the top, where the position is the upper left one.
    static Support::List<TilePosition> RectanglePositions(TilePosition position, TilePosition size);

    BattleEffect& GetDangerAreaHitAnimationTemplate() const;

    /// For whoever edits a map: puts a tile in the place of all that it covers. Tells whether something has changed.
    bool SetInMap(Support::List<MapTile>& tiles, TilePosition position, GenericTileType type,
        const std::string& decorationName) const;

    Engine::Handle<Engine::Texture> GroundTexture;
    // The end of the road, below and above its tiles.
    Engine::Handle<Engine::Sprite> Yard;
    Engine::Handle<Engine::Sprite> YardTop;
    /// Where a road opens into the tile above it.
    Engine::Handle<Engine::Sprite> Joint;
    /// What drifts above the field; may be missing.
    Engine::Handle<Engine::SceneObject> Air;
    /// Lies over each danger area; may be missing.
    Engine::Handle<Engine::SceneObject> DangerAreaAnimationTemplate;
    Support::IndexedDictionary<GenericTileType, Engine::Handle<Engine::Sprite>> GenericTiles;
    Support::IndexedDictionary<std::string, DecorationTileData> DecorationTiles;
    /// Layouts by their names.
    Support::IndexedDictionary<std::string, Support::List<MapTile>> DecorationTemplates;

private:
    Engine::Handle<BattleEffect> _dangerAreaHitAnimationTemplate;
};

} // namespace Client
