#pragma once

#include "Networking/Messages/ClientEvent.h"

#include <filesystem>

namespace GameServer {

using namespace Support;
using namespace Networking;

/// A log of the events that clients report, one line each. The latest 10 to 20 MB are kept, in two files.
class EventLog {
public:
    explicit EventLog(std::filesystem::path file) : _file(std::move(file)) { }

    void Write(const BsonObjectId& player, const std::optional<List<ClientEvent>>& events);

private:
    const std::filesystem::path _file;
};

} // namespace GameServer
