#include "QorCore/Language/TextFinalizer.h"

#include "Support/RulesHost.h"

#include <gtest/gtest.h>

using namespace QorCore;
using Support::LanguageType;
using Support::RulesHost;

namespace {

struct Case {
    const char* Text;
    const char* Finished;
};

void Expect(LanguageType language, std::initializer_list<Case> cases)
{
    RulesHost::CurrentLanguage = language;
    for (const Case& each : cases)
        EXPECT_EQ(TextFinalizer::FinalizeText(each.Text), each.Finished) << each.Text;
    RulesHost::CurrentLanguage = LanguageType::English;
}

} // namespace

// Letters are written as codes, or an editor would put these lines in an order of its own.
TEST(TextFinalizer, ShapesArabicLetters)
{
    Expect(LanguageType::Arabic,
        {
            // beh, twice: initial and final; alone it keeps its general code.
            {"\u0628\u0628", "\uFE91\uFE90"},
            {"\u0628", "\u0628"},
            // Three in a row, with a vowel mark that is left out.
            {"\u0628\u064E\u0628\u0628", "\uFE91\uFE92\uFE90"},
            // An alef joins what stands before it only.
            {"\u0628\u0627\u0628", "\uFE91\uFE8E\u0628"},
            // lam and alef are one sign, which is joined to a letter before them.
            {"\u0644\u0627", "\uFEFB"},
            {"\u0633\u0644\u0627\u0645", "\uFEB3\uFEFC\u0645"},
            // A hamza stands for itself.
            {"\u0628\u0621", "\u0628\u0621"},
            // A stretched connection.
            {"\u0628\u0640\u0628", "\uFE91\u0640\uFE90"},
        });
}

TEST(TextFinalizer, OrdersMixedLinesForDrawingFromTheLeft)
{
    // dal, reh and waw don't join.
    Expect(LanguageType::English,
        {
            {"", ""},
            {"Hello (you) <b>12.5</b>\n\nfriend\n", "Hello (you) <b>12.5</b>\n\nfriend"},
            {"from \u062F\u0631 to", "from \u0631\u062F to"},
            {"\u062F\u0631", "\u0631\u062F"},
            // Numbers inside keep their order, brackets their sides.
            {"\u062F 123.45, (\u0631)", "(\u0631) ,123.45 \u062F"},
            {"\u062F\u0631\nA\n", "\u0631\u062F\nA"},
            {"\u05D0\u05D1 \U0001F600", "\U0001F600 \u05D1\u05D0"},
        });
}

TEST(TextFinalizer, ReversesTheOthersForDrawingFromTheRight)
{
    Expect(LanguageType::Arabic,
        {
            {"\u062F\u0631 abc \u062F 12", "\u062F\u0631 cba \u062F21 "},
            {"\u062F(\u0631", "\u062F)\u0631"},
            {"\U0001F600!", "\U0001F600!"},
        });
}

TEST(TextFinalizer, LeavesMarkupWithWhatItDresses)
{
    Expect(LanguageType::Arabic,
        {
            {"5 <sprite name=\"gem\">", "<sprite name=\"gem\"> 5"},
            {"<style=highlight>12 \u062F</style> ab", "<style=highlight> 21\u062F</style>ba "},
            {"[#!]ab[#] c", "c [#!]ba[#]"},
            {"3 < 5", "5 < 3"},
        });
    Expect(LanguageType::English, {{"<b>a \u062F\u0631</b>\u0631", "<b>a </b>\u0631<b>\u0631\u062F</b>"}});
}
