/*
 * Pins how typed text is cleaned in a strict and a loose form, and that tag removal copes with
 * very long input.
 */
#include "Support/LanguageHelper.h"

#include <gtest/gtest.h>

using namespace Support;

TEST(LanguageHelper, CleansWhatPlayersType)
{
    // Strict removal reaches from an opening tag to the last > on its line, so "<b>Ada</b>!"
    // leaves "!". The loose form drops size and u but keeps b.
    const struct {
        std::string Input;
        std::string Strict;
        std::string Loose;
    } cases[] = {
        {"  Ada  Łovelace ", "Ada Łovelace", "Ada  Łovelace"},
        {"王小明", "", ""},
        {"a王😀b", "a b", "a   b"},
        {"<b>Ada</b>!", "!", "<b>Ada</b>!"},
        {"Hi <size=90>big</size> one > two", "Hi two", "Hi  two"},
        {"1 < 2 <x <i>y", "1 < 2 <x y", "1 < 2 <x <i>y"},
        {"<color=red", "<color=red", "<color=red"},
        {"<u>a\nb</u>c", "a\nbc", "a\nbc"},
        {"</>a", "</>a", "</>a"},
    };
    for (const auto& [input, strict, loose] : cases) {
        EXPECT_EQ(LanguageHelper::CleanUpInput(input, true), strict) << input;
        EXPECT_EQ(LanguageHelper::CleanUpInput(input, false), loose) << input;
    }
}

TEST(LanguageHelper, TakesLongHostileTextInOneGo)
{
    // No < finds its > here, so a search that starts over at each one would take quadratic time.
    std::string text;
    for (int i = 0; i < 200000; ++i)
        text += "<b";
    EXPECT_EQ(LanguageHelper::RemoveFormattingTags(text, true), text);
    EXPECT_EQ(LanguageHelper::RemoveFormattingTags(text + ">", true), "");
}
