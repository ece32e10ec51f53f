/*
 * Appends the events that a client reports to a text file, one line each, and moves the file aside
 * once it has outgrown its limit.
 */
#include "GameServer/Players/EventLog.h"

#include "Support/Text.h"

#include <fstream>

namespace GameServer {

namespace fs = std::filesystem;

void EventLog::Write(const BsonObjectId& player, const std::optional<List<ClientEvent>>& events)
{
    static constexpr uintmax_t MaxSize = 10'000'000;
    if (!events || events->IsEmpty())
        return;
    // On a full disk the events are lost, but the request succeeds.
    std::error_code ignored;
    // Checked once for each call, so the file can pass the limit by one batch. A missing file sets
    // the error code and skips the renaming, which otherwise replaces the previous old file.
    if (const uintmax_t size = fs::file_size(_file, ignored); !ignored && size > MaxSize)
        fs::rename(_file, _file.string() + ".old", ignored);
    std::ofstream log(_file, std::ios::app);
    for (const ClientEvent& event : *events) {
        std::string line = std::to_string(event.Timestamp) + " " + player.ToString() + " " + event.EventType;
        for (const std::optional<std::string>& part : {event.Location, event.EngineObjectName, event.Message})
            line += part ? " " + *part : "";
        if (event.DuplicateCount > 0)
            line += " (and " + std::to_string(event.DuplicateCount) + " more)";
        log << Printable(line) << "\n";
    }
}

} // namespace GameServer
