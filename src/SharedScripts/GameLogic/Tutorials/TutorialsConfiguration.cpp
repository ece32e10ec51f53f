#include "GameLogic/Tutorials/TutorialsConfiguration.h"

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

Bag LevelUpTutorialConfiguration::GetLevelUpTutorialCost(const GameProgress& progress) const
{
    Bag total;
    CardDefinition card(CardToLevelUp, 1);
    for (int i = 0; i < LevelUpToLevel; ++i) {
        const std::optional<Bag> cost = progress.CardsState->GetLevelUpCost(CardInstance({}, card));
        if (!cost)
            break;
        total.Add(*cost);
        ++card.Level;
    }
    total.Normalize();
    return total;
}

const JsonInfo& TutorialBattleConfiguration::GetJsonInfo()
{
    using Battle = TutorialBattleConfiguration;
    static const JsonInfo info = Describe<Battle>("TutorialBattleConfiguration")
                                     .Member("id", &Battle::Id)
                                     .Member("levelId", &Battle::LevelId)
                                     .Member("deckData", &Battle::DeckData, Optional)
                                     .Member("randomSeed", &Battle::RandomSeed, Optional)
                                     .Member("customLevelTextKey", &Battle::CustomLevelTextKey, Optional);
    return info;
}

const JsonInfo& FusionTutorialConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<FusionTutorialConfiguration>("FusionTutorialConfiguration")
                                     .Member("cardsToFuse", &FusionTutorialConfiguration::CardsToFuse)
                                     .Member("fusionResult", &FusionTutorialConfiguration::FusionResult)
                                     .Member("rewards", &FusionTutorialConfiguration::Rewards);
    return info;
}

const JsonInfo& QuestsTutorialConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<QuestsTutorialConfiguration>("QuestsTutorialConfiguration")
                                     .Member("questSlot", &QuestsTutorialConfiguration::QuestSlot);
    return info;
}

const JsonInfo& LevelUpTutorialConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<LevelUpTutorialConfiguration>("LevelUpTutorialConfiguration")
                                     .Member("cardToLevelUp", &LevelUpTutorialConfiguration::CardToLevelUp)
                                     .Member("levelUpToLevel", &LevelUpTutorialConfiguration::LevelUpToLevel);
    return info;
}

const JsonInfo& JokersTutorialConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<JokersTutorialConfiguration>("JokersTutorialConfiguration")
                                     .Member("forcedJokerCard", &JokersTutorialConfiguration::ForcedJokerCard)
                                     .Member("fixedJokerHands", &JokersTutorialConfiguration::FixedJokerHands);
    return info;
}

const JsonInfo& PvpTutorialConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<PvpTutorialConfiguration>("PvpTutorialConfiguration")
                                     .Member("initialMonsterDeck", &PvpTutorialConfiguration::InitialMonsterDeck)
                                     .Member("mockOpponentData", &PvpTutorialConfiguration::MockOpponentData)
                                     .Member("rewards", &PvpTutorialConfiguration::Rewards);
    return info;
}

const JsonInfo& TutorialsConfiguration::GetJsonInfo()
{
    using Tutorials = TutorialsConfiguration;
    static const JsonInfo info
        = Describe<Tutorials>("TutorialsConfiguration")
              .Member("enabledTutorials", &Tutorials::EnabledTutorials)
              .Member("tutorialBattleConfigByCheckpoint", &Tutorials::TutorialBattleConfigByCheckpoint, MappedBy("id"))
              .Member("fusionTutorialConfig", &Tutorials::FusionTutorialConfig)
              .Member("questsTutorialConfig", &Tutorials::QuestsTutorialConfig)
              .Member("levelUpTutorialConfig", &Tutorials::LevelUpTutorialConfig)
              .Member("jokersTutorialConfig", &Tutorials::JokersTutorialConfig)
              .Member("pvpTutorialConfiguration", &Tutorials::PvpTutorialConfiguration);
    return info;
}

} // namespace GameLogic
