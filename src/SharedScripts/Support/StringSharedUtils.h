#pragma once

#include "Support/Text.h"
#include "Support/ToText.h"

namespace Support {

/// Numbers as players read them, with a minus sign that no line breaks at, and the names that text keys are made of.
class StringSharedUtils {
public:
    static std::string ReplaceHyphensWithNonBreakingHyphens(std::string text);

    // Thousandths as whole percents, halves to the even neighbour.

    static std::string FormatPerMilAsPercent(int perMil);
    /// The difference from 1000: 1035 gives +4.
    static std::string FormatPerMilAsPercentChange(int perMil);
    static std::string FormatPerMilAsPercentIncrementChange(int perMil);

    static std::string FormatNumberAsIncrement(int increment);
    /// "99+" for an amount above 99.
    static std::string GetAmountTextWithUpperLimit(int amount, int upperLimit);

    /// StartPvpBattle gives start_pvp_battle. The name must not be empty.
    static std::string ToSnakeCase(std::string_view name);

    /// Fire and Ice give .fire.ice
    template <typename Values> static std::string GetTextKeySuffixForValues(const Values& values)
    {
        std::string suffix;
        for (const auto& value : values)
            suffix += "." + ToLowerAscii(ToText(value));
        return suffix;
    }
};

} // namespace Support
