#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Data/ValueTypes.h"

#include <unordered_map>

namespace QorCore {

/// Knows the long-lived components and settings that components get injected. A scene lists them by object, each of
/// which stands for all of its components, and by path:
///
///     Registry + Registry components=[Managers Audio :config/client-configuration]
///
/// The registry of the first scene serves for the whole run; those of later scenes hand it their lists.
class Registry final : public Engine::Component {
    DESCRIBED_CLASS(Registry, Engine::Component);

public:
    static Registry& Instance();

    /// The first listed object of that class or interface, the same one every time. Settings are given as a copy, so
    /// that nobody changes the asset. Throws when there is none.
    Engine::EngineObject& Get(const Engine::ReferenceType& type);
    template <typename T> T& Get()
    {
        return dynamic_cast<T&>(Get(static_cast<const Engine::ReferenceType&>(Engine::TypeOf<Engine::Handle<T>>())));
    }

    /// For code that is no component, and so can't have it injected.
    template <typename T> static T& GetOnlyIfNoOtherWay() { return Instance().Get<T>(); }

    void RegisterComponent(Engine::EngineObject& object) { _components.Add(object); }

protected:
    void OnRestored() override;
    void OnWake() override;

private:
    void AddStaticComponents(const Registry& source);
    Engine::EngineObject* Find(const Engine::ReferenceType& type) const;
    std::string Print() const;

    static Engine::Handle<Registry> _instance;

    Support::List<Engine::Handle<Engine::EngineObject>> _staticComponents;
    Support::List<Engine::Handle<Engine::EngineObject>> _components;
    std::unordered_map<const Engine::ReferenceType*, Engine::Handle<Engine::EngineObject>> _componentsByType;
    bool _staticComponentsAdded = false;
    /// Whether another registry has taken over the list.
    bool _selfDestruct = false;
};

} // namespace QorCore
