/*
 * Builds number texts for display and snake case names. The percent functions all end in
 * PercentText, which rounds thousandths to whole percents; the change variants only subtract 1000
 * or add a plus sign. Minus signs are swapped for non-breaking hyphens after the digits are made.
 */
#include "Support/StringSharedUtils.h"

#include <cmath>

namespace Support {

/// The division must be in single precision: it decides how halves are rounded.
static std::string PercentText(int perMil)
{
    // nearbyint rounds halves to even in the default rounding mode: 25 is 2.5 and gives 2, 35 is
    // 3.5 and gives 4.
    const double percent = std::nearbyint(double(float(perMil) / 10.0f));
    return StringSharedUtils::ReplaceHyphensWithNonBreakingHyphens(std::to_string(int(percent)));
}

std::string StringSharedUtils::ReplaceHyphensWithNonBreakingHyphens(std::string text)
{
    return ReplaceAll(std::move(text), "-", "\u2011");
}

std::string StringSharedUtils::FormatPerMilAsPercent(int perMil)
{
    return PercentText(perMil);
}

std::string StringSharedUtils::FormatPerMilAsPercentChange(int perMil)
{
    return FormatPerMilAsPercentIncrementChange(perMil - 1000);
}

std::string StringSharedUtils::FormatPerMilAsPercentIncrementChange(int perMil)
{
    // The sign is chosen before rounding, so 3 gives +0, while 0 gives a bare 0.
    return (perMil > 0 ? "+" : "") + PercentText(perMil);
}

std::string StringSharedUtils::FormatNumberAsIncrement(int increment)
{
    return (increment >= 0 ? "+" : "") + ReplaceHyphensWithNonBreakingHyphens(std::to_string(increment));
}

std::string StringSharedUtils::GetAmountTextWithUpperLimit(int amount, int upperLimit)
{
    // The limit itself is still shown exactly: with a limit of 99, 99 gives 99 and 100 gives 99+.
    const std::string text = amount <= upperLimit ? std::to_string(amount) : std::to_string(upperLimit) + "+";
    return ReplaceHyphensWithNonBreakingHyphens(text);
}

std::string StringSharedUtils::ToSnakeCase(std::string_view name)
{
    if (name.empty())
        throw ArgumentException("An empty name has no snake case");
    std::string text(1, name[0]);
    // The first letter gets no underscore, but each later capital does, so GetHP gives get_h_p.
    for (const char letter : name.substr(1)) {
        if (letter >= 'A' && letter <= 'Z')
            text += '_';
        text += letter;
    }
    return ToLowerAscii(text);
}

} // namespace Support
