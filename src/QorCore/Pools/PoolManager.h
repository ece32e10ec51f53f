#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Core/SceneObject.h"

#include <unordered_map>

namespace QorCore {

/// How long a pool is kept.
enum class PoolGroup { MultipleBattles, SingleBattle };

/// Keeps copies of templates, so that none has to be made while a battle runs. Idle ones lie below an object that is
/// switched off. A template is a component; the pool holds copies of its whole object.
class PoolManager final : public Engine::Component {
    DESCRIBED_CLASS(PoolManager, Engine::Component);

public:
    /// Fills the template's pool up to that many idle copies, and one at least. A pool that exists keeps its group.
    static void CreatePool(const Engine::Component& prefab, PoolGroup group, int initialSize);
    /// The same spread over frames, three copies in each. A pool that is full already gets one more.
    static Engine::Routine CreatePoolAsync(Engine::Handle<Engine::Component> prefab, PoolGroup group, int initialSize);

    /// Stays switched off until it gets another parent.
    template <typename T> static T& GetFromPool(const T& prefab) { return Take(prefab).template Require<T>(); }
    /// The position is in the parent's plane, the rotation in the world.
    template <typename T>
    static T& GetFromPool(
        const T& prefab, Engine::SceneObject& parent, Engine::Vector3 position, const Engine::Quaternion& rotation)
    {
        return Take(prefab, parent, position, rotation).template Require<T>();
    }

    /// Whoever took a copy returns it once. When the pool was cleared meanwhile, the copy is destroyed.
    static void ReturnToPool(Engine::Handle<Engine::Component> instance, const Engine::Component& prefab);

    // Copies that are in use are not touched.

    static void ClearPool(const Engine::Component& prefab);
    static void ClearPools(PoolGroup group);
    static void ClearAllPools();

private:
    struct Pool {
        PoolGroup Group;
        std::vector<Engine::Handle<Engine::SceneObject>> Idle;
    };

    static PoolManager& Instance();
    static Engine::SceneObject& Take(const Engine::Component& prefab);
    static Engine::SceneObject& Take(const Engine::Component& prefab, Engine::SceneObject& parent,
        Engine::Vector3 position, const Engine::Quaternion& rotation);
    static Engine::Routine Fill(Engine::Handle<Engine::Component> prefab, int size);

    Pool& GetPool(const Engine::Component& prefab, PoolGroup group);
    Pool* FindPool(const Engine::Component& prefab);
    Engine::SceneObject& MakeInstance(const Engine::Component& prefab);
    template <typename Condition> void ClearThose(Condition condition);

    static Engine::Handle<PoolManager> _instance;

    /// By the id of the template's object.
    std::unordered_map<int, Pool> _objectPools;
};

} // namespace QorCore
