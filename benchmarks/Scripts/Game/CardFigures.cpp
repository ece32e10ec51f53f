#include "Core/ActivityManager.h"
#include "Core/GameProgressManager.h"
#include "Core/ServerConnector.h"
#include "Engine/Core/Scenes.h"
#include "Engine/TestWorld.h"
#include "Engine/Widgets/ScrollView.h"
#include "Figures.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Collection/CollectionViewController.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/LogRecorder.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

#include <cmath>

using namespace Client;

namespace {

/// The game of a player with 300 towers, without the driver's drawing.
class CollectorsGame {
public:
    CollectorsGame()
    {
        _world.UseContent();
        _world.Scenes().SetList({"Scripts/Game/Gallery/Home"});
        _world.Scenes().Load(0);
        RunUntil([this] { return IsOnTop<HomeActivity>(); });
        Networking::RegistrationResponse response;
        response.Progress = GameLogic::CopyProgress(Get<GameProgressManager>().CurrentProgress());
        GameLogic::CardsState& cards = *response.Progress->CardsState;
        const auto towers = response.Progress->GetConfig()->Battle->GetOwnableTowers(response.Progress->Time);
        for (int i = 0; cards.OwnedTowers().Count() < 300; ++i)
            cards.AddCard(towers->GetAt(i % towers->Count()).Key, 1 + i % 5);
        response.ServerTime = response.Progress->Time;
        Get<ServerConnector>().OnRegistrationComplete.Fire(response);
    }

    template <typename T> T& Get() { return *_world.Scenes().Find<T>(); }
    void Frame() { _world.Frame(1.0 / 60); }

    void OpenCollection()
    {
        Get<ActivityManager>().StartCollectionActivity();
        RunUntil([this] { return IsOnTop<CollectionActivity>(); });
    }
    void OpenInformation()
    {
        auto& collection = *Get<ActivityManager>().GetFromStack<CollectionActivity>();
        collection.ShowCardInformationDialog(*collection.GetShownCards().First());
        RunUntil([this] { return Get<ActivityManager>().IsDialogActive<CardInformationDialog>(); });
    }

private:
    template <typename T> bool IsOnTop()
    {
        auto* const screens = _world.Scenes().Find<ActivityManager>();
        return screens && dynamic_cast<T*>(screens->CurrentActivity());
    }
    void RunUntil(const std::function<bool()>& condition)
    {
        do
            Frame();
        while (!condition());
    }

    QorCore::LogRecorder _log;
    Engine::TestWorld _world;
};

/// The milliseconds of all frames from the touch until the player sees it for the first time. A noisy machine disturbs
/// some rounds.
double Calmest(const std::function<void(CollectorsGame&)>& prepare, const std::function<void(CollectorsGame&)>& open)
{
    constexpr int Rounds = 7;
    double best = INFINITY;
    for (int round = 0; round < Rounds; ++round) {
        CollectorsGame game;
        prepare(game);
        best = std::min(best, SecondsOf([&] { open(game); }));
    }
    return best * 1000;
}

const AddFigure openFigure("cards.open-ms", "ms",
    [] { return Calmest([](CollectorsGame&) {}, [](CollectorsGame& game) { game.OpenCollection(); }); });

const AddFigure scrollFigure("cards.scroll-frame-ms", "ms", [] {
    CollectorsGame game;
    game.OpenCollection();
    auto& cards = game.Get<CollectionViewController>().CardScroll().Object().Require<Engine::ScrollView>();
    int frame = 0;
    return SecondsPerCall({[&] {
        // A row comes into sight in every few frames.
        cards.SetNormalizedPosition(Engine::Axis::Vertical, 1 - float(++frame % 500) / 500);
        game.Frame();
    }})[0]
        * 1000;
});

const AddFigure informationFigure("cards.information-ms", "ms", [] {
    return Calmest(
        [](CollectorsGame& game) { game.OpenCollection(); }, [](CollectorsGame& game) { game.OpenInformation(); });
});

} // namespace
