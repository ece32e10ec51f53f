#pragma once

#include "Engine/Core/Copier.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Math/Random.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/ToText.h"

namespace QorCore {

using Engine::SceneObject;
using Support::List;

/// A component that shows a definition record.
template <typename T> class IHasDefinition {
public:
    virtual ~IHasDefinition() = default;
    virtual void SetDefinition(const T& definition) = 0;
};

/// Helpers for the widgets of all screens.
class UiTools {
public:
    static void SetAlpha(Engine::Graphic& graphic, float value);
    /// Of all graphics in the branch.
    static void SetMaskable(SceneObject& branch, bool maskable);

    /// For a task: so many times to the other colour and back, or until it is killed for -1. In the end the graphic has
    /// its main colour.
    static Routine TweenColors(Engine::Handle<Engine::Graphic> image, Engine::Color mainColor, Engine::Color blinkColor,
        float transitionDuration, float pauseDuration, int totalBlinks);
    /// Twice and fast.
    static Routine BlinkColors(
        Engine::Handle<Engine::Graphic> image, Engine::Color mainColor, Engine::Color blinkColor);

    /// For so many real seconds the button, a component with SetInteractable, takes no clicks.
    template <typename Button> static void SetNonInteractableTemporarily(Button& button, float duration);

    // Children.

    static void DestroyAllChildrenImmediate(SceneObject& parent) { DestroyChildrenFrom(parent, 0, Engine::DestroyNow); }
    static void DestroyAllChildrenExceptFirstImmediate(SceneObject& parent)
    {
        DestroyChildrenFrom(parent, 1, Engine::DestroyNow);
    }
    static void DestroyAllChildren(SceneObject& parent) { DestroyChildrenFrom(parent, 0, Engine::Destroy); }
    /// Shows the first ones and hides the others.
    static void SetChildrenActive(SceneObject& parent, int toSetActiveCount);

    /// Below the parent, depth first.
    static List<SceneObject*> FindChildrenWithTag(const SceneObject& parent, const std::string& tag);
    /// Null where a tagged object has no such component.
    template <typename T>
    static List<T*> FindComponentsInChildrenWithTag(const SceneObject& parent, const std::string& tag);
    /// That of the first tagged object, or null.
    template <typename T> static T* FindComponentInChildWithTag(const SceneObject& parent, const std::string& tag);

    /// "/Canvas/Panel/Button"
    static std::string GetHierarchyPath(const SceneObject& object);
    /// Templates are no scene objects here.
    static bool IsPrefabAsset(const SceneObject&) { return false; }

    // Views, each a component C that shows a definition.

    template <typename C> static void DestroyViews(List<Engine::Handle<C>>& views);
    template <typename D, typename C>
    static void InstantiateDefinition(const std::string& name, const D& definition, SceneObject& container,
        const SceneObject& viewTemplate, List<Engine::Handle<C>>& views);
    /// Replaces the views by one for each definition, named by its text.
    template <typename D, typename C>
    static void InstantiateListFromDefinitions(const List<D>& definitions, SceneObject& container,
        const SceneObject& viewTemplate, List<Engine::Handle<C>>& views);

    /// The same items in a random order.
    template <typename T> static List<T> Randomize(List<T> target);

private:
    template <typename Button> static Routine KeepNonInteractable(Engine::Handle<Button> button, float duration);
    static void DestroyChildrenFrom(SceneObject& parent, int first, void (*destroy)(Engine::EngineObject*));
};

template <typename Button> void UiTools::SetNonInteractableTemporarily(Button& button, float duration)
{
    if (button.Object().IsActive())
        StartTask(button, KeepNonInteractable(Engine::Handle<Button>(button), duration));
}

template <typename Button> Routine UiTools::KeepNonInteractable(Engine::Handle<Button> button, float duration)
{
    button->SetInteractable(false);
    Task::Current().AddFinalizer(Engine::WhileAlive(button, [button] { button->SetInteractable(true); }));
    co_yield Engine::RealSeconds(duration);
}

template <typename T>
List<T*> UiTools::FindComponentsInChildrenWithTag(const SceneObject& parent, const std::string& tag)
{
    List<T*> components;
    for (SceneObject* child : FindChildrenWithTag(parent, tag))
        components.Add(child->Get<T>());
    return components;
}

template <typename T> T* UiTools::FindComponentInChildWithTag(const SceneObject& parent, const std::string& tag)
{
    for (int i = 0; i < parent.ChildCount(); ++i) {
        const SceneObject& child = parent.Child(i);
        if (child.Tag() == tag)
            return child.Get<T>();
        if (T* const found = FindComponentInChildWithTag<T>(child, tag))
            return found;
    }
    return nullptr;
}

template <typename C> void UiTools::DestroyViews(List<Engine::Handle<C>>& views)
{
    for (const Engine::Handle<C>& view : views) {
        if (view)
            Engine::Destroy(&view->Object());
    }
    views.Clear();
}

template <typename D, typename C>
void UiTools::InstantiateDefinition(const std::string& name, const D& definition, SceneObject& container,
    const SceneObject& viewTemplate, List<Engine::Handle<C>>& views)
{
    SceneObject& copy = Engine::Copy(viewTemplate, &container);
    copy.SetName(name);
    C& view = copy.Require<C>();
    static_cast<IHasDefinition<D>&>(view).SetDefinition(definition);
    views.Add(view);
}

template <typename D, typename C>
void UiTools::InstantiateListFromDefinitions(
    const List<D>& definitions, SceneObject& container, const SceneObject& viewTemplate, List<Engine::Handle<C>>& views)
{
    DestroyViews(views);
    for (const D& definition : definitions)
        InstantiateDefinition(Support::ToText(definition), definition, container, viewTemplate, views);
}

template <typename T> List<T> UiTools::Randomize(List<T> target)
{
    for (int i = target.Count() - 1; i > 0; --i)
        std::swap(target[i], target[Engine::Random::Index(i + 1)]);
    return target;
}

} // namespace QorCore
