/*
 * Describes C++ types at run time, so that code which holds only a void pointer can create, read,
 * copy, search and delete a value. TypeOf is the way in: ValueTypeFor picks a class template by
 * the form of the C++ type, and TypeOf keeps one constant object of it. Lists, optionals and
 * tables hand their items to TypeOf of the item's type, so nested types are handled by recursion.
 * Types are compared by address, which relies on that one object per type.
 */
#pragma once

#include "ClassInfo.h"
#include "Engine/Core/Asset.h"
#include "Engine/Core/Handle.h"
#include "Support/Enum.h"
#include "Support/IndexedDictionary.h"

#include <optional>

namespace Engine {

// Declarations are enough here, because the macro below only names these types and needs neither
// their size nor their members.
class Curve;
struct Color;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector4;

/// The ValueType of a C++ type.
template <typename T> const ValueType& TypeOf();

/// Types whose ValueType is defined once, in ValueTypes.cpp.
#define ENGINE_VALUE_TYPES                                                                                             \
    ENGINE_VALUE_TYPE(bool)                                                                                            \
    ENGINE_VALUE_TYPE(int8_t)                                                                                          \
    ENGINE_VALUE_TYPE(uint8_t)                                                                                         \
    ENGINE_VALUE_TYPE(int)                                                                                             \
    ENGINE_VALUE_TYPE(uint32_t)                                                                                        \
    ENGINE_VALUE_TYPE(int64_t)                                                                                         \
    ENGINE_VALUE_TYPE(float)                                                                                           \
    ENGINE_VALUE_TYPE(double)                                                                                          \
    ENGINE_VALUE_TYPE(std::string)                                                                                     \
    ENGINE_VALUE_TYPE(Vector2)                                                                                         \
    ENGINE_VALUE_TYPE(Vector3)                                                                                         \
    ENGINE_VALUE_TYPE(Vector4)                                                                                         \
    ENGINE_VALUE_TYPE(Quaternion)                                                                                      \
    ENGINE_VALUE_TYPE(Rect)                                                                                            \
    ENGINE_VALUE_TYPE(Color)                                                                                           \
    ENGINE_VALUE_TYPE(Curve)

// Each specialization has to be declared before its first use. Otherwise TypeOf<int>() would
// instantiate the general template at the end of the file, which finds no ValueTypeFor<int> and
// does not compile.
#define ENGINE_VALUE_TYPE(T) template <> const ValueType& TypeOf<T>();
ENGINE_VALUE_TYPES
#undef ENGINE_VALUE_TYPE

template <typename T, typename Base = ValueType> class TypedValue : public Base {
public:
    // The caller owns the result and has to give it back to Delete of the same type. The
    // parentheses matter: they make numbers and enumerations start at zero instead of an undefined
    // value.
    void* New() const override { return new T(); }
    // The cast brings back the real type, without which the destructor of T would not run.
    void Delete(void* value) const override { delete static_cast<T*>(value); }
};

/// A type whose values are copied by assignment.
template <typename T> class PlainType : public TypedValue<T> {
public:
    void Copy(void* to, const void* from, const CopyContext&) const override
    {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
};

/// An enumeration, written by the names of its table.
int ReadEnum(const TemplateValue& source, const Support::EnumInfo& names);
template <typename T> class EnumType final : public PlainType<T> {
public:
    // The value T() only serves to find the table by its type. ReadEnum works with int, so one
    // ordinary function does for all enumerations, and the result is converted back here.
    void Read(void* value, const TemplateValue& source, TemplateBuilder&) const override
    {
        *static_cast<T*>(value) = T(ReadEnum(source, EnumInfoOf(T())));
    }
};

// Translates between a Handle<T> and a plain EngineObject pointer, so that code which does not
// know T can fill in references.
template <typename T> class HandleType final : public TypedValue<Handle<T>, ReferenceType> {
public:
    const ClassInfo* TargetClass() const override
    {
        // Asks at compile time whether T has a static Class(). A target without one gives null, so
        // callers have to expect that.
        if constexpr (requires { T::Class(); })
            return &T::Class();
        else
            return nullptr;
    }
    bool IsAsset() const override { return std::derived_from<T, Asset>; }
    // A null result of the cast means the wrong class. Set does not report that case, so this is
    // the way to find out beforehand.
    bool Accepts(EngineObject& object) const override { return Cast(&object) != nullptr; }
    EngineObject* Get(const void* value) const override { return static_cast<const Handle<T>*>(value)->GetObject(); }
    // An object that is not a T is cast to null, so the handle is then assigned null and its
    // earlier target is lost.
    void Set(void* value, EngineObject* object) const override { *static_cast<Handle<T>*>(value) = Cast(object); }
    // Assigns handle to handle, with no detour through the object and no cast. Both pointers must
    // therefore point to a Handle of the same T.
    void SetSame(void* value, const void* other) const override
    {
        *static_cast<Handle<T>*>(value) = *static_cast<const Handle<T>*>(other);
    }

private:
    static T* Cast(EngineObject* object)
    {
        // An EngineObject needs no check at run time. Null stays null in both branches.
        if constexpr (std::same_as<T, EngineObject>)
            return object;
        else
            return dynamic_cast<T*>(object);
    }
};

/// A record with a description of its own. A file that names only some fields leaves the others.
void ReadRecord(void* record, const ClassInfo& info, const TemplateValue& source, TemplateBuilder& builder);
// These functions get the fields as data from the ClassInfo, so their code is not repeated for
// each record type.
void CopyFields(void* to, const void* from, const ClassInfo& info, const CopyContext& copy);
void VisitFields(void* owner, const ClassInfo& info, const ValueType& type, const std::function<void(void*)>& function);

template <typename T> class RecordType final : public TypedValue<T> {
public:
    const ClassInfo* Record() const override { return &T::Class(); }
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        ReadRecord(value, T::Class(), source, builder);
    }
    void Copy(void* to, const void* from, const CopyContext& copy) const override
    {
        // Hands on the context, which a plain assignment of T could not do.
        CopyFields(to, from, T::Class(), copy);
    }
    void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const override
    {
        // Types are the same only if they are the same object. A match ends the search: fields
        // inside a matching record are not searched for further records of that type.
        if (&type == this)
            function(value);
        else
            VisitFields(value, T::Class(), type, function);
    }
};

/// Throws unless the value is a list.
const std::vector<TemplateValue::Item>& ItemsOf(const TemplateValue& source);

/// Reads an entry of a list, table or record. A mistake in it is logged and costs only that entry; the result is false
/// then.
bool ReadEntry(const ValueType& type, void* value, const TemplateValue::Item& source, TemplateBuilder& builder);

// Serves each container that has value_type, push_back, resize and access by index, here
// std::vector and Support::List.
template <typename T> class ListType final : public TypedValue<T> {
    using Item = typename T::value_type;

public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        // Fills a new list and swaps it in at the end, so the file's entries replace the old ones
        // instead of being appended. If ItemsOf throws, the old list is untouched.
        T list;
        for (const TemplateValue::Item& entry : ItemsOf(source)) {
            // Starts afresh for each entry, so nothing carries over from the one before. A failed
            // entry leaves no gap: of three entries with a bad second one, the third gets index 1.
            Item item {};
            if (ReadEntry(TypeOf<Item>(), &item, entry, builder))
                list.push_back(std::move(item));
        }
        *static_cast<T*>(value) = std::move(list);
    }
    void Copy(void* to, const void* from, const CopyContext& copy) const override
    {
        T& list = *static_cast<T*>(to);
        const T& source = *static_cast<const T*>(from);
        // Items that remain are copied into in place. Copying 3 items to a list of 5 drops the
        // last two and overwrites indices 0 to 2. Items need an address, so a std::vector<bool>
        // would not compile.
        list.resize(source.size());
        for (size_t i = 0; i < list.size(); ++i)
            TypeOf<Item>().Copy(&list[i], &source[i], copy);
    }
    void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const override
    {
        // The function may change items but must not add or remove any, which would invalidate the
        // iterators of a vector during the loop.
        for (Item& item : *static_cast<T*>(value))
            TypeOf<Item>().Visit(&item, type, function);
    }
};

template <typename T> class OptionalType final : public TypedValue<T> {
    using Item = typename T::value_type;

public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        // Reads into a new item, so fields that the source leaves out get their defaults and not
        // the earlier value. The optional always holds a value afterwards, unless Read throws,
        // which leaves it as it was.
        Item item {};
        TypeOf<Item>().Read(&item, source, builder);
        *static_cast<T*>(value) = std::move(item);
    }
    void Copy(void* to, const void* from, const CopyContext& copy) const override
    {
        const T& source = *static_cast<const T*>(from);
        // Clears the target first, so an empty source leaves it empty and a full one is copied
        // into a new item. The two must be different objects, or the value would be gone before it
        // is copied.
        static_cast<T*>(to)->reset();
        if (source)
            TypeOf<Item>().Copy(&static_cast<T*>(to)->emplace(), &*source, copy);
    }
    void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const override
    {
        // Tests whether there is a value, not what it is: an optional that holds false is still
        // visited.
        if (T& optional = *static_cast<T*>(value))
            TypeOf<Item>().Visit(&*optional, type, function);
    }
};

/// A keyed table in the order of the file. The last of several equal keys counts.
template <typename Key, typename Value>
class TableType final : public TypedValue<Support::IndexedDictionary<Key, Value>> {
    using Table = Support::IndexedDictionary<Key, Value>;

public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        Table table;
        for (const TemplateValue::Item& entry : ItemsOf(source)) {
            Key key {};
            Value item {};
            // Wraps the entry's name as a value, so that the key's own type can read it like any
            // other, and gives it the entry's line. The key is read first; if that fails, the
            // value is not read at all.
            const TemplateValue name {.Text = entry.Name, .Line = entry.Value.Line};
            if (ReadEntry(TypeOf<Key>(), &key, {"", name}, builder)
                && ReadEntry(TypeOf<Value>(), &item, entry, builder))
                table.Set(key, std::move(item));
        }
        *static_cast<Table*>(value) = std::move(table);
    }
    void Copy(void* to, const void* from, const CopyContext& copy) const override
    {
        Table& table = *static_cast<Table*>(to);
        // The assignment brings over the keys and their order. The loop then copies each value
        // again through its type, which takes the context into account.
        table = *static_cast<const Table*>(from);
        for (const auto& [key, item] : *static_cast<const Table*>(from))
            TypeOf<Value>().Copy(&table[key], &item, copy);
    }
    void Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const override
    {
        // Only values are searched, so a search for the key's type does not find the keys.
        for (auto& item : static_cast<Table*>(value)->Values())
            TypeOf<Value>().Visit(&item, type, function);
    }
};

// Has no general definition, so a type that fits no specialization fails to compile. A type must
// not fit two equally well, such as one with both a DescribedSelf of its own and a FieldType,
// since the choice would be ambiguous.
template <typename T> struct ValueTypeFor;

template <Support::NamedEnum T> struct ValueTypeFor<T> {
    using Type = EnumType<T>;
};
// The comparison with T keeps out a derived class that merely inherits DescribedSelf from its base
// and would be read by the base's description.
template <typename T>
requires std::same_as<typename T::DescribedSelf, T>
struct ValueTypeFor<T> {
    using Type = RecordType<T>;
};
/// A class with a value type of its own, named FieldType.
template <typename T>
requires std::derived_from<typename T::FieldType, ValueType>
struct ValueTypeFor<T> {
    using Type = typename T::FieldType;
};
template <typename T> struct ValueTypeFor<Handle<T>> {
    using Type = HandleType<T>;
};
template <typename T> struct ValueTypeFor<std::vector<T>> {
    using Type = ListType<std::vector<T>>;
};
template <typename T> struct ValueTypeFor<Support::List<T>> {
    using Type = ListType<Support::List<T>>;
};
template <typename T> struct ValueTypeFor<std::optional<T>> {
    using Type = OptionalType<std::optional<T>>;
};
template <typename Key, typename Value> struct ValueTypeFor<Support::IndexedDictionary<Key, Value>> {
    using Type = TableType<Key, Value>;
};

template <typename T> const ValueType& TypeOf()
{
    // Made on the first call, which is thread-safe, and the same object from then on.
    // TypeOf<std::vector<float>>() gives a ListType, whose methods call TypeOf<float>() only when
    // they run, so a record may hold a list of its own type.
    static const typename ValueTypeFor<T>::Type type;
    return type;
}

} // namespace Engine
