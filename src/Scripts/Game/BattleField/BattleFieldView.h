#pragma once

#include "Engine/Drawing/MeshRenderer.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Game/BattleField/LevelClientData.h"
#include "Game/BattleField/Portal.h"
#include "Game/BattleField/ThemeData.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Ids.h"

namespace Client {

/// The ground of a battle: tiles of 2 units, generated from the paths and danger areas of the rules, in the style of a
/// theme.
class BattleFieldView final : public Engine::Component {
    DESCRIBED_CLASS(BattleFieldView, Engine::Component);

public:
    static constexpr int TilemapWidth = 16;
    static constexpr int TilemapHeight = 24;

    /// Null for a level without a record of its own.
    static LevelClientData* GetLevelClientData(const GameLogic::LevelConfigId& levelId);

    /// The level's data may be null.
    void SetConfig(GameLogic::LevelTheme levelTheme, Support::Ref<GameLogic::BattlefieldConfiguration> fieldConfig,
        LevelClientData* levelData);
    /// Rebuilds the ground. Returns its theme.
    ThemeData& Refresh();

    void OnBattleSpeedChanged(float timeMultiplier);
    void OnMonsterGroupSpawned(int pathIndex);

    // The grid, also for small maps.

    static TilePosition WorldToTile(Engine::Vector2 world);
    static TilePosition WorldToTile(GameLogic::FixVector2 world);
    /// The centre of the tile.
    static Engine::Vector2 TileToWorld(TilePosition tile);
    static void AddTowerSlotTiles(const GameLogic::BattlefieldConfiguration& config, Support::List<MapTile>& tiles);
    /// Lays paths and danger areas over the tiles.
    static void GenerateStructuresFromConfig(
        const GameLogic::BattlefieldConfiguration& config, Support::List<MapTile>& tiles);
    /// The tiles to draw: the structures, and the decorations that fit beside them and the tower slots.
    static Support::List<MapTile> MergeTileLayers(const ThemeData& theme,
        const GameLogic::BattlefieldConfiguration& config, const Support::List<MapTile>& foreground,
        const Support::List<MapTile>& background);

    /// In tiles, from the lower left one.
    struct TileRectangle {
        TilePosition Corner;
        TilePosition Size;

        bool operator==(const TileRectangle&) const = default;
    };
    /// Rectangles that together cover each tile of a danger area once.
    static Support::List<TileRectangle> DangerAreaCoverRectangles(const Support::List<MapTile>& tiles);

    /// The height of the highest entry.
    float RoadTop() const;
    /// Hides decorations that the upper edge of the screen would cut. Its height is that in the world.
    void ClearUpperEdge(float top) const;

private:
    void RefreshGround(const ThemeData& theme);
    void InstantiateTile(const ThemeData& theme, const MapTile& tile);
    /// Opens the rims of roads that meet.
    void JoinRoads(const ThemeData& theme, const Support::List<MapTile>& tiles);
    void AddDangerAreaEffect(const Engine::SceneObject& effect, const TileRectangle& area);
    void AddPortals();

    Engine::Handle<Engine::MeshRenderer> _backgroundRenderer;
    Engine::Handle<Engine::SpriteRenderer> _yard;
    Engine::Handle<Engine::SpriteRenderer> _yardTop;
    /// The parent of everything that is generated.
    Engine::Handle<Engine::SceneObject> _tileContainer;
    // By the side from which the path comes.
    Engine::Handle<Portal> _topPortalTemplate;
    Engine::Handle<Portal> _leftPortalTemplate;
    Engine::Handle<Portal> _rightPortalTemplate;

    GameLogic::LevelTheme _levelTheme {};
    Support::Ref<GameLogic::BattlefieldConfiguration> _fieldConfig;
    Engine::Handle<LevelClientData> _levelData;

    /// By path; empty for a path without a portal.
    Support::List<Engine::Handle<Portal>> _portals;
    Support::List<Engine::Handle<Engine::ParticleSystem>> _dangerAreaParticles;
    float _currentTimeMultiplier = 1;
};

} // namespace Client
