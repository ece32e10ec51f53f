#pragma once

#include "ClassInfo.h"
#include "Engine/Core/Asset.h"
#include "FieldPath.h"
#include "TemplateLoader.h"

#include <span>

namespace Engine {

/// The object itself or its component that a reference of that type can refer to, or null.
EngineObject* FindAccepted(const ReferenceType& type, EngineObject& candidate);

/// Builds the objects of one template file, or its data asset: first the whole tree, then the field values, which may
/// refer to anything in the tree.
class TemplateBuilder {
public:
    TemplateBuilder(TemplateLoader& loader, std::shared_ptr<const TemplateSource> source)
        : _loader(loader), _source(std::move(source))
    {
    }

    void Add(std::span<const TemplateNode> objects);
    void Add(const TemplateComponent& asset) { _asset = &asset; }

    /// Lists the paths that building will load. Any thread may call it before the building begins.
    void ListNeeds(std::vector<std::string>& needs);

    /// Does a small part of the work; false when nothing is left.
    bool Continue();
    std::vector<std::unique_ptr<EngineObject>> TakeMade() { return std::move(_made); }

    /// For the reference types: sets a field to what the text names.
    void Refer(const ReferenceType& type, void* value, const TemplateValue& source);
    /// For types that contain others: reads one entry. An exception is logged with the entry's own line and name; the
    /// result is false then.
    bool TryEntry(const TemplateValue::Item& entry, const std::function<void()>& read);

private:
    /// The place that a logged mistake names.
    struct Place {
        const EngineObject* Owner = nullptr;
        std::string Field;
        int Line = 0;
    };
    /// A value that is still to be written to its field.
    struct Assignment {
        FieldPlace To;
        TemplateValue Value;
        Place Where;
    };

    /// A line that is still to be built.
    struct Pending {
        SceneObject* Parent;
        const TemplateNode* Node;
    };

    void ListNeeds(const TemplateNode& node);
    void ListNeeds(const std::string& className, const std::vector<TemplateField>& fields);

    void Build(SceneObject* parent, const TemplateNode& node);
    void BuildAsset(const TemplateComponent& asset);
    static void Restore(EngineObject& made);
    std::unique_ptr<SceneObject> Begin(const TemplateNode& node);
    void AddComponents(SceneObject& object, const TemplateNode& node, size_t inheritedCount);

    /// Queues the field values of an object, a component or an asset.
    template <typename Owner> void AddFields(Owner& owner, const std::vector<TemplateField>& fields);
    TemplateValue WithConstants(const TemplateValue& value);
    void SetField(const FieldPlace& place, const TemplateValue& value);
    void SetOwnField(SceneObject& object, std::string_view name, const TemplateValue& value);

    EngineObject* FindNamed(const ReferenceType& type, SceneObject& from, std::string_view name) const;
    std::string PathIn(const std::string& text, bool isAsset) const;
    EngineObject* FindAsset(const ReferenceType& type, const std::string& text);

    /// Runs the action and logs what it throws.
    template <typename Action> void Try(Place place, Action action);
    void Report(const Place& place, const std::string& message) const;

    TemplateLoader& _loader;
    std::shared_ptr<const TemplateSource> _source;
    const TemplateComponent* _asset = nullptr;
    /// A stack: the next line is the last one.
    std::vector<Pending> _pending;
    std::vector<Assignment> _assignments;
    size_t _assignedCount = 0;
    std::vector<std::unique_ptr<EngineObject>> _made;
    size_t _restoredCount = 0;
    std::vector<SceneObject*> _roots;
    /// Collects the paths during ListNeeds; null while building.
    std::vector<std::string>* _needs = nullptr;
    Place _place;
    /// The nested entries from the current field down to the one that is being read.
    std::vector<const TemplateValue::Item*> _entries;
};

} // namespace Engine
