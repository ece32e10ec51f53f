/*
 * Finds which branches of the scene need a new layout, runs the layout steps over them and merges
 * the sizes that an object's items want. Mark climbs from a changed object to the topmost one
 * whose layout depends on it and queues that one. In the frame's layout phase RebuildMarked takes
 * the queue and passes the entries to Rebuild, which collects the controllers of the branch and
 * calls their steps. Meanwhile _top names the branch at work, so that Mark can drop requests from
 * inside it.
 */
#include "Layout.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "LayoutGroup.h"

#include <algorithm>
#include <unordered_map>

namespace Engine {

namespace {

using Step = void (LayoutController::*)();

// The same component twice: as the owner it is asked whether it still lives, and the controller
// keeps the result of the cast for all four steps.
struct ActiveController {
    Component* Owner;
    LayoutController* Controller;
};

void Run(const ActiveController& controller, Step step)
{
    // A step that ran earlier may have destroyed this component after it was collected.
    if (controller.Owner->IsAlive())
        Guarded(controller.Owner, [&] { (controller.Controller->*step)(); });
}

/// Parents before their children. Layouts also work in inactive branches.
void CollectControllers(const SceneObject& branch, std::vector<ActiveController>& controllers)
{
    for (Component* component : branch.Components()) {
        auto* controller = component->IsEnabled() ? dynamic_cast<LayoutController*>(component) : nullptr;
        if (controller)
            controllers.push_back({component, controller});
    }
    // A child that is switched off hides its whole branch. The activity of the objects above isn't
    // asked.
    for (const SceneObject* child : branch.Children()) {
        if (child->IsActiveSelf())
            CollectControllers(*child, controllers);
    }
}

/// Cached by class, since every changed text asks and the cast takes longer than the change.
bool IsController(const Component& component)
{
    static std::unordered_map<const ClassInfo*, bool> answers;
    const auto [answer, isNew] = answers.try_emplace(&component.GetClass());
    if (isNew)
        answer->second = dynamic_cast<const LayoutController*>(&component);
    return answer->second;
}

bool HasController(const SceneObject& object)
{
    return std::any_of(object.Components().begin(), object.Components().end(),
        [](const Component* component) { return component->IsEnabled() && IsController(*component); });
}

/// The highest object whose layout depends on this one, or null when there is no layout.
const SceneObject* FindTop(const SceneObject& object)
{
    // With a text in group B, itself in group A, marking the text gives A. The climb ends at the
    // first parent without an enabled group, so groups beyond such a gap aren't reached.
    const SceneObject* top = HasController(object) ? &object : nullptr;
    for (const SceneObject* outer = object.Parent(); outer; outer = outer->Parent()) {
        Rectangle* rectangle = Rectangle::Of(*outer);
        const LayoutGroup* group = rectangle ? rectangle->Found().LayoutGroup : nullptr;
        if (!group || !group->IsEnabled())
            break;
        top = outer;
    }
    return top;
}

} // namespace

Layout::Layout(World& world)
{
    world.OnPhase(FramePhase::Layout, [this] { RebuildMarked(); });
}

void Layout::Mark(const SceneObject& object)
{
    // Inactive objects are marked when they become active.
    const SceneObject* top = object.IsActive() ? FindTop(object) : nullptr;
    if (!top)
        return;
    auto& layout = World::Current().Part<Layout>();
    // The running passes resize objects, which marks them again. Queuing those marks would repeat
    // the same layout in the next round.
    const bool isUnderWay = layout._top && top->IsChildOf(*layout._top);
    if (!isUnderWay && std::find(layout._marked.begin(), layout._marked.end(), top) == layout._marked.end())
        layout._marked.emplace_back(top);
}

void Layout::RebuildNow(const SceneObject& object)
{
    // Starts at the given object, not at its top, and leaves the queue as it is.
    World::Current().Part<Layout>().Rebuild(object);
}

void Layout::RebuildMarked()
{
    // One layout can change what another depends on. After some rounds the rest waits for the next frame.
    constexpr int MostRounds = 8;
    for (int round = 0; round < MostRounds && !_marked.empty(); ++round) {
        // The queue is emptied first because Rebuild can mark more objects, which would change the
        // list during the loop. Those wait for the next round. A handle is empty when its object
        // is gone.
        for (const Handle<const SceneObject>& object : std::exchange(_marked, {})) {
            if (object && object->IsActive())
                Rebuild(*object);
        }
    }
}

void Layout::Rebuild(const SceneObject& top)
{
    std::vector<ActiveController> controllers;
    CollectControllers(top, controllers);
    // A step may itself call RebuildNow, so the outer branch is remembered and put back at the
    // end.
    const SceneObject* const formerTop = std::exchange(_top, &top);
    const auto childrenFirst = [&](Step step) {
        std::for_each(controllers.rbegin(), controllers.rend(), [step](const auto& each) { Run(each, step); });
    };
    const auto parentsFirst = [&](Step step) {
        std::for_each(controllers.begin(), controllers.end(), [step](const auto& each) { Run(each, step); });
    };
    // Walking the list backwards reaches children before their parents. Widths are set before
    // heights are measured, since a height can depend on the width.
    childrenFirst(&LayoutController::MeasureHorizontal);
    parentsFirst(&LayoutController::SetLayoutHorizontal);
    childrenFirst(&LayoutController::MeasureVertical);
    parentsFirst(&LayoutController::SetLayoutVertical);
    _top = formerTop;
}

LayoutSizes Layout::SizesOf(const SceneObject& object, Axis axis)
{
    constexpr float LayoutSizes::*Fields[] = {&LayoutSizes::Min, &LayoutSizes::Preferred, &LayoutSizes::Flexible};
    LayoutSizes sizes {0, 0, 0};
    int priorities[std::size(Fields)] = {INT32_MIN, INT32_MIN, INT32_MIN};
    for (const Component* component : object.Components()) {
        const auto* item = component->IsEnabled() ? dynamic_cast<const LayoutItem*>(component) : nullptr;
        if (!item)
            continue;
        LayoutSizes own;
        Guarded(component, [&] { own = item->SizesAlong(axis); });
        for (size_t i = 0; i < std::size(Fields); ++i) {
            const int priority = item->LayoutPriority();
            // Each of the three sizes keeps its own priority. If an item of priority 0 prefers 64
            // and one of priority 1 prefers 100, the result is 100; if the second leaves it at -1,
            // it stays 64. Between equal priorities the larger size wins.
            if (own.*Fields[i] < 0 || priority < priorities[i])
                continue;
            float& size = sizes.*Fields[i];
            size = priority == priorities[i] ? std::max(size, own.*Fields[i]) : own.*Fields[i];
            priorities[i] = priority;
        }
    }
    // A minimum of 80 without a preferred size gives a preferred size of 80.
    sizes.Preferred = std::max(sizes.Min, sizes.Preferred);
    return sizes;
}

bool Layout::IsIgnoredBy(const SceneObject& object)
{
    return std::any_of(object.Components().begin(), object.Components().end(), [](const Component* component) {
        const auto* item = component->IsEnabled() ? dynamic_cast<const LayoutItem*>(component) : nullptr;
        return item && item->IgnoresLayout();
    });
}

} // namespace Engine
