#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace QorCore {

/// A value of the preference store. It is read once and written only when it changes; the store is saved by others.
template <typename T> class CachedPref {
public:
    explicit CachedPref(std::string key, T defaultValue = {})
        : _key(std::move(key)), _defaultValue(std::move(defaultValue))
    {
    }

    const T& Value()
    {
        if (!_value)
            _value = Read();
        return *_value;
    }

    void SetValue(T value)
    {
        if (_value == value)
            return;
        _value = std::move(value);
        Write();
    }

    /// The next read asks the store again.
    void Reset() { _value.reset(); }

private:
    T Read() const;
    void Write() const;

    std::string _key;
    T _defaultValue;
    std::optional<T> _value;
};

/// Stored as 1 or 0; any other number is false.
using CachedPrefBool = CachedPref<bool>;
using CachedPrefInt = CachedPref<int>;
using CachedPrefString = CachedPref<std::string>;
/// Stored as decimal text.
using CachedPrefLong = CachedPref<int64_t>;

} // namespace QorCore
