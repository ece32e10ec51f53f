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
    void Close()
    {
        Get<ActivityManager>().ResumeParentActivity();
        RunUntil([this] { return IsOnTop<CollectionActivity>(); });
    }
    void GoHome()
    {
        Get<ActivityManager>().StartHomeActivity();
        RunUntil([this] { return IsOnTop<HomeActivity>(); });
    }

    /// The milliseconds of all frames from the touch until the player sees it, with what he has seen before.
    static double CalmestOf(const std::function<void()>& open, const std::function<void()>& close)
    {
        constexpr int Rounds = 15;
        double best = INFINITY;
        for (int round = 0; round < Rounds; ++round) {
            best = std::min(best, SecondsOf(open));
            close();
        }
        return best * 1000;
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

const AddFigure openFigure("cards.open-ms", "ms", [] {
    CollectorsGame game;
    return CollectorsGame::CalmestOf([&] { game.OpenCollection(); }, [&] { game.GoHome(); });
});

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
    CollectorsGame game;
    game.OpenCollection();
    return CollectorsGame::CalmestOf([&] { game.OpenInformation(); }, [&] { game.Close(); });
});

} // namespace
