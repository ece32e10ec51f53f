#include "TemplateLoader.h"

#include "Engine/Core/Log.h"
#include "TemplateBuilder.h"

#include <algorithm>

namespace Engine {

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
    // A template may show a sprite of its own name, for which other loaders are asked.
    if (IsLoading(path))
        return nullptr;
    const auto source = Open(path);
    if (!source)
        return nullptr;

    _loading.push_back(path);
    TemplateBuilder builder(*this, *source);
    std::unique_ptr<EngineObject> result;
    if (source->File.Asset)
        result = builder.BuildAsset(*source->File.Asset);
    else if (!source->File.Objects.empty())
        result = std::move(builder.BuildObjects({&source->File.Objects.front(), 1}).front());
    _loading.pop_back();
    return result;
}

std::vector<std::unique_ptr<SceneObject>> TemplateLoader::LoadScene(const std::string& path)
{
    const auto source = Open(path);
    if (!source)
        throw Support::KeyNotFoundException("There is no readable scene file " + path + ".tree");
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
    for (const TemplateNode& preset : source.File.Presets) {
        if (preset.Name != name)
            continue;
        source.BuiltPresets[name] = nullptr;
        auto objects = TemplateBuilder(*this, source).BuildObjects({&preset, 1});
        return (source.BuiltPresets[name] = std::move(objects.front())).get();
    }
    return nullptr;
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
