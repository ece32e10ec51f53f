#include "TemplateLoader.h"

#include "Engine/Core/Log.h"
#include "TemplateBuilder.h"

#include <algorithm>

namespace Engine {

namespace {

/// Keeps a path among those that are being loaded.
class LoadingMark {
public:
    LoadingMark(std::vector<std::string>& loading, const std::string& path) : _loading(loading)
    {
        _loading.push_back(path);
    }
    ~LoadingMark() { _loading.pop_back(); }

private:
    std::vector<std::string>& _loading;
};

const TemplateNode* FindPresetNode(const TemplateSource& source, std::string_view name)
{
    const auto& presets = source.File.Presets;
    const auto found
        = std::find_if(presets.begin(), presets.end(), [name](const TemplateNode& node) { return node.Name == name; });
    return found == presets.end() ? nullptr : &*found;
}

} // namespace

std::unique_ptr<TemplateSource> TemplateLoader::Open(const std::string& path) const
{
    const std::optional<std::string> text = _resources.ReadFile(path + ".tree");
    if (!text)
        return nullptr;
    auto source = std::make_unique<TemplateSource>();
    source->Path = path;
    try {
        source->File = TemplateFile::Parse(*text);
    } catch (const TemplateException& exception) {
        Log::Error(path + ".tree " + exception.Message());
        return nullptr;
    }
    return source;
}

bool TemplateLoader::IsLoading(const std::string& path) const
{
    return std::find(_loading.begin(), _loading.end(), path) != _loading.end();
}

std::unique_ptr<EngineObject> TemplateLoader::Load(const std::string& path)
{
    // Whoever asked says that the template contains itself.
    if (IsLoading(path))
        return nullptr;
    const size_t colon = std::min(path.find(':'), path.size());
    const auto source = Open(path.substr(0, colon));
    if (!source)
        return nullptr;

    const LoadingMark mark(_loading, path);
    TemplateBuilder builder(*this, *source);
    const TemplateNode* node = source->File.Objects.empty() ? nullptr : &source->File.Objects.front();
    if (colon < path.size())
        node = FindPresetNode(*source, path.substr(colon + 1));
    else if (source->File.Asset)
        return builder.BuildAsset(*source->File.Asset);
    return node ? std::move(builder.BuildObjects({node, 1}).front()) : nullptr;
}

std::vector<std::unique_ptr<SceneObject>> TemplateLoader::LoadScene(const std::string& path)
{
    const auto source = Open(path);
    if (!source)
        throw Support::KeyNotFoundException("There is no readable scene file " + path + ".tree");
    const LoadingMark mark(_loading, path);
    return TemplateBuilder(*this, *source).BuildObjects(source->File.Objects);
}

std::vector<TemplateSource*> TemplateLoader::SourcesFor(TemplateSource& user)
{
    std::vector<TemplateSource*> sources {&user};
    for (size_t end = user.Path.rfind('/');; end = end ? user.Path.rfind('/', end - 1) : std::string::npos) {
        const std::string folder = end == std::string::npos ? "" : user.Path.substr(0, end + 1);
        auto found = _presets.find(folder);
        if (found == _presets.end())
            found = _presets.emplace(folder, Open(folder + "presets")).first;
        if (found->second && found->second->Path != user.Path)
            sources.push_back(found->second.get());
        if (folder.empty())
            return sources;
    }
}

SceneObject* TemplateLoader::FindPreset(TemplateSource& source, const std::string& name)
{
    const auto built = source.BuiltPresets.find(name);
    if (built != source.BuiltPresets.end()) {
        if (!built->second)
            throw TemplateException("the preset \"" + name + "\" contains itself");
        return built->second.get();
    }
    const TemplateNode* preset = FindPresetNode(source, name);
    if (!preset)
        return nullptr;
    source.BuiltPresets[name] = nullptr;
    auto objects = TemplateBuilder(*this, source).BuildObjects({preset, 1});
    return (source.BuiltPresets[name] = std::move(objects.front())).get();
}

SceneObject& TemplateLoader::FindUsed(const std::string& name, TemplateSource& user)
{
    if (name.find('/') == std::string::npos) {
        for (TemplateSource* source : SourcesFor(user)) {
            if (SceneObject* preset = FindPreset(*source, name))
                return *preset;
        }
    }
    if (auto* object = _resources.Load<SceneObject>(name))
        return *object;
    throw TemplateException(
        IsLoading(name) ? "the template \"" + name + "\" contains itself" : "there is no template \"" + name + "\"");
}

std::string TemplateLoader::PathOf(const std::string& name, TemplateSource& user)
{
    if (name.find('/') == std::string::npos) {
        for (const TemplateSource* source : SourcesFor(user)) {
            if (FindPresetNode(*source, name))
                return source->Path + ":" + name;
        }
    }
    return name;
}

const TemplateValue& TemplateLoader::FindConstant(const std::string& name, TemplateSource& user)
{
    for (TemplateSource* source : SourcesFor(user)) {
        for (const TemplateField& constant : source->File.Constants) {
            if (constant.Path == name)
                return constant.Value;
        }
    }
    throw TemplateException("there is no constant " + name);
}

} // namespace Engine
