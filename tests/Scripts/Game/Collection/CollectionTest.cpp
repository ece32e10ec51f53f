#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Core/TouchedGame.h"

#include <set>

using namespace Client;
using namespace GameLogic;

namespace {

class CollectionTest : public testing::Test {
protected:
    /// Kills the game that runs.
    void Start()
    {
        Game.emplace(_device, _server);
        Game->RunUntil([&] { return Game->IsPlaying(); });
    }
    TutorialStepId Step() { return Game->Player().CurrentTutorialStep(); }
    bool IsLessonOver() { return Game->Progress().TutorialsState->IsTutorialCompleted(TutorialId::LevelUp); }
    /// The copies of the card that the lesson is about.
    CardsState::CardList Copies()
    {
        return Game->Progress().CardsState->GetOwnedCardsById(
            Game->Progress().GetConfig()->Tutorials->LevelUpTutorialConfig.CardToLevelUp);
    }

    /// Does what the lesson asks for.
    void Obey()
    {
        using enum TutorialStepId;
        switch (Step()) {
        case FirstLevelUpGoTo:
            Game->Touch("Collection");
            return Game->Await<CollectionActivity>();
        case FirstLevelUpPickCard:
            Game->Touch(Copies().First()->Id.ToString());
            return Game->AwaitDialog<CardInformationDialog>();
        case FirstLevelUpLevelUp:
            return Game->Listen(1);
        case FirstLevelUpMoreLevelUp:
            return Game->Touch("Act");
        default:
            FAIL() << "There is nothing to do at " << ToText(Step());
        }
    }

    const ShippedServer _server {{"--seasoned", "2"}};
    const Engine::DataFolder _device {""};
    std::optional<TouchedGame> Game;
};

} // namespace

TEST_F(CollectionTest, GoesOnWhereverTheLessonAboutLevelsWasKilled)
{
    using enum TutorialStepId;
    Start();
    // The lesson about duels comes first.
    while (!Game->Progress().TutorialsState->IsTutorialCompleted(TutorialId::Pvp))
        Game->Player().AdvanceOrCompleteCurrentTutorial();
    Game->RunFor(5);
    Start();
    std::set<TutorialStepId> fatal {
        FirstLevelUpGoTo, FirstLevelUpPickCard, FirstLevelUpLevelUp, FirstLevelUpMoreLevelUp};
    while (!IsLessonOver() && !HasFailure()) {
        if (fatal.erase(Step()) > 0)
            Start();
        else
            Obey();
    }
    EXPECT_TRUE(fatal.empty());
    EXPECT_EQ(Copies().First()->Definition.Level, 2);
    // Everything answers again.
    Game->TapBeside();
    Game->Await<CollectionActivity>();
    Game->Touch("Home");
    Game->Await<HomeActivity>();
    EXPECT_EQ(Game->Log.Take(), "");
}
