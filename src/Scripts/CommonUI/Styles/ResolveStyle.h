#pragma once

#include "Support/Exception.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The entry of a style sheet. Throws when it is missing.
template <typename Key, typename Value>
const Value& ResolveStyle(Key key, const Support::IndexedDictionary<Key, Value>& table)
{
    if (const Value* const value = table.TryGetValue(key))
        return *value;
    throw Support::GameLogicException("Cannot resolve " + EnumInfoOf(key).TypeName() + " for " + Support::ToText(key));
}

} // namespace Client
