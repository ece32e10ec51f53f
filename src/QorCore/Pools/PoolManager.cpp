/*
 * Hands out copies of templates from lists of idle ones, makes a new copy when a list runs dry,
 * and puts returned ones back. The static methods go through Instance(), which finds or builds the
 * manager below the Persistent object. A pool lists its idle copies only, so whoever returns a
 * copy must name the template it was taken with, as that alone leads to the pool.
 */
#include "QorCore/Pools/PoolManager.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/UI/UiTools.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

namespace QorCore {

using Engine::Component;
using Engine::Handle;
using Engine::Routine;

DESCRIBE_CLASS(PoolManager) { }

Handle<PoolManager> PoolManager::_instance;

PoolManager& PoolManager::Instance()
{
    // The handle turns empty when the manager is destroyed, and the next call then searches again.
    if (_instance)
        return *_instance;
    SceneObject* persistent = Engine::World::Current().Scenes().FindObject("Persistent");
    if (!persistent)
        throw Support::InvalidOperationException(
            "No scene has the active object Persistent, below which pools are kept");
    _instance = persistent->GetInChildren<PoolManager>();
    if (_instance) {
        UiTools::DestroyAllChildrenImmediate(_instance->Object());
        return *_instance;
    }
    SceneObject& holder = SceneObject::Create("PoolManager");
    // Switched off, so that copies placed below it are inactive without a switch of their own.
    holder.SetActive(false);
    holder.SetParent(persistent, Engine::Keep::Local);
    holder.SetLocalPosition({-5000, 0, 0});
    _instance = holder.Add<PoolManager>();
    return *_instance;
}

SceneObject& PoolManager::MakeInstance(const Component& prefab)
{
    SceneObject& instance = Engine::Copy(prefab.Object(), &Object());
    instance.SetLocalScale(Engine::Vector3::One);
    return instance;
}

PoolManager::Pool* PoolManager::FindPool(const Component& prefab)
{
    const auto found = _objectPools.find(prefab.Object().Id());
    return found == _objectPools.end() ? nullptr : &found->second;
}

PoolManager::Pool& PoolManager::GetPool(const Component& prefab, PoolGroup group)
{
    if (Pool* pool = FindPool(prefab))
        return *pool;
    // Copied before the entry is added, so a failed copy leaves no empty pool behind.
    SceneObject& first = MakeInstance(prefab);
    return _objectPools[prefab.Object().Id()] = {group, {first}};
}

void PoolManager::CreatePool(const Component& prefab, PoolGroup group, int initialSize)
{
    auto& idle = Instance().GetPool(prefab, group).Idle;
    // Copies in use don't count: with 2 idle and an initialSize of 5, three more are made.
    while (int(idle.size()) < initialSize)
        idle.emplace_back(Instance().MakeInstance(prefab));
}

Routine PoolManager::CreatePoolAsync(Handle<Component> prefab, PoolGroup group, int initialSize)
{
    // The pool must exist before Fill begins, whose first pass uses it unchecked.
    Instance().GetPool(*prefab, group);
    co_yield Fill(prefab, initialSize);
}

Routine PoolManager::Fill(Handle<Component> prefab, int size)
{
    // With a size of 7 and one copy from GetPool, Fill adds two and yields at 3, adds three and
    // yields at 6, and ends at 7.
    constexpr size_t CopiesPerFrame = 3;
    // Between the frames copies may be taken and pools cleared.
    Pool* pool = Instance().FindPool(*prefab);
    do {
        pool->Idle.emplace_back(Instance().MakeInstance(*prefab));
        if (pool->Idle.size() % CopiesPerFrame == 0) {
            co_yield Engine::NextFrame();
            // Looked up anew, as clearing erases the entry that the old pointer led to. A pool or
            // template that is gone ends the filling.
            pool = prefab ? Instance().FindPool(*prefab) : nullptr;
        }
    } while (pool && int(pool->Idle.size()) < size);
}

SceneObject& PoolManager::Take(const Component& prefab)
{
    // A template without a pool gets one here, whose first copy is handed out at once. The empty
    // pool stays, so that the copy can be returned.
    auto& idle = Instance().GetPool(prefab, PoolGroup::SingleBattle).Idle;
    while (!idle.empty()) {
        const Handle<SceneObject> instance = idle.back();
        idle.pop_back();
        // Handles of copies that were destroyed while idle are dropped on the way.
        if (instance)
            return *instance;
    }
    return Instance().MakeInstance(prefab);
}

SceneObject& PoolManager::Take(
    const Component& prefab, SceneObject& parent, Engine::Vector3 position, const Engine::Quaternion& rotation)
{
    SceneObject& instance = Take(prefab);
    // The parent comes first, because the local position is measured from it.
    instance.SetParent(&parent, Engine::Keep::World);
    instance.SetLocalPosition({position.X, position.Y, 0});
    instance.SetRotation(rotation);
    return instance;
}

void PoolManager::ReturnToPool(Handle<Component> instance, const Component& prefab)
{
    if (!instance)
        return;
    SceneObject& object = instance->Object();
    if (Pool* pool = Instance().FindPool(prefab)) {
        // First, since SetParent switches it off, and what that calls may clear the pool.
        pool->Idle.emplace_back(object);
        object.SetParent(&Instance().Object(), Engine::Keep::World);
        return;
    }
    Support::QorLog::Warn(
        Support::Format("Trying to return to pool an object that belongs to no pools (prefab: {0}, instance: {1})",
            {prefab.ToString(), instance->ToString()}),
        instance->Id());
    Engine::Destroy(&object);
}

template <typename Condition> void PoolManager::ClearThose(Condition condition)
{
    std::erase_if(_objectPools, [&](const auto& entry) {
        if (!condition(entry.first, entry.second))
            return false;
        // A copy in use isn't listed here. On its return it finds no pool and is destroyed, unless
        // a new one was made for its template meanwhile.
        for (const Handle<SceneObject>& instance : entry.second.Idle)
            Engine::Destroy(instance.Get());
        return true;
    });
}

void PoolManager::ClearPool(const Component& prefab)
{
    Instance().ClearThose([id = prefab.Object().Id()](int key, const Pool&) { return key == id; });
}

void PoolManager::ClearPools(PoolGroup group)
{
    Instance().ClearThose([group](int, const Pool& pool) { return pool.Group == group; });
}

void PoolManager::ClearAllPools()
{
    Instance().ClearThose([](int, const Pool&) { return true; });
}

} // namespace QorCore
