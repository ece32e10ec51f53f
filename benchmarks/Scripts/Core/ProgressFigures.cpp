#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Figures.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"
#include "QorCore/Components/Registry.h"
#include "Scripts/Core/RunningGame.h"
#include "SharedScripts/GameLogic/VeteranPlayer.h"
#include "Support/Json/JsonHandler.h"

#include <chrono>

using namespace Client;
using namespace GameLogic;

namespace {

constexpr int UnacknowledgedOperations = 20;

/// The game of a player with a long history, who has lost the link to the server.
class LonelyGame {
public:
    LonelyGame()
    {
        auto& configuration = QorCore::Registry::Instance().Get<ConfigurationManager>();
        configuration.LogicConfiguration()->Shop = Veteran->GetConfig()->Shop;
        Veteran->ConfigId = configuration.ActiveConfigIds().ConfigId();
        Deck = Veteran->CardsState->TowerDeck;
    }

    /// Empties the log.
    void Begin() const { _game.SetProgress(*Veteran); }

    const Ref<GameProgress> Veteran = MakeVeteranPlayer();
    GameProgressManager& Player() { return _game.Get<GameProgressManager>(); }
    List<CardInstanceId> Deck;

private:
    const Engine::DataFolder _data {""};
    RunningGame _game {_data, 1, "", AllManagers};
};

/// What the client adds to the work of the rules, the hash and the snapshot.
const AddFigure operationFigure("client.operation-vs-rules", "times", [] {
    LonelyGame game;
    double client = 1e9;
    double rules = 1e9;
    for (int round = 0; round < 20; ++round) {
        game.Begin();
        client = std::min(client, SecondsOf([&] {
            for (int i = 0; i < UnacknowledgedOperations; ++i)
                game.Player().UpdateTowerDeck(game.Deck);
        }));
        std::vector<JsonDocument> snapshots;
        UpdateTowerDeckOperation operation(game.Deck);
        rules = std::min(rules, SecondsOf([&] {
            for (int i = 0; i < UnacknowledgedOperations; ++i) {
                game.Veteran->Apply(operation);
                game.Veteran->PollPendingEvents();
                Keep(JsonHandler::Hash(*game.Veteran));
                snapshots.push_back(JsonHandler::Write(*game.Veteran));
            }
        }));
    }
    return client / rules;
});

/// Saving all operations of a player without a server, as when the game goes to the background.
const AddFigure saveFigure("client.save-progress-ms", "ms", [] {
    LonelyGame game;
    game.Begin();
    for (int i = 0; i < UnacknowledgedOperations; ++i)
        game.Player().UpdateTowerDeck(game.Deck);
    return SecondsPerCall({[&] { game.Player().PersistState(); }})[0] * 1000;
});

} // namespace
