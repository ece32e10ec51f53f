/*
 * Checks which objects hear of pointers, and in which order. The components below append what they
 * hear to one shared string, which PointerWorld empties once its scene is set up. A test posts
 * input, runs a frame and compares the words told since it last asked. Some components throw or
 * destroy themselves on purpose, to show that the other handlers still get their events.
 */
#include "Engine/Pointer/Pointers.h"

#include "Engine/Allocations.h"
#include "Engine/Data/Describe.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/TestWorld.h"
#include "Finger.h"

#include <gmock/gmock.h>
#include <sstream>

using namespace Engine;

namespace {

// Shared by all components of all tests. Each entry is an event and an object's name with a blank
// after it, such as "enterA ".
std::string told;

void Note(const char* what, const Component& who)
{
    told += std::string(what) + who.Name() + " ";
}

// Has no drag handlers, so a drag that starts on it goes to a Draggable above it in the tree, if
// there is one.
class Pressable : public Component,
                  public PointerEnterHandler,
                  public PointerExitHandler,
                  public PointerDownHandler,
                  public PointerUpHandler,
                  public PointerClickHandler {
    DESCRIBED_CLASS(Pressable, Component);

public:
    void OnPointerEnter(PointerEvent&) override { Note("enter", *this); }
    void OnPointerExit(PointerEvent&) override { Note("exit", *this); }
    void OnPointerDown(PointerEvent&) override { Note("down", *this); }
    void OnPointerUp(PointerEvent&) override { Note("up", *this); }
    void OnPointerClick(PointerEvent&) override { Note("click", *this); }
};

DESCRIBE_CLASS(Pressable) { }

class Draggable : public Component,
                  public InitializeDragHandler,
                  public BeginDragHandler,
                  public DragHandler,
                  public EndDragHandler,
                  public ScrollHandler {
    DESCRIBED_CLASS(Draggable, Component);

public:
    void OnInitializeDrag(PointerEvent&) override { Note("init", *this); }
    void OnBeginDrag(PointerEvent&) override { Note("begin", *this); }
    void OnDrag(PointerEvent& event) override
    {
        Note("drag", *this);
        // Adds up the steps, so that a test can compare the sum with the whole way from the press.
        Moved += event.Movement;
    }
    void OnEndDrag(PointerEvent& event) override
    {
        Note("end", *this);
        // Changes the event's position, which must affect only its other handlers.
        event.Position = event.PressPosition;
    }
    void OnScroll(PointerEvent&) override { Note("scroll", *this); }

    Vector2 Moved;
};

DESCRIBE_CLASS(Draggable) { }

// Misbehaves on purpose: it throws when pressed and destroys its own object when clicked.
class Holdable : public Component, public PointerDownHandler, public PointerHoldHandler, public PointerClickHandler {
    DESCRIBED_CLASS(Holdable, Component);

public:
    void OnPointerDown(PointerEvent&) override { throw Support::InvalidOperationException("Boom"); }
    void OnPointerHold(PointerEvent&) override { Note("hold", *this); }
    void OnPointerClick(PointerEvent&) override { DestroyNow(&Object()); }
};

DESCRIBE_CLASS(Holdable) { }

// Throws whenever it is asked whether a point hits it, so any pointer over D makes the hit test
// fail.
class Fragile : public Graphic {
    DESCRIBED_CLASS(Fragile, Graphic);

public:
    bool IsHit(Vector2) const override { throw Support::InvalidOperationException("Crack"); }
};

DESCRIBE_CLASS(Fragile) { }

/// A list with two buttons, one of which can be dragged itself, over a field with two slots.
class PointerWorld : public TestWorld {
public:
    // The screen is 1000 by 1000 and y counts upwards, so the list covers the upper half, with A
    // from 0,800 to 200,1000 and B to its right. The field shows in the lower half.
    PointerWorld()
    {
        Part<Screen>().SetSize({1000, 1000});
        AddFile("test.tree", R"(
Canvas + Canvas + PointerRaycaster
    List left=0 top=0 size=1000,500 pointerTarget=false + Image + Draggable
        A left=0 top=0 size=200 + Image + Pressable
            Icon size=50 + Image
            Off size=50 + Image + Pressable enabled=false
        B left=200 top=0 size=200 + Image + Pressable + Draggable
        C left=400 top=0 size=200 + Image + Holdable
        D left=600 top=0 size=200 + Fragile
)");
        AddFile("field.tree", R"(
Field
    Eye + Camera size=5
    Far position=0,-2 + PointerArea size=4 + Pressable
    Near position=0,-3 + PointerArea size=4 round=true + Pressable
)");
        Canvas = &Copy(*Resources().Load<SceneObject>("test"));
        Field = &Copy(*Resources().Load<SceneObject>("field"));
        // The first frame lets the copies settle; what they tell in it is no part of a test.
        Frame();
        told.clear();
    }

    // Returns the words and empties the string, so each call covers only what happened since the
    // one before.
    std::string Told() { return std::exchange(told, ""); }

    /// Does what the words say, "thumb down A", and runs a frame.
    void Do(const std::string& input)
    {
        using Kind = InputEvent::Kind;
        static const std::map<std::string, Kind> kinds {{"down", Kind::PointerDown}, {"move", Kind::PointerMove},
            {"up", Kind::PointerUp}, {"scroll", Kind::Scroll}};
        // Positions on the screen. The 3 pixels from A to besideA are too few to begin a drag. The
        // point of iconOfA is over both children of A.
        static const std::map<std::string, Vector2> places {{"A", {20, 900}}, {"besideA", {23, 900}},
            {"iconOfA", {100, 900}}, {"B", {300, 900}}, {"Near", {500, 250}}, {"Far", {500, 450}}};
        std::istringstream words(input);
        std::string who, what, where;
        words >> who >> what >> where;
        // Pauses and resumes before the frame runs. Single words such as this leave the other two
        // empty, so those are looked up only in the last branch.
        if (who == "pause") {
            Part<Host>().SetPaused(true);
            Part<Host>().SetPaused(false);
        } else if (who != "wait") {
            // A misspelt action or place throws here. Any name but "mouse" and "thumb" is the
            // second finger.
            Part<Input>().Post({.What = kinds.at(what),
                .Pointer = who == "mouse" ? InputEvent::Mouse
                    : who == "thumb"      ? 1
                                          : 2,
                .Position = places.at(where),
                .Scroll = {0, 1}});
        }
        Frame();
    }

    SceneObject* Canvas;
    SceneObject* Field;
};

} // namespace

TEST(Pointers, TellEverythingInItsOrder)
{
    // The rows run one after another in the same world, so each depends on the pointers that
    // earlier rows left down. A can't be dragged, so the list takes over its drag and A hears its
    // release and exit without a click. B handles drags itself and stays pressed until the end.
    const struct {
        const char* Input;
        const char* Events;
    } table[] {
        {"thumb down A", "enterA downA initList "},
        {"thumb up A", "upA clickA exitA "},
        // Moving among a handler's children changes nothing, nor do tiny movements.
        {"thumb down A", "enterA downA initList "},
        {"thumb move besideA", ""},
        {"thumb up iconOfA", "upA clickA exitA "},
        // A press ends when the list is dragged. Nothing is entered on the way, and returning makes no click.
        {"thumb down A", "enterA downA initList "},
        {"wait", ""},
        {"thumb move B", "upA exitA beginList dragList "},
        {"thumb move A", "dragList "},
        {"thumb up A", "endList "},
        // An object that is dragged itself keeps the press until the end.
        {"thumb down B", "enterB downB initB "},
        {"thumb move A", "beginB dragB "},
        {"thumb up A", "upB endB exitB "},
        // The world is behind the canvas. An object that the pointer has left gets no click.
        {"thumb down Near", "enterNear downNear "},
        {"thumb move Far", "exitNear enterFar "},
        {"thumb up Far", "upNear exitFar "},
        // Fingers are independent. A pause ends all presses, once.
        {"thumb down A", "enterA downA initList "},
        {"finger down B", "enterB downB initB "},
        {"finger move A", "beginB dragB "},
        {"pause", "upA exitA upB endB exitB "},
        {"thumb move B", ""},
        {"thumb up A", ""},
        // The mouse stays when it is released.
        {"mouse move A", "enterA "},
        {"mouse down A", "downA initList "},
        {"mouse up A", "upA clickA "},
        {"mouse scroll A", "scrollList "},
        {"mouse down B", "exitA enterB downB initB "},
        {"mouse move A", "beginB dragB "},
        {"mouse up A", "upB endB exitB enterA "},
        {"mouse move Far", "exitA enterFar "},
    };
    PointerWorld world;
    for (const auto& [input, events] : table) {
        world.Do(input);
        EXPECT_EQ(world.Told(), events) << input;
    }
}

TEST(Pointers, StayWithWhatTheyDrag)
{
    PointerWorld world;
    auto& b = FindInside(*world.Canvas, "B")->Require<Draggable>();
    world.Do("thumb down B");
    world.Do("thumb move A");
    // The dragged object changes its parent in the middle of the drag, as when an item is lifted
    // out of its list. The drag must go on, and Far must not be entered.
    b.Object().SetParent(world.Canvas);
    world.Told();
    world.Do("thumb move Far");
    EXPECT_EQ(world.Told(), "dragB ");
    // From 300,900 by way of A to 500,450; the detour cancels out.
    EXPECT_EQ(b.Moved, Vector2(200, -450));
}

TEST(Pointers, ForgetWhatIsGone)
{
    PointerWorld world;
    Finger finger(world);
    finger.Press({100, 900});
    // A goes away while it is pressed, so the release finds nobody to tell: no up, no click, no
    // exit.
    FindInside(*world.Canvas, "A")->SetActive(false);
    world.Told();
    finger.Release();
    EXPECT_EQ(world.Told(), "");

    // A failing handler doesn't affect others, and a click may destroy its object.
    finger.Press({500, 900});
    // Taking the errors also empties them; otherwise TestWorld would fail the test at its end. The
    // list above C still heard its event, as the words below show.
    EXPECT_EQ(world.TakeErrors(), "InvalidOperationException: Boom [Canvas/List/C Holdable]\n");
    finger.Release();
    EXPECT_EQ(world.Told(), "initList holdC ");
    EXPECT_EQ(FindInside(*world.Canvas, "C"), nullptr);
}

TEST(Pointers, PassWhatIsScaledToNothing)
{
    PointerWorld world;
    FindInside(*world.Canvas, "A")->SetLocalScale({0, 0, 1});
    world.Field->FindChild("Near")->SetLocalScale({1, 0, 1});
    // Neither a rectangle nor an area that is scaled to nothing may be hit, here at a point far
    // from both.
    EXPECT_EQ(world.Part<Pointers>().FindHits({950, 50}).Count(), 0);
}

TEST(Pointers, LoseNothingToAFailingHitTest)
{
    PointerWorld world;
    // This pointer is over D, whose hit test throws. It is posted first and handled in the same
    // frame as the thumb, which must still reach B.
    world.Part<Input>().Post({.What = InputEvent::Kind::PointerMove, .Position = {700, 900}});
    world.Do("thumb down B");
    EXPECT_EQ(world.Told(), "enterB downB initB ");
    // Only the beginning is compared, so the message may come more than once.
    EXPECT_THAT(world.TakeErrors(), testing::StartsWith("InvalidOperationException: Crack [Canvas/List/D Fragile]\n"));
}

TEST(Pointers, SeeWhatMovesBelowThem)
{
    PointerWorld world;
    world.Do("mouse move A");
    Rectangle::Of(*FindInside(*world.Canvas, "A"))->SetAnchoredPosition({700, 0});
    world.Told();
    // No input is posted: the frame itself has to notice that A has left the resting mouse.
    world.Frame();
    EXPECT_EQ(world.Told(), "exitA ");
    // Once nothing changes, a frame must not allocate. Where no count is available, the check
    // passes.
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);
    // The same while a finger is down.
    world.Do("thumb down B");
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);
}

TEST(Pointers, LetOthersDeliverEvents)
{
    PointerWorld world;
    const Support::List<SceneObject*> hits = world.Part<Pointers>().FindHits({100, 900});
    // Both children of A and A itself; the list is no pointer target.
    ASSERT_EQ(hits.Count(), 3);
    PointerEvent event {.Position = {100, 900}};
    // The child that is hit first has no enabled handler, so SendUp climbs to A and returns the
    // component that took the event. Send asks only the object itself and finds none.
    EXPECT_EQ(SendUp(hits[0], &PointerClickHandler::OnPointerClick, event)->Name(), "A");
    EXPECT_FALSE(Send(*hits[0], &PointerClickHandler::OnPointerClick, event));
    EXPECT_EQ(world.Told(), "clickA ");
    SceneObject& c = *FindInside(*world.Canvas, "C");
    // Whoever sends events directly gets the handler's exception, whereas Pointers logs it.
    EXPECT_THROW(Send(c, &PointerDownHandler::OnPointerDown, event), Support::InvalidOperationException);
}
