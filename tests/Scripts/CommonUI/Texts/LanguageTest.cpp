/*
 * Checks that texts exist for what the rules and the game's content can name, and that the
 * functions of Language build the right ids, forms and prices. The first three tests resolve a
 * great many keys and ignore the texts; a problem shows in the log, which has to be empty whenever
 * it is taken. The others compare keys or finished texts with expected ones. All of them share a
 * fixture that loads the content and then English, and some load a small test configuration while
 * one reads the real rules.
 */
#include "CommonUI/Texts/Language.h"

#include "Authoring/AuthoredConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Engine/TestWorld.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/EntityType.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterCategory.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "QorCore/LogRecorder.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

using namespace Client;
using namespace GameLogic;
using QorCore::LanguageType;

namespace {

// Members are built before the body of the constructor runs, so the log already records while
// English is loaded, and a problem there fails the first check of the log. The content has to be
// in use before a language can be loaded from it.
class ClientLanguageTest : public testing::Test {
protected:
    ClientLanguageTest()
    {
        World.UseContent();
        Language::Load(LanguageType::English);
    }

    Engine::TestWorld World;
    QorCore::LogRecorder Log;
};

/// Resolves the text of every value of an enumeration but those that stand for none.
template <typename E, typename Function> void Visit(Function getKey)
{
    // The text itself is dropped, because the callers look only at the log afterwards. A value
    // added to an enumeration is covered without any change here.
    for (const EnumInfo::Member& member : EnumInfoOf(E()).Members()) {
        if (member.Name != "None")
            Language::GetText(getKey(E(member.Value)));
    }
}

/// The text whose numbers a card fills in.
TextKey WithNumbers(const TextKey& text)
{
    // Each placeholder receives its own name as its value, so a text can be resolved without a
    // card that supplies numbers.
    return TextKey::NamedFormat(text.Id, [](const std::string& name) { return name; });
}

} // namespace

TEST_F(ClientLanguageTest, HasAnEnglishTextForEverythingThatTheRulesName)
{
    Visit<CurrencyType>(Language::GetCurrencyName);
    Visit<CurrencyType>(Language::GetCurrencyDescription);
    Visit<EnergyType>(Language::GetEnergyNameKey);
    Visit<EnergyType>(Language::GetEnergyDescriptionKey);
    Visit<AllianceType>(Language::GetAllianceTypeKey);
    // Functions with further parameters need a lambda that fixes them; those that take just the
    // value are passed directly.
    Visit<StatType>([](StatType stat) { return Language::GetCardStatTitleKey(stat, ""); });
    Visit<Direction>(Language::FormatDirectionStat);
    Visit<DamageType>([](DamageType type) { return Language::GetDamageTypeTextKey(type, true); });
    Visit<DamageType>(Language::GetDamageTypeStrengthDescription);
    Visit<DamageType>(Language::GetDamageTypeWeaknessDescription);
    Visit<MonsterCategory>(Language::GetMonsterCategoryName);
    Visit<MonsterCategory>(Language::GetMonsterCategoryDescription);
    Visit<MonsterPropertyType>(
        [](MonsterPropertyType type) { return WithNumbers(Language::GetMonsterPropertyDescription(type, "")); });
    Visit<TowerPropertyType>(Language::GetTowerPropertyTitleKey);
    Visit<TowerPropertyType>(
        [](TowerPropertyType type) { return WithNumbers(Language::GetTowerPropertyDescriptionKey(type, "")); });
    Visit<RarityType>([](RarityType rarity) {
        // Three keys are joined into one, so a single visit resolves the plain name of a rarity
        // and its names for towers and monsters.
        return TextKey::Lines({Language::GetRarityNameKey(rarity, true),
            Language::GetRarityWithEntityTypeNameKey(rarity, EntityType::Tower),
            Language::GetRarityWithEntityTypeNameKey(rarity, EntityType::Monster)});
    });
    const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
    for (const auto& [id, property] : configuration->Battle->MonsterProperties)
        Language::GetText(Language::GetMonsterPropertyName(id, *configuration));
    // Ranges are described by words rather than numbers, so several sizes are tried. A range of
    // 11, for example, leads to an id that ends in "big" in BuildsTheIdsOfTexts.
    for (const float range : {4.0f, 6.0f, 8.0f, 11.0f, 15.0f})
        Language::GetText(Language::GetNamedStat(StatType::Range, range));
    // Only a loss and a gain need a look here: with a delta of 0 the function returns the current
    // text unchanged, as BuildsTheIdsOfTexts shows.
    for (const float delta : {-1.0f, 1.0f})
        Language::GetText(Language::FormatStatLevelUpInfoWithCurrentAndDelta("rarity.1", "rarity.1", delta));
    EXPECT_EQ(Log.Take(), "");
}

TEST_F(ClientLanguageTest, HasAnEnglishTextForEverythingInTheGame)
{
    // These are the real rules, read by a relative path, so a card or quest added there without an
    // English text fails this test.
    const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    const BattleConfiguration& battle = *game->Battle;
    // One generic lambda serves towers, monsters and spells, whose maps have different types of
    // ids.
    const auto visitCards = [](const auto& cards) {
        for (const auto& id : cards.Keys()) {
            Language::GetText(Language::GetCardNameKey(id));
            Language::GetText(Language::GetCardDescriptionKey(id));
        }
    };
    visitCards(battle.Towers);
    visitCards(battle.Monsters);
    visitCards(battle.Spells->Cards);
    for (const auto& id : battle.MonsterProperties.Keys())
        Language::GetText(Language::GetMonsterPropertySubtitle(id, *game));
    for (const auto& [id, property] : battle.TowerProperties) {
        // The cast gives null for a property of another kind, and 0 then stands in for the range.
        // Hidden properties need no name and are skipped.
        const auto range = property.As<RangeTowerPropertyConfiguration>();
        if (!property->IsHidden)
            Language::GetText(
                Language::GetTowerPropertyNameKey(id, property->GetStatType(), range ? range->Range.Float() : 0));
    }
    for (const auto& id : game->Inventory->Emblems.Keys())
        Language::GetText(Language::GetItemNameKey(id));
    for (const auto& id : game->Quests->Quests.Keys())
        Language::GetText(Language::GetQuestNameKey(id));
    for (const auto& id : game->Pvp->Tiers.Keys())
        Language::GetText(Language::GetPvpTierKey(id));
    for (const auto& id : game->Shop->Products.Keys())
        Language::GetText(Language::GetShopProductNameKey(id));
    EXPECT_EQ(Log.Take(), "");
}

// Languages differ in which numbers share a form of a word, and a form that is absent shows up
// only with a number that asks for it.
TEST_F(ClientLanguageTest, HasAFormForEachNumberInAllLanguages)
{
    for (const LanguageType language : Language::OrderedLanguageNames().Keys()) {
        if (!Language::IsLanguageAvailable(language))
            continue;
        Language::Load(language);
        // Going beyond 100 covers forms that depend on the last two digits. In Russian, 21 and 121
        // take the singular, but 11 and 111 do not.
        for (int number = 1; number <= 130; ++number)
            Language::GetText(TextKey("time.daysleft", number));
        // Taking the log empties it, so each language answers for its own gaps and is named in the
        // failure.
        EXPECT_EQ(Log.Take(), "") << Support::ToText(language);
    }
    Language::Load(LanguageType::Russian);
    // 21 takes the singular in Russian, which a rule that merely tells one from many would get
    // wrong.
    EXPECT_EQ(Language::GetText(TextKey("time.daysleft", 21)), "Остался 21 день");
    Language::Load(LanguageType::English);
}

TEST_F(ClientLanguageTest, BuildsTheIdsOfTexts)
{
    const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
    auto& properties = configuration->Battle->MonsterProperties;
    const MonsterPropertyConfigId multiplier("p.DamageTypeMultiplier");
    const MonsterPropertyConfigId spawning("p.Spawning");
    // A multiplier of zero means that the damage has no effect, and the name then ends in
    // "immunity". It has to be set before the table below, whose keys are built at once.
    properties[multiplier].As<DamageTypeMultiplierPropertyConfiguration>()->DamageMultiplier = Fix::Zero;
    ProfileConfiguration profile;
    profile.MinPlayerNameLength = 3;

    // Left is the key that a function builds, right the expected one. Capitals are treated
    // differently by kind: TowerArcher becomes towerarcher, while the emblem Fire and the size of
    // Bee keep theirs. From big_sawblade_2 only sawblade remains. Ranges are shown ten times as
    // large and without needless decimals, so 0.25 becomes 2.5 and 0.3 becomes 3. A stat without
    // named values, such as health, gives the empty key, and an unknown error falls back to the
    // generic one.
    const std::pair<TextKey, TextKey> cases[] = {
        {Language::GetEntityName(CardConfigId(TowerConfigId("TowerArcher"))), "card.name.towerarcher"},
        {Language::GetEntityName(ItemConfigId(EmblemConfigId("Fire"))), "items.name.Fire"},
        {Language::GetEntityDescription(EnergyType::PvpEnergy), "resources.description.pvpenergy"},
        {Language::GetCardStatTitleKey(StatType::Size, "big_sawblade_2"), "card.stat.size.sawblade"},
        {Language::GetCardStatDescriptionKey(StatType::Size, "Bee"), "card.stat.description.size.Bee"},
        {Language::GetCombinedStatDescriptionKey(StatType::Jump, "Far"), "card.combined_stat.description.jump.far"},
        {Language::GetNamedStat(StatType::Health, 5), Language::Empty},
        {Language::GetTowerPropertyNameKey(TowerPropertyConfigId("Far"), StatType::Range, 11),
            "card.tower_property.Far.big"},
        {Language::FormatStatLevelUpInfoWithCurrentAndDelta("a", "b", 0), "a"},
        {Language::FormatRangeStat(0.25f), TextKey::Format("card.stat.range.unit", {"2.5"})},
        {Language::FormatRangeStat(0.3f), TextKey::Format("card.stat.range.unit", {"3"})},
        {Language::GetMonsterPropertyName(multiplier, *configuration),
            "card.monster_property.name.damagetypemultiplier.immunity"},
        {Language::GetMonsterPropertySubtitle(multiplier, *configuration),
            "card.monster_property.p.DamageTypeMultiplier"},
        {Language::GetMonsterPropertySubtitle(spawning, *configuration), "card.name.m.fire.common"},
        {Language::GetErrorKey("NOT_THERE"), "common.error.generic"},
        {Language::GetAllianceErrorKey("Generic"), "common.error.generic"},
        {Language::GetInvalidNameMessage("too_short", profile),
            TextKey::Format("name_input.invalidname.message.too_short", {3})},
    };
    // The expected id is printed on failure, since it tells which row of the table is wrong.
    for (const auto& [key, expected] : cases)
        EXPECT_EQ(key, expected) << expected.Id;
    // An unknown property is an error in the rules and throws, unlike an unknown error code, which
    // gets a generic text.
    EXPECT_THROW(Language::GetMonsterPropertyName(MonsterPropertyConfigId("x"), *configuration), GameLogicException);
}

TEST_F(ClientLanguageTest, NamesStatusEffectsByWhatTheirWeaponMakesOfThem)
{
    const Ref<LogicConfiguration> configuration = ReadTestConfiguration();
    const auto weapon
        = configuration->Battle->Weapons[WeaponConfigId("w.ArrowLike")]->CreateDefinition({nullptr, *configuration});
    // The definition is initialised before it is asked for names, as its creation and its
    // initialisation are separate steps.
    weapon->Init();
    const auto slow = New<SlowStatusEffectAttributeConfiguration>();
    // Slowing by the whole speed is a stun, and the id says so.
    slow->PercentageEffect.Values = {Fix::One};
    StatusEffectConfiguration effect;
    effect.Attributes.Add(slow);
    EXPECT_EQ(Language::GetStatusEffectNameKey(effect, *weapon), "card.status_effect.slow.stun");
    // The effect shares this attribute rather than holding a copy, so the change reaches it after
    // it was added. Half the speed is an ordinary slow without "stun", and the second attribute
    // adds its own part to the id.
    slow->PercentageEffect.Values = {Fix::Half};
    effect.Attributes.Add(New<DamageOverTimeStatusEffectAttributeConfiguration>());
    EXPECT_EQ(Language::GetStatusEffectNameKey(effect, *weapon), "card.status_effect.slow.damageovertime.fire");
}

TEST_F(ClientLanguageTest, WritesPricesWithPicturesAndWarnsOfWhatIsMissing)
{
    GameProgress progress(ReadTestConfiguration(), 1'000'000, DeterministicRandom::WithSeed(1));
    // 150 gold covers the 120 asked for below, so gold is the one resource shown as available.
    progress.InventoryState->SetBalance(CurrencyType::Gold, 150);
    // Builds the expected form of one price: picture, no-break space, then the amount in its
    // colour. The special space keeps the picture and its number on one line.
    const auto colored = [](const char* sprite, const char* amount, CommonColor color) {
        return "<sprite name=\"" + std::string(sprite) + "\">\u00A0"
            + Language::ColoredText(amount, UiStyles::Instance().GetCommonColor(color));
    };
    // Gold is added twice and appears once as 100 + 20 = 120, in the place of its first entry,
    // ahead of the emblem added in between.
    Bag cost(CurrencyType::Gold, 100);
    cost.Add(ItemConfigId(EmblemConfigId("e.Fire.Rare")), 5);
    cost.Add(CurrencyType::Gold, 20);
    cost.Add(EnergyType::HordeEnergy, 1000);
    EXPECT_EQ(Language::GetText(Language::WithFriendlyCost("rarity.1", cost, progress)),
        "Common " + colored("gold", "120", CommonColor::ResourceAvailable) + " "
            + colored("emblem_fire", "5", CommonColor::ResourceUnavailable) + " "
            + colored("energy_horde", "1000", CommonColor::ResourceUnavailable));
    // A cost of nothing yields the empty key, while a card as part of a cost is not supported and
    // throws.
    EXPECT_EQ(Language::GetFriendlyCost(Bag(), progress), Language::Empty);
    EXPECT_THROW(
        Language::GetFriendlyCost(Bag(CardConfigId(TowerConfigId("t")), 1), progress), NotImplementedException);

    ResourcesProductDefinition product;
    product.Id = ProductDefinitionId("pile");
    product.GemPrice = 30;
    // Stands in for the store, which knows the price in the player's currency. The id in its
    // answer proves that the right product was asked for.
    const auto askStore = [](const ProductDefinitionId& id) { return Language::Literal("$1 " + id.ToString()); };
    // The product is captured by reference, so each call sees the values it has at that moment.
    const auto priceText = [&] { return Language::GetText(Language::GetFriendlyPrice(product, progress, askStore)); };
    EXPECT_EQ(priceText(), "<sprite name=\"gem\">\u00A030");
    // With a dollar value the store's price is shown, although the price of 30 gems is still set.
    product.DollarValue = 1;
    EXPECT_EQ(priceText(), "$1 pile");
    // Rarity is written as a row of stars without spaces, two of them for uncommon.
    EXPECT_EQ(Language::GetText(Language::GetFriendlyRarity(RarityType::Uncommon)),
        "<sprite name=\"rarity_star\"><sprite name=\"rarity_star\">");
}
