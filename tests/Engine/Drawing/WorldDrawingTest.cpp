/*
 * Runs frames of small scenes and checks either the items recorded by the painter or the pixels
 * read back from it. RecordedWorld copies a tree into a world without a window, which suits tests
 * of order, memory, cameras and particles. PaintedWorld draws to a hidden window, so shaders,
 * blending and clipping can be compared as colours. In both, scene changes show up only after the
 * next frame, which Drawn() and Draw() run themselves.
 */
#include "Engine/Allocations.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/MeshRenderer.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/Drawing/SpriteShape.h"
#include "Engine/Host/Screen.h"
#include "PaintedWorld.h"

using namespace Engine;

namespace {

/// A tree without pictures, drawn as data.
class RecordedWorld : public TestWorld {
public:
    // The tree is loaded by name at the end, so the files it refers to have to be added first. The
    // sprite dot has 10 pixels at 10 a unit, which makes it one unit wide.
    explicit RecordedWorld(const std::string& tree)
    {
        UseContent();
        AddFile("sorting-layers.tree", "+ SortingLayers names=[OnGround0 AboveGround0]");
        AddFile("sprites/table", "dot page 0 0 10 10 0 0 0 0 0 0 0 0 0.5 0.5 10\n");
        AddFile("test.tree", tree);
        Part<Screen>().SetSize({100, 100});
        Part<SceneDrawer>();
        // Drawn() goes through the painter's items after the frame, so they have to be kept.
        Part<Painter>().KeepItems(true);
        Root = &Copy(*Resources().Load<SceneObject>("test"));
    }

    /// The names of what the next frame draws, the lowest first.
    std::string Drawn()
    {
        // Looks through the whole tree for the renderer that each item came from. A space follows
        // every name, so expected strings end with one too.
        Frame();
        std::string names;
        for (const DrawnItem& item : Part<Painter>().Items()) {
            Root->Visit([&](SceneObject& object) {
                const Renderer* renderer = object.Get<Renderer>();
                if (renderer && renderer->Id() == item.SourceId)
                    names += object.Name() + " ";
                return true;
            });
        }
        return names;
    }

    SceneObject* Root;
};

// Rows count down from the top of the picture, while heights in the world go up.
std::string HexAt(const PixelImage& image, int x, int y)
{
    return image.At(x, y).ToHex();
}

} // namespace

TEST(WorldDrawing, SortsByLayerOrderHeightAndTree)
{
    RecordedWorld world(R"(
preset dot + SpriteRenderer sprite=dot

Field
    Eye + Camera size=10 layers=1
    High :dot position=0,5
    Low :dot position=0,-5
    Top :dot sortingLayer=AboveGround0 position=0,9
    Under :dot order=-1 position=0,-9
    Equal :dot position=0,-5
    Tower position=0,1 + SortingGroup
        Weapon :dot position=0,3 order=5
        Base :dot position=0,-9
    Hidden :dot layer=3
    Outside :dot position=0,12
    Far :dot position=0,0,2000
)");
    // Under comes first for its order of -1, then higher objects before lower ones. The tower
    // sorts as one at its own height of 1, between High at 5 and Low at -5, and inside it Base
    // with order 0 precedes Weapon with order 5. Low and Equal share a height and keep their tree
    // order. Top is in a later layer. Hidden isn't in the camera's layers, Outside lies above the
    // visible 10 units, and Far is too far away.
    EXPECT_EQ(world.Drawn(), "Under High Base Weapon Low Equal Top ");
    EXPECT_EQ(world.Part<Painter>().DrawCallCount(), 1);

    // Without its group the tower's parts sort among all others: Base at height -9 comes after Low
    // and Equal, and Weapon follows for its order. Low now comes after Equal in the tree.
    world.Root->FindChild("Tower")->Get<SortingGroup>()->SetEnabled(false);
    world.Root->FindChild("Low")->MoveToEnd();
    EXPECT_EQ(world.Drawn(), "Under High Equal Low Base Weapon Top ");
}

// The name dot stands for both a sprite and the tree that uses it, so a lookup has to go by type
// as well as by name.
TEST(WorldDrawing, TemplatesShowSpritesOfTheirOwnName)
{
    RecordedWorld world("Root");
    world.AddFile("presets.tree", "preset spot + SpriteRenderer sprite=dot\n");
    world.AddFile("dot.tree", "Field\n    :spot\n");
    world.Scenes().SetList({"dot"});
    world.Scenes().Load(0);
    world.Frame();
    EXPECT_TRUE(world.Scenes().Find<SpriteRenderer>()->GetSprite());
    EXPECT_TRUE(world.Resources().Load<SceneObject>("dot"));
}

TEST(WorldDrawing, TakesNoMemoryInAQuietFrame)
{
    RecordedWorld world(R"(
Field
    Eye + Camera size=10
    Dot + SpriteRenderer sprite=dot
    Name + WorldText text="Wave 5/8" font=fonts/display
    Group + SortingGroup
        Spark + ParticleSystem sprite=dot rate=0 burst=3 lifetime=100,100
)");
    // RecordedWorld turned this on for Drawn(), which this test doesn't need.
    world.Part<Painter>().KeepItems(false);
    // Two frames go first, as the burst of three particles and the first drawing may take memory.
    // With a rate of 0 and a lifetime of 100 the count then stays the same.
    world.Frame();
    world.Frame();
    // Where allocations can't be counted there is no value, and the test passes.
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);
}

// The screen shows 10 units on 100 pixels, so a unit is 10 pixels, whatever the camera's scale.
// Turned by 90 degrees, the camera's right is the world's up: (10, 25) is 5 units to the right of
// the centre, at 50 + 50 = 100. Its up is the world's left, so the lower edge of the screen is at
// x = 15.
TEST(WorldDrawing, CamerasConvertPoints)
{
    RecordedWorld world("Eye position=10,20 rotation=90 scale=7 + Camera size=5");
    const Camera& camera = *world.Root->Get<Camera>();
    EXPECT_NEAR(camera.WorldToScreen({10, 20, 0}).Y, 50, 1e-3);
    EXPECT_NEAR(camera.WorldToScreen({10, 25, 0}).X, 100, 1e-3);
    EXPECT_NEAR(camera.ScreenToWorld({50, 0, 0}).X, 15, 1e-3);
    EXPECT_NEAR(camera.ViewportToWorld({1, 0.5f, 0}).Y, 25, 1e-3);
    world.Part<Screen>().SetSize({0, 0});
    // The sum is finite only if both parts are, so one check covers both conversions on an empty
    // screen.
    EXPECT_TRUE(std::isfinite(camera.WorldToViewport({1, 2, 0}).X + camera.ScreenToWorld({1, 2, 0}).Y));
}

TEST(WorldDrawing, PaintsTheScreen)
{
    PaintedWorld world({200, 200});
    world.AddFile("shaders/Test/Flash.glsl", R"(
uniform float _Flash;
#ifdef FRAGMENT
vec4 Paint() { return mix(Picture(), vec4(1.0), _Flash); }
#endif
)");
    world.AddFile("shaders/Test/Spread.glsl", R"(
#ifdef VERTEX
vec3 Place() { return vec3(Position.xy + Position.z, 0.0); }
#else
vec4 Paint() { return vec4(0.0, 0.4, 0.0, 0.0); }
#endif
)");
    world.AddFile("flash.tree", "+ Material shader=shaders/Test/Flash");
    world.AddFile("spread.tree", "+ Material shader=shaders/Test/Spread values={_BlendFactorDst=6}");
    world.AddFile("test.tree", R"(
Field
    Eye + Camera size=10 background=#204060
    Plain position=-5,5 + SpriteRenderer
    Flashing position=5,5 + SpriteRenderer material=flash
    Mirrored position=-5,-5 scale=-1,1,0 + SpriteRenderer color=#ffffff80
    Spread position=5,-5 + SpriteRenderer material=spread
)");
    // Four pixels, the lower row red and green, the upper one blue and white.
    Texture& texture = world.Resources().Own(std::make_unique<Texture>(2, 2));
    texture.SetPixels(std::array<Color, 4> {{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 1}}});
    // Two pixels at 0.5 a unit make a sprite 4 units wide, which is 40 pixels on this screen.
    Sprite& sprite = world.Resources().Own(std::make_unique<Sprite>(
        Sprite::Description {.Source = &texture, .Pixels = {{}, {2, 2}}, .PixelsPerUnit = 0.5f}));
    SceneObject& field = Copy(*world.Resources().Load<SceneObject>("test"));
    for (auto* renderer : field.GetAllInChildren<SpriteRenderer>())
        renderer->SetSprite(&sprite);
    // The value belongs to this renderer and not to the shared material. Half of white turns red
    // into #ff8080.
    field.FindChild("Flashing")->Get<SpriteRenderer>()->Values().SetFloat(PropertyId("_Flash"), 0.5f);

    // Plain has its centre at pixel (50, 50), so (40, 60) lies in its lower left quarter. In
    // Mirrored, (60, 160) would be green without the negative scale. Its red at alpha 128/255 over
    // #204060 gives 128 + 32 * 127/255 = 144, which is hex 90.
    const PixelImage image = world.Draw();
    EXPECT_EQ(HexAt(image, 100, 100), "#204060");
    EXPECT_EQ(HexAt(image, 40, 60), "#ff0000");
    EXPECT_EQ(HexAt(image, 60, 40), "#ffffff");
    EXPECT_EQ(HexAt(image, 140, 60), "#ff8080");
    // Mirrored and half transparent; a colour without alpha brightens, less where it is bright.
    EXPECT_EQ(HexAt(image, 60, 160), "#902030");
    // Green is 102 + 64 * (1 - 0.4) = 140, hex 8c. Red and blue add nothing and keep the
    // background.
    EXPECT_EQ(HexAt(image, 140, 160), "#208c60");
    // Plain and Mirrored share a material, but Flashing is drawn between them by height, so they
    // can't join.
    EXPECT_EQ(world.Part<Painter>().DrawCallCount(), 4);
}

TEST(WorldDrawing, JoinsWhatHasItsOwnValues)
{
    PaintedWorld world({100, 100});
    // Each channel shows one value: red the effect, green the tone, blue the flash. A wrong value
    // on a joined sprite thus shows in its pixel.
    world.AddFile("shaders/Test/Hit.glsl", R"(
#pragma default _Tone 0 0.2 0
uniform int _Effect;
uniform float _FlashPhase;
uniform vec3 _Tone;
#ifdef FRAGMENT
vec4 Paint() { return vec4(_Effect == 2 ? 1.0 : 0.0, _Tone.g, _FlashPhase, 1.0); }
#endif
)");
    world.AddFile("hit.tree", "+ Material shader=shaders/Test/Hit values={_FlashPhase=0.2}");
    world.AddFile("monster.tree", R"(
Monster
    Shadow + SpriteRenderer sprite=dot
    Body + SpriteRenderer material=hit sortingLayer=AboveGround0
)");
    SceneObject::Create("Eye").Add<Camera>().SetOrthographicSize(5);
    Texture& texture = world.Resources().Own(std::make_unique<Texture>(1, 1));
    Sprite& sprite = world.Resources().Own(
        std::make_unique<Sprite>(Sprite::Description {.Source = &texture, .Pixels = {{}, {1, 1}}, .PixelsPerUnit = 1}));
    std::vector<SpriteRenderer*> bodies;
    for (int i = 0; i < 100; ++i) {
        SceneObject& monster = Copy(*world.Resources().Load<SceneObject>("monster"));
        // The bodies form a grid of 10 by 10 that fills the screen, 10 pixels each. Number 0 is at
        // the lower left, around pixel (5, 95).
        monster.SetPosition({float(i % 10) - 4.5f, float(i / 10) - 4.5f, 0});
        bodies.push_back(monster.FindChild("Body")->Get<SpriteRenderer>());
        bodies.back()->SetSprite(&sprite);
        if (i % 5 == 0)
            bodies.back()->Values().SetFloat(PropertyId("_FlashPhase"), 0.6f);
    }
    bodies[1]->Values().SetInt(PropertyId("_Effect"), 2);
    // This body gets a material of its own, and yet has to join the others below.
    bodies[2]->OwnMaterial()->Values().SetVector(PropertyId("_Tone"), {0, 1, 0, 0});

    const PixelImage image = world.Draw();
    // Body 0 has its own flash of 0.6, hex 99, over the material's 0.2, hex 33. The green of 0.2
    // is the shader's default tone.
    EXPECT_EQ(HexAt(image, 5, 95), "#003399");
    EXPECT_EQ(HexAt(image, 15, 95), "#ff3333");
    EXPECT_EQ(HexAt(image, 25, 95), "#00ff33");
    EXPECT_EQ(HexAt(image, 35, 95), "#003333");
    // One call for all shadows and one for all bodies. The bodies' higher sorting layer keeps the
    // two kinds from alternating.
    EXPECT_EQ(world.Part<Painter>().DrawCallCount(), 2);

    // Values that vertices can't carry still take a draw call.
    bodies[50]->Values().SetTexture(PropertyId("_MainTex"), &texture);
    world.Frame();
    // The body with the texture splits the bodies' call into those before it, itself and those
    // after it. The shadows make the fourth.
    EXPECT_EQ(world.Part<Painter>().DrawCallCount(), 4);
}

TEST(WorldDrawing, HandsMeshDataToShaders)
{
    PaintedWorld world({20, 20});
    world.AddFile("shaders/Test/Data.glsl", R"(
SHARED vec4 Data;
uniform vec4 _Add[4];
#ifdef VERTEX
vec3 Place()
{
    Data = vec4(Uv1.x, Normal.y, Tangent.w, 1.0);
    return Position;
}
#else
vec4 Paint() { return Data + _Add[3]; }
#endif
)");
    Mesh mesh;
    // All corners carry the same data, so it stays constant across the triangle.
    for (const Vector2 corner : {Vector2 {-9, -9}, Vector2 {9, -9}, Vector2 {0, 9}})
        mesh.Add({.Position = corner}, {.Uv1 = {0.2f, 0}, .Normal = {0, 0.4f, 0}, .Tangent = {0, 0, 0, 0.6f}});
    mesh.AddTriangle(0, 1, 2);
    SceneObject::Create("Eye").Add<Camera>();
    auto& renderer = SceneObject::Create("Mesh").Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    // A new shared material ends the copy of the last one.
    renderer.SetSharedMaterial(&Material::Create(nullptr));
    // This makes a copy of the material without a shader. If the copy outlived the next
    // SetSharedMaterial, the test's shader would never paint.
    renderer.OwnMaterial();
    renderer.SetSharedMaterial(&Material::Create(Shader::Find("Test/Data")));
    // Only the last of four vectors is set, so the colour is right only if the whole array
    // arrives: 0.2 + 0.2 = 0.4, hex 66.
    renderer.OwnMaterial()->Values().SetVectors(PropertyId("_Add"), {{{}, {}, {}, {0.2f, 0, 0, 0}}});
    // The shader has no such uniform, and the picture must not change for it.
    renderer.OwnMaterial()->Values().SetFloat(PropertyId("_Unknown"), 1);
    EXPECT_EQ(HexAt(world.Draw(), 10, 10), "#666699");
}

TEST(WorldDrawing, SlicesSpritesAndClipsRoundCorners)
{
    PaintedWorld world({100, 100});
    // A red frame around green.
    Texture& texture = world.Resources().Own(std::make_unique<Texture>(3, 3));
    std::vector<Color> pixels(9, {1, 0, 0});
    pixels[4] = {0, 1, 0};
    texture.SetPixels(pixels);
    const Sprite sprite({.Source = &texture, .Pixels = {{}, {3, 3}}, .Cut = {1, 1, 1, 1}});
    ClipArea clip;
    // Keeps the left 80 pixels, with corners of radius 30.
    clip.Cut({{{0, 0}, {0, 100}, {80, 100}, {80, 0}}}, 30);
    // The function runs during the frame, so the sprite, clip and texture it refers to have to
    // live until Draw() returns.
    world.Part<SceneDrawer>().AddOverlay(0, [&](Painter& painter) {
        Mesh mesh;
        AddSlicedSprite(mesh, sprite, {{0, 0}, {100, 50}}, Color::White, 10);
        const Handle<Texture> picture = &texture;
        // The mesh is already in pixels, counted from the lower left. The sprite fills the lower
        // half of the screen, with a frame 10 pixels wide.
        painter.Draw({.Shape = mesh, .ToPixels = Matrix4::Identity, .Pictures = {&picture, 1}, .Clip = &clip});
    });

    const PixelImage image = world.Draw();
    EXPECT_EQ(HexAt(image, 50, 45), "#000000");
    EXPECT_EQ(HexAt(image, 50, 55), "#ff0000");
    EXPECT_EQ(HexAt(image, 50, 65), "#00ff00");
    EXPECT_EQ(HexAt(image, 5, 65), "#ff0000");
    EXPECT_EQ(HexAt(image, 50, 95), "#ff0000");
    // Pixel (4, 95) is inside the frame but about 36 pixels from the corner's centre at (30, 30),
    // so the rounding cuts it off.
    EXPECT_EQ(HexAt(image, 4, 95), "#000000");
    EXPECT_EQ(HexAt(image, 85, 65), "#000000");
}

TEST(WorldDrawing, CamerasPaintTextures)
{
    PaintedWorld world({64, 64});
    world.AddFile("test.tree", R"(
Field
    Eye + Camera size=1 layers=1
    Screen + SpriteRenderer
    SecondEye position=0,0,500 + Camera size=1 layers=1024 near=-1 far=1 background=#ff8000
)");
    RenderTexture& target = world.Resources().Own(std::make_unique<RenderTexture>(16, 16));
    Sprite& sprite = world.Resources().Own(std::make_unique<Sprite>(
        Sprite::Description {.Source = &target, .Pixels = {{}, {16, 16}}, .PixelsPerUnit = 16}));
    SceneObject& field = Copy(*world.Resources().Load<SceneObject>("test"));
    field.FindChild("Screen")->Get<SpriteRenderer>()->SetSprite(&sprite);
    field.FindChild("SecondEye")->Get<Camera>()->SetTargetTexture(&target);
    // Layers 1024 hold none of these objects, so the second camera paints just its background. One
    // frame has to fill the target before the first camera shows it.
    EXPECT_EQ(HexAt(world.Draw(), 32, 32), "#ff8000");

    // Destroyed at once, while it is still the target and shown.
    DestroyNow(&target);
    // A sprite whose texture is gone is painted plain white.
    EXPECT_EQ(HexAt(world.Draw(), 32, 32), "#ffffff");
}

TEST(WorldDrawing, ParticlesFollowTheirClock)
{
    RecordedWorld world(R"(
Field
    Eye + Camera size=10
    Sparks + ParticleSystem sprite=dot burst=3 rate=10 lifetime=2,2 speed=1,1 box=4,0
)");
    ParticleSystem& sparks = *world.Root->GetInChildren<ParticleSystem>();
    const auto countAfter = [&](float seconds) {
        world.Frame(seconds);
        return sparks.ParticleCount();
    };
    // The burst gives 3 and the rate 10 * 0.25 = 2.5. Two of those appear and the half is carried
    // over.
    EXPECT_EQ(countAfter(0.25f), 3 + 2);
    sparks.SetEmissionMultiplier(2);
    // Twice the rate gives 5 more, and with the half from before 5.5, which still counts as 5.
    EXPECT_EQ(countAfter(0.25f), 3 + 2 + 5);
    sparks.SetSimulationSpeed(0);
    EXPECT_EQ(countAfter(0.25f), 10);

    // They appear in the box, which is 20 pixels wide, and have flown up by at most half a unit.
    const Rect area = world.Part<Painter>().Items().at(0).Area;
    // Half the box is 10 pixels, and half a dot reaches 2.5 further.
    EXPECT_GE(area.Min.X, 50 - 10 - 2.5f);
    EXPECT_LE(area.Max().Y, 50 + 2.5f + 2.5f);

    sparks.SetSimulationSpeed(1);
    sparks.Object().SetActive(false);
    sparks.Object().SetActive(true);
    // Switching the object off and on starts anew: the old particles are gone and the burst comes
    // again. The rate adds just 0.2 in this time.
    EXPECT_EQ(countAfter(0.01f), 3);
    for (int i = 0; i < 30; ++i)
        countAfter(0.1f);
    // After three seconds the burst has died, and 20 a second with a life of 2 seconds leaves
    // about 40.
    EXPECT_NEAR(sparks.ParticleCount(), 40, 2);
}

TEST(WorldDrawing, TrailsStayBehind)
{
    RecordedWorld world(R"(
Field
    Eye + Camera size=10
    Shot position=-8,0 + ParticleSystem sprite=dot staysBehind=true rate=16 lifetime=9,9 speed=0
)");
    SceneObject& shot = *world.Root->FindChild("Shot");
    // A step of a quarter second makes 16 * 0.25 = 4 dots.
    const auto trailAfterMoveTo = [&](float x) {
        shot.SetLocalPosition({x, 0, 0});
        world.Frame(0.25);
        return world.Part<Painter>().Items().at(0).Area;
    };
    // The trail begins at the object's new position. A unit is 5 pixels wide, and so is a dot.
    EXPECT_NEAR(trailAfterMoveTo(-4).Width(), 5, 0.01f);
    // One step leaves dots all along the object's way.
    const Rect trail = trailAfterMoveTo(0);
    // The first dots still lie at -4 and the newest at 0. Half a dot more at each end gives -4.5
    // and 0.5.
    EXPECT_NEAR(trail.Min.X, 50 - 4.5f * 5, 0.01f);
    EXPECT_NEAR(trail.Max().X, 50 + 0.5f * 5, 0.01f);
}
