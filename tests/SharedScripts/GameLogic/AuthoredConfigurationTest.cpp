/*
 * Feeds short texts to the reader of authored configuration files and compares either the complete
 * JSON it makes of them or its complaint. Both tests go through Read, which returns whichever of
 * the two comes out, so a mistake that is accepted shows up as a wrong text. The complaints are
 * compared word for word, so rewording a message means changing the table here.
 */
#include "Authoring/AuthoredConfiguration.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

/// The form that the serializer gets for a file with this text.
std::string Read(const std::string& text)
{
    // The process id keeps tests that run at the same time from overwriting each other's file.
    const auto path = std::filesystem::temp_directory_path() / ("authored-" + std::to_string(getpid()) + ".json");
    // The stream is a temporary that closes at the end of this statement, so the text is complete
    // on the disk before it is read.
    std::ofstream(path) << text;
    try {
        const std::string tree = ToJsonText(Authoring::ReadFile(path));
        std::filesystem::remove(path);
        return tree;
    } catch (const Exception& failure) {
        std::filesystem::remove(path);
        const std::string complaint = failure.Message().substr(failure.Message().find(".json") + 5);
        return complaint.starts_with(": ") ? complaint.substr(2) : complaint;
    }
}

} // namespace

TEST(AuthoredConfiguration, MayBeWrittenInShort)
{
    // Members that start with "//" are remarks and vanish. A fraction is stored in units of 2 to
    // the power of -32, so 1.5 becomes 6442450944. A single object may stand for a list of one,
    // and a plain 3 for a formation of that width. "like" can also name a neighbouring member,
    // even one written later; what the object says itself wins, so the amount stays 2 and only
    // health and formation are taken over.
    for (const auto& [shortForm, whole] :
        std::initializer_list<std::pair<const char*, const char*>> {
            {R"({"pvp": {"// why": "a remark", "waveMonsterHealthMultiplier": 1.5}})",
                R"({"pvp":{"waveMonsterHealthMultiplier":[6442450944]}})"},
            {R"({"pvp": {"rerollCost": [{"id": "Gold", "n": 5}]}})",
                R"({"pvp":{"rerollCost":{"c":[{"id":{"cur":"Gold"},"n":5}]}}})"},
            // A template by its name, one for all avatars, and one for each product in turn.
            {R"({"templates": {"cheap": {"gemPrice": 1}, "avatars": {"id": "fox"}, "products": [{"n": 0}, {"like": "cheap"}]},
                  "profile": {"avatars": {}},
                  "shop": {"products": [{"productType": "Bag", "id": "a", "contents": []},
                      {"productType": "Bag", "id": "b", "contents": []}]}})",
                R"({"profile":{"avatars":[{"id":"fox"}]},"shop":{"products":[{"productType":"Bag","id":"a","contents":[]},)"
                R"({"productType":"Bag","id":"b","contents":[],"gemPrice":1}]}})"},
            {R"({"battle": {"monsters": {"monsterType": "Pathing", "id": "a", "pathingSpeed": 0, "pvpDetails": {"like": "pveDetails", "amount": 2},
                  "pveDetails": {"health": 5, "amount": 1, "formation": 3}}}})",
                R"({"battle":{"monsters":[{"monsterType":"Pathing","id":"a","pathingSpeed":0,)"
                R"("pvpDetails":{"amount":2,"health":5,"formation":{"width":3}},)"
                R"("pveDetails":{"health":5,"amount":1,"formation":{"width":3}}}]}})"},
        })
        EXPECT_EQ(Read(shortForm), whole);
}

TEST(AuthoredConfiguration, IsRefusedWithThePlaceOfTheMistake)
{
    // A place is the path of members down to the mistake. An element of a list is named by its id
    // if it has one, as in avatars[fox], and otherwise by its index, as in avatars[0]. Only broken
    // JSON is reported with a line instead.
    for (const auto& [text, complaint] :
        std::initializer_list<std::pair<const char*, const char*>> {
            {R"([])", "the file holds no object"},
            {"{\"pvp\": {\n}]", " line 2: Missing a comma or '}' after an object member."},
            {R"({"profile": {"avatars": [{"id": "fox", "id": "owl"}]}})", "profile.avatars[fox].id is written twice"},
            {R"({"pvp": {"waveSize": 1}})", "pvp.waveSize is no member of PvpConfiguration"},
            {R"({"profile": {"avatars": [{"id": "fox"}, {"id": "fox"}]}})", "profile.avatars[fox] is there twice"},
            {R"({"profile": {"avatars": [{"like": "fox"}]}})", R"(profile.avatars[0] there is no template "fox")"},
            {R"({"battle": {"castleRadius": "wide"}})", "battle.castleRadius a number is due"},
            {R"({"battle": {"handSize": 1.5}})", "battle.handSize a whole number is due"},
            {R"({"battle": {"battleBoundariesPosition": [1]}})", "battle.battleBoundariesPosition two numbers are due"},
            {R"({"pvp": {"levelTheme": "Moon"}})", "pvp.levelTheme a name of LevelTheme is due"},
            {R"({"pvp": {"tiers": [{"id": "wood"}]}})", R"(pvp.tiers[wood] "minTrophies" is missing)"},
            {R"({"shop": {"products": [{"productType": "Dream"}]}})",
                R"(shop.products[0] there is no ProductType "Dream")"},
        })
        EXPECT_EQ(Read(text), complaint);
}
