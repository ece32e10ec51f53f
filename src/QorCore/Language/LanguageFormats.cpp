/*
 * Turns numbers, ranks, percentages and durations into display text. Where a rule depends on the
 * language, it is read at the call through Language::Current and LanguageInfo::Of, so a finished
 * string does not follow a later change of language. Durations take three paths: ClockText builds
 * digits with colons, SpanKey picks a text key with a count, and GetFriendlyTime joins numbers
 * with unit names into a literal. The percentage functions build on each other and end in
 * LanguageInfo::WithPercentSign, which places the sign.
 */
#include "QorCore/Language/Language.h"
#include "Support/QorLog.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"

#include <cmath>

namespace QorCore {

using enum LanguageType;

namespace {

constexpr int64_t SecondsPerMinute = 60;
constexpr int64_t SecondsPerHour = 3600;
constexpr int64_t SecondsPerDay = 86400;

bool IsChinese()
{
    return Language::Current() == ChineseSimplified || Language::Current() == ChineseTraditional;
}

// Pads with one zero at most. The number must not be negative, because the sign would land behind
// the zero; callers clamp their times first.
std::string TwoDigits(int64_t number)
{
    return (number < 10 ? "0" : "") + std::to_string(number);
}

std::string ClockText(int64_t totalSeconds, bool includeHours)
{
    // The hours are not wrapped, so long spans grow beyond two digits: 360000 seconds give
    // "100:00:00", and 3725 give "01:02:05".
    const std::string hours = includeHours ? TwoDigits(totalSeconds / SecondsPerHour) + ":" : "";
    return hours + TwoDigits(totalSeconds / SecondsPerMinute % 60) + ":" + TwoDigits(totalSeconds % 60);
}

/// "time.days" and the suffix, with the count of the largest unit that is not 0; the last key for less than a minute.
TextKey SpanKey(int64_t seconds, const std::string& suffix, const char* keyForLess)
{
    // The largest unit is tried first and the count is cut, not rounded: 90000 seconds with "ago"
    // give "time.daysago" with 1. Negative spans pass through the tests to the last key.
    if (seconds >= SecondsPerDay)
        return TextKey("time.days" + suffix, int(seconds / SecondsPerDay));
    if (seconds >= SecondsPerHour)
        return TextKey("time.hours" + suffix, int(seconds / SecondsPerHour));
    if (seconds >= SecondsPerMinute)
        return TextKey("time.minutes" + suffix, int(seconds / SecondsPerMinute));
    return keyForLess;
}

} // namespace

std::string Language::FormattedBigNumber(int64_t value)
{
    const std::string digits = std::to_string(value);
    std::string text;
    for (size_t i = 0; i < digits.size(); ++i) {
        // A separator goes before a digit when the digits left, this one included, are a multiple
        // of three. The check for '-' keeps it from following the sign: -123456 becomes
        // "-123,456", not "-,123,456".
        if (i > 0 && (digits.size() - i) % 3 == 0 && digits[i - 1] != '-')
            text += LanguageInfo::Of(Current()).GroupSeparator;
        text += digits[i];
    }
    return text;
}

std::string Language::ShortenedNumber(int64_t value)
{
    // Negative values also end here and are written in full.
    if (value < 10'000 || Current() == Arabic)
        return std::to_string(value);
    // Chinese counts in steps of ten thousand, so the units are 10^4 and 10^8. 12345678 gives 1234
    // of the smaller unit; from 10^9 on the larger one is used, starting at 10.
    if (IsChinese()) {
        const bool isSimplified = Current() == ChineseSimplified;
        if (value < 1'000'000'000)
            return std::to_string(value / 10'000) + (isSimplified ? "万" : "萬");
        return std::to_string(value / 100'000'000) + (isSimplified ? "亿" : "億");
    }
    // Divisions cut the rest, so a shortened number never overstates: 12999 gives "12K". Thousands
    // stay in use up to "9999K", then 10000000 gives "10M".
    return value < 10'000'000 ? std::to_string(value / 1000) + "K" : std::to_string(value / 1'000'000) + "M";
}

std::string Language::GetRankText(int rank)
{
    // A rank of 0 or less means there is none; the rank functions of the languages count from 1.
    return rank > 0 ? LanguageInfo::Of(Current()).GetRankText(rank) : "-";
}

std::string Language::GetScoreText(int score)
{
    return score > 0 ? FormattedBigNumber(score) : "-";
}

std::string Language::GetRoman(int number)
{
    static constexpr std::string_view Tens[] = {"", "X", "XX", "XXX", "XL"};
    static constexpr std::string_view Ones[] = {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};

    // This comes before the range check, so Chinese gets digits for any number.
    if (IsChinese())
        return std::to_string(number);
    // The bounds protect the array accesses below. "XL" in Tens serves 40 alone; going higher
    // needs more entries there. 19 is "X" and "IX".
    if (number < 1 || number > 40) {
        Support::QorLog::Warn("Missing roman numeral: " + std::to_string(number));
        return "";
    }
    return std::string(Tens[number / 10]) + std::string(Ones[number % 10]);
}

std::string Language::GetRankLetter(int rank)
{
    if (Current() == ChineseSimplified) {
        static constexpr const char* Grades[] = {"优秀+", "优秀", "很棒", "不错"};
        return rank >= 0 && rank < 4 ? Grades[rank] : "一般";
    }
    // Ranks count from 0 here, unlike in GetRankText: 0 is "A+", 1 is "A", 2 is "B".
    return rank == 0 ? "A+" : std::string(1, char('A' + rank - 1));
}

std::string Language::FormattedPercentage(float value)
{
    // The value is a fraction of one and is rounded to whole percent: 0.256 gives 26.
    return LanguageInfo::Of(Current()).WithPercentSign(std::to_string(std::lrint(value * 100)));
}

std::string Language::FormattedPercentage(float value, int maxPrecision)
{
    const float steps = std::pow(10.0f, float(maxPrecision));
    // Scaling before rounding keeps maxPrecision decimals: 0.1234 with 1 becomes 123.4, then 123,
    // then 12.3.
    return LanguageInfo::Of(Current()).WithPercentSign(Support::FormatShortest(std::rint(value * 100 * steps) / steps));
}

std::string Language::PerMilToPercentage(int perMil)
{
    // The plus stands outside the formatted number, which also suits a leading percent sign: 50
    // gives "+5%" or "+%5". Zero gets no sign, and negative values bring their own.
    return (perMil > 0 ? "+" : "") + FormattedPercentage(float(perMil) / 1000);
}

std::string Language::MultiplierPerMilToPercentageIncrement(int multiplierPerMil)
{
    // 1000 stands for an unchanged value, so 1250 gives "+25%" and 900 gives "-10%".
    return PerMilToPercentage(multiplierPerMil - 1000);
}

std::string Language::GetIncrement(int increment, bool percentage)
{
    const std::string number = std::to_string(increment);
    if (!percentage)
        return "(+" + number + ")";
    return LanguageInfo::Of(Current()).HasLeadingPercent ? "(+%" + number + ")" : "(+" + number + "%)";
}

TextKey Language::GetFriendlyTime(int64_t totalSeconds, int maxUnits, float fraction)
{
    const LanguageInfo& language = LanguageInfo::Of(Current());
    const int64_t total = std::max<int64_t>(totalSeconds, 0);
    const int64_t days = total / SecondsPerDay;
    const int64_t hours = total / SecondsPerHour % 24;
    const int64_t minutes = total / SecondsPerMinute % 60;
    const int64_t seconds = total % 60;

    std::string text;
    int shown = 0;
    // Counts the units written, which both places the spaces and lets the conditions below stop at
    // maxUnits.
    const auto add = [&](std::string_view number, std::string_view unit) {
        if (shown++ > 0)
            text += ' ';
        text += number;
        text += unit;
    };
    // A unit that follows a larger one shows its 0, too.
    if (days > 0)
        add(std::to_string(days), days >= 2 && days <= 10 ? language.Days : language.Day);
    // With maxUnits 2, 86400 seconds give "1d 0h" in English. The zero hour appears because a day
    // was shown.
    if (shown < maxUnits && (hours > 0 || shown > 0))
        add(std::to_string(hours), language.Hour);
    if (shown < maxUnits && (minutes > 0 || shown > 0))
        add(std::to_string(minutes), language.Minute);
    // Has no test for 0, so an empty duration still reads "0s".
    if (shown < maxUnits) {
        const bool hasFraction = total < SecondsPerMinute && fraction > 0;
        add(hasFraction ? Support::FormatShortest(float(seconds) + fraction) : std::to_string(seconds),
            language.Second);
    }
    // The text is already final; as a plain string it would convert to a text id.
    return Literal(std::move(text));
}

TextKey Language::GetFriendlyTimeAgo(int64_t serverTimeStamp)
{
    // A time stamp ahead of the server clock gives a negative span and so "time.now".
    return SpanKey(Support::RulesHost::ServerTimeSeconds() - serverTimeStamp, "ago", "time.now");
}

TextKey Language::GetFriendlyTimeLeft(int64_t seconds)
{
    return SpanKey(seconds, "left", "common.expired");
}

std::string Language::GetFormattedTimespan(float fractionalSeconds, bool includeFractions, bool includeHours)
{
    // Whole seconds stay apart: a number of hundredths soon has more digits than a float.
    const float whole = std::floor(std::max(fractionalSeconds, 0.0f));
    // Rounding may reach 100 hundredths, and adding them to the whole seconds before splitting
    // carries them over: 59.999 becomes 5900 + 100 = 6000, shown as "01:00.00" instead of
    // "00:59.100".
    const int64_t hundredths = int64_t(whole) * 100 + std::lrint((std::max(fractionalSeconds, 0.0f) - whole) * 100);
    const std::string clock = ClockText(hundredths / 100, includeHours);
    return includeFractions ? clock + "." + TwoDigits(hundredths % 100) : clock;
}

std::string Language::FormattedHoursMinutesSeconds(int totalSeconds)
{
    return ClockText(std::max(totalSeconds, 0), true);
}

std::string Language::FormattedMinutesSeconds(int totalSeconds)
{
    return ClockText(std::max(totalSeconds, 0), false);
}

std::string Language::ColoredText(const std::string& text, const Engine::Color& color)
{
    return "<color=" + Support::ToUpperAscii(color.ToHex()) + ">" + text + "</color>";
}

std::string Language::Repeat(std::string_view text, int count)
{
    std::string result;
    for (int i = 0; i < count; ++i)
        result += text;
    return result;
}

std::string Language::PreventBidiMangling(const std::string& text)
{
    // TextFinalizer knows this exact string as one picture, so it is not torn apart when
    // characters change places. The two must be changed together.
    constexpr const char* Marker = "[%0]|[%]";
    return Marker + text + Marker;
}

} // namespace QorCore
