#include "UiTools.h"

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

void UiTools::DestroyChildrenFrom(SceneObject& parent, int first, void (*destroy)(Engine::EngineObject*))
{
    for (int i = parent.ChildCount() - 1; i >= first; --i) {
        // A child may take others along.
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
    return (object.Parent() ? GetHierarchyPath(*object.Parent()) : "") + "/" + object.Name();
}

} // namespace QorCore
