#pragma once

#include "Support/IndexedDictionary.h"

namespace Support {

class JsonInfo;

/// A text that replaces the game's own one under the key.
class LanguageOverrideEntry {
public:
    std::string Key;
    std::string Text;

    static JsonInfo GetJsonInfo();
};

/// The server's texts for one language.
class LanguageOverrideConfiguration {
public:
    List<LanguageOverrideEntry> OverrideEntries;

    static JsonInfo GetJsonInfo();
};

/// By the languages' names.
using LanguageOverrides = IndexedDictionary<std::string, LanguageOverrideConfiguration>;

} // namespace Support
