#pragma once

#include "QorCore/Language/LanguageInfo.h"
#include "QorCore/Language/TextKey.h"
#include "Support/Event.h"
#include "Support/LanguageOverrides.h"

namespace QorCore {

class ILocalizableText;

/// The language that the player reads: its texts, and how it writes numbers, ranks and durations.
class Language {
public:
    /// Makes it the current language and loads its texts, "Languages/<name>.csv". Without that file the former texts
    /// stay.
    static void Load(LanguageType language);
    /// Replaces texts of the game by those of the server.
    static void UpdateConfiguration(Support::LanguageOverrides overrides);

    /// Nothing fires these: registered texts are refreshed without them.
    static Support::Event<> LanguageChanged;
    static Support::Event<> LanguageUpdated;

    static LanguageType Current();
    static bool RightToLeft() { return Current() == LanguageType::Arabic; }
    /// Whether words stand without spaces between them.
    static bool NoSpacing();

    /// Whether players can choose it.
    static bool IsLanguageAvailable(LanguageType language);
    /// The device's language where it is available, else English.
    static LanguageType GetSystemLanguage();
    /// Each language's own name, in the order in which players see them.
    static const Support::IndexedDictionary<LanguageType, std::string>& OrderedLanguageNames();
    /// By its name or number.
    static LanguageType GetLanguageType(const std::string& name, LanguageType fallback);
    /// Two letters; "en" for a value that is no language.
    static std::string GetISOCode(LanguageType language);
    /// The code that other services know it by, as "zh_TW"; none for a value that is no language.
    static std::optional<std::string> TryGetBCP47Code(LanguageType language);

    // Texts. A missing one shows its id. One that lacks an argument or is damaged shows its placeholders.

    static const TextKey Empty;
    /// Shows the text as it stands. What players write goes through Engine::PlainText first.
    static TextKey Literal(std::string text);

    static std::string GetText(const TextKey& key);
    static std::string GetFormattedText(std::string id, std::vector<TextArgument> arguments);
    /// Empty for a missing text.
    static std::string FormatRawText(const std::string& id, const std::vector<std::string>& arguments);
    /// For a text whose named arguments are all left empty.
    static std::string EmptyGetArgument(const std::string& name);
    static bool HasText(std::string_view id);
    /// Whether there is such a text that has no "{0}".
    static bool HasSimpleText(std::string_view id);

    /// Registered texts are refreshed after each load. Safe from any thread.
    static void RegisterTextElement(ILocalizableText& text);
    static void UnregisterTextElement(ILocalizableText& text);
    static void RefreshTextElements();

    // Numbers. Unless said otherwise they read the same in every language: plain digits, and a point before a fraction.

    /// With the language's mark between groups of three digits.
    static std::string FormattedBigNumber(int64_t value);
    /// From 10,000 on whole thousands or millions: "12K".
    static std::string ShortenedNumber(int64_t value);
    /// "3rd"; "-" for no rank.
    static std::string GetRankText(int rank);
    /// "-" for no score.
    static std::string GetScoreText(int score);
    /// From 1 to 40, and in digits for Chinese readers.
    static std::string GetRoman(int number);
    /// How good something is: "A+" for 0, "A" for 1, "B" for 2.
    static std::string GetRankLetter(int rank);

    /// 0.25 gives "25%", halves to the even neighbour.
    static std::string FormattedPercentage(float value);
    /// With so many decimals at most.
    static std::string FormattedPercentage(float value, int maxPrecision);
    /// With a plus sign where it is one.
    static std::string PerMilToPercentage(int perMil);
    /// 1250 gives "+25%".
    static std::string MultiplierPerMilToPercentageIncrement(int multiplierPerMil);
    /// "(+5)" or "(+5%)"
    static std::string GetIncrement(int increment, bool percentage);

    // Durations, in seconds.

    /// "2d 5h", in so many units at most. The fraction of a second shows below a minute.
    static TextKey GetFriendlyTime(int64_t totalSeconds, int maxUnits, float fraction = 0);
    /// "3 days ago", for a time of the server's clock.
    static TextKey GetFriendlyTimeAgo(int64_t serverTimeStamp);
    /// "3 days left"
    static TextKey GetFriendlyTimeLeft(int64_t seconds);
    /// "01:02:03.45"; without the hours only those below one can be shown.
    static std::string GetFormattedTimespan(float fractionalSeconds, bool includeFractions, bool includeHours);
    static std::string FormattedHoursMinutesSeconds(int totalSeconds);
    static std::string FormattedMinutesSeconds(int totalSeconds);

    // Markup.

    static std::string ColoredText(const std::string& text, const Engine::Color& color);
    static std::string Repeat(std::string_view text, int count);
    /// Separates a text of another script from what stands around it.
    static std::string PreventBidiMangling(const std::string& text);

    // Keys that every table has, most of them frames for other texts.

    static constexpr const char* LiteralKey = "$";
    static constexpr const char* Dash = "$-";
    static constexpr const char* Highlight = "$##";
    static constexpr const char* Color = "$###";
    static constexpr const char* UpperCase = "$U";
    static constexpr const char* BulletPoint = "$.";
    static constexpr const char* Asterisk = "$*";
    static constexpr const char* TwoLinesKey = "$$";
    static constexpr const char* TwoParagraphsKey = "$$$";
    static constexpr const char* CombinedTexts = "$$$$";
    static constexpr const char* CombinedUnbreakableTexts = "$u";
    static constexpr const char* CombinedUnspacedTexts = "$s";
    static constexpr const char* CombinedTextsHighlight = "$#";
    static constexpr const char* CombinedTextsComma = "$,";
    static constexpr const char* CombinedTextsColon = "$:";
    static constexpr const char* CombinedTextBulletPoint = "$..";
    static constexpr const char* CombinedTextsDash = "$--";
    static constexpr const char* CombinedTextsVerticalBarKey = "$|";
    static constexpr const char* CombinedTextsParentheses = "$()";
    static constexpr const char* CombinedTextsProgress = "$/";
    static constexpr const char* Doppelganger1 = "$doppelganger1";
    static constexpr const char* Doppelganger2 = "$doppelganger2";
    static constexpr const char* PlaceholderTitle = "$placeholder_title";
    static constexpr const char* PlaceholderSentence = "$placeholder_sentence";
    static constexpr const char* PlaceholderSentenceLong = "$placeholder_sentence_long";
};

} // namespace QorCore
