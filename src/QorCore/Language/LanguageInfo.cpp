/*
 * Holds the table of language rules and the functions that read it. A caller gets an entry from
 * LanguageInfo::Of, then reads its fields, calls its function pointers for plural forms and ranks,
 * or lets WithPercentSign place the percent sign. Entries name just what departs from the defaults
 * in LanguageInfo, so a changed default reaches each language that does not override it. The table
 * is constant, and references and spans into it stay valid while the program runs.
 */
#include "QorCore/Language/LanguageInfo.h"

#include "Support/Text.h"

namespace QorCore {

namespace {

using enum LanguageType;

// Keeps a grouped number on one line, where a plain space would allow a break inside it.
constexpr std::string_view NoBreakSpace = "\u00A0";

bool EndsIn2To4(int quantity)
{
    return quantity % 10 >= 2 && quantity % 10 <= 4;
}

// Looks at the last two digits, so 111 and 112 count as well as 11 and 12.
bool EndsIn10To19(int quantity)
{
    return quantity % 100 >= 10 && quantity % 100 <= 19;
}

int GetPluralIdRussian(int quantity)
{
    // Must come before the test of the last digit: 11 ends in 1 and 12 in 2, yet both take form 3.
    // Otherwise 21 takes form 1, 22 form 2 and 25 form 3.
    if (EndsIn10To19(quantity))
        return 3;
    return quantity % 10 == 1 ? 1 : EndsIn2To4(quantity) ? 2 : 3;
}

int GetPluralIdPolish(int quantity)
{
    // Unlike in Russian, form 1 is for exactly 1, so 21 takes form 3. 22 takes form 2, but 12
    // takes form 3.
    if (quantity == 1)
        return 1;
    return EndsIn2To4(quantity) && !EndsIn10To19(quantity) ? 2 : 3;
}

int GetPluralIdArabic(int quantity)
{
    // Form 2 is for exactly 2 and form 3 for 3 to 10. The rest, with 0, 1 and 11 and up, shares
    // form 1.
    return quantity == 2 ? 2 : quantity >= 3 && quantity <= 10 ? 3 : 1;
}

std::string GetRankTextEnglish(int rank)
{
    // A tens digit of 1 is mapped to 0 so that it ends in "th": 11 and 112 give "11th" and
    // "112th", while 23 gives "23rd".
    const int last = rank / 10 % 10 == 1 ? 0 : rank % 10;
    return std::to_string(rank) + (last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th");
}

std::string GetRankTextLatin(int rank)
{
    return std::to_string(rank) + "º";
}

// Lookup goes by Type, so the position matters only for the order that All hands out. Designated
// initializers must follow the order in which the fields are declared. An entry without
// GetRankText writes "3.", one without GetPluralId tells 1 from the rest, and one without Days
// repeats its own Day, as default initializers see the fields set before them.
const LanguageInfo Languages[] = {
    {.Type = English, .Name = "English", .Culture = "en-US", .Code = "en", .GetRankText = GetRankTextEnglish},
    {.Type = Russian,
        .Name = "Русский",
        .Culture = "ru-RU",
        .Code = "ru",
        .GetPluralId = GetPluralIdRussian,
        .GetRankText = [](int rank) { return "#" + std::to_string(rank); },
        .GroupSeparator = NoBreakSpace,
        .HasSpacedPercent = true,
        .Day = "дн",
        .Hour = "ч",
        .Minute = "мн",
        .Second = "с"},
    {.Type = German,
        .Name = "Deutsch",
        .Culture = "de-De",
        .Code = "de",
        .GroupSeparator = ".",
        .HasSpacedPercent = true},
    {.Type = French,
        .Name = "Français",
        .Culture = "fr-Fr",
        .Code = "fr",
        .GetRankText = [](int rank) { return std::to_string(rank) + (rank == 1 ? "er" : "e"); },
        .GroupSeparator = NoBreakSpace,
        .HasSpacedPercent = true,
        .Day = "j",
        .Minute = "min"},
    {.Type = Italian,
        .Name = "Italiano",
        .Culture = "it-IT",
        .Code = "it",
        .GetRankText = GetRankTextLatin,
        .GroupSeparator = ".",
        .Day = "g",
        .Hour = "o"},
    {.Type = Spanish,
        .Name = "Español",
        .Culture = "es-ES",
        .Code = "es",
        .GetRankText = GetRankTextLatin,
        .GroupSeparator = ".",
        .HasSpacedPercent = true},
    {.Type = Portuguese,
        .Name = "Português",
        .Culture = "pt-BR",
        .Code = "pt",
        .GetRankText = [](int rank) { return std::to_string(rank) + ".º"; },
        .GroupSeparator = "."},
    {.Type = Polish,
        .Name = "Polski",
        .Culture = "pl-PL",
        .Code = "pl",
        .GetPluralId = GetPluralIdPolish,
        .GroupSeparator = NoBreakSpace},
    {.Type = Korean,
        .Name = "한국어",
        .Culture = "ko-KR",
        .Code = "ko",
        .Day = "일",
        .Hour = "시간",
        .Minute = "분",
        .Second = "초"},
    {.Type = Japanese,
        .Name = "日本語",
        .Culture = "ja-JP",
        .Code = "ja",
        .HasNoSpacing = true,
        .Day = "日",
        .Hour = "時間",
        .Minute = "分",
        .Second = "秒"},
    {.Type = ChineseSimplified,
        .Name = "简体中文",
        .Culture = "zh-Hans",
        .Code = "zh_CN",
        .GetRankText = [](int rank) { return "第" + std::to_string(rank) + "名"; },
        .HasNoSpacing = true,
        .Day = "天",
        .Hour = "小时",
        .Minute = "分钟",
        .Second = "秒"},
    {.Type = ChineseTraditional,
        .Name = "繁體中文",
        .Culture = "zh-Hant",
        .Code = "zh_TW",
        .HasNoSpacing = true,
        .Day = "天",
        .Hour = "小時",
        .Minute = "分鐘",
        .Second = "秒"},
    {.Type = Indonesian, .Name = "Bahasa Indonesia", .Culture = "id-ID", .Code = "id", .GroupSeparator = "."},
    {.Type = Dutch,
        .Name = "Nederlands",
        .Culture = "nl-NL",
        .Code = "nl",
        .GetRankText = [](int rank) { return std::to_string(rank) + "e"; },
        .GroupSeparator = "."},
    {.Type = Finnish,
        .Name = "Suomi",
        .Culture = "fi-FI",
        .Code = "fi",
        .GroupSeparator = NoBreakSpace,
        .HasSpacedPercent = true},
    {.Type = Swedish,
        .Name = "Svenska",
        .Culture = "sv-SE",
        .Code = "sv",
        .GroupSeparator = NoBreakSpace,
        .HasSpacedPercent = true},
    {.Type = Norwegian,
        .Name = "Norsk",
        .Culture = "nb-NO",
        .Code = "nb",
        .GroupSeparator = NoBreakSpace,
        .HasSpacedPercent = true},
    {.Type = Danish,
        .Name = "Dansk",
        .Culture = "da-DK",
        .Code = "da",
        .GroupSeparator = ".",
        .HasSpacedPercent = true},
    {.Type = Turkish,
        .Name = "Türkçe",
        .Culture = "tr-TR",
        .Code = "tr",
        .GroupSeparator = ".",
        .HasLeadingPercent = true,
        .Day = "g",
        .Hour = "s",
        .Minute = "d",
        .Second = "sn"},
    {.Type = Arabic,
        .Name = "العَرَبِيَّة",
        .Culture = "ar-SA",
        .Code = "ar",
        .GetPluralId = GetPluralIdArabic,
        .GetRankText = [](int rank) { return std::to_string(rank); },
        .Day = "يوم",
        .Days = "أيام",
        .Hour = "س",
        .Minute = "د",
        .Second = "ث"},
};

} // namespace

std::string LanguageInfo::WithPercentSign(const std::string& number) const
{
    // The sign is put in front first and then moved behind a minus or plus: "-5" becomes "%-5" and
    // then "-%5".
    if (HasLeadingPercent)
        return FixTurkishPercentages("%" + number);
    return number + (HasSpacedPercent ? "\u00A0%" : "%");
}

std::string LanguageInfo::FixTurkishPercentages(std::string text) const
{
    // Makes the call harmless for languages with a trailing sign, so callers need not check the
    // language.
    if (!HasLeadingPercent)
        return text;
    // Replaces each occurrence, so whole sentences with several percentages work, not just single
    // numbers.
    return Support::ReplaceAll(Support::ReplaceAll(std::move(text), "%-", "-%"), "%+", "+%");
}

std::span<const LanguageInfo> LanguageInfo::All()
{
    // The span views the table itself and copies nothing.
    return Languages;
}

const LanguageInfo& LanguageInfo::Of(LanguageType language)
{
    // Built from the defaults alone, with Type left Undefined. Being static, it can be returned by
    // reference like a table entry.
    static const LanguageInfo common;
    // A plain search; the table is short. The first entry of a type wins, so a type should appear
    // once.
    for (const LanguageInfo& info : Languages) {
        if (info.Type == language)
            return info;
    }
    return common;
}

} // namespace QorCore
