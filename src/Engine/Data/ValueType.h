#pragma once

#include "Support/Exception.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Engine {

class ClassInfo;
class CopyContext;
class EngineObject;
class TemplateBuilder;

/// A value as a template file writes it: a word or text, or a list of values that may have names.
struct TemplateValue {
    struct Item;

    std::string Text;
    std::vector<Item> Items;
    bool IsList = false;
    /// A quoted text is never a constant or "none".
    bool IsQuoted = false;
    int Line = 0;
};

struct TemplateValue::Item {
    /// Empty in a plain list.
    std::string Name;
    TemplateValue Value;
};

/// A mistake in a template file. The builder adds the file, the object and the field.
using Support::Exception;
DEFINE_EXCEPTION(TemplateException, Exception);

/// The operations on values of one field type. There is one object per type, so types are compared by address.
class ValueType {
public:
    virtual ~ValueType() = default;

    /// Throws a TemplateException when the text doesn't fit. The reading thread calls it ahead of time to learn what a
    /// value refers to, so it may touch only the value and the builder.
    virtual void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const = 0;
    /// References to objects inside the original become references to their copies.
    virtual void Copy(void* to, const void* from, const CopyContext& copy) const = 0;
    /// Calls the function for each value of that type inside this one.
    virtual void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const;
    /// Allocates a value, for code that stores one outside of the field.
    virtual void* New() const = 0;
    virtual void Delete(void* value) const = 0;
    /// The description of the record that the value is, or null.
    virtual const ClassInfo* Record() const { return nullptr; }
};

/// The type of fields that refer to an object, a component or an asset.
class ReferenceType : public ValueType {
public:
    /// The class that the field refers to, or null for an interface.
    virtual const ClassInfo* TargetClass() const = 0;
    /// Whether it can only refer to assets.
    virtual bool IsAsset() const = 0;
    virtual bool Accepts(EngineObject& object) const = 0;
    virtual EngineObject* Get(const void* value) const = 0;
    /// The object must fit the type, or be null.
    virtual void Set(void* value, EngineObject* object) const = 0;
    /// Makes it refer to the same as another value of this type.
    virtual void SetSame(void* value, const void* other) const { Set(value, Get(other)); }

    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override;
    void Copy(void* to, const void* from, const CopyContext& copy) const override;
};

} // namespace Engine
