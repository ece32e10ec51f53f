#pragma once

#include "CuttingRelay.h"
#include "Networking/Config/ClientConfigAndId.h"

#include <filesystem>

namespace GameServer {

/// The local server as a program of its own, with a folder of its own, reached through a link that can be cut. Both end
/// with this.
class ServerProcess {
public:
    /// What the program's usage lists: {"--slow", "500"}.
    using Switches = std::vector<std::string>;

    explicit ServerProcess(const ClientConfigAndId& configuration, Switches switches = {});
    /// With a configuration as the game ships with.
    explicit ServerProcess(const std::filesystem::path& configuration, Switches switches = {});
    ~ServerProcess();

    // What a client must know. It stays the same when the server starts again.

    int Port() const { return Link.Port(); }
    const std::string& Pin() const { return _pin; }

    const std::filesystem::path& Folder() const { return _folder; }

    /// Ends the program as it stands.
    void Kill();
    /// Starts it again with the data that it had.
    void Start(Switches switches = {});

    CuttingRelay Link;

private:
    std::filesystem::path _folder;
    std::string _pin;
    pid_t _id = 0;
};

} // namespace GameServer
