/*
 * Checks how operations are written and read as JSON and where they get their random numbers. An
 * operation that draws needs a ServerRandom as its input, and its generator starts from that seed,
 * whereas pending operations get a generator that throws. What the server already knows, namely
 * its own input and the content of pending operations, is left out of the text.
 */
#include "../TestConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Operations/RootOperations.h"
#include "Support/InvalidRandom.h"
#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

// Takes the base type on purpose: the writer has to find the actual type of the operation and put
// it in as operationType.
std::string Written(const Ref<Operation>& operation)
{
    return ToJsonText(JsonHandler::Write(operation));
}

/// Tries to draw from the generator of the operation.
class GamblingPendingOperation final : public PendingOperation {
public:
    PendingOperationType GetOperationType() const override { return PendingOperationType::RestoreEnergies; }
    bool TriggersUI() const override { return false; }
    void Apply(GameProgress&) override { UnsafeRandom->NextInt(); }
};

} // namespace

TEST(Operation, IsWrittenWithoutWhatTheServerKnows)
{
    const auto battle = New<StartQuestLevelBattleOperation>(QuestSlotConfigId("daily"), 2);
    battle->IsRequest = true;
    battle->Time = 5;
    // The R marks a request.
    EXPECT_EQ(battle->ToString(), "StartQuestLevelBattle(R)");
    EXPECT_EQ(Written(battle),
        R"({"operationType":"StartQuestLevelBattle","hash":0,"time":5,"isRequest":true,"slotId":"daily",)"
        R"("questLevelIndex":2})");
    // A flag that is false is left out altogether, and so is the server input set below, although
    // it is part of the operation.
    battle->IsRequest = false;
    battle->Hash = -7;
    battle->ServerInput = New<ServerRandom>(5);
    EXPECT_EQ(Written(battle),
        R"({"operationType":"StartQuestLevelBattle","hash":-7,"time":5,"slotId":"daily","questLevelIndex":2})");

    // The server made these operations, so only their ids go back to it, in the order of the list.
    const auto pending = New<ApplyPendingOperationsOperation>(
        List<Ref<PendingOperation>> {New<ShowPopupPendingOperation>("a", "hello"), New<ApplyCostPendingOperation>()});
    EXPECT_EQ(pending->ToString(), "ApplyPendingOperations([a,])");
    EXPECT_EQ(pending->Operations[0]->ToString(), "a=ShowPopup");
    EXPECT_EQ(
        Written(pending), R"({"operationType":"ApplyPendingOperations","hash":0,"time":0,"operationIds":["a",""]})");

    // Reading must fail for these types and not return a null operation.
    for (const char* type : {"CustomerCare", "BuyResource", "ViewVideoAd", "Sing"}) {
        const std::string text = R"({"operationType":")" + std::string(type) + R"(","hash":0,"time":0})";
        EXPECT_THROW(JsonHandler::Read<Ref<Operation>>(ParseJson(text)), Support::Exception) << type;
    }
}

TEST(Operation, DrawsOneSequenceFromTheServersSeed)
{
    StartMainLevelBattleOperation battle;
    EXPECT_THROW(Operation::GetServerRandom(battle), GameLogicException);
    // A seed of zero is refused just like missing input.
    battle.ServerInput = New<ServerRandom>(0);
    EXPECT_THROW(Operation::GetServerRandom(battle), GameLogicException);

    battle.ServerInput = New<ServerRandom>(5);
    DeterministicRandom expected = DeterministicRandom::WithSeed(5);
    // Each call must continue the same generator. If it were made anew from the seed, the second
    // number would repeat the first.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(Operation::GetServerRandom(battle).NextInt(), expected.NextInt());

    const Ref<OperationResponse> response = battle.ServerInput;
    // The seed is written as it was given, even after three draws.
    EXPECT_EQ(ToJsonText(JsonHandler::Write(response)), R"({"id":"ServerRandom","seed":5})");
    EXPECT_TRUE(JsonHandler::Read<Ref<OperationResponse>>(ParseJson(R"({"id":"AckResponse"})")).As<AckResponse>());
}

TEST(Operation, PendingOnesMayNotDraw)
{
    GameProgress progress(ReadTestConfiguration(), 1, DeterministicRandom::WithSeed(1));
    ApplyPendingOperationsOperation operation({New<GamblingPendingOperation>()});
    try {
        progress.Apply(operation);
        // Reached only if nothing was thrown. Comparing the message then makes sure that the
        // exception came from the draw and not from some other check.
        ADD_FAILURE();
    } catch (const GameLogicException& failure) {
        EXPECT_EQ(failure.Message(), InvalidRandom::Message);
    }
}
