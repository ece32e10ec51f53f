/*
 * Connects CachedPref to the preference store of the current world, with one Read and one Write
 * per type. Values travel as an int or a string, so bool goes as a number and int64_t as text.
 * SetValue fills _value before it calls Write, which therefore reads it unchecked.
 */
#include "QorCore/Preferences/CachedPref.h"

#include "Engine/Core/World.h"
#include "Engine/Files/PreferenceStore.h"

#include <charconv>

namespace QorCore {

static Engine::PreferenceStore& Store()
{
    return Engine::World::Current().Part<Engine::PreferenceStore>();
}

template <> bool CachedPref<bool>::Read() const
{
    return Store().GetInt(_key, _defaultValue) == 1;
}

template <> void CachedPref<bool>::Write() const
{
    Store().SetInt(_key, *_value);
}

template <> int CachedPref<int>::Read() const
{
    return Store().GetInt(_key, _defaultValue);
}

template <> void CachedPref<int>::Write() const
{
    Store().SetInt(_key, *_value);
}

template <> std::string CachedPref<std::string>::Read() const
{
    return Store().GetString(_key, _defaultValue);
}

template <> void CachedPref<std::string>::Write() const
{
    Store().SetString(_key, *_value);
}

template <> int64_t CachedPref<int64_t>::Read() const
{
    const std::string text = Store().GetString(_key, std::to_string(_defaultValue));
    int64_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Parsing stops at the first character that doesn't fit, so "12x" gives 12 with the end not
    // reached, and throws. Empty text and numbers beyond 64 bits throw as well.
    if (error != std::errc() || end != text.data() + text.size())
        throw Support::ArgumentException("The preference " + _key + " is no whole number: " + text);
    return value;
}

template <> void CachedPref<int64_t>::Write() const
{
    Store().SetString(_key, std::to_string(*_value));
}

} // namespace QorCore
