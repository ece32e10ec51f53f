/*
 * Makes writes fail for the length of a scope, so tests can see how code copes with a bad disk.
 * Each constructor notes the process's present capabilities or limit before it lowers them, and
 * the destructor puts them back.
 */
#pragma once

#include <array>
#include <csignal>
#include <filesystem>
#include <linux/capability.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace Engine {

/// Makes a folder read-only during its life, also for root.
class ReadOnlyFolder {
public:
    explicit ReadOnlyFolder(std::filesystem::path folder) : _folder(std::move(folder))
    {
        std::filesystem::permissions(_folder, std::filesystem::perms(0500));
        // Root may write despite the folder's mode through this capability, so it is dropped as
        // well.
        syscall(SYS_capget, &_header, _rights.data());
        auto less = _rights;
        less[0].effective &= ~(1u << CAP_DAC_OVERRIDE);
        syscall(SYS_capset, &_header, less.data());
    }
    ~ReadOnlyFolder()
    {
        syscall(SYS_capset, &_header, _rights.data());
        std::filesystem::permissions(_folder, std::filesystem::perms(0700));
    }

private:
    std::filesystem::path _folder;
    __user_cap_header_struct _header {_LINUX_CAPABILITY_VERSION_3, 0};
    std::array<__user_cap_data_struct, 2> _rights {};
};

/// Limits files to a few bytes during its life.
class FullDisk {
public:
    explicit FullDisk(const std::filesystem::path&)
    {
        // Going past the limit raises this signal, which would end the process. Ignored, it lets
        // the write fail with an error.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &_before);
        // Only the soft limit drops, as a lowered hard limit couldn't be raised again without
        // privileges.
        const rlimit few {100, _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &few);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

private:
    rlimit _before {};
};

} // namespace Engine
