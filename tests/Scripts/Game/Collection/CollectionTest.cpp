/*
 * Plays the lesson about levelling up cards from several starting points and checks that cards
 * once seen stay seen after a restart. LessonTest starts the games and plays the lessons; the
 * tests prepare the player's cards and then look at levels, screens and highlights.
 */
#include "Engine/Host/Host.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Common/Badges/HighlightManager.h"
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

    // Fetches the cards anew at each call, so the levels are those after the latest step.
    CardsState::CardList CardsOfTheLesson()
    {
        const LogicConfiguration& rules = *Game->Progress().GetConfig();
        return Game->Progress().CardsState->GetOwnedCardsById(rules.Tutorials->LevelUpTutorialConfig.CardToLevelUp);
    }
    // A lesson that still held back touches would keep the button from leading home.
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
    // A higher level would mean that a step was carried out twice.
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
    // Raises all copies before the lesson is played, so that it meets none in the state it was
    // made for.
    for (const auto& card : CardsOfTheLesson())
        Game->Player().LevelUpCard(card->Id);
    Learn(TutorialId::LevelUp, {});
    Game->Await<CollectionActivity>();
    ExpectEverythingToAnswer();
}

TEST_F(CollectionTest, LeadsToACardHoweverFarBelowThoseThatCanGrow)
{
    StartWith(TutorialId::LevelUp);
    // The player has levelled up one copy and owns another.
    Game->Player().LevelUpCard(CardsOfTheLesson().First()->Id);
    Learn(TutorialId::LevelUp, {});
    // The first copy got its level beforehand; this is the other one, raised during the lesson.
    EXPECT_EQ(CardsOfTheLesson()[1]->Definition.Level, 2);
}

TEST_F(CollectionTest, RemembersSeenCardsWhenTheGameIsKilled)
{
    Server.Tell("seasoned 1");
    Start();
    Game->Await<HomeActivity>();
    // Looks up the manager through Game at each call, so it also works for the game that the
    // second Start creates.
    const auto countNews = [this] { return Game->Get<HighlightManager>().TotalCount(HighlightType::NewTower); };
    const std::string card = Game->Progress().CardsState->OwnedTowers().Keys().ToList().First().ToString();
    Game->Get<HighlightManager>().Add(HighlightType::NewTower, card);
    // A pause stores it.
    Game->World.Part<Engine::Host>().SetPaused(true);
    Game->World.Part<Engine::Host>().SetPaused(false);
    EXPECT_EQ(countNews(), 1);
    Game->Touch("Collection");
    Game->Await<CollectionActivity>();
    ExpectEverythingToAnswer();
    // No pause comes between the visit to the collection and this start, so the visit itself must
    // have stored that the card was seen.
    Start();
    Game->Await<HomeActivity>();
    EXPECT_EQ(countNews(), 0);
}
