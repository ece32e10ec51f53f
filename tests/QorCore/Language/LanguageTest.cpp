/*
 * Loads small language files into a test world and compares the texts, numbers, ranks and
 * durations that Language makes of them. Language keeps its state in statics, so what one test
 * loads or overrides would reach the next if the fixture didn't reset it. Most tests load a
 * language first, because results follow the current one, and then ask for texts by id or through
 * a TextKey. Warnings go to the recorder, whose Take() empties it, so each check of the log covers
 * what happened since the one before.
 */
#include "QorCore/Language/Language.h"

#include "Engine/TestWorld.h"
#include "QorCore/Language/ILocalizableText.h"
#include "QorCore/LogRecorder.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"

using namespace QorCore;
using namespace Support;
using enum LanguageType;

namespace {

class LanguageTest : public testing::Test {
protected:
    // The body runs before the members are destroyed, so World and Log still exist while the
    // server's texts are dropped and the language is set back.
    ~LanguageTest() override
    {
        Language::UpdateConfiguration({});
        RulesHost::CurrentLanguage = English;
    }

    // The file has to exist before Language::Load looks for it. The header is added here, since a
    // file without exactly this first line is rejected; empty rows therefore still make a valid
    // language.
    void Load(LanguageType language, const std::string& rows)
    {
        World.AddFile("Languages/" + ToText(language) + ".csv", "KEY,TEXT\n" + rows);
        Language::Load(language);
    }

    Engine::TestWorld World;
    LogRecorder Log;
};

// Joins one digit per quantity, so a whole rule fits in one string: in English 0, 1 and 2 give
// "212". It asks the current language, which must be loaded before.
std::string PluralIds(std::initializer_list<int> quantities)
{
    std::string ids;
    for (const int quantity : quantities)
        ids += std::to_string(LanguageInfo::Of(Language::Current()).GetPluralId(quantity));
    return ids;
}

} // namespace

TEST_F(LanguageTest, EveryLanguageCountsRanksAndMeasuresInItsOwnWay)
{
    struct Row {
        LanguageType Type;
        /// Of 0, 1, 2, 5, 11, 12, 21, 22, 101 and 111.
        std::string PluralIds;
        std::string FirstRank, ThirdRank;
        /// Of 1234567.
        std::string Grouped, Shortened;
        /// Of 0.125, with its decimal, and -0.05.
        std::string Percentages;
        /// Of three days and four hours, and of five minutes and six seconds.
        std::string Durations;
    };
    // Read the plural ids by position. Polish and Russian agree up to 12, but 21 and 101 count as
    // 3 in Polish and as 1 in Russian, while 22 is 2 in both and 111 is 3 in both. Arabic has 2
    // for two and 3 for five, and 1 for the rest of this list.
    const Row rows[] = {
        {Arabic, "1123111111", "1", "3", "1,234,567", "1234567", "12.5% -5%", "3أيام 4س, 5د 6ث"},
        {Danish, "2122222222", "1.", "3.", "1.234.567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {German, "2122222222", "1.", "3.", "1.234.567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {English, "2122222222", "1st", "3rd", "1,234,567", "1234K", "12.5% -5%", "3d 4h, 5m 6s"},
        {Spanish, "2122222222", "1º", "3º", "1.234.567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {French, "2122222222", "1er", "3e", "1 234 567", "1234K", "12.5 % -5 %", "3j 4h, 5min 6s"},
        {Korean, "2122222222", "1.", "3.", "1,234,567", "1234K", "12.5% -5%", "3일 4시간, 5분 6초"},
        {Indonesian, "2122222222", "1.", "3.", "1.234.567", "1234K", "12.5% -5%", "3d 4h, 5m 6s"},
        {Italian, "2122222222", "1º", "3º", "1.234.567", "1234K", "12.5% -5%", "3g 4o, 5m 6s"},
        {Dutch, "2122222222", "1e", "3e", "1.234.567", "1234K", "12.5% -5%", "3d 4h, 5m 6s"},
        {Norwegian, "2122222222", "1.", "3.", "1 234 567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {Japanese, "2122222222", "1.", "3.", "1,234,567", "1234K", "12.5% -5%", "3日 4時間, 5分 6秒"},
        {Polish, "3123333233", "1.", "3.", "1 234 567", "1234K", "12.5% -5%", "3d 4h, 5m 6s"},
        {Portuguese, "2122222222", "1.º", "3.º", "1.234.567", "1234K", "12.5% -5%", "3d 4h, 5m 6s"},
        {Russian, "3123331213", "#1", "#3", "1 234 567", "1234K", "12.5 % -5 %", "3дн 4ч, 5мн 6с"},
        {Finnish, "2122222222", "1.", "3.", "1 234 567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {Swedish, "2122222222", "1.", "3.", "1 234 567", "1234K", "12.5 % -5 %", "3d 4h, 5m 6s"},
        {Turkish, "2122222222", "1.", "3.", "1.234.567", "1234K", "%12.5 -%5", "3g 4s, 5d 6sn"},
        {ChineseSimplified, "2122222222", "第1名", "第3名", "1,234,567", "123万", "12.5% -5%", "3天 4小时, 5分钟 6秒"},
        {ChineseTraditional, "2122222222", "1.", "3.", "1,234,567", "123萬", "12.5% -5%", "3天 4小時, 5分鐘 6秒"},
    };
    for (const Row& row : rows) {
        // The file holds nothing but its header, so the units, signs and ranks expected below
        // don't depend on its rows.
        Load(row.Type, "");
        SCOPED_TRACE(ToText(row.Type));
        // Spaces around signs and between digits never break a line.
        const auto spaced = [](std::string text) { return ReplaceAll(text, "\u00A0", " "); };
        EXPECT_EQ(PluralIds({0, 1, 2, 5, 11, 12, 21, 22, 101, 111}), row.PluralIds);
        EXPECT_EQ(Language::GetRankText(1), row.FirstRank);
        EXPECT_EQ(Language::GetRankText(3), row.ThirdRank);
        EXPECT_EQ(spaced(Language::FormattedBigNumber(1234567)), row.Grouped);
        // The comparison above turns non-breaking spaces into plain ones and would hide a wrong
        // one, so the raw text is searched too.
        EXPECT_EQ(Language::FormattedBigNumber(1234567).find(' '), std::string::npos);
        EXPECT_EQ(Language::ShortenedNumber(1234567), row.Shortened);
        // The 2 is an upper limit for decimals: 0.125 gives 12.5 and not 12.50.
        const std::string percentages
            = Language::FormattedPercentage(0.125f, 2) + " " + Language::FormattedPercentage(-0.05f);
        EXPECT_EQ(spaced(percentages), row.Percentages);
        // With two units at most, the 59 seconds after three days and four hours are dropped. 306
        // seconds are 5 * 60 + 6.
        EXPECT_EQ(Language::GetText(Language::GetFriendlyTime(3 * 86400 + 4 * 3600 + 59, 2)) + ", "
                + Language::GetText(Language::GetFriendlyTime(306, 2)),
            row.Durations);
    }
}

TEST_F(LanguageTest, NumbersAndDurationsReadAsPlayersExpect)
{
    Load(English, "");
    // The third argument is a part of a second that is added to the whole ones, as in 1 and 0.5
    // for "1.5s".
    const auto time = [](int64_t seconds, int maxUnits, float fraction = 0) {
        return Language::GetText(Language::GetFriendlyTime(seconds, maxUnits, fraction));
    };
    // 90061 is 86400 + 3600 + 60 + 1, so four units show all of it and two stop after the hour. A
    // zero in the second unit stays ("1h 0m"), and negative times count as zero. 40000 days are
    // 3,456,000,000 seconds, more than 32 signed bits hold. 59.999 rounds up and must carry into
    // the minute. Shortening cuts and doesn't round: 9999999 is 9999K, and M starts at ten
    // million. Halves don't simply round up: 12.5 gives 12 and 13.5 gives 14. A tiny negative
    // percentage loses its sign with its digits. A multiplier of 1250 per mil is 1.25, or +25%.
    const std::pair<std::string, std::string> cases[] = {
        {time(90061, 2), "1d 1h"},
        {time(90061, 4), "1d 1h 1m 1s"},
        {time(86400, 1), "1d"},
        {time(3600, 2), "1h 0m"},
        {time(59, 2), "59s"},
        {time(0, 2), "0s"},
        {time(-5, 2), "0s"},
        {time(60LL * 60 * 24 * 40'000, 1), "40000d"},
        {time(1, 2, 0.5f), "1.5s"},
        {Language::FormattedHoursMinutesSeconds(3723), "01:02:03"},
        {Language::FormattedHoursMinutesSeconds(671089), "186:24:49"},
        {Language::FormattedHoursMinutesSeconds(2147483647), "596523:14:07"},
        {Language::FormattedMinutesSeconds(62), "01:02"},
        {Language::GetFormattedTimespan(62.25f, true, false), "01:02.25"},
        {Language::GetFormattedTimespan(59.999f, true, false), "01:00.00"},
        {Language::GetFormattedTimespan(-1, true, true), "00:00:00.00"},
        {Language::FormattedBigNumber(-1234), "-1,234"},
        {Language::FormattedBigNumber(-123), "-123"},
        {Language::ShortenedNumber(9999), "9999"},
        {Language::ShortenedNumber(9999999), "9999K"},
        {Language::ShortenedNumber(10'000'000), "10M"},
        {Language::GetRankText(111), "111th"},
        {Language::GetRankText(122), "122nd"},
        {Language::GetRankText(0), "-"},
        {Language::GetScoreText(0), "-"},
        {Language::FormattedPercentage(0.125f), "12%"},
        {Language::FormattedPercentage(0.135f), "14%"},
        {Language::FormattedPercentage(0.1234f, 2), "12.34%"},
        {Language::FormattedPercentage(1000, 2), "100000%"},
        {Language::FormattedPercentage(-0.00001f, 2), "0%"},
        {Language::MultiplierPerMilToPercentageIncrement(1250), "+25%"},
        {Language::MultiplierPerMilToPercentageIncrement(900), "-10%"},
        {Language::GetIncrement(5, true), "(+5%)"},
        {Language::GetRoman(39), "XXXIX"},
        {Language::GetRoman(40), "XL"},
        {Language::GetRankLetter(0) + Language::GetRankLetter(4), "A+D"},
        {Language::ColoredText("x", {1, 0.5f, 0}), "<color=#FF8000>x</color>"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);

    // Taken before the next call, to show that none of the cases above logged anything. Roman
    // numerals end at 40; beyond that the text is empty and a warning is written.
    EXPECT_EQ(Log.Take(), "");
    EXPECT_EQ(Language::GetRoman(41), "");
    EXPECT_EQ(Log.Take(), "Missing roman numeral: 41\n");
}

TEST_F(LanguageTest, SpansAreCountedInTheirLargestUnit)
{
    // Being constexpr, it can be used by the clock's lambda without a capture.
    constexpr int64_t Now = 1'000'000;
    // Puts a clock that stands still in place of the real one and keeps the old one, which has to
    // be put back at the end because the hook is static.
    const auto clock = std::exchange(RulesHost::ServerTimeSeconds, [] { return Now; });
    // 200000 seconds are two days and 27200 seconds; the rest is dropped, not rounded.
    EXPECT_EQ(Language::GetFriendlyTimeAgo(Now - 200'000), TextKey("time.daysago", 2));
    EXPECT_EQ(Language::GetFriendlyTimeAgo(Now - 7200), TextKey("time.hoursago", 2));
    // A moment that is still ahead, as with clocks that differ a little, counts as now.
    EXPECT_EQ(Language::GetFriendlyTimeAgo(Now + 60), "time.now");
    // 3599 seconds are 59 full minutes. Below one minute nothing is left to count, so 59 seconds
    // already read as expired.
    EXPECT_EQ(Language::GetFriendlyTimeLeft(3599), TextKey("time.minutesleft", 59));
    EXPECT_EQ(Language::GetFriendlyTimeLeft(59), "common.expired");
    RulesHost::ServerTimeSeconds = clock;
}

TEST_F(LanguageTest, ReadsLanguageFilesAndPutsTheServersTextsOnTop)
{
    // Covers the odd rows: blank lines are skipped, the later of two equal keys wins, and a quoted
    // field may hold commas, doubled quotes and line breaks, which become a plain line feed. A
    // written \n turns into a line feed as well. "empty" has a third field and so counts as an
    // empty text, while a key with nothing after it, or with empty quotes, has no text at all.
    const std::string file = "\r\n"
                             "a,1\r\n"
                             "a,2\n"
                             "\n"
                             "alone\n"
                             "alone.too,\n"
                             "empty,,x\n"
                             "none,\"\"\n"
                             "quoted,\"Hello, \"\"you\"\"\r\nthere\",ignored\n"
                             "break,one\\ntwo\n"
                             "$-,~\n"
                             "last,no line feed";
    LanguageOverrides overrides;
    // An empty override doesn't replace the file's text, so "last" stays as it was. "new" exists
    // in no file, and its written \n becomes a line feed too.
    overrides.Set("English", {{{"a", "3"}, {"new", "say \"hi\", then\\ngo"}, {"last", ""}}});
    overrides.Set("german", {{{"a", "4"}}});
    overrides.Set("German", {{{"a", "4"}}});
    // A number can stand for a language: this entry reaches German, where "a" becomes 5 further
    // down.
    overrides.Set("2", {{{"a", "5"}}});
    overrides.Set("Undefined", {{{"a", "6"}}});
    Load(English, file);
    EXPECT_EQ(Language::GetText("a"), "2");
    // Takes effect on the loaded language at once, without another Load: "a" goes from 2 to 3.
    Language::UpdateConfiguration(overrides);

    const std::pair<std::string, std::string> texts[] = {
        {"a", "3"},
        {"empty", ""},
        {"quoted", "Hello, \"you\"\nthere"},
        {"break", "one\ntwo"},
        {"new", "say \"hi\", then\ngo"},
        {"last", "no line feed"},
        {"$-", "~"},
        {"$placeholder_title", "Placeholder Title"},
    };
    for (const auto& [id, text] : texts)
        EXPECT_EQ(Language::GetText(id), text) << id;
    for (const char* id : {"alone", "alone.too", "none"})
        EXPECT_FALSE(Language::HasText(id)) << id;
    // Asking for a missing text would have logged its id, so this also shows that "empty" was
    // found.
    EXPECT_EQ(Log.Take(), "");

    // Other files leave the texts as they are.
    for (const char* broken : {"", "key,TEXT\nb,1\n", "\uFEFFKEY,TEXT\nb,1\n"}) {
        World.AddFile("Languages/German.csv", broken);
        Language::Load(German);
        EXPECT_EQ(Log.Take(), "Invalid language description German\n");
        EXPECT_EQ(Language::GetText("a"), "3");
    }
    // With its file missing, French still becomes the current language: ranks are French, while
    // the texts remain those loaded before.
    Language::Load(French);
    EXPECT_EQ(Log.Take(), "Missing language file French\n");
    EXPECT_EQ(Language::GetText("a"), "3");
    EXPECT_EQ(Language::GetRankText(1), "1er");

    Load(German, "a,1\n");
    EXPECT_EQ(Language::GetText("a"), "5");
    // The overrides held a text for "Undefined" too, which must not show.
    Language::Load(Undefined);
    EXPECT_FALSE(Language::HasText("a")) << "No language has no texts";
    Language::Load(German);
    // Taking the overrides away uncovers the file's own text again, 1 instead of 5.
    Language::UpdateConfiguration({});
    EXPECT_EQ(Language::GetText("a"), "1");
}

TEST_F(LanguageTest, KeysBecomeWords)
{
    // The number after # is a plural id: 1 picks coins#1, and 0, which has id 2 in English, picks
    // coins#2.
    Load(English, R"(name,Gold
plain,"You have {0}."
coins#1,One coin
coins#2,{0} coins
rank,{0} of {1}
named,"Deals {Damage} to {what}, {} {0}."
)");
    // As a TextKey it is translated when used as an argument. The plain string "name" in the same
    // place stays "name".
    const TextKey gold = "name";
    // Names arrive in lower case, so {Damage} asks for "damage". The answer is looked up as a key
    // where there is one, which turns "name" into Gold. Other names come back in brackets, which
    // shows that {} has an empty name and {0} the name 0.
    const auto nameOfArgument = [](const std::string& name) {
        return name == "damage" ? "5" : name == "what" ? "name" : "(" + name + ")";
    };
    // Without arguments a placeholder vanishes, and braces inside a literal are not filled in.
    // Colours lose their alpha. ToUpper leaves the letters alone and puts marks around them; the
    // expected text is split there because "\x01D" would be read as a single character.
    // CloneWithId keeps the argument and changes the text it goes into.
    const std::pair<TextKey, std::string> cases[] = {
        {"plain", "You have ."},
        {{"plain", "some"}, "You have some."},
        {{"plain", gold}, "You have Gold."},
        {{"coins", 1}, "One coin"},
        {{"coins", 0}, "0 coins"},
        {{"plain", 12345}, "You have 12345."},
        {{"plain", 12345, true}, "You have 12K."},
        {TextKey::Format("rank", {gold, 2.5f}), "Gold of 2.5"},
        {TextKey::Format("rank", {"name", 3000}), "name of 3000"},
        {TextKey::NamedFormat("named", nameOfArgument), "Deals 5 to Gold, () (0)."},
        {TextKey::NamedFormat("named", Language::EmptyGetArgument), "Deals  to ,  ."},
        {TextKey::Combine(gold, Language::Literal("{0}")), "Gold {0}"},
        {TextKey::Lines({gold, gold, gold}), "Gold\nGold\nGold"},
        {TextKey::Paragraphs({gold, "plain"}), "Gold\n\nYou have ."},
        {TextKey::BulletsLines({gold}), "[*] <style=highlight>Gold</style>"},
        {TextKey::Color(gold, {1, 0, 0, 0.5f}), "<color=#FF0000>Gold</color>"},
        {TextKey::ToUpper(gold),
            "\x01UGold\x01"
            "D"},
        {TextKey("coins", 7, true).CloneWithId("plain"), "You have 7."},
        {TextKey("coins", gold).CloneWithId("plain"), "You have Gold."},
        {TextKey::Lines({}), ""},
    };
    for (const auto& [key, text] : cases)
        EXPECT_EQ(Language::GetText(key), text);
    // A single line needs no joining, so the key comes back as it was.
    EXPECT_EQ(TextKey::Lines({gold}), gold);
    EXPECT_EQ(Log.Take(), "");
    // A missing text shows its id, and the log names it.
    EXPECT_EQ(Language::GetText("some.id"), "some.id");
    EXPECT_EQ(Log.Take(), "Missing text key: some.id\n");

    // A key that was shown follows a change of the language.
    const TextKey nested = TextKey::Format("$,", {gold, "x"});
    EXPECT_EQ(Language::GetText(nested), "Gold, x");
    // The key holds ids and not finished words, so the same object reads differently after the
    // change.
    Load(Turkish, "name,Altin\nbonus,%{0}\n");
    EXPECT_EQ(Language::GetText(nested), "Altin, x");
    // Turkish puts the percent sign first, and the minus has to move in front of it: "-%5", not
    // "%-5".
    EXPECT_EQ(Language::GetFormattedText("bonus", {-5}), "-%5");
    EXPECT_EQ(Language::GetIncrement(5, true), "(+%5)");
}

TEST_F(LanguageTest, DamagedTextsShowTheirPlaceholders)
{
    // An opening brace without its end, a closing one without its start, and an index too large
    // for 64 bits.
    Load(English, "stray,a { b\nclosed,a } b\nmore,{0} and {1}\nbraces,{{{0}}}\nhuge,{99999999999999999999}\n");
    // Each id is asked for four times, with no arguments, an empty list, a number and a key. All
    // must give the same text and one message each, hence the four repeats.
    for (const char* id : {"stray", "closed", "huge"}) {
        const std::string text = Language::GetText(TextKey::Format(id, {}));
        EXPECT_EQ(Language::GetText(id), text);
        EXPECT_EQ(Language::GetText(TextKey(id, 5)), text);
        EXPECT_EQ(Language::GetText(TextKey(id, TextKey("$-"))), text);
        EXPECT_EQ(text.find_first_of("{}") != std::string::npos, true);
        const std::string message
            = "Failed to localize message " + std::string(id) + ", invalid number of parameters\n";
        EXPECT_EQ(Log.Take(), Language::Repeat(message, 4));
    }
    // One argument for two placeholders: the text is shown unfilled rather than half filled.
    EXPECT_EQ(Language::GetFormattedText("more", {1}), "{0} and {1}");
    EXPECT_EQ(Log.Take(), "Failed to localize message more, invalid number of parameters\n");
    // Doubled braces stand for one, so the outer pairs become a brace each and the inner {0} is
    // filled.
    EXPECT_EQ(Language::GetFormattedText("braces", {1}), "{1}");
    // Takes finished strings as arguments, and gives an empty text for an id that isn't there.
    EXPECT_EQ(Language::FormatRawText("more", {"1", "2"}) + Language::FormatRawText("none", {}), "1 and 2");
}

TEST_F(LanguageTest, RefreshesWhatIsOnShow)
{
    // Is registered exactly as long as it lives, so destroying one during a refresh also changes
    // the list that is being gone through.
    struct Text : ILocalizableText {
        explicit Text(std::function<void()> onRefresh) : _onRefresh(std::move(onRefresh))
        {
            Language::RegisterTextElement(*this);
        }
        ~Text() override { Language::UnregisterTextElement(*this); }
        void Refresh() override { _onRefresh(); }

        std::function<void()> _onRefresh;
    };
    int refreshed = 0;
    // Whichever is refreshed first destroys the other one.
    std::unique_ptr<Text> first, second;
    // Just one of these two can run, as it destroys the other before its turn. That adds 1,
    // whichever comes first, and the good one adds 10, which makes 11.
    first = std::make_unique<Text>([&] { ++refreshed, second = nullptr; });
    second = std::make_unique<Text>([&] { ++refreshed, first = nullptr; });
    Text failing([] { throw Exception("No font"); });
    Text good([&] { refreshed += 10; });
    Load(English, "");
    EXPECT_EQ(refreshed, 11);
    // The exception is reported and doesn't keep the others from their refresh.
    EXPECT_EQ(World.TakeErrors(), "Exception: No font\n");
}

TEST_F(LanguageTest, KnowsTheCodesOfLanguages)
{
    // As many as there are rows in the table of the first test.
    EXPECT_EQ(Language::OrderedLanguageNames().Count(), 20);
    EXPECT_EQ(Language::OrderedLanguageNames().GetAt(1).Value, "Русский");
    EXPECT_EQ(Language::GetISOCode(Norwegian), "nb");
    // The ISO code falls back to English where there is no language, while the BCP 47 one gives no
    // value.
    EXPECT_EQ(Language::GetISOCode(Undefined), "en");
    EXPECT_EQ(Language::TryGetBCP47Code(ChineseTraditional), "zh_TW");
    EXPECT_EQ(Language::TryGetBCP47Code(Undefined), std::nullopt);
    EXPECT_FALSE(Language::IsLanguageAvailable(Polish));
    Engine::Device device;
    // The region in "de-AT" is ignored. Polish is known but not available, so a Polish device gets
    // English.
    for (const auto& [code, language] : {std::pair("en", English), {"de-AT", German}, {"pl", English}}) {
        device.Language = code;
        World.Part<Engine::Host>().SetDevice(device);
        EXPECT_EQ(Language::GetSystemLanguage(), language) << code;
    }
}
