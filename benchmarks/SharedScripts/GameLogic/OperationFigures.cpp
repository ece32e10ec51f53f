#include "Figures.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "SharedScripts/GameLogic/VeteranPlayer.h"
#include "Support/Json/JsonHandler.h"

using namespace GameLogic;

namespace {

struct Times {
    double Apply;
    double Hash;
    double Snapshot;
};

/// The cost of a tap for a player with a long history: the operation, the hash that is sent with it, and the copy that
/// the client keeps until the server has confirmed it.
const Times& MeasureTap()
{
    static const Times times = [] {
        const Ref<GameProgress> player = MakeVeteranPlayer();
        GameProgress& progress = *player;
        UpdateTowerDeckOperation operation(progress.CardsState->TowerDeck);
        const std::vector<double> seconds = SecondsPerCall({
            [&] {
                progress.Apply(operation);
                progress.PollPendingEvents();
            },
            [&] { Keep(JsonHandler::Hash(progress)); },
            [&] { Keep(JsonHandler::Write(progress).MemberCount()); },
        });
        return Times {seconds[0], seconds[1], seconds[2]};
    }();
    return times;
}

const AddFigure OperationTime("rules.operation-ms", "ms", [] {
    const Times& times = MeasureTap();
    return (times.Apply + times.Hash + times.Snapshot) * 1e3;
});
const AddFigure HashTime("rules.hash-us", "us", [] { return MeasureTap().Hash * 1e6; });
const AddFigure SnapshotTime("rules.snapshot-us", "us", [] { return MeasureTap().Snapshot * 1e6; });

} // namespace
