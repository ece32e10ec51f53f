/*
 * Works on branches of the scene: colours and masking of graphics, removing, hiding and finding
 * children, and the path of an object. The colour routines run as tasks, and BlinkColors is
 * TweenColors with fixed times. Removing and hiding go by a child's index under its parent.
 */
#include "QorCore/UI/UiTools.h"

namespace QorCore {

void UiTools::SetAlpha(Engine::Graphic& graphic, float value)
{
    graphic.SetColor(graphic.GetColor().WithAlpha(value));
}

void UiTools::SetMaskable(SceneObject& branch, bool maskable)
{
    for (Engine::Graphic* graphic : branch.GetAllInChildren<Engine::Graphic>())
        graphic->SetMaskable(maskable);
}

Routine UiTools::TweenColors(Engine::Handle<Engine::Graphic> image, Engine::Color mainColor, Engine::Color blinkColor,
    float transitionDuration, float pauseDuration, int totalBlinks)
{
    // Registered before the first yield, so that a task that is killed halfway leaves the main
    // colour too.
    Task::Current().AddFinalizer(Engine::WhileAlive(image, [image, mainColor] { image->SetColor(mainColor); }));
    // Compared with !=, so -1 is not met by counting up from 0.
    for (int i = 0; i != totalBlinks; ++i) {
        co_yield Task::GenericTween(transitionDuration,
            [=](float phase) { image->SetColor(Engine::Color::Lerp(mainColor, blinkColor, phase)); });
        co_yield Task::WaitForSeconds(pauseDuration);
        co_yield Task::GenericTween(transitionDuration,
            [=](float phase) { image->SetColor(Engine::Color::Lerp(blinkColor, mainColor, phase)); });
        co_yield Task::WaitForSeconds(pauseDuration);
    }
}

Routine UiTools::BlinkColors(Engine::Handle<Engine::Graphic> image, Engine::Color mainColor, Engine::Color blinkColor)
{
    // Two rounds of 0.05 + 0.03 + 0.05 + 0.03 seconds, 0.32 in all.
    return TweenColors(image, mainColor, blinkColor, 0.05f, 0.03f, 2);
}

void UiTools::DestroyChildrenFrom(SceneObject& parent, int first, void (*destroy)(Engine::EngineObject*))
{
    // Backwards, so that a removal doesn't shift the children still to come.
    for (int i = parent.ChildCount() - 1; i >= first; --i) {
        // Destroying a child may remove others.
        if (i < parent.ChildCount())
            destroy(&parent.Child(i));
    }
}

void UiTools::SetChildrenActive(SceneObject& parent, int toSetActiveCount)
{
    for (int i = 0; i < parent.ChildCount(); ++i)
        parent.Child(i).SetActive(i < toSetActiveCount);
}

List<SceneObject*> UiTools::FindChildrenWithTag(const SceneObject& parent, const std::string& tag)
{
    List<SceneObject*> found;
    parent.Visit([&](SceneObject& object) {
        if (&object != &parent && object.Tag() == tag)
            found.Add(&object);
        return true;
    });
    return found;
}

std::string UiTools::GetHierarchyPath(const SceneObject& object)
{
    // Parents come first: a root "Canvas" gives "/Canvas", its child "Panel" gives
    // "/Canvas/Panel".
    return (object.Parent() ? GetHierarchyPath(*object.Parent()) : "") + "/" + object.Name();
}

} // namespace QorCore
