#pragma once

#include "ClassInfo.h"
#include "Engine/Core/Asset.h"
#include "FieldPath.h"
#include "TemplateLoader.h"

#include <span>

namespace Engine {

/// What a reference of that type can take of an object: itself or one of its components, or null.
EngineObject* FindAccepted(const ReferenceType& type, EngineObject& candidate);

/// Builds the objects of one template file: first the whole tree, then the values of its fields, which may refer to
/// anything in it.
class TemplateBuilder {
public:
    TemplateBuilder(TemplateLoader& loader, TemplateSource& source) : _loader(loader), _source(source) { }

    std::vector<std::unique_ptr<SceneObject>> BuildObjects(std::span<const TemplateNode> nodes);
    std::unique_ptr<EngineObject> BuildAsset(const TemplateComponent& asset);

    /// For the reference types: fills a field with what the text names.
    void Refer(const ReferenceType& type, void* value, const TemplateValue& source);
    /// For the types that hold others: reads one of their entries. What the action throws is logged with the entry's
    /// own line and name; false then.
    bool TryEntry(const TemplateValue::Item& entry, const std::function<void()>& read);

private:
    /// Where a mistake is.
    struct Place {
        const EngineObject* Owner = nullptr;
        std::string Field;
        int Line = 0;
    };
    /// A value on its way to its field.
    struct Assignment {
        FieldPlace To;
        TemplateValue Value;
        Place Where;
    };

    void Fill(SceneObject& object, const TemplateNode& node);
    void AddChild(SceneObject& parent, const TemplateNode& node);
    std::unique_ptr<SceneObject> Begin(const TemplateNode& node);
    void AddComponents(SceneObject& object, const TemplateNode& node, size_t inheritedCount);

    /// Notes the values of fields of an object, a component or an asset.
    template <typename Owner> void AddFields(Owner& owner, const std::vector<TemplateField>& fields);
    TemplateValue WithConstants(const TemplateValue& value);
    void SetFields();
    void SetField(const FieldPlace& place, const TemplateValue& value);
    void SetOwnField(SceneObject& object, std::string_view name, const TemplateValue& value);

    EngineObject* FindNamed(const ReferenceType& type, SceneObject& from, std::string_view name) const;
    EngineObject* FindAsset(const ReferenceType& type, const std::string& text);

    /// Logs what the action throws.
    template <typename Action> void Try(Place place, Action action);
    void Report(const Place& place, const std::string& message) const;

    TemplateLoader& _loader;
    TemplateSource& _source;
    std::vector<SceneObject*> _roots;
    std::vector<Assignment> _assignments;
    Place _place;
    /// The way from the field at that place to what is being read.
    std::vector<const TemplateValue::Item*> _entries;
};

} // namespace Engine
