/*
 * Checks how the tracker keeps operations until they are acknowledged, hands the answers to
 * callbacks and comes back after saving and loading. The fixture starts it at version 10 with hash
 * 100, and Append keeps hash and time at ten times the version, so the expected numbers follow
 * from the version. Callbacks write the seeds they receive into Notes, which shows who got which
 * answer.
 */
#include "Core/Progress/ProgressTracker.h"

#include "GameLogic/Operations/RootOperations.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Text.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;
using testing::ElementsAre;

namespace {

class ProgressTrackerTest : public testing::Test {
protected:
    ProgressTrackerTest() { Tracker.Reset(10, 100, Progress); }

    /// Appends an operation whose hash is ten times its version, and whose time is its version.
    void Append(ResponseCallback onSuccess = nullptr)
    {
        const auto operation = New<AcceptTermsOfServiceOperation>(1);
        // From version 10, the first operation thus gets the hash 110, and the progress the time
        // 110.
        Progress.Time = operation->Hash = (Tracker.CurrentVersion() + 1) * 10;
        Tracker.AppendOperation(operation, Progress, std::move(onSuccess));
    }
    static List<Ref<OperationResponse>> Answers(int count)
    {
        List<Ref<OperationResponse>> answers;
        for (int i = 1; i <= count; ++i)
            answers.Add(New<ServerRandom>(i));
        return answers;
    }
    /// Notes the seed of the answer, or 0 without one.
    ResponseCallback Note()
    {
        return [this](const Ref<OperationResponse>& answer) {
            Notes.push_back(answer ? answer.As<ServerRandom>()->Seed : 0);
        };
    }
    static void Load(ProgressTracker& tracker, const std::string& text)
    {
        tracker.Load(std::make_shared<const JsonDocument>(ParseJson(text)));
    }

    GameProgress Progress {ReadTestConfiguration(), 100, DeterministicRandom::WithSeed(1)};
    ProgressTracker Tracker;
    std::vector<int> Notes;
};

} // namespace

TEST_F(ProgressTrackerTest, GivesEachAnswerToWhoWaitsForIt)
{
    Append(Note());
    Append();
    // It removes the operation, as after a request for the server's input, and appends two more.
    Append([&](const Ref<OperationResponse>& answer) {
        Note()(answer);
        // Version 13, whose answer is just being delivered, goes away, and the two new operations
        // become 13 and 14.
        Tracker.SetVersionAndHash(12, 120);
        Append();
        Append(Note());
    });
    // Only three operations wait, so four answers are refused before a single one is handed out.
    EXPECT_THROW(Tracker.Ack(Answers(4)), Exception);
    EXPECT_EQ(Tracker.BaseVersion(), 10);
    Tracker.Ack(Answers(1));
    EXPECT_THAT(Notes, ElementsAre(1));
    EXPECT_EQ(Tracker.BaseVersion(), 11);
    EXPECT_EQ(Tracker.BaseHash(), 110);
    Tracker.Ack(Answers(2));
    EXPECT_THAT(Notes, ElementsAre(1, 2));
    EXPECT_EQ(Tracker.BaseVersion(), 12);
    EXPECT_EQ(Tracker.CurrentVersion(), 14);
    // Answer 1 goes to version 13, which has no callback, and answer 2 to version 14.
    Tracker.Ack(Answers(2));
    EXPECT_THAT(Notes, ElementsAre(1, 2, 2));

    Append(Note());
    Tracker.Reset(20, 200, Progress);
    Tracker.Ack({});
    EXPECT_EQ(Notes.size(), 3u) << "Reset drops the waiting callbacks";
}

TEST_F(ProgressTrackerTest, ComesBackFromTheDiskOrNotAtAll)
{
    Append();
    Append();
    const std::string saved = Tracker.Save();
    ProgressTracker loaded;
    Load(loaded, saved);
    EXPECT_EQ(loaded.Save(), saved);
    for (int version = 10; version <= 12; ++version) {
        EXPECT_EQ(loaded.GetHashFor(version), version * 10);
        EXPECT_EQ(loaded.GetProgressFor(version)->Time, version * 10);
    }
    EXPECT_FALSE(loaded.HasVersion(9) || loaded.HasVersion(13));
    // Two calls give two separate objects.
    EXPECT_NE(loaded.CurrentProgress(), loaded.CurrentProgress());

    const size_t snapshots = saved.find(",\"snapshots\"");
    // This is still valid JSON, but the saved operations are now LevelUpCard for card 0, which
    // loading must refuse.
    const std::string unsendable
        = ReplaceAll(ReplaceAll(saved, "\"AcceptTermsOfService\"", "\"LevelUpCard\""), "\"version\":1", "\"cardId\":0");
    for (const std::string& damaged : {std::string("null"), std::string("{}"), saved.substr(0, snapshots) + "}",
             saved.substr(0, snapshots) + ",\"snapshots\":[{}]}", unsendable}) {
        EXPECT_THROW(Load(loaded, damaged), Exception) << damaged.size();
        // A failed load leaves the tracker with what it held before.
        EXPECT_EQ(loaded.CurrentVersion(), 12);
    }
}
