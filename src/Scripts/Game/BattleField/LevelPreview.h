#pragma once

#include "Engine/Interface/Image.h"
#include "Game/BattleField/MapTile.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"

namespace GameLogic {

enum class LevelTheme;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;

/// A small map of a level's battlefield, in the colours of its theme. The template says what each kind of tile looks
/// like; the tiles lie on a grid of 24 units below the container, whose scale makes them larger or flatter.
class LevelPreview final : public Engine::Component {
    DESCRIBED_CLASS(LevelPreview, Engine::Component);

public:
    /// Rebuilds the map.
    void Init(ConfigurationManager& configuration, GameLogic::LevelTheme theme,
        const GameLogic::BattlefieldConfigId& battlefieldId, bool isPvp);

    static constexpr int TileSize = 24;
    static Engine::Vector2 TileToSpritePos(TilePosition tile);

private:
    /// Null for a kind that is not shown.
    const Engine::Image* TemplateFor(const MapTile& tile) const;
    void AddTile(const Engine::SceneObject& tileTemplate, TilePosition position);
    void AddPathStart(const Support::List<GameLogic::Waypoint>& path);

    Engine::Handle<Engine::SceneObject> _container;
    Engine::Handle<Engine::Image> _background;
    Engine::Handle<Engine::Image> _grid;
    Engine::Handle<Engine::Image> _castle;

    // Templates of tiles.

    Engine::Handle<Engine::Image> _pathTile;
    Engine::Handle<Engine::Image> _towerTile;
    Engine::Handle<Engine::Image> _dangerAreaTile;
    /// Below the tiles.
    Engine::Handle<Engine::Image> _dangerAreaLight;
    Engine::Handle<Engine::SceneObject> _portalTile;
    /// In the portal's tile.
    Engine::Handle<Engine::Image> _portal;
    Engine::Handle<Engine::SceneObject> _arrowTile;
    /// Inside the arrow's tile, so that a flattened map doesn't skew it. Drawn pointing down.
    Engine::Handle<Engine::SceneObject> _arrow;
};

} // namespace Client
