#pragma once

#include "Asset.h"
#include "AssetLoader.h"
#include "AsyncOperation.h"
#include "FileBytes.h"
#include "Handle.h"
#include "SceneObject.h"

#include <mutex>
#include <unordered_map>

namespace Engine {

class LoadQueue;

/// The content by its paths, which have no file extension: "ui/shop/offer". What is missing or of another class than
/// the one asked for is none. The same path gives the same object while it lives: as long as a handle points to it or
/// to a part of it, or a copy of it lives, and for a few frames more. Whoever keeps what he loaded keeps a handle.
class Resources {
public:
    /// The bytes of a content file, or none.
    using FileReader = std::function<std::optional<FileBytes>(const std::string& file)>;

    Resources();
    ~Resources();

    /// Where files come from; the host puts its index of shipped files here. Other threads read, too.
    void SetFileReader(FileReader reader) { _readFile = std::move(reader); }
    std::optional<FileBytes> OpenFile(const std::string& file) const;
    /// The same as a text of one's own.
    std::optional<std::string> ReadFile(const std::string& file) const;

    /// The loader of template files, the first one.
    class TemplateLoader& Templates() const;

    void AddLoader(std::unique_ptr<AssetLoader> loader) { _loaders.push_back(std::move(loader)); }
    /// In the order in which they are asked. Template files come last, for they may show a sprite of their name.
    std::vector<AssetLoader*> Loaders() const;

    /// A template by its root or one of the root's components, or an asset.
    template <typename T> T* Load(const std::string& path)
    {
        T* found = nullptr;
        Find(path, [&](EngineObject& object) {
            found = dynamic_cast<T*>(&object);
            if (SceneObject* root = found ? nullptr : dynamic_cast<SceneObject*>(&object))
                found = root->Get<T>();
            return found ? &object : nullptr;
        });
        return found;
    }

    /// The same for what the code itself names and needs time and again: it stays loaded.
    template <std::derived_from<Asset> T> T* LoadForGood(const std::string& path)
    {
        T* found = Load<T>(path);
        _kept[path] = found;
        return found;
    }

    /// Offers each object that the path names until the choice takes something of one; gives that, or null.
    EngineObject* Find(const std::string& path, const std::function<EngineObject*(EngineObject&)>& choose);

    /// The same without holding up the game; the result may be null. What is asked for at once may overtake it.
    template <typename T> Support::Ref<AsyncResult<Handle<T>>> LoadAsync(std::string path)
    {
        auto operation = Support::New<AsyncResult<Handle<T>>>();
        LoadBeside(operation, path,
            [this, operation = operation.Get(), path] { operation->Complete(Handle<T>(Load<T>(path))); });
        return operation;
    }
    /// Calls back when all that the path needs is there.
    void LoadBeside(Support::Ref<AsyncOperation> operation, std::string path, std::function<void()> finish);
    LoadQueue& Queue() { return *_queue; }
    /// How many seconds of a frame those loads may take; 0.008 unless it is set. Without a limit they end in the next
    /// frame, whatever it takes.
    void SetLoadingTime(double seconds) { _loadingTime = seconds; }
    void ContinueLoading();

    /// Takes over an object that was made at run time, which stays until it is destroyed.
    template <std::derived_from<EngineObject> T> T& Own(std::unique_ptr<T> object)
    {
        T& result = *object;
        _owned[&result].Object = std::move(object);
        return result;
    }

    /// Destroys what was loaded or taken over; a later load makes it anew.
    void Unload(EngineObject& object);
    /// Destroys what was loaded and isn't used any more. Only when no callback runs.
    void LetGoUnused();
    void DestroyAll();

    // For the queue.

    /// Null when that loader's asset isn't loaded. From any thread, where it only tells whether.
    EngineObject* FindLoaded(const std::string& path, const AssetLoader& loader);
    EngineObject& Adopt(const std::string& path, const AssetLoader& loader, std::unique_ptr<EngineObject> object);

private:
    struct Owned {
        std::unique_ptr<EngineObject> Object;
        /// Both are empty for what was made at run time.
        const AssetLoader* Loader = nullptr;
        std::string Path;
        /// The frame in which it was asked for or lost a handle.
        int LastUse = 0;
        /// Whether it is among those that may be unused.
        bool IsDoubtful = false;
    };

    void Doubt(Owned& owned, int lastUse);
    void DoubtReleased(int lastUse);
    void Forget(const Owned& owned);

    FileReader _readFile;
    std::vector<std::unique_ptr<AssetLoader>> _loaders;
    std::unordered_map<const EngineObject*, Owned> _owned;
    /// Only the main thread changes it, under the lock.
    std::unordered_multimap<std::string, Owned*> _byPath;
    std::mutex _pathLock;
    std::unordered_map<std::string, Handle<Asset>> _kept;
    std::vector<Owned*> _doubtful;
    int _frame = 0;

    double _loadingTime = 0.008;
    std::unique_ptr<LoadQueue> _queue;
};

} // namespace Engine
