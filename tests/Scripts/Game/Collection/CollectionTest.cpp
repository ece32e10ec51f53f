#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "Scripts/Core/LessonTest.h"

using namespace Client;
using namespace GameLogic;

namespace {

class CollectionTest : public LessonTest {
protected:
    CollectionTest() : LessonTest({"--seasoned", "2"}) { }

    CardsState::CardList CardsOfTheLesson()
    {
        const LogicConfiguration& rules = *Game->Progress().GetConfig();
        return Game->Progress().CardsState->GetOwnedCardsById(rules.Tutorials->LevelUpTutorialConfig.CardToLevelUp);
    }
    void ExpectEverythingToAnswer()
    {
        Game->Touch("Home");
        Game->Await<HomeActivity>();
    }
};

} // namespace

TEST_F(CollectionTest, GoesOnWhereverTheLessonAboutLevelsWasKilled)
{
    using enum TutorialStepId;
    StartWith(TutorialId::LevelUp);
    Learn(TutorialId::LevelUp, {FirstLevelUpGoTo, FirstLevelUpPickCard, FirstLevelUpLevelUp, FirstLevelUpMoreLevelUp});
    EXPECT_EQ(CardsOfTheLesson().First()->Definition.Level, 2);
    // With stars and a fanfare.
    Game->RunUntil([&] { return Game->Find("Applause"); });
    Game->TapBeside();
    Game->Await<CollectionActivity>();
    ExpectEverythingToAnswer();
}

TEST_F(CollectionTest, EndsTheLessonAboutLevelsWithoutACardToLevelUp)
{
    StartWith(TutorialId::LevelUp);
    for (const auto& card : CardsOfTheLesson())
        Game->Player().LevelUpCard(card->Id);
    Learn(TutorialId::LevelUp, {});
    Game->Await<CollectionActivity>();
    ExpectEverythingToAnswer();
}
