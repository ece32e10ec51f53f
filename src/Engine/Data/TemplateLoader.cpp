/*
 * Opens and parses template files and hands out makers, functions that build the result step by
 * step: a maker returns false while work is left and true when it has finished. Each step runs the
 * TemplateBuilder with the path on the loading stack, which is how a template that contains itself
 * is noticed. Parsed files are shared between users, and names of presets and constants are looked
 * up from the using file outwards through the "presets" files of its folders.
 */
#include "TemplateLoader.h"

#include "Engine/Core/Log.h"
#include "TemplateBuilder.h"

#include <algorithm>

namespace Engine {

// The first preset of that name counts. The result points into the source and lives as long as it.
static const TemplateNode* FindPreset(const TemplateSource& source, std::string_view name)
{
    const auto& presets = source.File.Presets;
    const auto found
        = std::find_if(presets.begin(), presets.end(), [name](const TemplateNode& node) { return node.Name == name; });
    return found == presets.end() ? nullptr : &*found;
}

AssetMaker TemplateLoader::Read(const std::string& path, std::vector<std::string>* needs)
{
    // Without a colon this is the length of the path, so the whole path names the file.
    // "ui/offer:row" opens "ui/offer" and then looks for "row".
    const size_t colon = std::min(path.find(':'), path.size());
    Source source;
    try {
        source = Open(path.substr(0, colon));
    } catch (const TemplateException& exception) {
        // When reading ahead, the main thread logs it later.
        if (!needs)
            Log::Error(exception.Message());
    }
    if (!source)
        return nullptr;

    const TemplateNode* node = source->File.Objects.empty() ? nullptr : &source->File.Objects.front();
    const auto builder = std::make_shared<TemplateBuilder>(*this, source);
    if (colon < path.size())
        node = FindPreset(*source, path.substr(colon + 1));
    else if (source->File.Asset)
        builder->Add(*source->File.Asset);
    // The span only points to the node. It stays valid because the builder shares ownership of the
    // source. For an unknown preset the node is null and the builder gets nothing to do.
    if (node)
        builder->Add({node, 1});
    if (needs)
        builder->ListNeeds(*needs);
    return [this, path, builder](std::unique_ptr<EngineObject>& made) {
        // The caller reports that the template contains itself.
        if (IsLoading(path))
            return true;
        if (Build(path, *builder))
            return false;
        auto objects = builder->TakeMade();
        // Only the first object is handed over. If nothing was made, the caller's pointer stays as
        // it was.
        if (!objects.empty())
            made = std::move(objects.front());
        return true;
    };
}

AssetMaker TemplateLoader::ReadScene(
    const std::string& path, std::shared_ptr<SceneRoots> roots, std::vector<std::string>& needs)
{
    const Source source = Open(path);
    if (!source)
        throw Support::KeyNotFoundException("There is no scene file " + path + ".tree");
    const auto builder = std::make_shared<TemplateBuilder>(*this, source);
    builder->Add(source->File.Objects);
    builder->ListNeeds(needs);
    return [this, path, builder, roots = std::move(roots)](auto&) {
        if (Build(path, *builder))
            return false;
        // The roots reach the shared list only after the last step, so it never holds half a
        // scene. The cast relies on the builder having been given objects only, no data asset.
        for (auto& root : builder->TakeMade())
            roots->emplace_back(static_cast<SceneObject*>(root.release()));
        return true;
    };
}

bool TemplateLoader::Build(const std::string& path, TemplateBuilder& builder)
{
    struct Mark {
        std::vector<std::string_view>& Loading;
        ~Mark() { Loading.pop_back(); }
    };
    // The path is on the stack only during a step, not between steps, so other makers that run in
    // between don't look nested. The mark removes it even if the step throws. The stack holds
    // views, so the string must outlive the call.
    _loading.push_back(path);
    const Mark mark {_loading};
    return builder.Continue();
}

bool TemplateLoader::IsLoading(std::string_view path) const
{
    return std::find(_loading.begin(), _loading.end(), path) != _loading.end();
}

TemplateLoader::Source TemplateLoader::Open(const std::string& path)
{
    {
        // The lock isn't held while reading and parsing. Two threads may therefore parse the same
        // file at once; each gets a valid source and the later one stays in the map.
        const std::lock_guard guard(_lock);
        const auto found = _open.find(path);
        if (Source open = found == _open.end() ? nullptr : found->second.lock())
            return open;
    }
    const std::optional<std::string> text = _resources.ReadFile(path + ".tree");
    if (!text)
        return nullptr;
    auto source = std::make_shared<TemplateSource>();
    source->Path = path;
    try {
        source->File = TemplateFile::Parse(*text);
    } catch (const TemplateException& exception) {
        throw TemplateException(path + ".tree " + exception.Message());
    }
    const std::lock_guard guard(_lock);
    _open[path] = source;
    return source;
}

TemplateLoader::Source TemplateLoader::OpenPresets(const std::string& folder)
{
    {
        const std::lock_guard guard(_lock);
        const auto found = _presets.find(folder);
        if (found != _presets.end())
            return found->second;
    }
    Source presets;
    try {
        // Called without the lock, because Open takes the same mutex, which can't be locked twice
        // by one thread.
        presets = Open(folder + "presets");
    } catch (const TemplateException& exception) {
        Log::Error(exception.Message());
    }
    const std::lock_guard guard(_lock);
    // A missing or faulty file is stored as null, so it isn't read and logged again for each
    // lookup. If another thread was faster, its entry is kept, so the plain pointers from
    // SourcesFor stay valid.
    return _presets.emplace(folder, std::move(presets)).first->second;
}

std::vector<const TemplateSource*> TemplateLoader::SourcesFor(const TemplateSource& user)
{
    std::vector<const TemplateSource*> sources {&user};
    // For "ui/shop/offer" the folders are "ui/shop/", "ui/" and at last the empty one, which ends
    // the loop. The test for zero keeps a leading slash from making end - 1 wrap around.
    for (size_t end = user.Path.rfind('/');; end = end ? user.Path.rfind('/', end - 1) : std::string::npos) {
        const std::string folder = end == std::string::npos ? "" : user.Path.substr(0, end + 1);
        const Source presets = OpenPresets(folder);
        // A "presets" file that is the user itself is already in the list. Paths are compared, as
        // the same file may have been parsed twice.
        if (presets && presets->Path != user.Path)
            sources.push_back(presets.get());
        if (folder.empty())
            return sources;
    }
}

std::string TemplateLoader::PathOf(const std::string& name, const TemplateSource& user)
{
    // A name with a slash can only be a file. For others a preset goes before a file of the same
    // name, and the nearest source wins.
    if (name.find('/') == std::string::npos) {
        for (const TemplateSource* source : SourcesFor(user)) {
            if (FindPreset(*source, name))
                return source->Path + ":" + name;
        }
    }
    return name;
}

SceneObject& TemplateLoader::FindUsed(const std::string& name, const TemplateSource& user)
{
    const std::string path = PathOf(name, user);
    if (auto* object = _resources.Load<SceneObject>(path))
        return *object;
    // Load also gives null if the maker stopped because the path is being built already; the
    // loading stack tells the two cases apart.
    if (!IsLoading(path))
        throw TemplateException("there is no template \"" + name + "\"");
    throw TemplateException((path == name ? "the template \"" : "the preset \"") + name + "\" contains itself");
}

const TemplateValue& TemplateLoader::FindConstant(const std::string& name, const TemplateSource& user)
{
    // The nearest file wins, so a file can replace a constant of its "presets" files. Within a
    // file the first one counts.
    for (const TemplateSource* source : SourcesFor(user)) {
        for (const TemplateField& constant : source->File.Constants) {
            if (constant.Path == name)
                return constant.Value;
        }
    }
    throw TemplateException("there is no constant " + name);
}

} // namespace Engine
