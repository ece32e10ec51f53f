#include "Engine/Pointer/Pointers.h"

#include "Engine/Allocations.h"
#include "Engine/Data/Describe.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/TestWorld.h"
#include "Finger.h"

using namespace Engine;

namespace {

std::string told;

void Note(const char* what, const Component& who)
{
    told += std::string(what) + who.Name() + " ";
}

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
        Moved += event.Movement;
    }
    void OnEndDrag(PointerEvent&) override { Note("end", *this); }
    void OnScroll(PointerEvent&) override { Note("scroll", *this); }

    Vector2 Moved;
};

DESCRIBE_CLASS(Draggable) { }

class Holdable : public Component, public PointerDownHandler, public PointerHoldHandler, public PointerClickHandler {
    DESCRIBED_CLASS(Holdable, Component);

public:
    void OnPointerDown(PointerEvent&) override { throw Support::InvalidOperationException("Boom"); }
    void OnPointerHold(PointerEvent&) override { Note("hold", *this); }
    void OnPointerClick(PointerEvent&) override { DestroyNow(&Object()); }
};

DESCRIBE_CLASS(Holdable) { }

/// A list with two buttons, one of which can be dragged itself, over a field with two slots.
class PointerWorld : public TestWorld {
public:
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
)");
        AddFile("field.tree", R"(
Field
    Eye + Camera size=5
    Far position=0,-2 + PointerArea size=4 + Pressable
    Near position=0,-3 + PointerArea size=4 round=true + Pressable
)");
        Canvas = &Copy(*Resources().Load<SceneObject>("test"));
        Field = &Copy(*Resources().Load<SceneObject>("field"));
        Frame();
    }

    std::string Told() { return std::exchange(told, ""); }

    SceneObject* Canvas;
    SceneObject* Field;
};

} // namespace

TEST(Pointers, TellClicksAndDragsInTheirOrder)
{
    PointerWorld world;
    Finger finger(world);
    finger.Tap({100, 900});
    EXPECT_EQ(world.Told(), "enterA downA initList upA clickA exitA ");

    // Between the children of a handler nothing changes; its neighbour gets no click.
    finger.Press({10, 990});
    finger.Move({13, 990});
    EXPECT_EQ(world.Told(), "enterA downA initList ");
    finger.Move({100, 900});
    EXPECT_EQ(world.Told(), "upA exitA beginList dragList ");
    finger.Move({300, 900});
    finger.Release();
    EXPECT_EQ(world.Told(), "dragList endList ");

    // What is dragged itself is released last, and stays what it is under another parent.
    auto& b = FindInside(*world.Canvas, "B")->Require<Draggable>();
    finger.Press({300, 900});
    finger.Move({330, 900});
    b.Object().SetParent(world.Canvas);
    finger.Move({360, 990});
    finger.Release();
    EXPECT_EQ(world.Told(), "enterB downB initB beginB dragB dragB upB endB exitB ");
    EXPECT_EQ(b.Moved, Vector2(60, 90));
}

TEST(Pointers, ForgetWhatIsGone)
{
    PointerWorld world;
    Finger finger(world);
    finger.Press({100, 900});
    Finger other(world);
    other.Press({300, 900});
    world.Told();
    world.Part<Host>().SetFocus(false);
    world.Frame();
    EXPECT_EQ(world.Told(), "upA exitA upB exitB ");
    finger.Release();
    EXPECT_EQ(world.Told(), "");

    finger.Press({100, 900});
    FindInside(*world.Canvas, "A")->SetActive(false);
    world.Told();
    finger.Release();
    EXPECT_EQ(world.Told(), "");

    // A failure costs one handler, and a click may destroy what it clicks.
    finger.Press({500, 900});
    EXPECT_EQ(world.TakeErrors(), "InvalidOperationException: Boom\n");
    finger.Release();
    EXPECT_EQ(world.Told(), "initList holdC ");
    EXPECT_EQ(FindInside(*world.Canvas, "C"), nullptr);
}

TEST(Pointers, MeetTheWorldBehindTheCanvas)
{
    PointerWorld world;
    Finger mouse(world, true);
    mouse.Press({500, 250});
    mouse.Move({550, 250});
    mouse.Move({500, 450});
    mouse.Release();
    EXPECT_EQ(world.Told(), "enterNear downNear exitNear enterFar upNear ");
    mouse.Move({500, 490});
    EXPECT_EQ(world.Told(), "");

    world.Part<Input>().Post({.What = InputEvent::Kind::Scroll, .Position = {100, 900}, .Scroll = {0, 1}});
    world.Frame();
    EXPECT_EQ(world.Told(), "exitFar enterA scrollList ");
    // Something moves away below the mouse.
    Rectangle::Of(*FindInside(*world.Canvas, "A"))->SetAnchoredPosition({700, 0});
    world.Frame();
    EXPECT_EQ(world.Told(), "exitA ");
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);
}

TEST(Pointers, LetOthersDeliverEvents)
{
    PointerWorld world;
    const Support::List<SceneObject*> hits = world.Part<Pointers>().FindHits({100, 900});
    ASSERT_EQ(hits.Count(), 3);
    PointerEvent event {.Position = {100, 900}};
    EXPECT_EQ(SendUp(hits[0], &PointerClickHandler::OnPointerClick, event)->Name(), "A");
    EXPECT_FALSE(Send(*hits[0], &PointerClickHandler::OnPointerClick, event));
    EXPECT_EQ(world.Told(), "clickA ");
    SceneObject& c = *FindInside(*world.Canvas, "C");
    EXPECT_THROW(Send(c, &PointerDownHandler::OnPointerDown, event), Support::InvalidOperationException);
}
