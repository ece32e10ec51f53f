#include "Core/ActivityManager.h"
#include "Core/TutorialTracker.h"
#include "Engine/Data/Describe.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Bag.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Support/Enum.h"

namespace Client {

enum class GalleryScreen {
    Home,
    Level,
    Duel,
    Chest,
    Claim,
    TowerDeck,
    MonsterDeck,
    Collection,
    Card,
    Profile,
    PastDuel,
    Rating
};
ENUM_NAMES(
    GalleryScreen, Home, Level, Duel, Chest, Claim, TowerDeck, MonsterDeck, Collection, Card, Profile, PastDuel, Rating)

/// Opens one of the game's screens for the offline player on its object.
class OpenedScreen final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OpenedScreen, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        _activityManager->InitializeOverlay();
        if (_step != TutorialStepId::None)
            _tutorialTracker->CurrentTutorialStep = _step;
        _activityManager->StartActivityAsync<HomeActivity>(nullptr, [this](HomeActivity& home) { Open(home); });
    }

private:
    void Open(HomeActivity& home) const
    {
        switch (_screen) {
        case GalleryScreen::Home:
            return;
        case GalleryScreen::Level:
            return home.StartMainLevelInformationActivity();
        case GalleryScreen::Duel:
            return home.StartOpponentInformationActivity();
        case GalleryScreen::Chest:
            return home.OpenMainLevelRewardChest();
        case GalleryScreen::TowerDeck:
            return _activityManager->StartTowerDeckEditActivity({});
        case GalleryScreen::MonsterDeck:
            return _activityManager->StartMonsterDeckEditActivity();
        case GalleryScreen::Claim:
            return _activityManager->ShowClaimBagDialog(Prize(), {}, nullptr);
        case GalleryScreen::Collection:
            return _activityManager->StartCollectionActivity();
        case GalleryScreen::Profile:
            return _activityManager->ShowEditProfileDialog(nullptr);
        case GalleryScreen::PastDuel:
            return _activityManager->ShowPvpResultDecks(PastDuel(home.Progress()));
        case GalleryScreen::Rating:
            return _activityManager->ShowRatingDialog();
        case GalleryScreen::Card:
            return _activityManager->StartActivityAsync<CollectionActivity>(
                nullptr, [this](CollectionActivity& collection) { ShowCard(collection); });
        }
    }

    void ShowCard(CollectionActivity& collection) const
    {
        for (const auto& card : collection.Progress().CardsState->OwnedCards.Values()) {
            if (card->Definition.ConfigId.ToString() == _card)
                return collection.ShowCardInformationDialog(*card);
        }
        // Nobody owns spells.
        _activityManager->ShowCardInformationDialog({GameLogic::SpellConfigId(_card), 1});
    }

    static Support::Ref<GameLogic::PvpResult> PastDuel(const GameLogic::GameProgress& progress)
    {
        using namespace GameLogic;
        const auto result = New<PvpResult>();
        result->Opponent = New<PlayerData>();
        result->Opponent->Name = PlayerName("Leopold");
        result->Opponent->AvatarId = AvatarConfigId("lion");
        result->MonsterDeck.emplace();
        result->TowerDeck.emplace();
        for (const char* monster : {"rat", "boar", "crab", "wolf", "octopus", "ape", "dragon"})
            result->MonsterDeck->Add({MonsterConfigId(monster), 1});
        for (const CardInstanceId& tower : progress.CardsState->TowerDeck)
            result->TowerDeck->Add(progress.CardsState->OwnedCards[tower]->Definition);
        return result;
    }

    static GameLogic::Bag Prize()
    {
        using namespace GameLogic;
        Bag bag(CardConfigId(TowerConfigId("cactus")), 1);
        bag.Add(ItemConfigId(EmblemConfigId("fire_uncommon")), 6);
        return bag.Add(CurrencyType::Gold, 500).Add(CurrencyType::Gems, 30);
    }

    GalleryScreen _screen {};
    std::string _card;
    /// In place of the first one of the lesson.
    TutorialStepId _step {};
    Engine::Handle<TutorialTracker> _tutorialTracker;
    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(OpenedScreen)
{
    describe.Field("shows", &OpenedScreen::_screen)
        .Field("card", &OpenedScreen::_card)
        .Field("step", &OpenedScreen::_step)
        .Inject("tutorialTracker", &OpenedScreen::_tutorialTracker)
        .Inject("activityManager", &OpenedScreen::_activityManager);
}

} // namespace Client
