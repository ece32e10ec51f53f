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
    /// The decoration for single free tiles where this one doesn't fit.
    std::string FallbackSmallTile;
};

/// The pictures and effects of one theme.
class ThemeData final : public Engine::DataAsset {
    DESCRIBED_CLASS(ThemeData, Engine::DataAsset);

public:
    /// Falls back to Grass for a theme without data.
    static ThemeData& LoadThemeData(GameLogic::LevelTheme theme);

    // Indexed by the neighbours of the same kind: 1 for the one below, 2 above, 4 left, 8 right.
    static const std::array<GenericTileType, 16> PathTileTypes;
    static const std::array<GenericTileType, 16> DangerAreaTileTypes;

    /// Null for an unknown decoration.
    Engine::Sprite* GetTileSprite(const MapTile& tile) const;
    const DecorationTileData* GetDecorationTileData(const MapTile& tile) const;
    TilePosition GetTileSize(const MapTile& tile) const;
    bool IsInside(TilePosition position, const MapTile& tile) const;
    /// Row by row from the top. The position is the upper left tile.
    static Support::List<TilePosition> RectanglePositions(TilePosition position, TilePosition size);

    BattleEffect& GetDangerAreaHitAnimationTemplate() const;

    /// For editing maps: replaces all tiles that the new one covers. Returns whether something has changed.
    bool SetInMap(Support::List<MapTile>& tiles, TilePosition position, GenericTileType type,
        const std::string& decorationName) const;

    Engine::Handle<Engine::Texture> GroundTexture;
    // The end of the road, below and above its tiles.
    Engine::Handle<Engine::Sprite> Yard;
    Engine::Handle<Engine::Sprite> YardTop;
    /// Where a road opens into the tile above it.
    Engine::Handle<Engine::Sprite> Joint;
    /// Particles above the field; may be missing.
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
