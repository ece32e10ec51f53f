/*
 * Compares the odds that the player is shown with what the rules really give. The fixture builds a
 * progress from the shipped rules, owns one card of each ownable kind and completes levels until
 * fusion is open. The first test then fuses random valid pairs hundreds of times and holds the
 * counts against FuseActivity's probabilities. The fixture's random numbers have fixed seeds, so a
 * failure can be repeated. The second test opens the dialog for pack odds in a running game and
 * checks its sums and their places on the screen.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Game/CardOdds/CardOddsCardPackDialog.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// Fuses many cards by the rules that the game ships with.
class CardOddsTest : public testing::Test {
protected:
    CardOddsTest()
    {
        for (const auto& id : Rules->Battle->GetOwnableTowers(Progress.Time)->Keys())
            _kinds.Add(id);
        for (const auto& id : Rules->Battle->GetOwnableMonsters(Progress.Time)->Keys())
            _kinds.Add(id);
        for (const CardConfigId& id : _kinds)
            Progress.CardsState->AddCard(id, 1);
        // Ends only because the rules open fusion at a main level that can be reached.
        while (!Progress.FusionUnlocked())
            Progress.CompleteMainLevel();
    }

    // NextInt excludes its bound, so levels run from 1 to 5. Braces evaluate from left to right,
    // which keeps the kind before the level in the random sequence.
    CardDefinition AnyCard() { return {_kinds[_random.NextInt(_kinds.Count())], 1 + _random.NextInt(5)}; }

    // Each call brings its own two cards and a coin and takes the result away again, so thousands
    // of fusions neither use up the player's cards nor pile up new ones.
    Ref<const CardInstance> Fuse(const CardDefinition& first, const CardDefinition& second)
    {
        CardsState& cards = *Progress.CardsState;
        const auto firstCard = cards.AddCard(first.ConfigId, first.Level);
        const auto secondCard = cards.AddCard(second.ConfigId, second.Level);
        FuseCardsOperation operation({firstCard, secondCard}, FusionType::Single);
        // The roll gets a new seed from _random; with a constant one, the draws of a pair couldn't
        // vary.
        operation.ServerInput = New<ServerRandom>(_random.NextInt());
        Progress.AddEntity(CurrencyType::FuseCoin, 1);
        Progress.FusionState->Fuse(operation);
        Progress.PollPendingEvents();
        cards.RemoveCard(operation.Results.First()->Id);
        return operation.Results.First();
    }

    // Must stay above Progress, which is initialised from it.
    const Ref<LogicConfiguration> Rules = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    GameProgress Progress {Rules, 1'800'000'000, DeterministicRandom::WithSeed(1)};

private:
    List<CardConfigId> _kinds;
    DeterministicRandom _random = DeterministicRandom::WithSeed(2);
};

std::string NameOf(const CardDefinition& card)
{
    return card.ConfigId.ToString() + " " + std::to_string(card.Level);
}

} // namespace

TEST_F(CardOddsTest, AreThoseOfTheRules)
{
    constexpr int Pairs = 20;
    constexpr int Draws = 500;
    // Only valid pairs advance the counter, so skipped ones don't lessen the 20 that are tested.
    for (int pairs = 0; pairs < Pairs;) {
        const CardDefinition first = AnyCard(), second = AnyCard();
        const FusionBucketData bucket({first, second}, *Rules, Progress.Time);
        if (!bucket.IsValid())
            continue;
        ++pairs;
        std::map<std::string, double> chances;
        double sum = 0;
        // The same card and level may be listed more than once, so chances are added up by name.
        for (const auto& [card, chance] : FuseActivity::GetIndividualCardProbabilities({bucket}).Probabilities) {
            chances[NameOf(card)] += chance.Double();
            sum += chance.Double();
        }
        EXPECT_NEAR(sum, 1, 1e-6);
        std::map<std::string, int> drawn;
        for (int i = 0; i < Draws; ++i)
            ++drawn[NameOf(Fuse(first, second)->Definition)];
        // No card may come out that the odds don't mention. The next loop covers the reverse:
        // drawn[card] is 0 for a card that never came.
        for (const auto& [card, count] : drawn)
            EXPECT_TRUE(chances.contains(card)) << card;
        for (const auto& [card, chance] : chances) {
            // Standard deviation of a share among 500 draws. For a chance of 0.2 it is sqrt(0.2 *
            // 0.8 / 500), about 0.018, so 56 to 144 draws of that card pass. A chance of 1 leaves
            // no tolerance.
            const double deviation = std::sqrt(chance * (1 - chance) / Draws);
            EXPECT_NEAR(drawn[card] / double(Draws), chance, 5 * deviation)
                << NameOf(first) << " and " << NameOf(second) << " give " << card;
        }
    }
}

TEST(PackOddsTest, AddUpForEachKindTheLikelierOneFirst)
{
    const ShippedServer server {{"--seasoned", "1"}};
    const Engine::DataFolder device {""};
    TouchedGame game(device, server);
    game.Await<HomeActivity>();
    CardRollOdds sure(1), random(3);
    for (const char* tower : {"bow", "chili", "axe"})
        sure.Probabilities.Add({{TowerConfigId(tower), 1}, Fix::Ratio(1, 3)});
    // The towers are added first but make only 10 + 30 = 40% together, against 60% for the
    // monster. Keeping the order of this list would therefore fail the heights below.
    random.Probabilities.Add({{TowerConfigId("bow"), 1}, Fix::Ratio100(10)});
    random.Probabilities.Add({{TowerConfigId("axe"), 1}, Fix::Ratio100(30)});
    random.Probabilities.Add({{MonsterConfigId("rat"), 1}, Fix::Ratio100(60)});
    game.Screens().ShowCardOddsCardPackDialog("shop.card_pack.odds.dialog.title", "", {sure, random});
    game.AwaitDialog<CardOddsCardPackDialog>();
    game.RunFor(0.5);
    EXPECT_TRUE(game.Shows("33.33%"));
    EXPECT_FALSE(game.Shows("Common Monsters"));
    // The odds of the second roll.
    game.Touch("tab");
    game.RunFor(0.5);

    std::map<std::string, float> heights;
    for (const auto* text : game.World.Scenes().FindAll<QorCore::QorTextUI>())
        heights[text->Text()] = text->GetRectangle().WorldArea().Center().Y;
    // A greater Y is higher up, so the likelier monsters stand above the towers, and a heading
    // above its cards.
    EXPECT_GT(heights["Common Monsters"], heights["Common Towers"]);
    EXPECT_GT(heights["Common Towers"], heights["30%"]);
    EXPECT_EQ(heights["30%"], heights["10%"]);
    EXPECT_TRUE(heights.contains("40%")) << "Both towers";
}
