/*
 * Turns the stats of towers, spells and monsters into the text a player would read and checks it.
 * The Read functions compare a card with its next level, look up the texts in the loaded language
 * and strip the tags. Some tests run over all cards of the game and care only about the log or
 * about changes between levels, while the last one builds a table from the test configuration and
 * compares it with a stored file. The loaded language is shared state, so the fixture loads
 * English anew for each test.
 */
#include "Game/CardInformation/CardStats.h"

#include "Authoring/AuthoredConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/TowerClientData.h"
#include "Engine/TestWorld.h"
#include "Game/CardInformation/MonsterPropertyDescriptionHelper.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/TowerDefinition.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "QorCore/LogRecorder.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "SharedScripts/Support/StoredText.h"

#include <regex>

using namespace Client;
using namespace GameLogic;

namespace {

class CardStatsTest : public testing::Test {
protected:
    CardStatsTest()
    {
        // The content comes first, as the language is loaded from it. Log already exists by now,
        // since members are made before this body runs, so trouble with loading is recorded too.
        World.UseContent();
        Language::Load(QorCore::LanguageType::English);
    }

    /// What a player reads: the lines, with a mark where the next level changes them, and what a touch explains.
    static std::string Read(const CardStats& stats, const CardStats& next = {})
    {
        std::string text;
        for (int i = 0; i < stats.Count(); ++i) {
            const ICardStat& stat = *stats[i];
            // Stats are paired by their position, so both levels must list the same stats in the
            // same order. Without a next level there is nothing to compare with.
            const ICardStat* const after = next.IsEmpty() ? nullptr : next[i].Get();
            if (stat.IsHidden(nullptr))
                continue;
            text += (stat.ChangesInLevelUp(after) ? "^ " : "  ") + Language::GetText(stat.TitleKey) + ": "
                + Language::GetText(stat.GetValueTextKey(after)) + "\n      " + Language::GetText(stat.InfoBoxTitleKey)
                + ": " + Language::GetText(stat.GetDescriptionTextKey(after)) + "\n";
        }
        // Looks for a colour that opens inside another one: "<color=a>3<color=b>" is found, while
        // "<color=a>3</color> <color=b>" is not, as the closing tag ends the match. This has to
        // happen before the tags are removed.
        EXPECT_FALSE(std::regex_search(text, std::regex("<color=[^>]*>[^<]*<color="))) << "One gain in two colours";
        return WithoutTags(text);
    }
    static std::string Read(const TowerConfiguration& tower, const Ref<LogicConfiguration>& rules)
    {
        // Compares level 1 with level 2.
        return Read(MakeTowerStats(*tower.ToDefinition(1, rules, 0)), MakeTowerStats(*tower.ToDefinition(2, rules, 0)));
    }
    static std::string Read(const MonsterConfiguration& monster, const LogicConfiguration& rules)
    {
        const auto atLevel = [&](int level) { return monster.ToPvpDefinition(level, Fix::One, Fix::One, rules); };
        const Ref<const MonsterDefinition> definition = atLevel(1);
        // Both levels are built with the same factors of one, so that a mark can only come from
        // the level.
        std::string text = Read(MakeMonsterStats(*definition), MakeMonsterStats(*atLevel(2)));
        // The properties are no stats of their own and follow as plain lines without a mark.
        for (const auto& property : definition->Properties)
            text += "  " + Explain(*property, rules) + "\n";
        return text;
    }
    static std::string Explain(const MonsterPropertyConfiguration& property, const LogicConfiguration& rules)
    {
        return WithoutTags(Language::GetText(
            MonsterPropertyDescriptionHelper::GetDescription(property, MonsterCategory::Regular, rules)));
    }
    static std::string WithoutTags(const std::string& text)
    {
        // Drops everything from a "<" up to the next ">", so "<b>3</b>" becomes "3".
        return std::regex_replace(text, std::regex("<[^>]*>"), "");
    }

    Engine::TestWorld World;
    QorCore::LogRecorder Log;
};

} // namespace

TEST_F(CardStatsTest, HasATextForAllThatTheGamesCardsSay)
{
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    // The text that Read returns is thrown away. Building it looks up the texts of each visible
    // stat, and the log at the end shows whether that raised a complaint.
    for (const auto& tower : game->Battle->Towers.Values())
        Read(*tower, game);
    for (const auto& spell : game->Battle->Spells->Cards.Values())
        Read(MakeSpellStats(*spell));
    for (const auto& monster : game->Battle->Monsters.Values())
        Read(*monster, *game);
    EXPECT_EQ(Log.Take(), "");
}

TEST_F(CardStatsTest, WritesAllSecondsOfALanguageTheSameWay)
{
    for (const LanguageType language : AvailableLanguages) {
        Language::Load(language);
        // The same 16 ticks go through the formatting of a speed stat and through the general one
        // for times, and the player must not see a difference.
        EXPECT_EQ(Language::GetText(Language::FormatSpeedStat(16)),
            Language::GetText(Language::GetFriendlyTickTime(16, true)));
    }
}

TEST_F(CardStatsTest, PromisesSomethingForEachLevelOfATower)
{
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const auto& [id, tower] : game->Battle->Towers) {
        // Starts at 2 because each level is compared with the one before. With a highest level of
        // 3 the pairs are 1 and 2, then 2 and 3.
        for (int level = 2; level <= game->Progression->CardLevelUp->GetMaxLevel(tower->Rarity); ++level) {
            const CardStats before = MakeTowerStats(*tower->ToDefinition(level - 1, game, 0));
            const CardStats after = MakeTowerStats(*tower->ToDefinition(level, game, 0));
            const auto changes = [&](const Ref<const ICardStat>& stat) {
                // The partner is found by the index in the older list, which again relies on the
                // same order. A hidden stat doesn't count, as the player would never see its
                // change.
                return !stat->IsHidden(nullptr) && stat->ChangesInLevelUp(after[before.IndexOf(stat)].Get());
            };
            EXPECT_TRUE(std::any_of(before.begin(), before.end(), changes)) << id.ToString() << ", level " << level;
        }
    }
}

/// The table beside this file has a tower of each kind of weapon, a spell, a monster and all that monsters can be like.
TEST_F(CardStatsTest, TellsWhatCardsDoAndWhatTheNextLevelChanges)
{
    const Ref<LogicConfiguration> rules = ReadTestConfiguration();
    auto& increases = rules->Progression->CardLevelUp->LevelStatIncreaseConfigurations;
    // One factor for each of the two levels that Read compares.
    increases[LevelStatIncreaseConfigId("stronger")]->LevelFactors = {Fix::One, Fix::FromFloat(1.5f)};
    // The test rules get a second increase, so that the table also shows a stat that improves by
    // becoming smaller.
    const auto faster = New<LevelStatIncreaseConfiguration>();
    faster->StatType = StatType::DamageInterval;
    faster->LevelFactors = {Fix::Zero, Fix::FromFloat(-1)};
    increases.Add(LevelStatIncreaseConfigId("faster"), faster);
    for (const auto& tower : rules->Battle->Towers.Values()) {
        tower->LevelStatIncreases.Add(LevelStatIncreaseConfigId("faster"));
        // Casting to a reference throws if a tower of another kind is in the table, so such a
        // tower can't slip through unread.
        auto& shooter = dynamic_cast<WeaponSpawningTowerConfiguration&>(*tower);
        shooter.CooldownTicks.Values = {0};
        // The limit rises from 3 to 4 between the two levels, which gives every tower a change to
        // mark.
        shooter.MaxActiveWeapons.Values = {3, 4};
    }
    // Some texts belong to one tower or property.
    const auto tower = [&](const char* id) -> WeaponSpawningTowerConfiguration& {
        return dynamic_cast<WeaponSpawningTowerConfiguration&>(*rules->Battle->Towers[TowerConfigId(id)]);
    };
    // Only the Id inside the tower changes, not its key in the table. That is why the next line
    // still finds it under the old name.
    tower("t.Fire.Common").Id = TowerConfigId("squirter");
    tower("t.Fire.Common").CooldownTicks.Values = {15};
    tower("t.Fire.Rare").Id = TowerConfigId("flask");
    tower("t.Fire.Rare").WeaponConfiguration.As<BottleLikeWeaponConfiguration>()->SpawnInterval = 6;
    tower("t.Cold.Common").Id = TowerConfigId("pillar");
    rules->Battle->MonsterProperties[MonsterPropertyConfigId("p.Mass")]->Id = MonsterPropertyConfigId("heavy");
    using enum TowerPropertyType;
    // Returns the default that the rules hold for a type, so the changes below affect what all
    // towers without a property of their own say.
    const auto property = [&](TowerPropertyType type) {
        return TowerPropertyConfiguration::GetDefaultPropertyConfig(type, *rules->Battle);
    };
    property(Range).As<RangeTowerPropertyConfiguration>()->Range = Fix::FromFloat(8);
    // Read skips hidden stats, so this one must be missing from the stored text.
    property(Targeting)->IsHidden = true;

    std::string table;
    for (const auto& tower : rules->Battle->Towers.Values()) {
        const auto& weapon = dynamic_cast<const WeaponSpawningTowerConfiguration&>(*tower).WeaponConfiguration;
        table += ToText(weapon->GetWeaponType()) + "\n" + Read(*tower, rules);
        if (weapon->GetWeaponType() == WeaponType::SawbladeLike) {
            // Changed only after the tower has been read under its own id, so the table holds both
            // versions of the same weapon.
            tower->Id = TowerConfigId("tornado");
            table += "Tornado\n" + Read(*tower, rules);
        }
    }
    // Read without a next level, unlike the towers and the monster.
    table += "Spell\n" + Read(MakeSpellStats(*rules->Battle->Spells->Cards.GetAt(0).Value));
    table += "Monster\n" + Read(*rules->Battle->Monsters.GetAt(0).Value, *rules);
    // Explains every property in the rules, not just those that the one monster above happens to
    // have.
    for (const auto& property : rules->Battle->MonsterProperties.Values())
        table += ToText(property->GetMonsterPropertyType()) + "\n  " + Explain(*property, *rules) + "\n";

    // Any change of wording, order or marks shows up as a difference from this file.
    Support::ExpectStored(table, "tests/Scripts/Game/CardInformation/CardStats.txt");
    EXPECT_EQ(Log.Take(), "");
}
