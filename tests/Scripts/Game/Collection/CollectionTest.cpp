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
};

} // namespace

TEST_F(CollectionTest, GoesOnWhereverTheLessonAboutLevelsWasKilled)
{
    using enum TutorialStepId;
    StartWith(TutorialId::LevelUp);
    Learn(TutorialId::LevelUp, {FirstLevelUpGoTo, FirstLevelUpPickCard, FirstLevelUpLevelUp, FirstLevelUpMoreLevelUp});
    const CardConfigId& card = Game->Progress().GetConfig()->Tutorials->LevelUpTutorialConfig.CardToLevelUp;
    EXPECT_EQ(Game->Progress().CardsState->GetOwnedCardsById(card).First()->Definition.Level, 2);
    // Everything answers again.
    Game->TapBeside();
    Game->Await<CollectionActivity>();
    Game->Touch("Home");
    Game->Await<HomeActivity>();
}
