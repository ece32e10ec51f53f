#pragma once

#include "AsyncOperation.h"
#include "Handle.h"
#include "SceneObject.h"

#include <memory>
#include <unordered_map>

namespace Engine {

/// Makes the assets of one kind from the content.
class AssetLoader {
public:
    virtual ~AssetLoader() = default;
    /// The asset at the path, or null when there is none of this kind. A failure is logged and stands for none.
    virtual std::unique_ptr<EngineObject> Load(const std::string& path) = 0;
};

/// The content by its paths, which have no file extension: "ui/shop/offer". What is missing or of another class than
/// the one asked for is none. The same path gives the same object while it lives.
class Resources {
public:
    /// The bytes of a content file, or none.
    using FileReader = std::function<std::optional<std::string>(const std::string& file)>;

    Resources();
    ~Resources();

    /// Where files come from; the host puts its index of shipped files here.
    void SetFileReader(FileReader reader) { _readFile = std::move(reader); }
    std::optional<std::string> ReadFile(const std::string& file) const;

    /// The loader of template files, the first one.
    class TemplateLoader& Templates() const;

    /// Asked in the order in which they were added. Template files come last, for they may show a sprite of their name.
    void AddLoader(std::unique_ptr<AssetLoader> loader) { _loaders.push_back(std::move(loader)); }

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

    /// Offers each object that the path names until the choice takes something of one; gives that, or null.
    EngineObject* Find(const std::string& path, const std::function<EngineObject*(EngineObject&)>& choose);

    /// The same, done in the next frame; the result may be null.
    template <typename T> Support::Ref<AsyncResult<Handle<T>>> LoadAsync(std::string path)
    {
        auto operation = Support::New<AsyncResult<Handle<T>>>();
        CompleteInNextFrame(operation, [this, operation = operation.Get(), path = std::move(path)] {
            operation->Complete(Handle<T>(Load<T>(path)));
        });
        return operation;
    }

    /// Takes over an object that was made at run time.
    template <std::derived_from<EngineObject> T> T& Own(std::unique_ptr<T> object)
    {
        T& result = *object;
        _owned.emplace(&result, std::move(object));
        return result;
    }

    /// Destroys what was loaded or taken over; a later load makes it anew.
    void Unload(EngineObject& object);
    void DestroyAll();

private:
    struct Entry {
        Handle<EngineObject> Object;
        const AssetLoader* Loader;
    };

    FileReader _readFile;
    std::vector<std::unique_ptr<AssetLoader>> _loaders;
    std::unordered_map<const EngineObject*, std::unique_ptr<EngineObject>> _owned;
    std::unordered_multimap<std::string, Entry> _byPath;
};

} // namespace Engine
