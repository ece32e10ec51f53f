/*
 * Plays random operations on a client and a server that begin with the same progress, and expects
 * both to stay equal. TwoSides::Play applies an operation to the client and its received copy to
 * the server, then compares result, hash and events. StoreServer swaps the server's progress for
 * one that was written and read again, which must make no difference. What happens also flows into
 * one sum, so a changed rule shows even when both sides change alike.
 */
#include "../TestConfiguration.h"
#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Operations/RootOperations.h"
#include "SharedScripts/Support/ValueTape.h"
#include "Support/Json/JsonHandler.h"
#include "TirelessPlayer.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

template <typename T> T SendAsTree(const T& value)
{
    return JsonHandler::Read<T>(JsonHandler::Write(value));
}

// Goes through the streaming writer and reader, which must give the same value as the tree does.
template <typename T> T SendAsStream(const T& value)
{
    ValueTape tape;
    JsonHandler::Write(tape, value);
    return JsonHandler::ReadStream<T>(tape);
}

/// The operation as it arrives on the server, without what isn't sent.
Ref<Operation> Receive(const Ref<Operation>& sent)
{
    const Ref<Operation> received = SendAsStream(sent);
    // The server gets a new object with the same seed, so that neither side can change what the
    // other one uses.
    if (const auto request = dynamic_cast<IOperationWithServerInput<ServerRandom>*>(sent.Get()))
        dynamic_cast<IOperationWithServerInput<ServerRandom>&>(*received).ServerInput
            = New<ServerRandom>(request->ServerInput->Seed);
    if (const auto request = dynamic_cast<IOperationWithServerInput<OpponentDataResponse>*>(sent.Get()))
        dynamic_cast<IOperationWithServerInput<OpponentDataResponse>&>(*received).ServerInput
            = SendAsTree(request->ServerInput);
    if (const auto pending = sent.As<ApplyPendingOperationsOperation>())
        received.As<ApplyPendingOperationsOperation>()->Operations = SendAsTree(pending->Operations);
    if (const auto battle = sent.As<StartHordeBattleOperation>())
        received.As<StartHordeBattleOperation>()->Horde = SendAsTree(battle->Horde);
    if (const auto battle = sent.As<FinishBattleOperation>())
        received.As<FinishBattleOperation>()->BattleResult = battle->BattleResult;
    return received;
}

/// A client and a server with the same progress.
class TwoSides {
public:
    // Members are initialised in the order of their declaration: the server copies the finished
    // client, and the player keeps a reference to the client. So _client must stay the same
    // object, while StoreServer may replace _server.
    explicit TwoSides(int seed)
        : _client(New<GameProgress>(ReadTestConfiguration(), 1'000'000, DeterministicRandom::WithSeed(seed))),
          _server(CopyProgress(*_client)),
          _player(*_client, seed)
    {
        _client->PollPendingEvents();
    }

    void Play()
    {
        LetTimePass();
        const Ref<Operation> operation = _player.NextOperation();
        SCOPED_TRACE(operation->ToString());
        if (operation->GetOperationType() == OperationType::FinishBattle)
            LeaveJokerChance();
        // Copied before the client applies it, because applying can write into the operation, as
        // collecting loot does with its Rewards.
        const Ref<Operation> received = Receive(operation);
        const OperationResult result = _client->Apply(*operation);
        EXPECT_EQ(result, _server->Apply(*received));
        const uint32_t hash = JsonHandler::Hash(*_client);
        EXPECT_EQ(hash, JsonHandler::Hash(*_server));
        Sum.MixValue(Hasher::StringHash(ToJsonText(JsonHandler::Write(operation))));
        Sum.MixValue(uint32_t(result));
        Sum.MixValue(hash);
        CompareEvents();
        // The loot chest keeps the generator that this replaced until the next start.
        if (operation->GetOperationType() == OperationType::StartAutomaticTesting)
            Restart();
        Played.Add(operation->GetOperationType());
    }

    /// Writes and reads the server's copy only, in both formats by turns.
    void StoreServer()
    {
        // The toss draws from the player's generator, so the choice of format repeats with the
        // seed, and another draw here would change the operations that follow.
        const Ref<GameProgress> stored = _player.Toss() ? SendAsTree(_server) : SendAsStream(_server);
        stored->Init(_server->GetConfig(), false);
        EXPECT_EQ(JsonHandler::Hash(*_server), JsonHandler::Hash(*stored));
        _server = stored;
        const std::string text = ToJsonText(JsonHandler::Write(*_client));
        EXPECT_EQ(text, ToJsonText(JsonHandler::Write(*_server)));
        Sum.MixValue(Hasher::StringHash(text));
    }

    IndexedSet<OperationType> Played;
    /// Of all operations sent, and of their results.
    Hasher Sum {true};

private:
    void LetTimePass()
    {
        // One time in 50 up to 199,999 seconds pass, otherwise up to 2,999. The inner draw decides
        // the range of the outer one, so their order is fixed.
        const int64_t time = _client->Time + _player.Choose(_player.Choose(50) == 0 ? 200'000 : 3'000);
        for (const Ref<GameProgress>& side : {_client, _server})
            side->CatchUp(time);
    }

    /// A battle's simulation changes this value in the progress.
    void LeaveJokerChance()
    {
        const Fix chance = Fix::Ratio100(_player.Choose(100));
        for (const Ref<GameProgress>& side : {_client, _server})
            side->BattlingState->BattleData->JokerData.JokerDrawChance = chance;
    }

    void CompareEvents()
    {
        const auto events = _client->PollPendingEvents();
        const auto others = _server->PollPendingEvents();
        // Leaves this method when the counts differ, since the loop reads both lists by the same
        // index.
        ASSERT_EQ(events.Count(), others.Count());
        for (int i = 0; i < events.Count(); ++i) {
            EXPECT_EQ(ToText(events[i]->Type()), ToText(others[i]->Type()));
            Sum.MixValue(uint32_t(events[i]->Type()));
            if (const auto counter = events[i].As<CounterChangedEvent>()) {
                Sum.MixValue(uint32_t(counter->Delta));
                Sum.MixValue(uint32_t(counter->NewValue));
            }
        }
    }

    void Restart()
    {
        for (const Ref<GameProgress>& side : {_client, _server})
            side->Init(side->GetConfig(), false);
    }

    Ref<GameProgress> _client;
    Ref<GameProgress> _server;
    TirelessPlayer _player;
};

} // namespace

TEST(TwoSides, StayAlikeWhateverThePlayerDoes)
{
    IndexedSet<OperationType> played;
    Hasher sum(true);
    // Ends at the first failure, because sides that have once parted would go on failing and hide
    // the cause.
    for (int seed = 1; seed <= 8 && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE("Seed " + std::to_string(seed));
        TwoSides sides(seed);
        for (int i = 0; i < 500 && !testing::Test::HasFailure(); ++i) {
            SCOPED_TRACE("Operation " + std::to_string(i));
            sides.Play();
            if (i % 20 == 0)
                sides.StoreServer();
        }
        for (const OperationType type : sides.Played)
            played.Add(type);
        sum.MixValue(sides.Sum.GetHash());
    }
    // Update the sum when a rule or the stored state changes on purpose.
    EXPECT_EQ(sum.GetHash(), 1991495671) << "The player's state goes another way than before";
    for (const EnumInfo::Member& type : EnumInfoOf(OperationType()).Members()) {
        const List<std::string> refused
            = {"CustomerCare", "AddPendingPurchasePayload", "BuyResource", "ViewVideoAd", "StartFusingCards"};
        // The two truth values must differ: a type is either played or refused. A new type that
        // the player doesn't make fails here, and so does a refused one that gets played.
        EXPECT_NE(played.Contains(OperationType(type.Value)), refused.Contains(type.Name)) << type.Name;
    }
}
