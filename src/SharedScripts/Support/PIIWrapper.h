#pragma once

#include "Support/TypeName.h"

#include <concepts>

namespace Support {

/// A personal value: a player's name, a sign-in id, a store receipt. It is written and sent in clear, but its text form
/// never shows it, so it can't slip into a log.
template <typename T> class PIIWrapper {
public:
    using ValueType = T;

    PIIWrapper() = default;
    explicit PIIWrapper(T value) : _value(std::move(value)) { }

    const T& Unwrap() const { return _value; }

    bool Contains(const T& test) const { return _value == test; }
    template <typename Predicate> bool Exists(Predicate predicate) const { return predicate(_value); }
    template <typename Converter> auto FlatMap(Converter converter) const { return converter(_value); }

    std::string ToString() const { return "PII<" + TypeName<T>() + ">"; }

private:
    T _value {};
};

class StringPIIWrapper : public PIIWrapper<std::string> {
public:
    using PIIWrapper::PIIWrapper;

    bool StartsWith(std::string_view value) const { return Unwrap().starts_with(value); }
    bool HasSubstring(std::string_view value) const { return Unwrap().find(value) != std::string::npos; }
    bool IsEmpty() const { return Unwrap().empty(); }
    bool NonEmpty() const { return !IsEmpty(); }
};

template <typename Wrapper>
concept PersonalData = std::derived_from<Wrapper, PIIWrapper<typename Wrapper::ValueType>>;

/// Only wrappers of the same class compare: a player's name is never a sign-in id, whatever its text.
template <PersonalData Wrapper> bool operator==(const Wrapper& a, const Wrapper& b)
{
    return a.Unwrap() == b.Unwrap();
}

} // namespace Support
