#pragma once

#include "Engine/Core/Resources.h"
#include "TemplateFile.h"

#include <map>

namespace Engine {

/// A template file that was read.
struct TemplateSource {
    std::string Path;
    TemplateFile File;
};

/// Makes templates, data assets and scenes from template files (*.tree). A mistake in a file is logged with file, line,
/// object and field, and costs no more than that field.
class TemplateLoader final : public AssetLoader {
public:
    explicit TemplateLoader(Resources& resources) : _resources(resources) { }

    /// The first object of the file, or its data asset. "ui/offer:row" is the building block "row" of "ui/offer".
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;

    /// Makes all objects of a file and adds them to the list. Throws when there is no such file.
    using SceneRoots = std::vector<std::unique_ptr<SceneObject>>;
    AssetMaker ReadScene(const std::string& path, std::shared_ptr<SceneRoots> roots, std::vector<std::string>& needs);

    /// The path of the template that a file refers to by name: one of its own building blocks, one of the nearest
    /// "presets" file above it that has the name, or a file.
    std::string PathOf(const std::string& name, const TemplateSource& user);
    /// Throws when there is no such template.
    SceneObject& FindUsed(const std::string& name, const TemplateSource& user);
    const TemplateValue& FindConstant(const std::string& name, const TemplateSource& user);

    Resources& GetResources() const { return _resources; }

private:
    using Source = std::shared_ptr<const TemplateSource>;

    /// Null when there is no such file. Throws when it can't be parsed.
    Source Open(const std::string& path);
    /// The "presets" file of a folder; null when it has none.
    Source OpenPresets(const std::string& folder);
    /// The file itself and the "presets" files of its folder and those above.
    std::vector<const TemplateSource*> SourcesFor(const TemplateSource& user);
    /// Does a part of the work; false when nothing is left.
    bool Build(const std::string& path, class TemplateBuilder& builder);
    bool IsLoading(std::string_view path) const;

    Resources& _resources;
    /// For the main thread only.
    std::vector<std::string_view> _loading;

    /// Guards what follows.
    std::mutex _lock;
    /// By folder. They stay in memory.
    std::map<std::string, Source> _presets;
    /// By path, while they are in use.
    std::map<std::string, std::weak_ptr<const TemplateSource>> _open;
};

} // namespace Engine
