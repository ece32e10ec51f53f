/*
 * Checks how tree files turn into templates and data assets, how these are copied, and what is
 * reported about mistakes. Each test writes short files into a TestWorld, loads them as resources
 * or scenes and inspects the resulting objects. The described classes cover the kinds of fields a
 * file can set: plain values, records, lists, tables, and references to parts of the same tree or
 * to other files. Mistakes in a file don't stop the test but collect in the world, and TakeErrors
 * hands them out as one text that is compared in full.
 */
#include "Engine/Core/Event.h"
#include "Engine/Data/Curve.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Color.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

DEFINE_ENUM(Metal, Gold, Silver);

struct Style {
    DESCRIBED_RECORD(Style);

    Color Main;
    float Size = 12;
};

DESCRIBE_RECORD(Style)
{
    describe.Field("main", &Style::Main).Field("size", &Style::Size);
}

struct ISpeaks {
    virtual ~ISpeaks() = default;
};

/// The interface comes first, so that the component has an offset in the object.
class Label : public ISpeaks, public Component {
    DESCRIBED_CLASS(Label, Component);

public:
    std::string Text = "?";
    int Count = 7;
    // Not described, so copies don't take it over and start with 0 again.
    int Runtime = 0;
    Style Look;
    Handle<Label> Next;
    // The entries point to the ISpeaks part of a Label, which lies at another address than its
    // Component part. Reading the list therefore needs a real conversion.
    std::vector<Handle<ISpeaks>> Speakers;
};

DESCRIBE_CLASS(Label)
{
    describe.Field("text", &Label::Text)
        .Field("count", &Label::Count)
        .Field("look", &Label::Look)
        .Field("next", &Label::Next)
        .Field("speakers", &Label::Speakers);
}

class Button : public Label {
    DESCRIBED_CLASS(Button, Label);

public:
    Handle<SceneObject> Icon;
    Handle<Label> Row;
};

DESCRIBE_CLASS(Button)
{
    // Adds to the fields of Label, so a file can also set text, next or speakers on a Button.
    describe.Field("icon", &Button::Icon).Field("row", &Button::Row).Requires<Label>();
}

// Stands in its file as "+ Styles" without an object in front. The table of mistakes shows that an
// object can't take it as a component.
class Styles : public DataAsset {
    DESCRIBED_CLASS(Styles, DataAsset);

public:
    Support::IndexedDictionary<Metal, Style> Metals;
    std::vector<Style> List;
    std::optional<Vector2> Offset;
    Curve Bounce;
    Handle<Label> Row;
};

DESCRIBE_CLASS(Styles)
{
    describe.Field("metals", &Styles::Metals)
        .Field("list", &Styles::List)
        .Field("offset", &Styles::Offset)
        .Field("bounce", &Styles::Bounce)
        .Field("row", &Styles::Row);
}

} // namespace

TEST(Template, BuildsATreeFromShortLines)
{
    TestWorld world;
    world.AddFile("presets.tree", R"(
$gold = #ffd24a
preset label + Label text=plain look.size=20
preset big :label look={size=40 main=$gold}
)");
    // For files in ui this label hides the one of the outer presets.tree, so the row's text is
    // "ours" and not "plain". The preset big is still found in the outer file.
    world.AddFile("ui/presets.tree", "preset label + Label text=ours\n");
    // Names in fields refer to parts of the same tree and may come before the part itself, as
    // icon=Icon does.
    world.AddFile("ui/row.tree", R"(
# A row with a name, a button and its icon.
Row :label tag=Row position=10,20 scale=2
    Title :big text="Hello,\n\"you\"" active=false
    Buy
        + Button
            text = Buy
            icon=Icon next=Title
            speakers = [Title Buy]
        Icon rotation=90
)");
    // Parts of a used template are changed through a path such as Title.text, or through a line
    // with a leading dot, which reaches into an existing part and can add children to it.
    world.AddFile("ui/list.tree", R"(
List
    First :ui/row Title.text=One Buy.Button.count=1
    Second :ui/row
        .Buy text=Two
            Extra
    :big
    Last + Button row=:ui/row next=Second/Title speakers=[First]
        # What is said later counts.
        Button.speakers = [First First First Second Last]
)");

    const SceneObject* row = world.Resources().Load<SceneObject>("ui/row");
    ASSERT_TRUE(row);
    // A second load gives the same object, not another build of the file.
    EXPECT_EQ(row, world.Resources().Load<SceneObject>("ui/row"));
    EXPECT_EQ(row->Tag(), "Row");
    // Two numbers leave Z at 0, while the single number given for scale counts for all three axes.
    EXPECT_EQ(row->LocalPosition(), Vector3(10, 20, 0));
    EXPECT_EQ(row->LocalScale(), Vector3(2, 2, 2));
    EXPECT_EQ(row->Get<Label>()->Text, "ours");
    const Label& title = row->FindChild("Title")->Require<Label>();
    // The raw string puts a backslash and an n into the file, so the line break expected here is
    // the work of the reader.
    EXPECT_EQ(title.Text, "Hello,\n\"you\"");
    EXPECT_EQ(title.Look.Main, Color::Parse("#ffd24a"));
    // The preset label says 20, but big builds on it and sets 40 later.
    EXPECT_EQ(title.Look.Size, 40);
    EXPECT_FALSE(title.Object().IsActiveSelf());
    const Button& buy = row->FindChild("Buy")->Require<Button>();
    EXPECT_EQ(buy.Icon, row->FindChild("Buy")->FindChild("Icon"));
    EXPECT_EQ(buy.Next, &title);
    EXPECT_EQ(buy.Speakers[0], &title);
    EXPECT_NEAR(buy.Icon->LocalEulerAngles().Z, 90, 0.001);

    const SceneObject* list = world.Resources().Load<SceneObject>("ui/list");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->Child(0).FindChild("Title")->Get<Label>()->Text, "One");
    EXPECT_EQ(list->Child(0).FindChild("Buy")->Get<Button>()->Count, 1);
    const SceneObject* second = list->FindChild("Second");
    EXPECT_EQ(second->FindChild("Buy")->GetAll<Label>()[0]->Text, "Two");
    // Icon comes from ui/row and Extra was added by the list.
    EXPECT_EQ(second->FindChild("Buy")->ChildCount(), 2);
    // References within a template are turned to the parts of each copy, so this Buy points to the
    // Title of Second and not to that of the original row.
    EXPECT_EQ(second->FindChild("Buy")->Get<Button>()->Next->Object().Parent(), second);
    // A line without a name of its own takes the name of its template.
    EXPECT_EQ(list->Child(2).Name(), "big");
    // A field with a colon refers to the loaded template itself and makes no copy, so it equals
    // the Label loaded above.
    EXPECT_EQ(list->FindChild("Last")->Get<Button>()->Row, row->Get<Label>());
    EXPECT_EQ(list->FindChild("Last")->Get<Button>()->Next->Object().Parent(), second);
    // Only the later list has an entry 3, which is Second. The earlier one held First alone, so it
    // was replaced and not extended.
    EXPECT_EQ(list->FindChild("Last")->Get<Button>()->Speakers.at(3), second->Get<Label>());
    // The Button sits on the child Buy. Loading by a component type looks at the root only, so the
    // result is null, as it is for a file that doesn't exist.
    EXPECT_EQ(world.Resources().Load<Button>("ui/row"), nullptr);
    EXPECT_EQ(world.Resources().Load<SceneObject>("ui/nothing"), nullptr);
}

TEST(Template, DataAssetsHoldRecordsListsAndTables)
{
    TestWorld world;
    world.AddFile("row.tree", "Row + Label\n");
    world.AddFile("styles.tree", R"(
+ Styles offset=3,4 bounce=0:0,0.5:1.5,1:1 row=:row
    metals =
        Silver = {main=#fff}
        Gold =
            main = #ff0
            size = 9
        Silver = {size=5}
    list = [{size=1}
            {size=2}]
)");
    Styles* styles = world.Resources().Load<Styles>("styles");
    ASSERT_TRUE(styles);
    EXPECT_EQ(styles->Name(), "styles");
    EXPECT_EQ(styles->Metals.Count(), 2);
    // The table keeps the order of the file, not that of the enum. Silver holds its first place
    // although it is given a second time.
    EXPECT_EQ(styles->Metals.GetAt(0).Key, Metal::Silver);
    EXPECT_EQ(styles->Metals[Metal::Silver].Size, 5);
    // The second Silver entry replaces the whole record. The white of the first one is gone, and
    // the colour is back to its default.
    EXPECT_EQ(styles->Metals[Metal::Silver].Main, Color());
    EXPECT_EQ(styles->Metals[Metal::Gold].Main, (Color {1, 1, 0, 1}));
    EXPECT_EQ(styles->List[1].Size, 2);
    EXPECT_EQ(styles->Offset, (Vector2 {3, 4}));
    EXPECT_EQ(styles->Bounce.Evaluate(0.5f), 1.5f);
    // Beyond the last point at time 1 the curve keeps that point's value.
    EXPECT_EQ(styles->Bounce.Evaluate(7), 1);
    EXPECT_EQ(styles->Row, world.Resources().Load<Label>("row"));

    Styles& copy = Copy(*styles);
    // Changing the copy's list must leave the original alone, so the entries have to be copied as
    // values.
    copy.List[1].Size = 3;
    EXPECT_EQ(styles->List[1].Size, 2);
    int count = 0;
    VisitValues(copy, TypeOf<Style>(), [&](void* style) { count += int(static_cast<Style*>(style)->Size); });
    // The visit reaches records in tables and in lists: Silver 5, Gold 9, then 1 and the 3 changed
    // above.
    EXPECT_EQ(count, 5 + 9 + 1 + 3);
}

TEST(Template, CopiesTakeWhatIsSavedNow)
{
    TestWorld world;
    world.AddFile("row.tree", R"(
Row position=5,6 + Label next=Inner
    Inner + Label next=Row speakers=[Row Inner]
)");
    Label& original = *world.Resources().Load<Label>("row");
    // Changes the loaded template itself. Copies take its present state and not what the file
    // said, except for fields that aren't described, such as Runtime.
    original.Text = "changed";
    original.Runtime = 3;
    original.Object().SetName("Renamed");
    SceneObject& outside = SceneObject::Create("Outside");
    // Points out of the tree. A copy has to keep this target, whereas references to parts of the
    // tree move to the copy's own parts.
    original.Next->Next = outside.Add<Label>();

    SceneObject& parent = SceneObject::Create("Parent");
    parent.SetLocalPosition({100, 0, 0});
    Label& copy = Copy(original, &parent);
    EXPECT_EQ(copy.Text, "changed");
    EXPECT_EQ(copy.Runtime, 0);
    EXPECT_EQ(copy.Name(), "Renamed");
    // The position 5,6 from the file stays local to the parent at 100, which gives 105,6 in the
    // world.
    EXPECT_EQ(copy.Object().Position(), Vector3(105, 6, 0));
    EXPECT_EQ(copy.Next, copy.Object().Child(0).Get<Label>());
    EXPECT_EQ(copy.Next->Speakers[0], &copy);
    EXPECT_EQ(copy.Next->Next, outside.Get<Label>());
    EXPECT_EQ(Copy(copy.Object(), &parent, Keep::World).Position(), Vector3(105, 6, 0));

    // A template can't be moved into a scene; only copies get there. The failed call must leave it
    // a template that never woke.
    EXPECT_THROW(original.Object().SetParent(&parent), Support::ArgumentException);
    EXPECT_TRUE(original.Object().IsTemplate());
    EXPECT_FALSE(original.IsAwake());
    EXPECT_NE(original.Object().Id(), copy.Object().Id());
    EXPECT_TRUE(copy.IsAwake());
}

TEST(Template, MistakesInListsCostTheirEntry)
{
    TestWorld world;
    world.AddFile("styles.tree", R"(
+ Styles
    metals =
        Gold =
            main = golden
            size = 9
        Iron = {size=1}
        Silver = {size=5}
)");
    world.AddFile("row.tree", "Row + Label speakers=[Row Gone Row]\n");
    const Styles& styles = *world.Resources().Load<Styles>("styles");
    // Iron is dropped as a whole because its key is unknown. Gold loses only its bad colour and
    // keeps size 9, so two entries remain.
    EXPECT_EQ(styles.Metals.Count(), 2);
    EXPECT_EQ(styles.Metals[Metal::Gold].Size, 9);
    EXPECT_EQ(styles.Metals[Metal::Silver].Size, 5);
    // Of three entries only Gone is left out, without an empty handle in its place.
    EXPECT_EQ(world.Resources().Load<Label>("row")->Speakers.size(), 2u);
    EXPECT_EQ(world.TakeErrors(),
        "styles.tree line 5: Styles: field \"metals.Gold.main\": \"golden\" is no colour like #ffd24a\n"
        "styles.tree line 7: Styles: field \"metals\": \"Iron\" is no Metal\n"
        "row.tree line 1: Row Label: field \"speakers\": there is no fitting \"Gone\" in the tree\n");
}

/// Lists copy their entries long after the file was read.
TEST(Template, FieldsReferToBlocksThatStay)
{
    TestWorld world;
    world.AddFile("presets.tree", "preset shared + Label text=shared\n");
    world.AddFile("list.tree", R"(
preset row + Label text=row next=Inner
    Inner + Label
First :row + Button row=:row
Second + Button row=:shared
)");
    world.Scenes().SetList({"list"});
    // The second round loads the scene again after an unload, and the blocks behind the row fields
    // must still be there to copy.
    for (int visit = 0; visit < 2; ++visit) {
        world.Scenes().Load(0);
        world.Frame();
        const Label& row = Copy(*world.Scenes().FindObject("First")->Get<Button>()->Row);
        EXPECT_EQ(row.Text, "row");
        // The copy's reference has to lead to its own Inner and not to the one in the preset.
        EXPECT_EQ(row.Next, row.Object().FindChild("Inner") ? row.Object().Child(0).Get<Label>() : nullptr);
        EXPECT_EQ(world.Scenes().FindObject("Second")->Get<Button>()->Row->Text, "shared");
        world.Scenes().Unload(0);
        world.Frame();
    }
}

TEST(Template, DeadReferencesAreNamedWhenUsed)
{
    TestWorld world;
    world.AddFile("row.tree", "Row + Label\n    Buy + Button row=Row\n");
    Button& button = *Copy(*world.Resources().Load<SceneObject>("row")).GetInChildren<Button>();
    // Destroys only the Label on Row. The button and its handle remain, so the handle now refers
    // to something dead, which is reported differently from an empty one.
    DestroyNow(button.Row.Get());
    Event<> event;
    // Three subscribers fail in turn and all three errors are expected, so one failure must not
    // keep the event from calling the rest.
    event.Subscribe([&] { button.Icon->SetActive(false); });
    event.Subscribe([&] { button.Row->Count = 3; });
    // This handle is no field of a component, so the message can't name a field. It ends with the
    // object in brackets instead.
    event.Subscribe(WhileAlive(&button, [] { Handle<Button>()->Count = 3; }));
    event.Fire();
    EXPECT_EQ(world.TakeErrors(),
        "NullReferenceException: Row/Buy Button: field \"icon\" is empty\n"
        "NullReferenceException: Row/Buy Button: field \"row\" refers to something destroyed\n"
        "NullReferenceException: An empty reference was used [Row/Buy Button]\n");
}

TEST(Template, MistakesNameFileObjectAndField)
{
    struct Mistake {
        // The content of the file, not its name; it is stored as x.tree in each row.
        const char* File;
        const char* Expected;
    };
    const Mistake mistakes[] = {
        {"A\n    B + Label count=many", "x.tree line 2: A/B Label: field \"count\": \"many\" is no fitting number"},
        {"A + Label size=3", "x.tree line 1: A Label: field \"size\": there is no such field"},
        {"A size=3 + Label",
            "x.tree line 1: A: field \"size\": neither the object nor its components have such a field"},
        {"A + Lable", "x.tree line 1: A: there is no component class Lable"},
        {"A + Styles", "x.tree line 1: A: there is no component class Styles"},
        {"A + Label next=B", "x.tree line 1: A Label: field \"next\": there is no fitting \"B\" in the tree"},
        {"A + Label next=A/B\n    B",
            "x.tree line 1: A Label: field \"next\": there is no fitting \"A/B\" in the tree"},
        {"A + Label next=:gone", "x.tree line 1: A Label: field \"next\": there is no fitting \":gone\""},
        {"A + Label\n    look = {main=red}",
            "x.tree line 2: A: field \"look.main\": \"red\" is no colour like #ffd24a"},
        {"A + Label look=3", "x.tree line 1: A Label: field \"look\": a list is expected, not \"3\""},
        {"A + Label count=$many", "x.tree line 1: A Label: field \"count\": there is no constant $many"},
        {"A\n    B :gone", "x.tree line 2: there is no template \"gone\""},
        {"A\n    B :x", "x.tree line 2: the template \"x\" contains itself"},
        {"preset p\n    :p\nA :p", "x.tree line 2: the preset \"p\" contains itself"},
        {"A\n    .B text=3", "x.tree line 2: A: there is no \"B\" inside"},
        {"A layer=32", "x.tree line 1: A: field \"layer\": Layer 32"},
        {"+ Styles\n    list = [{size=1}\n    {tint=3}]",
            "x.tree line 3: Styles: field \"list.tint\": Style has no such field"},
        {"+ Styles metals={Iron={size=3}}", "x.tree line 1: Styles: field \"metals\": \"Iron\" is no Metal"},
        {"+ Label", "x.tree line 1: there is no data asset class Label"},
        {"A text=\"B\n", "x.tree line 1: a text lacks its closing quote"},
        {"A\n        B\n    C", "x.tree line 3: the indentation fits none of the lines above"},
        {"A\n\tB", "x.tree line 2: there is a tab, use spaces"},
        {"A B", "x.tree line 1: \"B\" is no field=value"},
        {"A + Label speakers=[A", "x.tree line 1: the file ends too early"},
    };
    for (const Mistake& mistake : mistakes) {
        SCOPED_TRACE(mistake.File);
        // A new world for each row, so that neither errors nor an already loaded "x" carry over.
        TestWorld world;
        // The fixed name matters for the row with "B :x", where the file uses itself as a
        // template.
        world.AddFile("x.tree", mistake.File);
        // The result is ignored, even for rows that hold a data asset, because only the messages
        // count.
        world.Resources().Load<SceneObject>("x");
        // Compares the full text, so a mistake has to give exactly one message and no further ones
        // that follow from it.
        EXPECT_EQ(world.TakeErrors(), mistake.Expected + std::string("\n"));
    }
}
