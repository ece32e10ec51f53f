#pragma once

#include "Support/Exception.h"
#include "Support/Json/Hasher.h"

#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>

namespace Support {

/// The id of a configuration record, or none. Each kind of record has an id type of its own, so that a monster's id
/// can't be passed where a tower's is meant.
class ConfigId {
public:
    ConfigId() = default;
    explicit ConfigId(std::string value) : _value(std::move(value)), _hash(Hasher::StringHash(_value))
    {
        if (_value.empty())
            throw GameLogicException("The id of a configuration record can't be empty");
    }

    bool IsNone() const { return _value.empty(); }
    explicit operator bool() const { return !IsNone(); }
    const std::string& ToString() const { return _value; }
    /// The structural hash of the text. It is stored, since ids are hashed far more often than made.
    uint32_t Hash() const { return _hash; }

private:
    std::string _value;
    uint32_t _hash = 0;
};

template <std::derived_from<ConfigId> Id> bool operator==(const Id& a, const Id& b)
{
    return a.Hash() == b.Hash() && a.ToString() == b.ToString();
}

template <std::derived_from<ConfigId> Id> auto operator<=>(const Id& a, const Id& b)
{
    return a.ToString() <=> b.ToString();
}

/// The number of an owned thing, above 0, or none.
class InstanceId {
public:
    InstanceId() = default;
    explicit InstanceId(int64_t value) : _value(value)
    {
        if (value <= 0)
            throw GameLogicException("The id of an owned thing must be above 0: " + std::to_string(value));
    }

    bool IsNone() const { return _value == 0; }
    explicit operator bool() const { return !IsNone(); }
    int64_t ToLong() const { return _value; }
    std::string ToString() const { return std::to_string(_value); }

private:
    int64_t _value = 0;
};

template <std::derived_from<InstanceId> Id> bool operator==(const Id& a, const Id& b)
{
    return a.ToLong() == b.ToLong();
}

template <std::derived_from<InstanceId> Id> auto operator<=>(const Id& a, const Id& b)
{
    return a.ToLong() <=> b.ToLong();
}

/// Defines an id type of its own, which adds nothing but its name.
#define DEFINE_ID(Type, Base)                                                                                          \
    class Type final : public ::Support::Base {                                                                        \
    public:                                                                                                            \
        using ::Support::Base::Base;                                                                                   \
        static constexpr std::string_view ClassName = #Type;                                                           \
    }

} // namespace Support

template <std::derived_from<Support::ConfigId> Id> struct std::hash<Id> {
    size_t operator()(const Id& id) const { return id.Hash(); }
};

template <std::derived_from<Support::InstanceId> Id> struct std::hash<Id> {
    size_t operator()(const Id& id) const { return std::hash<int64_t>()(id.ToLong()); }
};
