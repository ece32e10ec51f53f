/*
 * Checks paths, data folders, compression, preferences and secrets on real files, also when a
 * flush fails, bytes are damaged or the process dies midway. The fsync and fdatasync defined here
 * stand in for the system's, steered by flushError and diesAtFlush. Whatever would harm the test
 * process itself, such as a kill or a private mount, runs in a forked child through ExitCodeOf,
 * and the parent then looks at the files it left.
 */
#include "Engine/Files/BadDisks.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Files/FilePath.h"
#include "Engine/Files/Gzip.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/SecretStore.h"
#include "Engine/Files/ShippedFiles.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace Engine;
using namespace std::string_literals;
namespace fs = std::filesystem;

// While this is 0, fsync does its real work. A test that sets it has to reset it, or later writes
// fail too.
static int flushError = 0;
// Set only in a forked child, so the parent's own copy stays false.
static bool diesAtFlush = false;

// Succeeds without flushing, or ends the process on the spot, with no cleanup, as a crash would.
extern "C" int fdatasync(int)
{
    if (diesAtFlush)
        _exit(0);
    return 0;
}

/// Replaces the system's function, since a test can't fill the disk.
extern "C" int fsync(int descriptor)
{
    // Goes straight to the kernel, since a call to fsync would come back here.
    if (flushError == 0)
        return int(syscall(SYS_fsync, descriptor));
    errno = flushError;
    return -1;
}

namespace {

void Overwrite(const fs::path& file, const std::string& bytes, std::streamoff position = 0)
{
    // Opening for reading as well keeps the other bytes. For writing alone, the file would be
    // emptied first.
    std::fstream stream(file, std::ios::binary | std::ios::in | std::ios::out);
    stream.seekp(position);
    stream << bytes;
}

std::string Contents(const fs::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator(stream), {}};
}

int RightsOf(const fs::path& path)
{
    return int(fs::status(path).permissions());
}

std::vector<std::string> NamesIn(const fs::path& folder)
{
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        names.push_back(entry.path().filename());
    return names;
}

/// Runs the function in a new process.
int ExitCodeOf(const std::function<int()>& run)
{
    // The child works on a copy of the memory, so what it changes in variables never reaches the
    // parent. It leaves by _exit, which skips the exit handlers it inherited. A child killed by a
    // signal gives -1.
    const pid_t child = fork();
    if (child == 0)
        _exit(run());
    int status = 0;
    waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

/// Mounts it read-only for this process alone. False where the system doesn't allow it.
bool MountReadOnly(const fs::path& folder)
{
    // The order matters: new namespaces grant the right to mount, the bind turns the folder into a
    // mount of its own, and only a remount can make that read-only. The process stays in these
    // namespaces, so call this in a child.
    return unshare(CLONE_NEWUSER | CLONE_NEWNS) == 0
        && mount(folder.c_str(), folder.c_str(), nullptr, MS_BIND, nullptr) == 0
        && mount(nullptr, folder.c_str(), nullptr, MS_BIND | MS_REMOUNT | MS_RDONLY, nullptr) == 0;
}

} // namespace

TEST(FilePath, IsRelativeAndMadeOfPlainSegments)
{
    for (const std::string& path : {"a"s, "a/b.c"s, "..a/b.."s, "levels/level 1"s})
        EXPECT_TRUE(IsPlainPath(path)) << path;
    // The s suffix keeps the zero byte in the last path, which would otherwise end at "a".
    for (const std::string& path :
        {""s, "/a"s, "a/"s, "a//b"s, "."s, "a/./b"s, ".."s, "../a"s, "a/.."s, "a\\b"s, "a\0b"s})
        EXPECT_FALSE(IsPlainPath(path)) << path;
}

TEST(DataFolder, ReplacesFilesAsAWholeForItsUserAlone)
{
    // With no mask, the rights checked below come from DataFolder alone.
    umask(0);
    const DataFolder folder("");
    EXPECT_EQ(folder.Read("state/progress"), std::nullopt);
    folder.Write("state/progress", "first\0"s);
    folder.Write("state/progress", "second");
    EXPECT_EQ(folder.Read("state/progress"), "second");
    EXPECT_EQ(RightsOf(folder.Path() / "state/progress"), 0600);
    EXPECT_EQ(RightsOf(folder.Path() / "state"), 0700);

    // A full disk and a used-up quota arrive as DiskFullException, any other error as a plain
    // FileException. Each time the old contents stay, with no unfinished file beside them.
    for (const auto& [error, isFull] : {std::pair(ENOSPC, true), std::pair(EDQUOT, true), std::pair(EIO, false)}) {
        flushError = error;
        try {
            folder.Write("state/progress", "third");
            ADD_FAILURE() << "The failure was not reported";
        } catch (const FileException& exception) {
            EXPECT_EQ(dynamic_cast<const DiskFullException*>(&exception) != nullptr, isFull) << exception.what();
        }
        flushError = 0;
        EXPECT_EQ(folder.Read("state/progress"), "second");
        EXPECT_THAT(NamesIn(folder.Path() / "state"), testing::ElementsAre("progress"));
    }

    EXPECT_THROW(folder.Write("../escaped", "x"), FileException);
    EXPECT_THROW(folder.Read("/etc/passwd"), FileException);
    EXPECT_THROW(folder.DeleteFolder(""), FileException);

    folder.Delete("state/progress");
    // Deleting a file that is already gone is no error.
    folder.Delete("state/progress");
    folder.DeleteFolder("state");
    EXPECT_THAT(NamesIn(folder.Path()), testing::IsEmpty());
}

TEST(ShippedFiles, KnowsOnlyWhatItFound)
{
    const DataFolder base("");
    const DataFolder built("");
    base.Write("a/b", "source");
    base.Write("a/c", "only source");
    built.Write("a/b", "built");
    // The later folder wins where both have a file, and the earlier one fills in the rest.
    const ShippedFiles files({base.Path(), built.Path()});
    EXPECT_EQ(files.Open("a/b")->Text(), "built");
    EXPECT_EQ(files.Open("a/c")->Text(), "only source");
    // This path and the next lead to a real file on disk, but neither is a name found in the
    // folders.
    EXPECT_FALSE(files.Open("a/../a/b"));
    EXPECT_FALSE(files.Open((base.Path() / "a/b").string()));
}

TEST(Gzip, ComesBackAndKeepsToItsLimit)
{
    std::string text;
    for (int i = 0; i < 50000; ++i)
        text += std::to_string(i * 7919);
    const std::string packed = Gzip(text);
    EXPECT_LT(packed.size(), text.size());
    EXPECT_EQ(Gunzip(packed, text.size()), text);
    EXPECT_EQ(Gunzip(Gzip(""), 0), "");
    // Streams packed one after the other unpack to their joined texts.
    EXPECT_EQ(Gunzip(Gzip("one ") + Gzip("two"), 100), "one two");

    // The limit is exact: the text's own size passes above, and one byte less throws.
    EXPECT_THROW(Gunzip(packed, text.size() - 1), Support::ProtocolException);
    // The last byte belongs to the length at the stream's end, so the cut is noticed even though
    // the whole text is there.
    EXPECT_THROW(Gunzip(packed.substr(0, packed.size() - 1), text.size()), Support::ProtocolException);
    EXPECT_THROW(Gunzip("", 100), Support::ProtocolException);
    std::string damaged = packed;
    damaged[damaged.size() / 2] ^= 1;
    EXPECT_THROW(Gunzip(damaged, text.size() * 2), Support::ProtocolException);
}

TEST(PreferenceStore, OutlivesTheRunOnceSaved)
{
    const DataFolder folder("");
    {
        PreferenceStore store(folder);
        store.SetInt("volume", -7);
        store.SetString("name", "Zoë \0 '; --"s);
        store.SetString("old", "x");
        EXPECT_TRUE(store.Save());
        store.DeleteKey("old");
        EXPECT_TRUE(store.Save());
        // Never saved, so the next store has to read -7.
        store.SetInt("volume", 1);
    }
    const PreferenceStore store(folder);
    EXPECT_EQ(store.GetInt("volume"), -7);
    EXPECT_EQ(store.GetString("name"), "Zoë \0 '; --"s);
    EXPECT_FALSE(store.HasKey("old"));
    // A value of the other type counts as missing and gives the fallback.
    EXPECT_EQ(store.GetInt("name", 5), 5);
    EXPECT_EQ(store.GetString("volume", "none"), "none");
    EXPECT_EQ(RightsOf(folder.Path() / "preferences.db"), 0600);
}

TEST(PreferenceStore, SetsADamagedFileAsideAndGoesOn)
{
    const DataFolder folder("");
    const fs::path file = folder.Path() / "preferences.db";
    folder.Write("preferences.db", "this was never a database, but long enough to look like one");
    PreferenceStore store(folder);
    EXPECT_FALSE(store.HasKey("volume"));
    EXPECT_TRUE(fs::exists(file.string() + ".damaged"));

    // The values alone take 25000 bytes, so both pieces overwritten below lie inside the file.
    for (int i = 0; i < 500; ++i)
        store.SetString("key" + std::to_string(i), std::string(50, 'x'));
    EXPECT_TRUE(store.Save());
    // A store that is damaged during the run is written again from memory.
    Overwrite(file, std::string(20000, '\xff'));
    store.SetInt("volume", 3);
    EXPECT_TRUE(store.Save());
    EXPECT_EQ(PreferenceStore(folder).GetInt("volume"), 3);
    EXPECT_TRUE(PreferenceStore(folder).HasKey("key499"));

    // Damages a page in the middle, which isn't read when the file is opened.
    Overwrite(file, std::string(4096, '\xff'), 3 * 4096);
    // The damage costs the stored values, but the next store can be saved again.
    EXPECT_FALSE(PreferenceStore(folder).HasKey("volume"));
    EXPECT_TRUE(PreferenceStore(folder).Save());
}

TEST(PreferenceStore, ReadsWhereNothingCanBeWritten)
{
    const DataFolder folder("");
    PreferenceStore written(folder);
    written.SetInt("volume", 3);
    ASSERT_TRUE(written.Save());

    // These serve as the child's exit codes.
    enum { Fine, Wrong, CannotTell };
    const auto readOnlyRun = [&] {
        if (!MountReadOnly(folder.Path()))
            return CannotTell;
        PreferenceStore store(folder);
        const bool isRead = store.GetInt("volume") == 3;
        store.SetInt("volume", 4);
        // Save reports the failure, while the new value still holds in memory for the rest of the
        // run.
        return isRead && !store.Save() && store.GetInt("volume") == 4 ? Fine : Wrong;
    };
    const int result = ExitCodeOf(readOnlyRun);
    if (result == CannotTell)
        GTEST_SKIP() << "This system doesn't allow tests to mount folders";
    EXPECT_EQ(result, Fine);

    written.SetInt("volume", 3);
    // A new key gives Save something to write, so that it reaches the flush where the child dies.
    written.SetInt("other", 1);
    ExitCodeOf([&] {
        diesAtFlush = true;
        return int(written.Save());
    });
    EXPECT_TRUE(fs::exists(folder.Path() / "preferences.db-journal"));
    // The journal can't be rolled back on a read-only mount, and yet the value has to be readable.
    EXPECT_EQ(ExitCodeOf(readOnlyRun), Fine);
}

TEST(SecretStore, GivesNothingAwayAndNoticesChanges)
{
    const DataFolder folder("");
    const DataFolder keyFolder("");
    const SecretStore store(folder, keyFolder.Path());
    EXPECT_EQ(store.Read(), std::nullopt);
    store.Write("token-12345");
    EXPECT_EQ(store.Read(), "token-12345");
    const std::string first = Contents(folder.Path() / "secret");
    EXPECT_EQ(first.find("token"), std::string::npos);
    store.Write("token-12345");
    // The same secret is stored as different bytes each time, so equal secrets can't be told from
    // the file.
    EXPECT_NE(Contents(folder.Path() / "secret"), first);

    Overwrite(folder.Path() / "secret", "?", 30);
    const std::string damaged = Contents(folder.Path() / "secret");
    // Changed bytes throw, whereas a missing key, further down, just means that there is no
    // secret.
    EXPECT_THROW(store.Read(), FileException);
    store.Write("another");
    EXPECT_EQ(store.Read(), "another");
    // Writing moves the unreadable file aside before it stores the new secret.
    EXPECT_EQ(Contents(folder.Path() / "secret.damaged"), damaged);
    keyFolder.Delete("key");
    EXPECT_EQ(store.Read(), std::nullopt);
    {
        // The old secret can't be read with a new key.
        const FullDisk full(folder.Path());
        // The 200 characters don't fit into the limit of 100 bytes.
        EXPECT_THROW(store.Write(std::string(200, '1')), FileException);
    }
    EXPECT_EQ(store.Read(), std::nullopt);
    store.Write("another");
    keyFolder.Delete("key");
    ExitCodeOf([&] {
        // The game is killed after it has written the new key.
        const FullDisk full(folder.Path());
        // FullDisk ignores this signal, so the default has to return after its constructor. The
        // write past the limit then kills the child.
        signal(SIGXFSZ, SIG_DFL);
        store.Write(std::string(200, '1'));
        return 0;
    });
    EXPECT_TRUE(keyFolder.Read("key"));
    // The new key doesn't belong to the old secret, which counts as no secret and not as damage.
    EXPECT_EQ(store.Read(), std::nullopt);
    store.Delete();
    EXPECT_EQ(store.Read(), std::nullopt);
}
