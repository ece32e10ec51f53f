#include "GameServer/Steering.h"

#include "GameServer/Server.h"
#include "Support/Json/JsonHandler.h"

#include <charconv>
#include <iomanip>
#include <sstream>

namespace GameServer {

namespace {

/// A whole number at the start of the text, which is taken away.
int TakeNumber(std::string_view& text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const auto length = size_t(end - text.data());
    if (error != std::errc() || (length < text.size() && text[length] != ' '))
        throw ArgumentException("A whole number is due in place of \"" + std::string(text) + "\"");
    text.remove_prefix(std::min(length + 1, text.size()));
    return number;
}

template <std::atomic<int> TestSwitches::*Switch> void Set(Server& server, std::string_view value)
{
    const int number = TakeNumber(value);
    if (number < 0 || !value.empty())
        throw ArgumentException("One number from 0 on is due");
    server.Switches.*Switch = number;
}

void Push(Server& server, std::string_view operations)
{
    server.Rules().Push(JsonHandler::Read<List<Ref<PendingOperation>>>(ParseJson(std::string(operations))));
    server.ForEachPlayer([](PlayerSession& session) { session.SendPendingOperations(); });
}

void Send(Server& server, std::string_view text)
{
    const auto message = JsonHandler::Read<Ref<ServerToClientMessage>>(ParseJson(std::string(text)));
    server.ForEachPlayer([&](PlayerSession& session) { session.Send(*message); });
}

void Ban(Server& server, std::string_view value)
{
    const int seconds = TakeNumber(value);
    server.Rules().Ban(seconds, value.empty() ? "server.banned" : std::string(value));
    server.ForEachPlayer([&](PlayerSession& session) { session.Ban(*server.Rules().BanOf(session.DeviceId())); });
}

void Restart(Server& server, std::string_view)
{
    const ForcedAppRestartNotification notification = server.Rules().RequestRestart();
    server.ForEachPlayer([&](PlayerSession& session) { session.Send(notification); });
}

struct Command {
    std::string_view Name;
    std::string_view Value;
    std::string_view Help;
    void (*Obey)(Server& server, std::string_view value);
};

constexpr Command Commands[] {
    {"slow", "MILLISECONDS", "before each message", Set<&TestSwitches::Slow>},
    {"deaf", "TIMES", "nothing is sent in place of a message", Set<&TestSwitches::Deaf>},
    {"disconnecting", "TIMES", "it does what it is asked and hangs up", Set<&TestSwitches::Disconnecting>},
    {"conflicting", "TIMES", "it refuses an update", Set<&TestSwitches::Conflicting>},
    {"refusing", "TIMES", "it refuses a player's name", Set<&TestSwitches::Refusing>},
    {"deprecated", "TIMES", "it refuses a client's version", Set<&TestSwitches::Deprecated>},
    {"opponents", "STATUS", "0 there are some, 1 of another version, 2 online, 3 an error",
        Set<&TestSwitches::Opponents>},
    {"seasoned", "1", "new players own some of everything and know the lessons, with 2 only the first one",
        Set<&TestSwitches::Seasoned>},
    {"time-edits", "1", "clients may move the server's clock", Set<&TestSwitches::TimeEdits>},
    {"time", "SECONDS", "moves the server's clock on",
        [](Server& server, std::string_view value) { server.Rules().MoveTime(TakeNumber(value)); }},
    {"ban", "SECONDS [REASON]", "bans everybody, for good with 0", Ban},
    {"pardon", "", "ends the ban", [](Server& server, std::string_view) { server.Rules().Pardon(); }},
    {"restart", "", "asks everybody to start the game again", Restart},
    {"push", "OPERATIONS", "a list of pending operations for everybody, as JSON", Push},
    {"send", "MESSAGE", "one of the server's messages to all who play, as JSON", Send},
};

} // namespace

std::string Steering::Usage()
{
    std::ostringstream text;
    for (const Command& command : Commands)
        text << "    " << std::left << std::setw(15) << command.Name << std::setw(18) << command.Value << command.Help
             << "\n";
    return text.str();
}

void Steering::Obey(const std::string& line)
{
    const size_t space = std::min(line.find(' '), line.size());
    for (const Command& command : Commands) {
        if (command.Name == std::string_view(line).substr(0, space))
            return command.Obey(_server, std::string_view(line).substr(std::min(space + 1, line.size())));
    }
    throw ArgumentException("There is no command \"" + line.substr(0, space) + "\"");
}

} // namespace GameServer
