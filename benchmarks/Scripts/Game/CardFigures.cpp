/*
 * Times the card collection of a player with many towers: opening it, scrolling it, and opening
 * the information about one card. The constructor changes a copy of the current progress and hands
 * it to the game as a registration response, so the game takes it in by the way it has for the
 * server's data. The collection has to be open before it can be scrolled or asked for a card.
 */
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Collection/CollectionViewController.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "OfflineGame.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

using namespace Client;

namespace {

/// The game of a player with 300 towers.
class CollectorsGame : public OfflineGame {
public:
    CollectorsGame()
    {
        Networking::RegistrationResponse response;
        response.Progress = GameLogic::CopyProgress(Get<GameProgressManager>().CurrentProgress());
        GameLogic::CardsState& cards = *response.Progress->CardsState;
        const auto towers = response.Progress->GetConfig()->Battle->GetOwnableTowers(response.Progress->Time);
        // Ends at 300 owned towers and not after a number of calls, so adding a tower that is
        // already there has to raise the count too if fewer are on offer. With 40 on offer, i = 41
        // takes the second one again and passes 1 + 41 % 5 = 2.
        for (int i = 0; cards.OwnedTowers().Count() < 300; ++i)
            cards.AddCard(towers->GetAt(i % towers->Count()).Key, 1 + i % 5);
        response.ServerTime = response.Progress->Time;
        Get<ServerConnector>().OnRegistrationComplete.Fire(response);
        // The home screen has loaded it long before the player touches anything.
        Get<HomeActivity>().ConfigurationManager().BattleConfig();
    }

    void OpenCollection()
    {
        Get<ActivityManager>().StartCollectionActivity();
        Await<CollectionActivity>();
    }
    // Needs OpenCollection first: the activity is taken from the stack without a check, and at
    // least one card has to be shown in it.
    void OpenInformation()
    {
        auto& collection = *Get<ActivityManager>().GetFromStack<CollectionActivity>();
        collection.ShowCardInformationDialog(*collection.GetShownCards().First());
        RunUntil([this] { return Get<ActivityManager>().IsDialogActive<CardInformationDialog>(); });
    }
};

const AddFigure openCardsFigure("cards.open-ms", "ms", [] {
    return Calmest<CollectorsGame>([](CollectorsGame&) {}, [](CollectorsGame& game) { game.OpenCollection(); });
});

const AddFigure scrollFigure("cards.scroll-frame-ms", "ms", [] {
    CollectorsGame game;
    game.OpenCollection();
    auto& cards = game.Get<CollectionViewController>().CardScroll().Object().Require<Engine::ScrollView>();
    // Counts on through all calls. The position falls by 1/500 in each, from 0.998 to 0.002, and
    // is back at 1 in the 500th.
    int frame = 0;
    return SecondsPerCall({[&] {
        // A row comes into sight in every few frames.
        cards.SetNormalizedPosition(Engine::Axis::Vertical, 1 - float(++frame % 500) / 500);
        game.Frame();
    }})[0]
        * 1000;
});

// The collection is opened in the preparation, so its time isn't part of this figure.
const AddFigure informationFigure("cards.information-ms", "ms", [] {
    return Calmest<CollectorsGame>(
        [](CollectorsGame& game) { game.OpenCollection(); }, [](CollectorsGame& game) { game.OpenInformation(); });
});

} // namespace
