/*
 * Loads content by path, owns it and destroys it some frames after its last use. Find first offers
 * the objects already loaded under a path, then has the remaining loaders read it and adopts what
 * they make. _owned holds the objects; _byPath and _doubtful point to its entries, which keep
 * their addresses when the map grows, so an entry must leave both lists before it is destroyed.
 * Each call of LetGoUnused counts as one frame and destroys doubtful objects that no handle points
 * to.
 */
#include "Resources.h"

#include "Asset.h"
#include "Engine/Data/TemplateLoader.h"
#include "Life.h"
#include "LoadQueue.h"
#include "Log.h"
#include "World.h"

#include <algorithm>

namespace Engine {

namespace {

// A handle may point to a child or a component, but _owned is keyed by the root, so the entry is
// found by going up the parents.
const EngineObject* WholeOf(const EngineObject& part)
{
    const auto* component = dynamic_cast<const Component*>(&part);
    const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(&part);
    while (object && object->Parent())
        object = object->Parent();
    return object ? object : &part;
}

void VisitParts(EngineObject& whole, const std::function<void(EngineObject&)>& function)
{
    const auto* root = dynamic_cast<SceneObject*>(&whole);
    if (!root)
        return function(whole);
    root->Visit([&](SceneObject& object) {
        function(object);
        for (Component* component : object.Components())
            function(*component);
        return true;
    });
}

} // namespace

Resources::Resources() : _queue(std::make_unique<LoadQueue>(*this))
{
    AddLoader(std::make_unique<TemplateLoader>(*this));
}

// Defined here because the header only declares LoadQueue, and unique_ptr needs the complete type
// to delete it.
Resources::~Resources() = default;

TemplateLoader& Resources::Templates() const
{
    // Relies on the constructor adding this loader before all others; the cast isn't checked.
    return static_cast<TemplateLoader&>(*_loaders.front());
}

std::optional<FileBytes> Resources::OpenFile(const std::string& file) const
{
    return _readFile ? _readFile(file) : std::nullopt;
}

std::optional<std::string> Resources::ReadFile(const std::string& file) const
{
    const std::optional<FileBytes> bytes = OpenFile(file);
    return bytes ? std::optional(std::string(bytes->Text())) : std::nullopt;
}

std::vector<AssetLoader*> Resources::Loaders() const
{
    std::vector<AssetLoader*> loaders;
    // Starts at index 1 and wraps round: three loaders come as 1, 2, 0, which puts the template
    // loader last.
    for (size_t i = 1; i <= _loaders.size(); ++i)
        loaders.push_back(_loaders[i % _loaders.size()].get());
    return loaders;
}

EngineObject* Resources::Find(const std::string& path, const std::function<EngineObject*(EngineObject&)>& choose)
{
    std::vector<const AssetLoader*> asked;
    const auto [first, last] = _byPath.equal_range(path);
    for (auto entry = first; entry != last; ++entry) {
        Owned& owned = *entry->second;
        Doubt(owned, _frame);
        if (EngineObject* chosen = choose(*owned.Object))
            return chosen;
        // The object of this loader was offered and refused, so reading the path again would only
        // make a second copy.
        asked.push_back(owned.Loader);
    }
    for (AssetLoader* loader : Loaders()) {
        if (std::find(asked.begin(), asked.end(), loader) != asked.end())
            continue;
        std::unique_ptr<EngineObject> object;
        try {
            const AssetMaker make = loader->Read(path, nullptr);
            // The maker works in steps and returns true when it is done; a synchronous load runs
            // them in a row.
            while (make && !make(object)) { }
        } catch (...) {
            Log::Error("The asset " + path + " is damaged: " + Support::FailureText(std::current_exception()));
            continue;
        }
        if (!object)
            continue;
        // Adopted even if it is then refused, so that a later request for another class finds it
        // without a new read.
        if (EngineObject* chosen = choose(Adopt(path, *loader, std::move(object))))
            return chosen;
    }
    return nullptr;
}

EngineObject* Resources::FindLoaded(const std::string& path, const AssetLoader& loader)
{
    // Locked because other threads may call this. Find reads without the lock, since only the main
    // thread changes the table.
    const std::lock_guard guard(_pathLock);
    const auto [first, last] = _byPath.equal_range(path);
    const auto entry = std::find_if(first, last, [&](const auto& entry) { return entry.second->Loader == &loader; });
    return entry == last ? nullptr : entry->second->Object.get();
}

EngineObject& Resources::Adopt(const std::string& path, const AssetLoader& loader, std::unique_ptr<EngineObject> object)
{
    EngineObject& loaded = Own(std::move(object));
    if (auto* asset = dynamic_cast<Asset*>(&loaded))
        asset->SetPath(path);
    Owned& owned = _owned[&loaded];
    owned.Loader = &loader;
    owned.Path = path;
    {
        const std::lock_guard guard(_pathLock);
        _byPath.emplace(path, &owned);
    }
    // Handles that exist now are inside the object and don't count as uses.
    VisitParts(loaded, [](EngineObject& part) { part.CountHandles(); });
    Doubt(owned, _frame);
    return loaded;
}

void Resources::LoadBeside(Support::Ref<AsyncOperation> operation, std::string path, std::function<void()> finish)
{
    std::vector<std::string> needs;
    if (!_byPath.contains(path))
        needs.push_back(std::move(path));
    _queue->Add({.Operation = std::move(operation), .Needs = std::move(needs), .Finish = std::move(finish)});
}

void Resources::ContinueLoading()
{
    _queue->Advance(_loadingTime);
}

void Resources::Doubt(Owned& owned, int lastUse)
{
    // The later frame wins, so passing 0 lists an object without making its last use look recent.
    // The flag keeps it from being listed twice.
    owned.LastUse = std::max(owned.LastUse, lastUse);
    if (!std::exchange(owned.IsDoubtful, true))
        _doubtful.push_back(&owned);
}

void Resources::Forget(const Owned& owned)
{
    const auto [first, last] = _byPath.equal_range(owned.Path);
    // Several loaders may have an object under the same path, so the entry is found by its
    // address.
    const auto entry = std::find_if(first, last, [&](const auto& entry) { return entry.second == &owned; });
    if (entry != last) {
        const std::lock_guard guard(_pathLock);
        _byPath.erase(entry);
    }
    std::erase(_doubtful, &owned);
}

void Resources::Unload(EngineObject& object)
{
    const auto found = _owned.find(&object);
    if (found == _owned.end())
        return;
    object.Retire();
    Forget(found->second);
    Life::Current().Bury(std::move(_owned.extract(found).mapped().Object));
}

void Resources::DoubtReleased(int lastUse)
{
    for (const EngineObject* object : EngineObject::TakeReleased()) {
        const auto found = _owned.find(WholeOf(*object));
        if (found != _owned.end())
            Doubt(found->second, lastUse);
    }
}

void Resources::LetGoUnused()
{
    constexpr int FramesKept = 8;
    ++_frame;
    DoubtReleased(_frame);
    for (size_t i = 0; i < _doubtful.size();) {
        Owned& owned = *_doubtful[i];
        // An object last used in frame 10 is kept through frame 17 and examined in frame 18.
        if (_frame - owned.LastUse < FramesKept) {
            ++i;
            continue;
        }
        // The last entry takes this slot, so i stays where it is and the loop looks at that entry
        // next.
        std::swap(_doubtful[i], _doubtful.back());
        _doubtful.pop_back();
        owned.IsDoubtful = false;
        bool isUsed = false;
        VisitParts(*owned.Object, [&](const EngineObject& part) { isUsed = isUsed || part.HasHandles(); });
        // An object in use stays unlisted until it is loaded again or loses a handle.
        if (isUsed)
            continue;
        Forget(owned);
        // The object dies with the returned node, when its entry has already left the table.
        // Objects that lose a handle by this are listed with 0 as last use, so one last used 16
        // frames ago is examined in this same loop.
        _owned.extract(owned.Object.get());
        // Objects that it used may be unused now.
        DoubtReleased(0);
    }
}

void Resources::DestroyAll()
{
    _queue = std::make_unique<LoadQueue>(*this);
    // Assets may destroy others, so each one leaves the table first.
    while (!_owned.empty()) {
        const auto owned = _owned.extract(_owned.begin());
    }
    _byPath.clear();
    _doubtful.clear();
}

} // namespace Engine
