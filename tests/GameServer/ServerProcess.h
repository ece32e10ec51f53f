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

/// Runs the server as a program with its own folder, behind a link that can be delayed and cut. The program and the
/// folder go with this object.
class ServerProcess {
public:
    /// Options from the program's usage:
    using Options = std::vector<std::string>;

    explicit ServerProcess(const ClientConfigAndId& configuration, Options options = {});
    /// Takes a file with a shipped configuration.
    explicit ServerProcess(const std::filesystem::path& configuration, Options options = {});
    ~ServerProcess();

    // Clients need these to connect. They stay the same when the server restarts.

    int Port() const { return Link.Port(); }
    const std::string& Pin() const { return _pin; }

    const std::filesystem::path& Folder() const { return _folder; }

    /// Kills the program.
    void Kill() { _program = nullptr; }
    /// Restarts it with its data.
    void Start();

    CuttingRelay Link;

    // Only while it runs.

    /// Sends a command like "slow 500"; the usage lists them all.
    void Tell(const std::string& line);
    /// Sends pending operations to all players.
    void Push(const Support::List<Support::Ref<GameLogic::PendingOperation>>& operations);
    void Send(const ServerToClientMessage& message);
    /// Replaces its configuration file, which it checks every second.
    void Configure(const ClientConfigAndId& configuration) const;

private:
    std::filesystem::path _folder;
    Options _options;
    std::string _pin;
    std::unique_ptr<ChildProgram> _program;
};

} // namespace GameServer
