/*
 * Shows where a test touches the screen. DebugDrawInput converts the position to the canvas's
 * plane, moves a single red mark there and restarts the task that hides it. The mark is created on
 * first use and kept as a part of the world.
 */
#include "InputDrawer.h"

#include "Engine/Core/World.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/CanvasGroup.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::Handle;
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector3;

namespace {

struct Marker {
    Handle<Engine::Image> Image;
    Support::Ref<QorCore::Task> HideTask;
};

Engine::Routine HideLater(Handle<SceneObject> marker)
{
    constexpr float ShownSeconds = 2;
    // Hiding is registered before the wait and not written after it, so it belongs to the task's
    // end. WhileAlive covers a mark that is gone by then.
    QorCore::Task::Current().AddFinalizer(Engine::WhileAlive(marker, [marker] { marker->SetActive(false); }));
    co_yield QorCore::Task::WaitForSeconds(ShownSeconds);
}

} // namespace

void InputDrawer::DebugDrawInput(Vector2 screenPosition, SceneObject& canvas)
{
    const std::optional<Vector3> place = ConvertScreenToWorld(screenPosition, canvas);
    if (!place) {
        Support::QorLog::Warn("Could not convert coordinates (" + std::to_string(screenPosition.X) + ", "
            + std::to_string(screenPosition.Y) + ") in world space.");
    }
    auto& marker = Engine::World::Current().Part<Marker>();
    if (!marker.Image)
        marker.Image = InitImage(canvas);
    // The old task goes first, or it would hide the mark too early for the new touch. Activating
    // comes after it, in case its finalizer has just hidden the mark.
    if (marker.HideTask)
        marker.HideTask->Kill();
    SceneObject& object = marker.Image->Object();
    object.SetActive(true);
    marker.HideTask = QorCore::StartTask(*marker.Image, HideLater(object));
    // Without a converted position the mark goes to the world's origin, after the warning above.
    object.SetPosition(place.value_or(Vector3()));
}

Engine::Image& InputDrawer::InitImage(SceneObject& canvas)
{
    SceneObject& object = SceneObject::Create("DebugPoint", &canvas);
    // The mark lies exactly where the event is about to search for hits, so it must not catch
    // pointers itself.
    object.Add<Engine::CanvasGroup>().SetBlocksPointers(false);
    object.SetLocalScale({0.5f, 0.5f, 1});
    auto& image = object.Add<Engine::Image>();
    image.SetColor({1, 0, 0, 1});
    QorCore::StartTask(image, SetOverrideSorting(object.Add<Engine::Canvas>()));
    return image;
}

Engine::Routine InputDrawer::SetOverrideSorting(Handle<Engine::Canvas> canvas)
{
    constexpr int AboveAllScreens = 6000;
    co_yield Engine::EndOfFrame();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(AboveAllScreens);
}

// Finds the point in the object's own plane, where z is 0, and takes it from there to the world.
// Empty if the plane has no such point.
std::optional<Vector3> InputDrawer::ConvertScreenToWorld(Vector2 screenPoint, const SceneObject& rectangle)
{
    const std::optional<Vector2> own = rectangle.PlanePointAt(screenPoint);
    if (!own)
        return std::nullopt;
    return rectangle.ToWorld({own->X, own->Y, 0});
}

} // namespace Client
