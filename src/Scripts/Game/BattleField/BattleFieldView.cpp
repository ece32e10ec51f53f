/*
 * Builds the ground of a battle from its configuration and a theme, and keeps it in step with the
 * running fight. Waypoints and danger areas become typed tiles, decorations are fitted around
 * them, and the result is turned into sprites, road joints, particles and portals under one
 * container. SetConfig must come before Refresh, which throws the old content away and builds
 * everything anew. ClearUpperEdge and the spawn and speed events then work on what Refresh has
 * left behind. The static grid functions need no instance, so small maps can share them.
 */
#include "Game/BattleField/BattleFieldView.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/UI/UiTools.h"

#include <cmath>

namespace Client {

using Engine::SceneObject;
using Engine::Vector2;
using GameLogic::BattlefieldConfiguration;
using GameLogic::FixVector2;

namespace {

// Both conversions between world and grid use this, so they stay inverse to each other.
constexpr float TileSize = 2;
/// About where the camera looks.
constexpr float MiddleOfScreen = 24;
constexpr const char* PathSortingLayer = "OnGround0";
constexpr const char* DecorationSortingLayer = "AboveGround0";

using TileSet = List<TilePosition>;

void AddOnce(TileSet& set, TilePosition position)
{
    // Keeps positions unique and in the order in which they were first found. The search is
    // linear, which suits the size of a battlefield.
    if (!set.Contains(position))
        set.Add(position);
}

TileSet PathPositions(const BattlefieldConfiguration& config)
{
    TileSet positions;
    for (const auto& path : config.WaypointsByPath) {
        // Only tiles with a waypoint become road; nothing fills the gaps between two of them.
        // Waypoints more than a tile apart leave a broken road.
        for (const GameLogic::Waypoint& waypoint : path)
            AddOnce(positions, BattleFieldView::WorldToTile(waypoint.Position));
    }
    return positions;
}

TileSet DangerPositions(const BattlefieldConfiguration& config)
{
    TileSet positions;
    for (const auto& area : config.DangerAreas) {
        // Pulling the edges in by half a unit keeps them from rounding into the next tile. An area
        // from x = -1 to 3 gives columns 8 and 9; without this, 3 would become 9.5 and round to
        // 10.
        const TilePosition from = BattleFieldView::WorldToTile(area.Min + FixVector2::Half);
        const TilePosition to = BattleFieldView::WorldToTile(area.Max - FixVector2::Half);
        for (int x = from.X; x <= to.X; ++x) {
            for (int y = from.Y; y <= to.Y; ++y)
                AddOnce(positions, {x, y});
        }
    }
    return positions;
}

/// In the order of the bits that select a tile type.
constexpr TilePosition Neighbours[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};

GenericTileType TypeAmong(
    const TileSet& same, TilePosition position, const std::array<GenericTileType, 16>& typesByNeighbours)
{
    // Below counts 1, above 2, left 4 and right 8. A tile with neighbours above and below gets
    // index 3, one with neighbours on the left and right gets 12. The table must keep to this
    // order.
    size_t mask = 0;
    for (size_t i = 0; i < std::size(Neighbours); ++i)
        mask |= size_t(same.Contains(position + Neighbours[i])) << i;
    return typesByNeighbours[mask];
}

bool IsRoad(const List<MapTile>& tiles, TilePosition position)
{
    return std::ranges::any_of(tiles, [=](const MapTile& tile) { return tile.IsPath() && tile.Pos == position; });
}

/// Whether the road of a tile goes on to that neighbour.
bool LeadsTo(GenericTileType road, size_t neighbour)
{
    // The six masks with exactly two bits set, meaning the two straight roads and the four bends.
    // A type found at none of these indexes leads nowhere. For 9, below and right, neighbour 3
    // gives 9 >> 3 & 1 = 1, so the road goes on to the right.
    constexpr size_t Ways[] = {3, 12, 5, 6, 9, 10};
    return std::ranges::any_of(
        Ways, [=](size_t ways) { return ThemeData::PathTileTypes[ways] == road && (ways >> neighbour & 1) != 0; });
}

} // namespace

DESCRIBE_CLASS(BattleFieldView)
{
    using T = BattleFieldView;
    describe.Field("ground", &T::_backgroundRenderer)
        .Field("yard", &T::_yard)
        .Field("yardTop", &T::_yardTop)
        .Field("tiles", &T::_tileContainer)
        .Field("topPortal", &T::_topPortalTemplate)
        .Field("leftPortal", &T::_leftPortalTemplate)
        .Field("rightPortal", &T::_rightPortalTemplate);
}

LevelClientData* BattleFieldView::GetLevelClientData(const GameLogic::LevelConfigId& levelId)
{
    return Engine::World::Current().Resources().Load<LevelClientData>(
        "Configuration/Battle/Levels/" + levelId.ToString());
}

// Only stores the values; the picture stays as it is until Refresh.
void BattleFieldView::SetConfig(
    GameLogic::LevelTheme levelTheme, Support::Ref<BattlefieldConfiguration> fieldConfig, LevelClientData* levelData)
{
    _levelTheme = levelTheme;
    _fieldConfig = std::move(fieldConfig);
    _levelData = levelData;
}

ThemeData& BattleFieldView::Refresh()
{
    ThemeData& theme = ThemeData::LoadThemeData(_levelTheme);
    List<MapTile> structures;
    // Tiles of the level are taken as they are, without deriving types from neighbours. Otherwise
    // the configuration decides.
    if (_levelData && _levelData->OverrideTiles)
        structures = _levelData->Tiles;
    else
        GenerateStructuresFromConfig(*_fieldConfig, structures);
    // A level without data uses the default layout. If the theme lacks the layout, this is null
    // and the ground gets no decorations.
    const auto* decorations
        = theme.DecorationTemplates.TryGetValue(_levelData ? _levelData->DecorationTemplate : "Default");
    List<MapTile> tiles
        = MergeTileLayers(theme, *_fieldConfig, structures, decorations ? *decorations : List<MapTile>());
    for (MapTile& tile : tiles) {
        // A road that ends in another one must not open it on the other side.
        if (tile.Type == GenericTileType::PathVertical && !IsRoad(tiles, tile.Pos + TilePosition {0, -1})
            && IsRoad(tiles, tile.Pos + TilePosition {-1, 0}) && IsRoad(tiles, tile.Pos + TilePosition {1, 0}))
            tile.Type = GenericTileType::PathHorizontal;
    }

    // Everything generated hangs under this container, so emptying it removes the old ground at
    // once. The particle list has to be cleared with it, as its handles refer to those children.
    QorCore::UiTools::DestroyAllChildrenImmediate(*_tileContainer);
    _dangerAreaParticles.clear();
    RefreshGround(theme);
    for (const MapTile& tile : tiles)
        InstantiateTile(theme, tile);
    JoinRoads(theme, tiles);
    if (theme.Air)
        Copy(*theme.Air, &*_tileContainer).SetLocalPosition({0, MiddleOfScreen, 0});
    if (theme.DangerAreaAnimationTemplate) {
        for (const TileRectangle& area : DangerAreaCoverRectangles(tiles))
            AddDangerAreaEffect(*theme.DangerAreaAnimationTemplate, area);
    }
    AddPortals();
    // The particle systems are new copies that don't know the current speed, so the stored one is
    // applied again after a rebuild during a fast battle.
    OnBattleSpeedChanged(_currentTimeMultiplier);
    return theme;
}

void BattleFieldView::OnBattleSpeedChanged(float timeMultiplier)
{
    _currentTimeMultiplier = timeMultiplier;
    for (const auto& particles : _dangerAreaParticles)
        particles->SetSimulationSpeed(timeMultiplier);
}

void BattleFieldView::OnMonsterGroupSpawned(int pathIndex)
{
    // The index is that of the path in the configuration. AddPortals keeps one entry per path,
    // null where there is no portal, so Refresh must have run first.
    if (const auto& portal = _portals[pathIndex])
        portal->TriggerPortalSpawnAnimation();
}

TilePosition BattleFieldView::WorldToTile(Vector2 world)
{
    // The x axis is shifted by 16 units, so world x = 0 is column 8. With the default rounding
    // mode, halves go to the even number: x = 1 gives 8.5 and column 8, x = 3 gives 9.5 and column
    // 10.
    return {int(std::nearbyint((world.X + TilemapWidth) / TileSize)), int(std::nearbyint(world.Y / TileSize))};
}

TilePosition BattleFieldView::WorldToTile(FixVector2 world)
{
    return WorldToTile(world.ToVector2<Vector2>());
}

Vector2 BattleFieldView::TileToWorld(TilePosition tile)
{
    return {TileSize * float(tile.X) - TilemapWidth, TileSize * float(tile.Y)};
}

void BattleFieldView::AddTowerSlotTiles(const BattlefieldConfiguration& config, List<MapTile>& tiles)
{
    for (const auto& slot : config.TowerSlots)
        tiles.Add({WorldToTile(slot.Position), GenericTileType::TowerSlot, {}});
}

void BattleFieldView::GenerateStructuresFromConfig(const BattlefieldConfiguration& config, List<MapTile>& tiles)
{
    const TileSet path = PathPositions(config), danger = DangerPositions(config);
    // Tiles already in the list give way to roads and danger areas, so no position ends up with
    // both.
    std::erase_if(tiles, [&](const MapTile& tile) { return path.Contains(tile.Pos) || danger.Contains(tile.Pos); });
    for (const TilePosition position : path) {
        // Danger areas win where both overlap. The road type is still chosen from the whole path,
        // so a road runs on towards the danger area instead of ending in front of it.
        if (!danger.Contains(position))
            tiles.Add({position, TypeAmong(path, position, ThemeData::PathTileTypes), {}});
    }
    for (const TilePosition position : danger)
        tiles.Add({position, TypeAmong(danger, position, ThemeData::DangerAreaTileTypes), {}});
}

List<MapTile> BattleFieldView::MergeTileLayers(const ThemeData& theme, const BattlefieldConfiguration& config,
    const List<MapTile>& foreground, const List<MapTile>& background)
{
    List<MapTile> merged, taken = foreground;
    for (const MapTile& tile : foreground) {
        // Tower slots and plain ground aren't drawn from here, but they stay in the taken list and
        // still keep decorations away.
        if (tile.Type != GenericTileType::TowerSlot && tile.Type != GenericTileType::Ground)
            merged.Add(tile);
    }
    AddTowerSlotTiles(config, taken);

    // Upright decorations also keep off the neighbouring tiles.
    TileSet occupied, blocked;
    for (const MapTile& tile : taken) {
        AddOnce(occupied, tile.Pos);
        AddOnce(blocked, tile.Pos);
        // Ground takes only its own tile; other structures also close the four tiles next to them
        // to upright decorations.
        if (tile.Type == GenericTileType::Ground)
            continue;
        for (const TilePosition neighbour : Neighbours)
            AddOnce(blocked, tile.Pos + neighbour);
    }

    for (const MapTile& tile : background) {
        const DecorationTileData* decoration = theme.GetDecorationTileData(tile);
        if (!decoration)
            continue;
        // Flat decorations may touch a road or slot, upright ones may not. Decorations aren't
        // added to either set, so they don't keep each other away.
        const TileSet& closed = decoration->Ground ? occupied : blocked;
        TileSet room = ThemeData::RectanglePositions(tile.Pos, decoration->Size);
        // Removes the closed positions and tells how many there were. None means that the
        // decoration fits whole. If one tile of a 2 by 2 decoration is closed, the other three get
        // the small fallback tile, provided the theme has it.
        if (std::erase_if(room, [&](TilePosition position) { return closed.Contains(position); }) == 0) {
            merged.Add(tile);
        } else if (theme.DecorationTiles.TryGetValue(decoration->FallbackSmallTile)) {
            for (const TilePosition position : room)
                merged.Add({position, GenericTileType::None, decoration->FallbackSmallTile});
        }
    }
    return merged;
}

List<BattleFieldView::TileRectangle> BattleFieldView::DangerAreaCoverRectangles(const List<MapTile>& tiles)
{
    TileSet open;
    for (const MapTile& tile : tiles) {
        if (tile.IsDangerArea())
            AddOnce(open, tile.Pos);
    }
    List<TileRectangle> rectangles;
    while (!open.empty()) {
        // Takes the lowest row first and the leftmost tile in it, so no open tile lies below the
        // corner.
        const TilePosition corner = *std::ranges::min_element(
            open, {}, [](TilePosition position) { return std::pair(position.Y, position.X); });
        TilePosition size = {1, 1};
        // Grows to the right first and only then upwards by full rows. Three tiles in a row with
        // one above the first become a 3 by 1 and a 1 by 1 rectangle.
        while (open.Contains(corner + TilePosition {size.X, 0}))
            ++size.X;
        const auto hasRow = [&](int y) {
            for (int x = 0; x < size.X; ++x) {
                if (!open.Contains(corner + TilePosition {x, y}))
                    return false;
            }
            return true;
        };
        while (hasRow(size.Y))
            ++size.Y;
        rectangles.Add({corner, size});
        // Needs no lower limit for Y, because the corner is in the lowest open row. At least the
        // corner goes each time, so the outer loop ends.
        std::erase_if(open, [&](TilePosition position) {
            return position.X >= corner.X && position.X < corner.X + size.X && position.Y < corner.Y + size.Y;
        });
    }
    return rectangles;
}

void BattleFieldView::RefreshGround(const ThemeData& theme)
{
    // Textures are mirrored beyond their edges: here above the field and on both sides, as far as the widest window
    // shows.
    Engine::Mesh ground;
    // One texture covers 32 by 48 units. Nine lie side by side from -144 to 144, and starting at
    // texture coordinate -4 puts the unmirrored one between -16 and 16. Two are stacked from -4 to
    // 92, with the mirrored one beginning at 44.
    ground.AddRect({{-144, -4}, {9 * 32, 2 * 48}}, {{-4, 0}, {9, 2}}, 0xFFFFFFFF);
    _backgroundRenderer->SetMesh(std::move(ground));
    _backgroundRenderer->OwnMaterial()->SetMainTexture(theme.GroundTexture.Get());
    _yard->SetSprite(theme.Yard.Get());
    _yardTop->SetSprite(theme.YardTop.Get());
}

void BattleFieldView::InstantiateTile(const ThemeData& theme, const MapTile& tile)
{
    SceneObject& object = SceneObject::Create(
        "Tile_" + std::to_string(tile.Pos.X) + "_" + std::to_string(tile.Pos.Y) + "_" + tile.Name(), &*_tileContainer);
    object.SetLocalPosition(TileToWorld(tile.Pos));
    auto& renderer = object.Add<Engine::SpriteRenderer>();
    renderer.SetSprite(theme.GetTileSprite(tile));
    renderer.SetSortingLayer(tile.IsDecoration() ? DecorationSortingLayer : PathSortingLayer);
    // Roads lie one step below zero within their layer; JoinRoads uses the same layer for the
    // joints and leaves their order alone.
    renderer.SetSortingOrder(tile.IsDecoration() ? 0 : -1);
}

void BattleFieldView::JoinRoads(const ThemeData& theme, const List<MapTile>& tiles)
{
    for (const MapTile& tile : tiles) {
        if (!tile.IsPath())
            continue;
        for (size_t i = 0; i < std::size(Neighbours); ++i) {
            // Each tile looks only at its own rim. Where a road meets the side of a straight one,
            // the straight tile is closed towards it and gets the joint.
            if (!IsRoad(tiles, tile.Pos + Neighbours[i]) || LeadsTo(tile.Type, i))
                continue;
            SceneObject& joint = SceneObject::Create("Joint", &*_tileContainer);
            // Halfway between the two centres is their common edge: columns 8 and 9 lie at 0 and
            // 2, so the joint goes to 1. It is turned by 90 degrees for neighbours on the left or
            // right.
            joint.SetLocalPosition((TileToWorld(tile.Pos) + TileToWorld(tile.Pos + Neighbours[i])) / 2);
            joint.SetRotation(Engine::Quaternion::AroundZ(Neighbours[i].X != 0 ? 90 : 0));
            auto& renderer = joint.Add<Engine::SpriteRenderer>();
            renderer.SetSprite(theme.Joint.Get());
            renderer.SetSortingLayer(PathSortingLayer);
        }
    }
}

float BattleFieldView::RoadTop() const
{
    // Starts at zero, so the result is never negative, even without paths. Every path must have at
    // least one point.
    float top = 0;
    for (const auto& path : _fieldConfig->Paths)
        top = std::max(top, path[0].ToVector2<Vector2>().Y);
    return top;
}

void BattleFieldView::ClearUpperEdge(float top) const
{
    for (int i = 0; i < _tileContainer->ChildCount(); ++i) {
        SceneObject& thing = _tileContainer->Child(i);
        // Roads, joints and danger tiles are on another layer and are passed over, as is anything
        // without a sprite.
        const auto* const renderer = thing.Get<Engine::SpriteRenderer>();
        if (!renderer || renderer->SortingLayerName() != DecorationSortingLayer || !renderer->GetSprite())
            continue;
        const Engine::Sprite& sprite = *renderer->GetSprite();
        // The pivot is a fraction of the sprite's height. At y = 40 with pivot 0.5 and height 6,
        // the sprite reaches from 37 to 43.
        const float foot = thing.Position().Y - sprite.Pivot().Y * sprite.Size().Y;
        // Sets both states, so a decoration hidden for one edge comes back for another. A sprite
        // from 37 to 43 is hidden for an edge at 42 and shown for one at 44 or 36.
        thing.SetActive(foot > top || foot + sprite.Size().Y < top);
    }
}

void BattleFieldView::AddDangerAreaEffect(const SceneObject& effect, const TileRectangle& area)
{
    // These are tile centres, one unit up and right of the tiles' lower left corners, which the
    // position below makes up for. Corner {8, 5} with size {3, 2} gives {0, 10} and {6, 13.5}, so
    // the effect is centred at {2, 10.75}. The upper edge stays half a unit lower.
    const Vector2 min = TileToWorld(area.Corner);
    const Vector2 max = TileToWorld(area.Corner + area.Size) - Vector2(0, 0.5f);
    const Vector2 size = max - min;
    SceneObject& object = Copy(effect, &*_tileContainer);
    object.SetLocalPosition((min + max) / 2 - Vector2::One);
    for (Engine::ParticleSystem* particles : object.GetAllInChildren<Engine::ParticleSystem>()) {
        constexpr float UsualArea = 25;
        _dangerAreaParticles.Add(particles);
        // Particles start at least one unit inside the area on each side.
        particles->SetBoxSize(size - Vector2(2, 2));
        // Keeps the density alike for all sizes, on top of the template's own multiplier: 6 by 3.5
        // units give 21 / 25 = 0.84 of its emission.
        particles->SetEmissionMultiplier(particles->EmissionMultiplier() * size.X * size.Y / UsualArea);
    }
}

void BattleFieldView::AddPortals()
{
    _portals.clear();
    for (const auto& path : _fieldConfig->Paths) {
        // The entry is added before the path is checked, so that portal and path indexes stay the
        // same even when a path is too short for a portal.
        auto& portal = _portals.emplace_back();
        if (path.Count() < 2)
            continue;
        // A path that starts towards the left comes from the right side: from x = 16 to 14 the
        // direction is -2, which picks the right portal. No sideways movement means the top one.
        const float direction = (path[1] - path[0]).ToVector2<Vector2>().X;
        const auto& from = direction == 0 ? _topPortalTemplate
            : direction < 0               ? _rightPortalTemplate
                                          : _leftPortalTemplate;
        portal = Copy(*from, &*_tileContainer);
        portal->Object().SetLocalPosition(path[0].ToVector2<Vector2>());
    }
}

} // namespace Client
