#include "Authoring/AuthoredConfiguration.h"
#include "Game/Fuse/FuseActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"

#include <gtest/gtest.h>

using namespace Client;
using namespace GameLogic;

namespace {

/// Somebody who fuses all day long, by the rules that the game ships with.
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
        while (!Progress.FusionUnlocked())
            Progress.CompleteMainLevel();
    }

    CardDefinition AnyCard() { return {_kinds[_random.NextInt(_kinds.Count())], 1 + _random.NextInt(5)}; }

    Ref<const CardInstance> Fuse(const CardDefinition& first, const CardDefinition& second)
    {
        CardsState& cards = *Progress.CardsState;
        const auto firstCard = cards.AddCard(first.ConfigId, first.Level);
        const auto secondCard = cards.AddCard(second.ConfigId, second.Level);
        FuseCardsOperation operation({firstCard, secondCard}, FusionType::Single);
        operation.ServerInput = New<ServerRandom>(_random.NextInt());
        Progress.AddEntity(CurrencyType::FuseCoin, 1);
        Progress.FusionState->Fuse(operation);
        Progress.PollPendingEvents();
        cards.RemoveCard(operation.Results.First()->Id);
        return operation.Results.First();
    }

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
    for (int pairs = 0; pairs < Pairs;) {
        const CardDefinition first = AnyCard(), second = AnyCard();
        const FusionBucketData bucket({first, second}, *Rules, Progress.Time);
        if (!bucket.IsValid())
            continue;
        ++pairs;
        std::map<std::string, double> chances;
        double sum = 0;
        for (const auto& [card, chance] : FuseActivity::GetIndividualCardProbabilities({bucket}).Probabilities) {
            chances[NameOf(card)] += chance.Double();
            sum += chance.Double();
        }
        EXPECT_NEAR(sum, 1, 1e-6);
        std::map<std::string, int> drawn;
        for (int i = 0; i < Draws; ++i)
            ++drawn[NameOf(Fuse(first, second)->Definition)];
        for (const auto& [card, count] : drawn)
            EXPECT_TRUE(chances.contains(card)) << card;
        for (const auto& [card, chance] : chances) {
            const double deviation = std::sqrt(chance * (1 - chance) / Draws);
            EXPECT_NEAR(drawn[card] / double(Draws), chance, 5 * deviation)
                << NameOf(first) << " and " << NameOf(second) << " give " << card;
        }
    }
}
