#pragma once

#include "Engine/Core/Resources.h"
#include "TemplateFile.h"

#include <map>

namespace Engine {

/// A template file with its building blocks, each built when it is first used.
struct TemplateSource {
    std::string Path;
    TemplateFile File;
    /// Null while one is being built.
    std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> BuiltPresets;
};

/// Makes templates, data assets and scenes from the template files (*.tree). Mistakes in a file are logged with file,
/// line, object and field, and cost no more than that field.
class TemplateLoader final : public AssetLoader {
public:
    explicit TemplateLoader(Resources& resources) : _resources(resources) { }

    /// The first object of the file, or its data asset. "ui/offer:row" is the building block "row" of "ui/offer".
    std::unique_ptr<EngineObject> Load(const std::string& path) override;
    /// All objects of the file, new ones at every call. Throws when there is no such file.
    std::vector<std::unique_ptr<SceneObject>> LoadScene(const std::string& path);

    /// The template that a file means by a name: one of its own building blocks, one of the nearest "presets" file
    /// above it that has it, or a file. Throws when there is none. Those of the file itself go when it is loaded.
    SceneObject& FindUsed(const std::string& name, TemplateSource& user);
    /// The path that gives the same template for good, for those who refer to it.
    std::string PathOf(const std::string& name, TemplateSource& user);
    const TemplateValue& FindConstant(const std::string& name, TemplateSource& user);

    Resources& GetResources() const { return _resources; }

private:
    std::unique_ptr<TemplateSource> Open(const std::string& path) const;
    bool IsLoading(const std::string& path) const;
    /// The file itself and the "presets" files of its folder and those above.
    std::vector<TemplateSource*> SourcesFor(TemplateSource& user);
    SceneObject* FindPreset(TemplateSource& source, const std::string& name);

    Resources& _resources;
    /// By folder; null where there is none.
    std::map<std::string, std::unique_ptr<TemplateSource>> _presets;
    std::vector<std::string> _loading;
};

} // namespace Engine
