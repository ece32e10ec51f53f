/*
 * Checks how a battlefield configuration becomes a list of tiles and then a scene. The first tests
 * pass small hand-made lists to the static functions of BattleFieldView, so that the results can
 * be worked out on paper: GenerateStructuresFromConfig lays roads and danger areas, and
 * MergeTileLayers adds the decorations that still have room. The later tests run over the rules
 * and scenery of the game. Those that copy the view call SetConfig, then Refresh, and only then
 * look at the objects below it.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Engine/TestWorld.h"
#include "Game/BattleField/BattleFieldView.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;
using enum GenericTileType;

namespace {

// Init runs once the path is in place. A test that adds another path afterwards has to call Init
// again.
BattlefieldConfiguration FieldOf(List<FixVector2> path)
{
    BattlefieldConfiguration field;
    field.Paths.Add(std::move(path));
    field.Init();
    return field;
}

GenericTileType TypeAt(const List<MapTile>& tiles, TilePosition position)
{
    // Only the first tile at a place counts, and a place without a tile reads as None.
    const auto tile = std::ranges::find(tiles, position, &MapTile::Pos);
    return tile == tiles.end() ? None : tile->Type;
}

// Keeps the order of the list, on which the ElementsAre checks depend.
List<TilePosition> Places(const List<MapTile>& tiles, const std::string& decoration)
{
    List<TilePosition> places;
    for (const MapTile& tile : tiles) {
        if (tile.DecorationName == decoration)
            places.Add(tile.Pos);
    }
    return places;
}

} // namespace

TEST(BattleField, FindsTheTileOfAPlace)
{
    // Halves go to the even neighbour.
    EXPECT_EQ(BattleFieldView::WorldToTile(Engine::Vector2(1, 3)), (TilePosition {8, 2}));
    // Tiles are two units wide, and column 0 has its centre at x -16. So (-15 + 16) / 2 is 0.5 and
    // goes to 0, while (1, 3) gives 8.5 and 1.5, which go to 8 and 2.
    EXPECT_EQ(BattleFieldView::WorldToTile(Engine::Vector2(-15, 0)), (TilePosition {0, 0}));
    EXPECT_EQ(BattleFieldView::TileToWorld({8, 2}), Engine::Vector2(0, 4));
}

TEST(BattleField, LaysRoadsAndDangerAreas)
{
    // In tiles the road runs from {6, 4} to {8, 4} and then down to {8, 0}, so {8, 4} is the
    // corner that joins left and down.
    BattlefieldConfiguration field
        = FieldOf({FixVector2::FromInt(-4, 8), FixVector2::FromInt(0, 8), FixVector2::FromInt(0, 0)});
    // The corners lie on the edges of tiles: x from 5 to 11 holds the centres 6, 8 and 10, which
    // are columns 11 to 13, and y from 3 to 7 holds 4 and 6, which are rows 2 and 3.
    field.DangerAreas.Add({FixVector2::FromInt(5, 3), FixVector2::FromInt(11, 7)});
    // The slot at {7, 4} lies on the road and has to give way to it, while the one at {0, 0} is
    // touched by nothing.
    List<MapTile> tiles = {{{7, 4}, TowerSlot, {}}, {{0, 0}, TowerSlot, {}}};
    BattleFieldView::GenerateStructuresFromConfig(field, tiles);
    EXPECT_EQ(TypeAt(tiles, {0, 0}), TowerSlot) << "What lies elsewhere stays";
    const std::pair<TilePosition, GenericTileType> cases[] = {
        {{6, 4}, PathHorizontal},
        {{7, 4}, PathHorizontal},
        {{8, 4}, PathLeftDown},
        {{8, 2}, PathVertical},
        {{8, 0}, PathVertical},
        {{11, 3}, DangerAreaTopLeft},
        {{12, 3}, DangerAreaTop},
        {{13, 3}, DangerAreaTopRight},
        {{11, 2}, DangerAreaBottomLeft},
        {{12, 2}, DangerAreaBottom},
        {{13, 2}, DangerAreaBottomRight},
    };
    for (const auto& [position, type] : cases)
        EXPECT_EQ(TypeAt(tiles, position), type) << position.X << "," << position.Y;
    // A rectangle is its lowest left tile and its size, so the six danger tiles make a single one
    // of 3 by 2.
    EXPECT_THAT(BattleFieldView::DangerAreaCoverRectangles(tiles),
        testing::ElementsAre(BattleFieldView::TileRectangle {{11, 2}, {3, 2}}));
}

TEST(BattleField, CoversDangerAreasOfAnyShapeAndPlace)
{
    using Rectangle = BattleFieldView::TileRectangle;
    // The first three tiles form an L and are out of order on purpose. The road tile must not be
    // covered.
    const List<MapTile> tiles = {{{0, 1}, DangerAreaTop, {}}, {{1, 0}, DangerAreaTop, {}}, {{0, 0}, DangerAreaTop, {}},
        {{3, 90}, DangerAreaMiddle, {}}, {{5, 5}, PathVertical, {}}};
    // The lower row of the L becomes one rectangle of 2 by 1, and the tile left above it gets its
    // own. The result goes from the bottom up, whatever the order of the input.
    EXPECT_THAT(BattleFieldView::DangerAreaCoverRectangles(tiles),
        testing::ElementsAre(Rectangle {{0, 0}, {2, 1}}, Rectangle {{0, 1}, {1, 1}}, Rectangle {{3, 90}, {1, 1}}));
}

TEST(BattleField, DecoratesWhereThereIsRoom)
{
    Engine::TestWorld world;
    auto& theme = world.Resources().Own(std::make_unique<ThemeData>());
    theme.DecorationTiles.Set("tree", {.Size = {2, 2}, .FallbackSmallTile = "flower"});
    theme.DecorationTiles.Set("rock", {.Size = {2, 2}});
    theme.DecorationTiles.Set("hill", {.Size = {2, 2}, .Ground = true});
    theme.DecorationTiles.Set("flower", {});
    BattlefieldConfiguration field;
    // This slot is tile {0, 10}, where the flower in the list below wants to stand.
    field.TowerSlots.Add({FixVector2::FromInt(-16, 20)});
    const List<MapTile> road = {{{5, 5}, PathVertical, {}}};
    // Beside the road, over it, on a slot, far from both, and unknown.
    const List<MapTile> decorations = {{{6, 5}, None, "tree"}, {{6, 5}, None, "rock"}, {{6, 5}, None, "hill"},
        {{5, 6}, None, "hill"}, {{0, 10}, None, "flower"}, {{10, 10}, None, "tree"}, {{12, 10}, None, "lamp"}};
    const List<MapTile> tiles = BattleFieldView::MergeTileLayers(theme, field, road, decorations);
    EXPECT_THAT(Places(tiles, "tree"), testing::ElementsAre(TilePosition {10, 10}));
    // A decoration reaches right and down from its place, so the tree at {6, 5} would cover
    // columns 6 and 7 in rows 5 and 4. It gives way to its small fallback on three of these tiles.
    // The rock at the same place has no fallback and vanishes.
    EXPECT_THAT(
        Places(tiles, "flower"), testing::ElementsAre(TilePosition {7, 5}, TilePosition {6, 4}, TilePosition {7, 4}));
    // Ground may lie beside a road but not on it: the hill at {5, 6} would reach down to the road
    // at {5, 5}.
    EXPECT_THAT(Places(tiles, "hill"), testing::ElementsAre(TilePosition {6, 5}));
    // One road tile, one tree, three flowers and one hill. The slot adds no tile of its own, and
    // the unknown lamp is dropped.
    EXPECT_EQ(tiles.Count(), 6);
}

/// A tower covers two tiles above its slot. What stands there would seem to lie on it.
TEST(BattleField, LeavesTheSkyAboveTowersFree)
{
    Engine::TestWorld world;
    world.UseContent();
    const ThemeData& theme = ThemeData::LoadThemeData(LevelTheme::Grass);
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const auto& [id, field] : game->Battle->Battlefields) {
        // The slots go to a list of their own, as they are only needed as places to check against.
        List<MapTile> structures, slots;
        BattleFieldView::GenerateStructuresFromConfig(*field, structures);
        BattleFieldView::AddTowerSlotTiles(*field, slots);
        for (const auto& [name, layout] : theme.DecorationTemplates) {
            for (const MapTile& tile : BattleFieldView::MergeTileLayers(theme, *field, structures, layout)) {
                // Tiles without decoration data, such as roads, give null here and pass, as does
                // ground, which is flat enough to lie behind a tower.
                const DecorationTileData* const decoration = theme.GetDecorationTileData(tile);
                for (const MapTile& slot : slots) {
                    EXPECT_FALSE(
                        decoration && !decoration->Ground && theme.IsInside(slot.Pos + TilePosition {0, 2}, tile))
                        << id.ToString() << " " << name << " " << tile.Name() << " " << tile.Pos.X << "," << tile.Pos.Y;
                }
            }
        }
    }
}

TEST(BattleField, OpensRoadsThatMeetAndLeavesNothingHalfSeen)
{
    Engine::TestWorld world;
    world.UseContent();
    auto& view = Copy(*world.Resources().Load<BattleFieldView>("scenery/battle/field"));
    // A road from above ends on another one that crosses the field.
    const auto at = FixVector2::FromInt;
    // The first road crosses at y 20, and the second comes down from y 30 to meet it at x 0, in
    // the middle of a straight stretch.
    const auto field = Support::New<BattlefieldConfiguration>(FieldOf({at(-8, 20), at(8, 20), at(8, 0), at(0, 0)}));
    field->Paths.Add({at(0, 30), at(0, 20)});
    field->Init();
    view.SetConfig(LevelTheme::Grass, field, nullptr);
    view.Refresh();
    const Engine::SceneObject& tiles = *view.Object().FindChild("Tiles");
    const Engine::SceneObject* const joint = tiles.FindChild("Joint");
    ASSERT_TRUE(joint);
    // The crossing tile has its centre at y 20 and is two units high, so the joint sits on its
    // upper edge.
    EXPECT_EQ(joint->Position().XY(), Engine::Vector2(0, 21));

    constexpr float HighestTreeTops = 68;
    view.ClearUpperEdge(HighestTreeTops / 2);
    // Counts only the direct children of "Tiles" that have been switched off.
    const auto hidden = [&] {
        int count = 0;
        for (int i = 0; i < tiles.ChildCount(); ++i)
            count += !tiles.Child(i).IsActive();
        return count;
    };
    EXPECT_GT(hidden(), 0);
    // Moving the edge up again must bring back what the lower edge hid, so hiding can't be final.
    view.ClearUpperEdge(2 * HighestTreeTops);
    EXPECT_EQ(hidden(), 0);
}

/// Every level of the game has a theme with data, and all that its field shows has a picture.
TEST(BattleField, ShowsAllLevels)
{
    Engine::TestWorld world;
    world.UseContent();
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    // One view serves all levels in turn, so anything that a refresh left behind from the level
    // before would upset the counts below.
    auto& view = Copy(*world.Resources().Load<BattleFieldView>("scenery/battle/field"));
    for (const auto& [id, level] : game->Progression->MainLevels) {
        const auto& field = game->Battle->Battlefields[level->BattlefieldId];
        view.SetConfig(level->Theme, field, nullptr);
        EXPECT_EQ(view.Refresh().Name(), Support::ToText(level->Theme)) << id.ToString();
        for (const auto* renderer : view.Object().GetAllInChildren<Engine::SpriteRenderer>())
            EXPECT_TRUE(renderer->GetSprite()) << PathOf(*renderer);
        // Each path has one portal, even where two paths share a stretch of road.
        EXPECT_EQ(view.Object().GetAllInChildren<Portal>().Count(), field->Paths.Count());
        view.OnMonsterGroupSpawned(0);

        view.OnBattleSpeedChanged(0);
        const Engine::SceneObject& tiles = *view.Object().FindChild("Tiles");
        const auto stands = [](const auto* particles) { return particles->SimulationSpeed() == 0; };
        // With the battle speed at 0, the particles that stand still below "Tiles" must be as many
        // as the danger areas.
        EXPECT_EQ(std::ranges::count_if(tiles.GetAllInChildren<Engine::ParticleSystem>(), stands),
            field->DangerAreas.Count());
    }
}
