#pragma once

#include "Support/Enum.h"

namespace Support {

/// The languages that client and server know by number.
DEFINE_ENUM(LanguageType, International = -2, Undefined = -1, Arabic = 0, Danish = 1, German = 2, English = 3,
    Spanish = 4, French = 5, Korean = 6, Indonesian = 7, Italian = 8, Dutch = 9, Norwegian = 10, Japanese = 11,
    Polish = 12, Portuguese = 13, Russian = 14, Finnish = 15, Swedish = 16, Turkish = 17, ChineseSimplified = 18,
    ChineseTraditional = 19);

/// The languages that players can choose. The build refuses one without texts in content/Languages/<name>.csv, and a
/// file there whose language is missing here.
inline constexpr LanguageType AvailableLanguages[] = {LanguageType::English, LanguageType::German, LanguageType::French,
    LanguageType::Spanish, LanguageType::Russian, LanguageType::Japanese};

} // namespace Support
