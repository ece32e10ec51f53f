#pragma once

#include "Support/LanguageType.h"

#include <span>
#include <string>

namespace QorCore {

using Support::LanguageType;

/// What differs between languages besides their texts: names, plural forms, ranks and numbers.
struct LanguageInfo {
    static int GetPluralIdWestern(int quantity) { return quantity == 1 ? 1 : 2; }

    LanguageType Type = LanguageType::Undefined;
    /// In the language itself.
    std::string_view Name;
    std::string_view Culture = "en-US";
    /// As other services know it.
    std::string_view Code;

    /// The number of the plural form for a quantity.
    int (*GetPluralId)(int quantity) = GetPluralIdWestern;
    /// The text of a rank from 1 on: "3rd".
    std::string (*GetRankText)(int rank) = [](int rank) { return std::to_string(rank) + "."; };

    /// Between groups of three digits.
    std::string_view GroupSeparator = ",";
    /// Whether a no-break space stands before the percent sign.
    bool HasSpacedPercent = false;
    /// Whether the percent sign stands before the number, but behind the number's own sign.
    bool HasLeadingPercent = false;
    /// Whether words stand without spaces between them.
    bool HasNoSpacing = false;

    // What stands behind the numbers of a duration.
    std::string_view Day = "d";
    /// For 2 to 10 days.
    std::string_view Days = Day;
    std::string_view Hour = "h";
    std::string_view Minute = "m";
    std::string_view Second = "s";

    std::string WithPercentSign(const std::string& number) const;
    /// Turns "%-5" into "-%5" where the percent sign stands before the number.
    std::string FixTurkishPercentages(std::string text) const;

    /// Every language, in the order in which players choose from them.
    static std::span<const LanguageInfo> All();
    /// The common rules for a value that is no language.
    static const LanguageInfo& Of(LanguageType language);
};

} // namespace QorCore
