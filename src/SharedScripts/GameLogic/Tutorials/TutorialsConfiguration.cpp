/*
 * Describes the JSON form of the tutorial settings and adds up the price of the level-up tutorial.
 * TutorialsState reads these settings to decide whether a tutorial may start or go on, and what
 * the player receives. The price is computed from the player's card state, but nothing is paid
 * here.
 */
#include "GameLogic/Tutorials/TutorialsConfiguration.h"

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

Bag LevelUpTutorialConfiguration::GetLevelUpTutorialCost(const GameProgress& progress) const
{
    Bag total;
    // A made-up card at level 1, so the result does not depend on the level of the cards that the
    // player owns.
    CardDefinition card(CardToLevelUp, 1);
    for (int i = 0; i < LevelUpToLevel; ++i) {
        const std::optional<Bag> cost = progress.CardsState->GetLevelUpCost(CardInstance({}, card));
        // Without a cost there is no further step, and the sum so far is the result.
        if (!cost)
            break;
        total.Add(*cost);
        // The next round then asks for the price of the following step.
        ++card.Level;
    }
    total.Normalize();
    return total;
}

// A battle without the optional members has no deck or text key of its own and keeps the seed 0.
JsonInfo TutorialBattleConfiguration::GetJsonInfo()
{
    using Battle = TutorialBattleConfiguration;
    return Describe<Battle>("TutorialBattleConfiguration")
        .Member("id", &Battle::Id)
        .Member("levelId", &Battle::LevelId)
        .Member("deckData", &Battle::DeckData, Optional)
        .Member("randomSeed", &Battle::RandomSeed, Optional)
        .Member("customLevelTextKey", &Battle::CustomLevelTextKey, Optional);
}

// The two gifts belong to different moments: FusionResult is added when the Fusion tutorial
// completes, Rewards when the Quests tutorial does.
JsonInfo FusionTutorialConfiguration::GetJsonInfo()
{
    return Describe<FusionTutorialConfiguration>("FusionTutorialConfiguration")
        .Member("cardsToFuse", &FusionTutorialConfiguration::CardsToFuse)
        .Member("fusionResult", &FusionTutorialConfiguration::FusionResult)
        .Member("rewards", &FusionTutorialConfiguration::Rewards);
}

JsonInfo QuestsTutorialConfiguration::GetJsonInfo()
{
    return Describe<QuestsTutorialConfiguration>("QuestsTutorialConfiguration")
        .Member("questSlot", &QuestsTutorialConfiguration::QuestSlot);
}

JsonInfo LevelUpTutorialConfiguration::GetJsonInfo()
{
    return Describe<LevelUpTutorialConfiguration>("LevelUpTutorialConfiguration")
        .Member("cardToLevelUp", &LevelUpTutorialConfiguration::CardToLevelUp)
        .Member("levelUpToLevel", &LevelUpTutorialConfiguration::LevelUpToLevel);
}

JsonInfo JokersTutorialConfiguration::GetJsonInfo()
{
    return Describe<JokersTutorialConfiguration>("JokersTutorialConfiguration")
        .Member("forcedJokerCard", &JokersTutorialConfiguration::ForcedJokerCard)
        .Member("fixedJokerHands", &JokersTutorialConfiguration::FixedJokerHands);
}

// The monster cards are added when the tutorial starts. Its first checkpoint can only be left with
// a full monster deck.
JsonInfo PvpTutorialConfiguration::GetJsonInfo()
{
    return Describe<PvpTutorialConfiguration>("PvpTutorialConfiguration")
        .Member("initialMonsterDeck", &PvpTutorialConfiguration::InitialMonsterDeck)
        .Member("mockOpponentData", &PvpTutorialConfiguration::MockOpponentData)
        .Member("rewards", &PvpTutorialConfiguration::Rewards);
}

// The battles are keyed by their own "id" member, which is the checkpoint they belong to. The name
// of the last member ends in "Configuration" where the others end in "Config"; data has to use it
// as written.
JsonInfo TutorialsConfiguration::GetJsonInfo()
{
    using Tutorials = TutorialsConfiguration;
    return Describe<Tutorials>("TutorialsConfiguration")
        .Member("enabledTutorials", &Tutorials::EnabledTutorials)
        .Member("tutorialBattleConfigByCheckpoint", &Tutorials::TutorialBattleConfigByCheckpoint, MappedBy("id"))
        .Member("fusionTutorialConfig", &Tutorials::FusionTutorialConfig)
        .Member("questsTutorialConfig", &Tutorials::QuestsTutorialConfig)
        .Member("levelUpTutorialConfig", &Tutorials::LevelUpTutorialConfig)
        .Member("jokersTutorialConfig", &Tutorials::JokersTutorialConfig)
        .Member("pvpTutorialConfiguration", &Tutorials::PvpTutorialConfiguration);
}

} // namespace GameLogic
