#pragma once

#include "Authoring/AuthoredConfiguration.h"
#include "BattleClock.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "QorCore/Pools/PoolManager.h"

namespace Client {

/// View objects of the shipped game, driven by tests in place of a battle.
class BattleFigures : public BattleClock {
protected:
    BattleFigures()
    {
        World.UseContent();
        Engine::SceneObject::Create("Persistent");
        Records = World.Resources().Load<BattleClientConfiguration>("Configuration/Battle/BattleConfig");
    }

    void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05)
            World.Frame(0.05);
    }

    /// From the pool that all of its kind share.
    template <typename T> T& Take(const BattleClientConfiguration::Template& carrier)
    {
        return QorCore::PoolManager::GetFromPool(carrier->Require<T>(), *_field, {}, Engine::Quaternion());
    }
    /// What the object calls at its end.
    template <typename T> std::function<void()> GiveBack(T& object, const BattleClientConfiguration::Template& carrier)
    {
        return [this, object = Engine::Handle<T>(object), prefab = &carrier->Require<T>()] {
            ++Returned;
            QorCore::PoolManager::ReturnToPool(object, *prefab);
        };
    }

    const Support::Ref<GameLogic::LogicConfiguration> Rules
        = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    Engine::Handle<BattleClientConfiguration> Records;
    int Returned = 0;

private:
    const Engine::Handle<Engine::SceneObject> _field = Engine::SceneObject::Create("Field");
};

} // namespace Client
