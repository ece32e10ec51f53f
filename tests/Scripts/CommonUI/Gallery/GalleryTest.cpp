/*
 * Builds the gallery's pages and presets in a simulated world, touches them and checks what is
 * painted, heard or clicked. Two tests go through GalleryWorld, which writes a small scene around
 * a page and loads it as scene 0; the other two put widgets straight into a WidgetWorld. Time
 * passes only as the tests call Frame or Wait, so a minute of touches does not take a minute.
 * Positions are in pixels of the world at hand, 270 by 540 for GalleryWorld.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "Engine/Data/TemplateFile.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Pointer/Finger.h"
#include "QorCore/LogRecorder.h"
#include "Scripts/CommonUI/WidgetWorld.h"

#include <set>

using namespace Engine;

namespace {

/// Shows one of the pages beside this file, as the program "Preview" does.
class GalleryWorld : public PaintedWorld {
public:
    explicit GalleryWorld(const std::string& page) : PaintedWorld({270, 540})
    {
        // The indent makes the page a child of Screen. The scene list below names this file
        // without its ending, and so Load(0) finds it.
        AddFile("screen.tree",
            "Screen + Canvas + CanvasScaler + PointerRaycaster\n    :Scripts/CommonUI/Gallery/" + page + "\n");
        Scenes().SetList({"screen"});
    }
};

/// Whether it needs components of a running game.
bool ShowsThePlayer(const SceneObject& widget)
{
    // One field whose use is not Saved, in a component at any depth, is enough for a yes.
    for (const Component* component : widget.GetAllInChildren<Component>()) {
        for (const Field& field : component->GetClass().Fields) {
            if (field.UsedFor != Field::Use::Saved)
                return true;
        }
    }
    return false;
}

} // namespace

/// Each building block can be built and is visible.
TEST(Gallery, ShowsEachPreset)
{
    Client::WidgetWorld world("");
    world.Part<Painter>().KeepItems(true);
    const std::set<std::string> waitForCode {
        "tabs", "information-box", "notice", "flying-things", "flying-gems", "level-type", "small-card"};
    for (const TemplateNode& preset : TemplateFile::Parse(*world.Resources().ReadFile("presets.tree")).Presets) {
        // Each preset gets a tree of its own, so that the loaded original can be examined before a
        // copy enters the page.
        world.AddFile(preset.Name + "-alone.tree", "Test :" + preset.Name);
        const SceneObject& original = *world.Resources().Load<SceneObject>(preset.Name + "-alone");
        if (waitForCode.contains(preset.Name) || ShowsThePlayer(original))
            continue;
        SceneObject& copy = Copy(original, world.Page.Get());
        if (auto* const button = copy.Get<Client::GenericButton>())
            button->SetKey("common.ok");
        else if (auto* const text = copy.GetInChildren<QorCore::QorTextUI>())
            text->SetLiteralText("Text");
        world.Frame();
        EXPECT_GT(world.Part<Painter>().Items().size(), 0u) << preset.Name;
        // A copy left in the page would still be painted in the next round and hide that the next
        // preset shows nothing.
        DestroyNow(&copy);
    }
}

TEST(Gallery, ScrollsThroughCardsAndLetsThemGo)
{
    GalleryWorld world("Cards");
    // The second visit uses the same world, so it fails if unloading has left something behind
    // that disturbs a new load.
    for (int visit = 0; visit < 2; ++visit) {
        world.Scenes().Load(0);
        world.Frame();
        const SceneObject& rows = *world.Scenes().FindObject("Content");
        EXPECT_EQ(rows.ChildCount(), 75);
        const Color edge = world.Draw().At(40, 15);
        const float height = rows.Position().Y;

        Finger finger(world);
        // The finger travels 160 pixels upwards in all, and the rows must follow for more than 100
        // of them.
        finger.Press({100, 100});
        finger.Move({100, 120});
        finger.Move({100, 260});
        finger.Release();
        EXPECT_GT(rows.Position().Y, height + 100);
        EXPECT_NE(world.Draw().At(40, 15).ToHex(), edge.ToHex());

        world.Scenes().Unload(0);
        world.Frame();
        EXPECT_EQ(world.Scenes().FindAll<Component>(true).Count(), 0);
    }
}

TEST(Gallery, PlaysTheSoundThatIsTouched)
{
    GalleryWorld world("Sounds");
    world.Scenes().Load(0);
    world.Frame();
    auto& mixer = world.Part<Mixer>();
    mixer.KeepSamples(true);
    world.Frame(0.1);
    // A new vector of floats holds zeros, so this asks for pure silence: a tenth of a second with
    // two values per step of Rate.
    EXPECT_EQ(mixer.TakeSamples(), std::vector<float>(Mixer::Rate / 10 * 2));
    Finger(world).Tap({40, 495});
    world.Frame(0.1);
    const std::vector<float> samples = mixer.TakeSamples();
    EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 0.01f);
}

/// Seeded, so that it can be repeated.
TEST(Gallery, StandsAMinuteOfRandomTouches)
{
    // Declared before the world, and so destroyed after it.
    QorCore::LogRecorder log;
    Client::WidgetWorld world("    :Scripts/CommonUI/Gallery/Kit\n");
    const auto somewhere = [] { return Vector2 {Random::Range(0.0f, 1080.0f), Random::Range(0.0f, 1920.0f)}; };
    int clicks = 0;
    const auto buttons = world.Page->GetAllInChildren<Client::GenericButton>();
    for (Client::GenericButton* button : buttons)
        button->SetOnClick([&] { ++clicks; });

    const double end = world.Clock().Time() + 60;
    while (world.Clock().Time() < end) {
        Finger first(world), second(world);
        first.Press(somewhere());
        if (Random::Index(2))
            second.Tap(somewhere());
        for (int moves = Random::Index(4); moves > 0; --moves)
            first.Move(somewhere());
        // The first finger is still down during this frame, which may last up to a second, so
        // presses of many lengths occur.
        world.Frame(Random::Range(0.0f, 1.0f));
        first.Release();
    }
    EXPECT_GT(clicks, 10);
    // Buttons get a second to finish their feedback; a scale other than 1 would mean that one is
    // stuck.
    world.Wait(1);
    for (const Client::GenericButton* button : buttons)
        EXPECT_EQ(button->Object().LocalScale().X, 1) << button->Name();

    const int before = clicks;
    // Exactly one more click shows that the random touches have left no finger or button in a
    // state that swallows or doubles a tap.
    Finger(world).Tap(buttons[0]->Rectangle().WorldArea().Center());
    EXPECT_EQ(clicks, before + 1);
}
