/*
 * Reads, replaces and deletes files below one root folder with POSIX calls. A name first goes
 * through PathOf, which rejects it or joins it to the root. OpenFile then owns the descriptor and
 * passes a failed call to ThrowFailure, along with the name the caller gave. Write fills a side
 * file and renames it over the target, so a failure on the way leaves the target as it was.
 */
#include "DataFolder.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Settings.h"
#include "FilePath.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr mode_t OwnerOnly = S_IRUSR | S_IWUSR;

// Takes the error as a parameter, since building the text could change errno. A handler for
// FileException also gets the disk-full case, which derives from it.
[[noreturn]] void ThrowFailure(std::string_view name, const char* action, int error)
{
    const std::string text = std::string("Cannot ") + action + " " + std::string(name) + ": " + std::strerror(error);
    if (error == ENOSPC || error == EDQUOT)
        throw DiskFullException("Disk full. " + text);
    throw FileException(text);
}

// Climbs until it meets an existing folder or an empty path, then makes the missing ones on the
// way back. With only "a" present, "a/b/c" makes "a/b" first and "a/b/c" second.
void MakePrivateFolder(const fs::path& path, std::string_view name)
{
    std::error_code ignored;
    if (path.empty() || fs::is_directory(path, ignored))
        return;
    MakePrivateFolder(path.parent_path(), name);
    // Another process may make the folder after the check above, so EEXIST isn't a failure.
    if (mkdir(path.c_str(), S_IRWXU) != 0 && errno != EEXIST)
        ThrowFailure(name, "make", errno);
}

fs::path MakeTemporaryFolder()
{
    // mkdtemp replaces the X's in place, so it needs a string that can be written to.
    std::string path = fs::temp_directory_path() / "data-XXXXXX";
    if (!mkdtemp(path.data()))
        ThrowFailure(path, "make", errno);
    return path;
}

/// An open file. Closing is an explicit step, since a full disk may show only then.
class OpenFile {
public:
    // Name and action aren't copied, so both must outlive this object. The mode counts only when
    // the flags make open create a file.
    OpenFile(const fs::path& path, std::string_view name, int flags, const char* action)
        : _name(name), _action(action), _descriptor(open(path.c_str(), flags | O_CLOEXEC, OwnerOnly))
    {
        if (_descriptor < 0)
            Fail();
    }
    ~OpenFile()
    {
        if (_descriptor >= 0)
            close(_descriptor);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    // The size at the start is the upper limit: bytes appended later aren't read, and a file that
    // shrinks meanwhile gives a shorter result.
    std::string ReadAll()
    {
        struct stat facts { };
        if (fstat(_descriptor, &facts) != 0)
            Fail();
        std::string bytes(size_t(facts.st_size), '\0');
        size_t length = 0;
        while (length < bytes.size()) {
            const ssize_t count = read(_descriptor, bytes.data() + length, bytes.size() - length);
            if (count < 0 && errno != EINTR)
                Fail();
            if (count == 0)
                break;
            // An interrupted read returns -1, which counts as 0 bytes here, and the loop tries
            // again.
            length += size_t(std::max<ssize_t>(count, 0));
        }
        bytes.resize(length);
        return bytes;
    }

    // The system may take only a part: if it writes 4 of 10 bytes, the next round offers the other
    // 6.
    void WriteAll(std::string_view bytes)
    {
        while (!bytes.empty()) {
            const ssize_t count = write(_descriptor, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR)
                Fail();
            bytes.remove_prefix(size_t(std::max<ssize_t>(count, 0)));
        }
    }

    void Flush()
    {
        if (fsync(_descriptor) != 0)
            Fail();
    }

    void Close()
    {
        // The member becomes -1 before the result is known. Otherwise the destructor would close
        // the same number again after a failure, when it may already belong to another file.
        if (close(std::exchange(_descriptor, -1)) != 0)
            Fail();
    }

private:
    [[noreturn]] void Fail() const { ThrowFailure(_name, _action, errno); }

    std::string_view _name;
    const char* _action;
    int _descriptor;
};

} // namespace

// The flag is taken from the member, not from the moved parameter, so _folder must stay declared
// before _isTemporary.
DataFolder::DataFolder(fs::path folder) : _folder(std::move(folder)), _isTemporary(_folder.empty())
{
    if (_isTemporary)
        _folder = MakeTemporaryFolder();
    else
        Guarded(nullptr, [this] { MakePrivateFolder(_folder, "the data folder"); });
}

DataFolder::DataFolder(World& world) : DataFolder(world.Part<Settings>().DataPath) { }

DataFolder::~DataFolder()
{
    std::error_code ignored;
    if (_isTemporary)
        fs::remove_all(_folder, ignored);
}

bool DataFolder::Has(std::string_view name) const
{
    std::error_code ignored;
    return fs::is_regular_file(PathOf(name), ignored);
}

std::optional<std::string> DataFolder::Read(std::string_view name) const
{
    const fs::path path = PathOf(name);
    // Only a missing file gives none. Other refusals are left to open, which throws with the
    // reason.
    if (access(path.c_str(), F_OK) != 0 && errno == ENOENT)
        return std::nullopt;
    return OpenFile(path, name, O_RDONLY, "read").ReadAll();
}

void DataFolder::Write(std::string_view name, std::string_view bytes, bool waitsForDisk) const
{
    const fs::path path = PathOf(name);
    // The side file is in the target's folder, because rename can't cross file systems.
    const fs::path side = path.string() + "~";
    MakePrivateFolder(path.parent_path(), name);
    try {
        // A file left over from a crash could belong to somebody else.
        unlink(side.c_str());
        // O_EXCL refuses an existing file, so the bytes go only into one created here with the
        // owner's permissions.
        OpenFile file(side, name, O_WRONLY | O_CREAT | O_EXCL, "write");
        file.WriteAll(bytes);
        if (waitsForDisk)
            file.Flush();
        // Must come before the rename: an error that shows only on closing then still leaves the
        // old file in place.
        file.Close();
        if (rename(side.c_str(), path.c_str()) != 0)
            ThrowFailure(name, "replace", errno);
    } catch (...) {
        unlink(side.c_str());
        throw;
    }
}

void DataFolder::Delete(std::string_view name) const
{
    const fs::path path = PathOf(name);
    if (unlink(path.c_str()) != 0 && errno != ENOENT)
        ThrowFailure(name, "delete", errno);
}

void DataFolder::MakeFolder(std::string_view name) const
{
    MakePrivateFolder(PathOf(name), name);
}

void DataFolder::DeleteFolder(std::string_view name) const
{
    const fs::path path = PathOf(name);
    std::error_code error;
    fs::remove_all(path, error);
    if (error)
        ThrowFailure(name, "delete", error.value());
}

// The check must come before the join, since joining an absolute path would drop the root folder
// altogether.
fs::path DataFolder::PathOf(std::string_view name) const
{
    if (!IsPlainPath(name))
        throw FileException("Not the name of a file: " + std::string(name));
    return _folder / name;
}

} // namespace Engine
