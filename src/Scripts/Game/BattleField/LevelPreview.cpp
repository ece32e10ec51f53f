/*
 * Draws a small map of a battlefield from the same tiles that the battle itself uses. Init colours
 * the templates for the theme, lets BattleFieldView work out the structures, and copies one
 * picture per tile into the container. The start of each path is then marked with a portal and an
 * arrow. Since copies take over the state of their template, each template has to be set up before
 * it is copied.
 */
#include "Game/BattleField/LevelPreview.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/LevelPreviewConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Game/BattleField/BattleFieldView.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/UI/UiTools.h"
#include "Support/GLH.h"

#include <cmath>
#include <numbers>

namespace Client {

using namespace GameLogic;
using Engine::SceneObject;
using Support::GLH;

DESCRIBE_CLASS(LevelPreview)
{
    describe.Field("container", &LevelPreview::_container)
        .Field("background", &LevelPreview::_background)
        .Field("grid", &LevelPreview::_grid)
        .Field("castle", &LevelPreview::_castle)
        .Field("pathTile", &LevelPreview::_pathTile)
        .Field("towerTile", &LevelPreview::_towerTile)
        .Field("dangerAreaTile", &LevelPreview::_dangerAreaTile)
        .Field("dangerAreaLight", &LevelPreview::_dangerAreaLight)
        .Field("portalTile", &LevelPreview::_portalTile)
        .Field("portal", &LevelPreview::_portal)
        .Field("arrowTile", &LevelPreview::_arrowTile)
        .Field("arrow", &LevelPreview::_arrow);
}

void LevelPreview::Init(
    ConfigurationManager& configuration, LevelTheme levelTheme, const BattlefieldConfigId& battlefieldId, bool isPvp)
{
    const auto& theme = GLH::Resolve(levelTheme, configuration.LevelPreviewConfiguration().ThemesClientData);
    const auto field = GLH::Resolve(battlefieldId, configuration.LogicConfiguration()->Battle->Battlefields);
    // Clears the previous map, so the same preview can show another level. The templates therefore
    // must not be children of this container.
    QorCore::UiTools::DestroyAllChildrenImmediate(*_container);

    // Set before the templates are copied.
    _background->SetColor(theme.MinimapBackground);
    _grid->SetColor(theme.MinimapTile);
    _pathTile->SetColor(theme.MinimapPath);
    _dangerAreaTile->SetColor(theme.DangerArea);
    // Keeps the light's own transparency and takes only the colour from the theme.
    _dangerAreaLight->SetColor(theme.DangerArea.WithAlpha(_dangerAreaLight->GetColor().A));
    _castle->SetSprite(
        IconsConfiguration::GetIcon(isPvp ? IconType::LevelPreviewBasePvp : IconType::LevelPreviewBaseRegular));
    _portal->SetSprite(
        IconsConfiguration::GetIcon(isPvp ? IconType::LevelPreviewPortalPvp : IconType::LevelPreviewPortalRegular));

    List<MapTile> tiles;
    BattleFieldView::GenerateStructuresFromConfig(*field, tiles);
    // Has to follow the structures, as generating those removes tiles that lie on a path or danger
    // area from the list.
    BattleFieldView::AddTowerSlotTiles(*field, tiles);
    for (const MapTile& tile : tiles) {
        // A pass of its own, so that all lights come before the first tile picture among the
        // container's children.
        if (tile.IsDangerArea())
            AddTile(_dangerAreaLight->Object(), tile.Pos);
    }
    for (const MapTile& tile : tiles) {
        if (const auto* const picture = TemplateFor(tile))
            AddTile(picture->Object(), tile.Pos);
    }
    for (const auto& path : field->WaypointsByPath)
        AddPathStart(path);
}

Engine::Vector2 LevelPreview::TileToSpritePos(TilePosition tile)
{
    constexpr int MiddleColumn = BattleFieldView::TilemapWidth / 2;
    // Column 8 is the middle and lands at x = 0; column 10 lies two tile sizes to the right of it.
    // Rows count up from y = 0.
    return {float((tile.X - MiddleColumn) * TileSize), float(tile.Y * TileSize)};
}

const Engine::Image* LevelPreview::TemplateFor(const MapTile& tile) const
{
    if (tile.Type == GenericTileType::TowerSlot)
        return &*_towerTile;
    // Straight roads, bends and crossings share one picture here, unlike in the battle.
    if (tile.IsPath())
        return &*_pathTile;
    return tile.IsDangerArea() ? &*_dangerAreaTile : nullptr;
}

void LevelPreview::AddTile(const SceneObject& tileTemplate, TilePosition position)
{
    Copy(tileTemplate, &*_container).SetLocalPosition(TileToSpritePos(position));
}

void LevelPreview::AddPathStart(const Support::List<Waypoint>& path)
{
    if (path.IsEmpty())
        return;
    const TilePosition start = BattleFieldView::WorldToTile(path[0].Position);
    // A path with a single waypoint still shows its portal, but has no direction for an arrow.
    AddTile(*_portalTile, start);
    if (path.Count() < 2)
        return;
    const TilePosition next = BattleFieldView::WorldToTile(path[1].Position);
    const float direction = std::atan2(float(next.Y - start.Y), float(next.X - start.X));
    // The unturned arrow points down: a next tile below the start gives -90 + 90 = 0 degrees, one
    // to the right gives 90. Two waypoints on the same tile also give 90, as atan2 of two zeros is
    // 0. The arrow is turned before its tile is copied, and each path turns it anew.
    _arrow->SetLocalEulerAngles({0, 0, direction * 180 / std::numbers::pi_v<float> + 90});
    AddTile(*_arrowTile, next);
}

} // namespace Client
