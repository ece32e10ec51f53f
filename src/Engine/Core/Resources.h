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

/// The content by path, without file extensions: "ui/shop/offer". Something missing, or of another class than the one
/// asked for, is null. A path gives the same object as long as a handle points to it or to a part of it, or a copy of
/// it lives, and for a few frames more. To keep an asset loaded, keep a handle.
class Resources {
public:
    /// The bytes of a content file, or none.
    using FileReader = std::function<std::optional<FileBytes>(const std::string& file)>;

    Resources();
    ~Resources();

    /// Sets where files are read from: the host sets its index of shipped files. It is called on several threads.
    void SetFileReader(FileReader reader) { _readFile = std::move(reader); }
    std::optional<FileBytes> OpenFile(const std::string& file) const;
    /// The file's bytes as a string.
    std::optional<std::string> ReadFile(const std::string& file) const;

    /// The loader of template files, the first one.
    class TemplateLoader& Templates() const;

    void AddLoader(std::unique_ptr<AssetLoader> loader) { _loaders.push_back(std::move(loader)); }
    /// In the order in which they are tried. The template loader is last, since a template may show a sprite of the
    /// same name.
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

    /// For assets that code names and needs often: they stay loaded.
    template <std::derived_from<Asset> T> T* LoadForGood(const std::string& path)
    {
        T* found = Load<T>(path);
        _kept[path] = found;
        return found;
    }

    /// Passes each object that the path names to the function until it returns something; returns that, or null.
    EngineObject* Find(const std::string& path, const std::function<EngineObject*(EngineObject&)>& choose);

    /// Loads without blocking the frame; the result may be null. A synchronous load of the same path may finish first.
    template <typename T> Support::Ref<AsyncResult<Handle<T>>> LoadAsync(std::string path)
    {
        auto operation = Support::New<AsyncResult<Handle<T>>>();
        LoadBeside(operation, path,
            [this, operation = operation.Get(), path] { operation->Complete(Handle<T>(Load<T>(path))); });
        return operation;
    }
    /// Calls back when everything that the path needs is loaded.
    void LoadBeside(Support::Ref<AsyncOperation> operation, std::string path, std::function<void()> finish);
    LoadQueue& Queue() { return *_queue; }
    /// Seconds of each frame that asynchronous loads may take; 0.008 by default. Without a limit they finish in the
    /// next frame, however long it takes.
    void SetLoadingTime(double seconds) { _loadingTime = seconds; }
    void ContinueLoading();

    /// Takes ownership of an object that was made at run time. It stays until it is destroyed.
    template <std::derived_from<EngineObject> T> T& Own(std::unique_ptr<T> object)
    {
        T& result = *object;
        _owned[&result].Object = std::move(object);
        return result;
    }

    /// Destroys an object that was loaded or taken over; a later load makes a new one.
    void Unload(EngineObject& object);
    /// Destroys loaded objects that are no longer used. Must not be called from a callback.
    void LetGoUnused();
    void DestroyAll();

    // For LoadQueue.

    /// Null when that loader's asset isn't loaded. Other threads may only test the result.
    EngineObject* FindLoaded(const std::string& path, const AssetLoader& loader);
    EngineObject& Adopt(const std::string& path, const AssetLoader& loader, std::unique_ptr<EngineObject> object);

private:
    struct Owned {
        std::unique_ptr<EngineObject> Object;
        /// Both are empty for what was made at run time.
        const AssetLoader* Loader = nullptr;
        std::string Path;
        /// The frame in which it was last loaded or lost a handle.
        int LastUse = 0;
        /// Whether it is listed as possibly unused.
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
