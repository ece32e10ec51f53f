#pragma once

#include "ChildProgram.h"
#include "CuttingRelay.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Messages/ServerToClientMessage.h"
#include "Support/List.h"

#include <filesystem>

namespace GameLogic {
class PendingOperation;
}

namespace GameServer {

/// The local server as a program of its own, with a folder of its own, reached through a link that can be cut. Both end
/// with this.
class ServerProcess {
public:
    /// What the program's usage lists: {"--slow", "500"}.
    using Options = std::vector<std::string>;

    explicit ServerProcess(const ClientConfigAndId& configuration, Options options = {});
    /// With a configuration as the game ships with.
    explicit ServerProcess(const std::filesystem::path& configuration, Options options = {});
    ~ServerProcess();

    // What a client must know. It stays the same when the server starts again.

    int Port() const { return Link.Port(); }
    const std::string& Pin() const { return _pin; }

    const std::filesystem::path& Folder() const { return _folder; }

    /// Ends the program as it stands.
    void Kill() { _program = nullptr; }
    /// Starts it again with the data that it had.
    void Start();

    CuttingRelay Link;

    // While it runs.

    /// Obeys a line like "slow 500"; the usage lists them all.
    void Tell(const std::string& line);
    /// Pending operations for everybody who has an account.
    void Push(const Support::List<Support::Ref<GameLogic::PendingOperation>>& operations);
    void Send(const ServerToClientMessage& message);
    /// Replaces the file of its configuration, which it soon notices.
    void Configure(const ClientConfigAndId& configuration) const;

private:
    std::filesystem::path _folder;
    Options _options;
    std::string _pin;
    std::unique_ptr<ChildProgram> _program;
};

} // namespace GameServer
