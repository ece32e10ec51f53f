/*
 * Builds objects or a data asset from a parsed template, one step per call of Continue. Objects
 * and components are made first, and their fields only queued; then the values are read, and at
 * last everything made is told that it is restored. So a field can refer to an object that stands
 * further down in the template. A failed step is logged with its place, and the work goes on.
 * ListNeeds goes through the same input without building, to collect the paths that have to be
 * loaded before.
 */
#include "TemplateBuilder.h"

#include "Engine/Core/Copier.h"
#include "Engine/Core/Log.h"
#include "ValueTypes.h"

#include <algorithm>

namespace Engine {

namespace {

/// Searches level by level, to find the highest one.
EngineObject* FindBelow(const ReferenceType& type, std::vector<SceneObject*> level, std::string_view name)
{
    // In a name like "Panel/Icon" the first part may match at any depth, but each further part
    // must be a child of the one before. An object that matches without fitting the type doesn't
    // end the search.
    while (!level.empty()) {
        std::vector<SceneObject*> next;
        for (SceneObject* object : level) {
            std::string_view rest = name;
            SceneObject* target = object->Name() == TakeSegment(rest, '/') ? object : nullptr;
            while (target && !rest.empty())
                target = target->FindChild(TakeSegment(rest, '/'));
            if (EngineObject* found = target ? FindAccepted(type, *target) : nullptr)
                return found;
            next.insert(next.end(), object->Children().begin(), object->Children().end());
        }
        level = std::move(next);
    }
    return nullptr;
}

} // namespace

// Makes the place current while the action runs: Refer takes the referring owner from it, and
// errors name it. Calls can be nested, as in BuildAsset, so the previous place comes back
// afterwards.
template <typename Action> void TemplateBuilder::Try(Place place, Action action)
{
    std::swap(_place, place);
    try {
        action();
    } catch (const Support::Exception& exception) {
        Report(_place, exception.Message());
    }
    std::swap(_place, place);
}

// Reads one entry of a list or record so that its failure doesn't spoil the others. As the
// exception ends here, entries around this one don't report it again; the caller learns of it from
// the result.
bool TemplateBuilder::TryEntry(const TemplateValue::Item& entry, const std::function<void()>& read)
{
    bool isRead = false;
    _entries.push_back(&entry);
    try {
        read();
        isRead = true;
    } catch (const Support::Exception& exception) {
        // Uses the entry's own line and adds the names of all open entries to the field: "sounds"
        // with the entries "click" and "volume" gives "sounds.click.volume". Entries without a
        // name add nothing.
        Place place {_place.Owner, _place.Field, entry.Value.Line};
        for (const TemplateValue::Item* step : _entries)
            place.Field += step->Name.empty() ? "" : "." + step->Name;
        Report(place, exception.Message());
    }
    _entries.pop_back();
    return isRead;
}

void TemplateBuilder::Report(const Place& place, const std::string& message) const
{
    // Silent while needs are listed, since building reads the same lines again and reports then.
    if (_needs)
        return;
    std::string text = _source->Path + ".tree line " + std::to_string(place.Line) + ": ";
    if (place.Owner)
        text += PathOf(*place.Owner) + ": ";
    if (!place.Field.empty())
        text += "field \"" + place.Field + "\": ";
    Log::Error(text + message);
}

// Pushes in reverse, because Continue takes from the end: the first object is built first. Only
// pointers to the nodes are kept, so the nodes must outlive the building.
void TemplateBuilder::Add(std::span<const TemplateNode> objects)
{
    for (size_t i = objects.size(); i > 0; --i)
        _pending.push_back({nullptr, &objects[i - 1]});
}

// While _needs is set, Refer collects paths instead of setting references. This has to come before
// the first Continue, which takes the asset and the pending nodes away.
void TemplateBuilder::ListNeeds(std::vector<std::string>& needs)
{
    _needs = &needs;
    if (_asset)
        ListNeeds(_asset->Class, _asset->Fields);
    for (const Pending& pending : _pending)
        ListNeeds(*pending.Node);
    _needs = nullptr;
}

void TemplateBuilder::ListNeeds(const TemplateNode& node)
{
    if (!node.Uses.empty())
        _needs->push_back(_loader.PathOf(node.Uses, *_source));
    // An object's field may lead into a component of a template that isn't there yet, so its type
    // is unknown. Without a class name, every such text is listed as a possible path.
    ListNeeds("", node.Fields);
    for (const TemplateComponent& component : node.Components)
        ListNeeds(component.Class, component.Fields);
    for (const TemplateNode& child : node.Children)
        ListNeeds(child);
}

/// Reads the values of known fields only to collect the paths in them. In unknown fields any word may be a path.
void TemplateBuilder::ListNeeds(const std::string& className, const std::vector<TemplateField>& fields)
{
    for (const TemplateField& line : fields) {
        // A constant that can't be found or an ambiguous class name skips just this line.
        Try({}, [&] {
            const TemplateValue value = WithConstants(line.Value);
            const ClassInfo* info = className.empty() ? nullptr : ClassInfo::Find(className);
            // Compares the whole path with the field names, so a path into a record, such as
            // "style.color", counts as unknown.
            const Field* field = info ? info->FindField(line.Path) : nullptr;
            if (!field) {
                if (!value.Text.empty())
                    _needs->push_back(PathIn(value.Text, false));
                return;
            }
            // A throwaway value to read into; it is deleted even if Read throws.
            const std::unique_ptr<void, std::function<void(void*)>> read(
                field->Type->New(), [field](void* made) { field->Type->Delete(made); });
            field->Type->Read(read.get(), value, *this);
        });
    }
}

// Does one step and returns false when nothing is left. Each kind of step waits until the kinds
// before it are done.
bool TemplateBuilder::Continue()
{
    if (_asset) {
        BuildAsset(*std::exchange(_asset, nullptr));
    } else if (!_pending.empty()) {
        // Copied and removed first, because Build pushes the node's children onto the same vector.
        const Pending next = _pending.back();
        _pending.pop_back();
        Build(next.Parent, *next.Node);
    } else if (_assignedCount < _assignments.size()) {
        const Assignment& assignment = _assignments[_assignedCount++];
        Try(assignment.Where, [&] { SetField(assignment.To, assignment.Value); });
    } else if (_restoredCount < _made.size()) {
        Restore(*_made[_restoredCount++]);
    } else {
        return false;
    }
    return true;
}

// Comes after all assignments, so that OnRestored sees the final values. Only assets and root
// objects are in _made; the visit reaches the objects below, including copies of used templates,
// whose restoring Begin put off.
void TemplateBuilder::Restore(EngineObject& made)
{
    if (auto* asset = dynamic_cast<DataAsset*>(&made))
        return Guarded(asset, [asset] { asset->OnRestored(); });
    static_cast<SceneObject&>(made).Visit([](const SceneObject& object) {
        for (Component* component : object.Components())
            Guarded(component, [component] { component->OnRestored(); });
        return true;
    });
}

void TemplateBuilder::BuildAsset(const TemplateComponent& asset)
{
    Try({.Line = asset.Line}, [&] {
        const ClassInfo* info = ClassInfo::Find(asset.Class);
        if (!info || !info->Create || !info->Is(DataAsset::Class()))
            throw TemplateException("there is no data asset class " + asset.Class);
        // Owned by _made from the start, so the asset stays when one of its fields fails. The
        // check above makes the cast valid.
        auto& made = static_cast<DataAsset&>(*_made.emplace_back(info->Create()));
        made.SetPath(_source->Path);
        AddFields(made, asset.Fields);
    });
}

/// Makes an empty object, or a copy of the template that the node uses.
std::unique_ptr<SceneObject> TemplateBuilder::Begin(const TemplateNode& node)
{
    std::unique_ptr<SceneObject> object;
    if (!node.Uses.empty()) {
        Try({.Line = node.Line}, [&] {
            SceneObject& used = _loader.FindUsed(node.Uses, *_source);
            object.reset(&Copier().CopyBranch(used, Copier::Restore::Later));
        });
    }
    // Also reached when the used template can't be found: an empty object takes its place, so the
    // node's children still have a parent.
    if (!object)
        object.reset(new SceneObject());
    // Without a name of its own, the node keeps that of the copy.
    if (!node.Name.empty())
        object->SetName(node.Name);
    return object;
}

void TemplateBuilder::Build(SceneObject* parent, const TemplateNode& node)
{
    SceneObject* object = nullptr;
    // An override changes an object that came with the parent's template and makes none. At the
    // root there is nothing to override, so the node makes a new object.
    if (parent && node.IsOverride) {
        object = FindInside(*parent, node.Name);
        if (!object)
            return Report({parent, "", node.Line}, "there is no \"" + node.Name + "\" inside");
    } else {
        std::unique_ptr<SceneObject> begun = Begin(node);
        object = begun.get();
        if (parent) {
            // From here on the parent owns the object; a root stays with _made, and _roots lists
            // it for searches by name.
            begun.release()->SetParent(parent, Keep::Local);
        } else {
            _roots.push_back(object);
            _made.push_back(std::move(begun));
        }
    }
    // The count is taken before anything is added, so it covers just the components that came with
    // the used template.
    AddComponents(*object, node, object->_components.size());
    AddFields(*object, node.Fields);
    // In reverse, so that the first child is on top. Its whole branch is built before the next
    // child.
    for (auto child = node.Children.rbegin(); child != node.Children.rend(); ++child)
        _pending.push_back({object, &*child});
}

/// Changes components that came with the used template, and adds all others.
void TemplateBuilder::AddComponents(SceneObject& object, const TemplateNode& node, size_t inheritedCount)
{
    std::vector<Component*> inherited(
        object._components.begin(), object._components.begin() + ptrdiff_t(inheritedCount));
    std::vector<std::pair<Component*, const TemplateComponent*>> added;
    for (const TemplateComponent& line : node.Components) {
        Try({&object, "", line.Line}, [&] {
            const ClassInfo* info = ClassInfo::Find(line.Class);
            if (!info || !info->Is(Component::Class()))
                throw TemplateException("there is no component class " + line.Class);
            // Only the exact class matches, not a derived one. A matched component leaves the
            // list, so with two inherited components of a class, the first two lines for it change
            // one each and a third adds another.
            const auto found = std::find_if(inherited.begin(), inherited.end(),
                [info](const Component* component) { return &component->GetClass() == info; });
            added.emplace_back(found == inherited.end() ? &object.Attach(*info) : *found, &line);
            if (found != inherited.end())
                inherited.erase(found);
        });
    }
    // A line that failed above isn't in the list, so its fields are skipped with it.
    for (const auto& [component, line] : added)
        AddFields(static_cast<EngineObject&>(*component), line->Fields);
}

// The owner's type chooses the FindField overload: paths from an object may lead into its
// components and the objects below, those from a component or asset stay in its own fields.
template <typename Owner> void TemplateBuilder::AddFields(Owner& owner, const std::vector<TemplateField>& fields)
{
    for (const TemplateField& field : fields) {
        const Place place {&owner, field.Path, field.Value.Line};
        Try(place, [&] {
            TemplateValue value = WithConstants(field.Value);
            // The path is resolved now, but the value is read later. Therefore a path can lead
            // into objects of the used template, but not to the node's own children, which aren't
            // made yet.
            _assignments.push_back({FindField(owner, field.Path), std::move(value), place});
        });
    }
}

void TemplateBuilder::SetField(const FieldPlace& place, const TemplateValue& value)
{
    // No type means one of the object's own fields, whose name is in Rest.
    if (!place.Type)
        return SetOwnField(*place.Object, place.Rest, value);
    if (!place.Rest.empty())
        throw TemplateException("there is no such field");
    place.Type->Read(place.Value, value, *this);
    if (place.Owner)
        place.Owner->OnFieldRead(place.Value);
}

void TemplateBuilder::SetOwnField(SceneObject& object, std::string_view name, const TemplateValue& value)
{
    // The argument gives both the type to read and the value to start from. If reading throws, the
    // object stays unchanged.
    const auto read = [&]<typename T>(T initial) {
        TypeOf<T>().Read(&initial, value, *this);
        return initial;
    };
    if (name == "active")
        object._isActiveSelf = read(true);
    else if (name == "tag")
        object.SetTag(read(std::string()));
    else if (name == "layer")
        object.SetLayer(read(0));
    else if (name == "position")
        object.SetLocalPosition(read(Vector3()));
    else if (name == "rotation")
        object.SetLocalRotation(read(Quaternion()));
    else if (name == "scale")
        object.SetLocalScale(read(Vector3::One));
    else
        throw TemplateException("there is no such field");
}

TemplateValue TemplateBuilder::WithConstants(const TemplateValue& value)
{
    // A quoted "$5" remains plain text. Entries are replaced one by one below, at any depth.
    if (!value.IsList && !value.IsQuoted && value.Text.starts_with('$'))
        return _loader.FindConstant(value.Text, *_source);
    TemplateValue result = value;
    for (TemplateValue::Item& item : result.Items)
        item.Value = WithConstants(item.Value);
    return result;
}

// Sets a reference to "none", an asset, a template after ":", or something in the tree by its
// name.
void TemplateBuilder::Refer(const ReferenceType& type, void* value, const TemplateValue& source)
{
    if (source.IsList)
        throw TemplateException("a name is expected");
    if (_needs) {
        // Other names stand for objects in this tree, which need no loading.
        if (source.Text.starts_with(':') || type.IsAsset())
            _needs->push_back(PathIn(source.Text, type.IsAsset()));
        return;
    }
    const auto* component = dynamic_cast<const Component*>(_place.Owner);
    // A data asset belongs to no object and has no tree to search, so its references are looked up
    // among the resources.
    const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(_place.Owner);
    // Quotes allow a reference to an object that is really called "none".
    if (source.Text == "none" && !source.IsQuoted)
        type.Set(value, nullptr);
    else if (source.Text.starts_with(':') || type.IsAsset() || !object)
        type.Set(value, FindAsset(type, source.Text));
    else
        type.Set(value, FindNamed(type, const_cast<SceneObject&>(*object), source.Text));
}

/// The path that a text stands for: a template's name after ":", or an asset's path.
std::string TemplateBuilder::PathIn(const std::string& text, bool isAsset) const
{
    if (!text.starts_with(':'))
        return text;
    return isAsset ? text.substr(1) : _loader.PathOf(text.substr(1), *_source);
}

EngineObject* TemplateBuilder::FindAsset(const ReferenceType& type, const std::string& text)
{
    // For a reference to a component, a template's object fits if it has such a component.
    const auto accept = [&type](EngineObject& candidate) { return FindAccepted(type, candidate); };
    if (EngineObject* found = _loader.GetResources().Find(PathIn(text, type.IsAsset()), accept))
        return found;
    throw TemplateException("there is no fitting \"" + text + "\"");
}

/// Searches below the referring object, then below its parent and so on, so that the nearest of several equal names is
/// found.
EngineObject* TemplateBuilder::FindNamed(const ReferenceType& type, SceneObject& from, std::string_view name) const
{
    // Starts with the object itself. Each wider scope searches the inner ones again, which is
    // harmless because nothing fitting was found there.
    for (SceneObject* scope = &from; scope; scope = scope->Parent()) {
        if (EngineObject* found = FindBelow(type, {scope}, name))
            return found;
    }
    // The walk upwards ends at the object's own root, so this reaches the other roots of the
    // template.
    if (EngineObject* found = FindBelow(type, _roots, name))
        return found;
    throw TemplateException("there is no fitting \"" + std::string(name) + "\" in the tree");
}

// Returns the candidate itself or, for an object, its first component that the type accepts. So a
// name in a template can stand for an object or a component on it, depending on the field.
EngineObject* FindAccepted(const ReferenceType& type, EngineObject& candidate)
{
    if (type.Accepts(candidate))
        return &candidate;
    if (const auto* object = dynamic_cast<const SceneObject*>(&candidate)) {
        for (Component* component : object->Components()) {
            if (type.Accepts(*component))
                return component;
        }
    }
    return nullptr;
}

} // namespace Engine
