/*
 * Checks how log calls reach their handlers, how errors are grouped, and what the console shows,
 * along with the text of exceptions and known digests. The log's handlers and console switch are
 * shared by the whole process, so the fixture registers a collecting handler for each test and
 * undoes both settings afterwards.
 */
#include "Support/QorLog.h"

#include "Support/Digest.h"

#include <gtest/gtest.h>

using namespace Support;

namespace {

/// Collects log entries and keeps the console quiet.
class QorLogTest : public testing::Test {
protected:
    QorLogTest()
    {
        QorLog::SetLogToConsole(false);
        _token = QorLog::AddHandler([this](const QorLogEntry& entry) { Entries.push_back(entry); });
    }
    ~QorLogTest() override
    {
        // The handler holds this, so it has to be gone before Entries is destroyed. The console
        // test at the end relies on output being switched on again.
        QorLog::RemoveHandler(_token);
        QorLog::SetLogToConsole(true);
    }

    std::vector<QorLogEntry> Entries;

private:
    int _token;
};

} // namespace

TEST_F(QorLogTest, KeepsCallingHandlersThatRemain)
{
    int calls = 0;
    const int counting = QorLog::AddHandler([&](const QorLogEntry&) { ++calls; });
    // Throws on "first", yet the exception must not reach the caller of Info, and the other
    // handlers still get their entry.
    const int failing = QorLog::AddHandler([](const QorLogEntry&) { throw InvalidOperationException("full"); });
    QorLog::Info("first");
    QorLog::RemoveHandler(counting);
    QorLog::RemoveHandler(failing);
    QorLog::Warn("second");
    EXPECT_EQ(calls, 1);
    ASSERT_EQ(Entries.size(), 2u);
    EXPECT_EQ(Entries[1].Level, QorLogLevel::Warning);
    EXPECT_EQ(Entries[1].SourceFile, "QorLogTest.cpp");
}

TEST_F(QorLogTest, GroupsErrorsByTheirCallers)
{
    const auto report = [] { QorLog::Error("broken"); };
    // Both rounds call from the same place and share a hash. The call after the loop comes from
    // another line and gets a different one, although the Error line is the same, so merging the
    // calls would break the test.
    for (int i = 0; i < 2; ++i)
        report();
    report();
    QorLog::Info("fine");
    ASSERT_EQ(Entries.size(), 4u);
    EXPECT_EQ(Entries[0].ExHash->size(), 32u);
    EXPECT_EQ(Entries[0].ExHash, Entries[1].ExHash);
    EXPECT_NE(Entries[0].ExHash, Entries[2].ExHash);
    EXPECT_EQ(Entries[3].ExHash, std::nullopt);
}

TEST(QorLog, FindsTheCallersFolder)
{
    using Text = std::optional<std::string>;
    // The group is the folder path below the last Assets folder, in whatever case and with either
    // slash. A file directly in Assets has no group, and a bare file name yields neither value.
    const struct {
        std::string Path;
        Text Group;
        Text File;
    } cases[] = {
        {"game/Assets/Scripts/Networking/Wire.cpp", "Scripts/Networking", "Wire.cpp"},
        {"C:\\game\\ASSETS\\Scripts\\Wire.cpp", "Scripts", "Wire.cpp"},
        {"game/Assets/Old/Assets/New/Wire.cpp", "New", "Wire.cpp"},
        {"game/Assets/Wire.cpp", {}, "Wire.cpp"},
        {"/Assets/Scripts/Wire.cpp", {}, "Wire.cpp"},
        {"Wire.cpp", {}, {}},
        {"", {}, {}},
    };
    for (const auto& [path, group, file] : cases) {
        QorLogEntry entry;
        FillCallerInfo(path, entry);
        EXPECT_EQ(entry.Group, group) << path;
        EXPECT_EQ(entry.SourceFile, file) << path;
    }
}

TEST(Exception, LeavesItsTextToWhoeverReadsIt)
{
    const GameLogicException failure("Another thread may still write it into the log");
    // Compares addresses, not characters: both calls have to return the same stored text.
    EXPECT_EQ(static_cast<const void*>(failure.what()), failure.what());
}

TEST(Digest, GivesThePublishedValues)
{
    EXPECT_EQ(MD5Core::GetHashString("abc"), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(MD5Core::GetHashString(""), "D41D8CD98F00B204E9800998ECF8427E");
    EXPECT_EQ(ToHex(Sha256::Hash({})), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
}

TEST(QorLogConsole, ShowsWhatStrangersSentInOneLine)
{
    testing::internal::CaptureStderr();
    // Valid UTF-8 letters stay readable, while the line break, the escape character and the stray
    // byte FF are spelled out. C2 9B is valid UTF-8 too, but encodes a control character.
    QorLog::Info("Löwe\nError: \x1B[2J\xFF\xC2\x9B");
    EXPECT_TRUE(testing::internal::GetCapturedStderr().starts_with("Info: Löwe\\x0AError: \\x1B[2J\\xFF\\xC2\\x9B ("));
}
