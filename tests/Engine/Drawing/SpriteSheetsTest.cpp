/*
 * Fills shared sheets with thousands of pictures while older ones are dropped at random, and then
 * loads sprites from damaged files. The first test keeps at most 200 places and compares each new
 * area with those still held, so an overlap fails at once. The second test damages one sprite's
 * file in three ways and checks that a sprite loaded beside it still gets its texture.
 */
#include "Engine/Drawing/SpriteSheets.h"

#include "Engine/TestWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Engine {

namespace {

std::vector<Texture::Level> PictureOf(int width, int height)
{
    std::vector<Texture::Level> levels;
    // Each level halves both sides, so 12 x 8 is followed by 6 x 4, with four zero bytes a pixel.
    for (int i = 0; i < SpriteSheets::Levels; ++i)
        levels.push_back({width >> i, height >> i, std::vector<uint8_t>(size_t(width >> i) * size_t(height >> i) * 4)});
    return levels;
}

} // namespace

TEST(SpriteSheets, GiveRoomAwayAgain)
{
    TestWorld world;
    auto& sheets = world.Part<SpriteSheets>();
    struct Placed {
        SpriteSheets::Place Place;
        Rect Area;
    };
    std::vector<Placed> placed;
    std::set<int> ids;
    constexpr size_t Count = 200;
    for (int i = 0; i < 3000; ++i) {
        // Dropping a random place frees its room, which leaves gaps between the others for later
        // pictures to fill.
        if (placed.size() == Count)
            placed.erase(placed.begin() + ptrdiff_t(Random::Index(int(Count))));
        // Sides are multiples of 4 from 4 to 240.
        const int width = 4 + 4 * int(Random::Index(60)), height = 4 + 4 * int(Random::Index(60));
        const SpriteSheets::Place place = sheets.Add(PictureOf(width, height));
        const Rect area {{float(place.X), float(place.Y)}, {float(width), float(height)}};
        ASSERT_TRUE(area.Min.X + area.Width() <= float(place.Sheet->Width()));
        ASSERT_TRUE(area.Min.Y + area.Height() <= float(place.Sheet->Height()));
        for (const Placed& other : placed)
            ASSERT_FALSE(other.Place.Sheet == place.Sheet && other.Area.Overlaps(area));
        placed.push_back({place, area});
        ids.insert(place.Sheet->Id());
    }
    // Without gaps they would fill two.
    EXPECT_LE(ids.size(), 4u);

    // This handle doesn't keep the sheet alive: it turns false once the last place is gone.
    const Handle<Texture> sheet = placed.back().Place.Sheet;
    placed.clear();
    EXPECT_FALSE(sheet);
    EXPECT_THROW(sheets.Add(PictureOf(1040, 16)), Support::ArgumentException);
}

TEST(SpriteSheets, LoseNoMoreThanADamagedPicture)
{
    TestWorld world;
    world.UseContent();
    Resources& resources = world.Resources();
    for (const std::string file : {"sprites/boar", "textures/rays"}) {
        const std::string whole = *resources.ReadFile(file + ".ktx.zst");
        std::string changed = whole;
        changed[whole.size() / 2] ^= 1;
        const std::string name = file.substr(file.find('/') + 1);
        // An empty file, one that lacks its last nine bytes, and one of full length with a single
        // flipped bit.
        for (const std::string& damaged : {std::string(), whole.substr(0, whole.size() - 9), changed}) {
            SCOPED_TRACE(name + " of " + std::to_string(damaged.size()) + " bytes");
            world.AddFile(file + ".ktx.zst", damaged);
            const auto load = resources.LoadAsync<Sprite>(name);
            const auto other = resources.LoadAsync<Sprite>("wolf");
            world.Frame();
            ASSERT_TRUE(load->IsDone() && other->IsDone());
            // The damage is reported when the sprite is drawn.
            load->Result()->GetTexture();
            EXPECT_TRUE(other->Result()->GetTexture());
            EXPECT_THAT(world.TakeErrors(), testing::HasSubstr(name + " is damaged"));
            // Without this the next round could get the sprite already loaded instead of reading
            // the newly damaged file.
            resources.Unload(*load->Result());
        }
    }
}

} // namespace Engine
