/*
 * Turns a line of text into a change of the running game. Obey splits the line at its first space,
 * looks the name up in the table Commands and runs the matching function inside World.Do, with the
 * rest of the line as its value. Some functions only set a switch that other code reads later,
 * others act at once on all players or on all open sessions. Configuration and laws are changed by
 * writing them as a JSON tree, merging the changes into it and reading the result back. Wrong
 * input is reported by throwing an ArgumentException.
 */
#include "GameServer/Steering.h"

#include "GameServer/PlayerSession.h"

#include <charconv>
#include <iomanip>
#include <sstream>

namespace GameServer {

namespace {

/// Removes a whole number from the start of the text and returns it.
int TakeNumber(std::string_view& text)
{
    int number = 0;
    // from_chars takes a minus sign but neither a plus nor leading spaces, and it reports an empty
    // text or a number too large for an int as an error. Only a space or the end may follow, so
    // "5x" is refused.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const auto length = size_t(end - text.data());
    if (error != std::errc() || (length < text.size() && text[length] != ' '))
        throw ArgumentException("Expected a whole number in place of \"" + std::string(text) + "\"");
    // The space after the number goes too: "60 Too loud" returns 60 and leaves "Too loud". For
    // "60" alone there is no space to remove, hence the limit.
    text.remove_prefix(std::min(length + 1, text.size()));
    return number;
}

// The switch is a template argument, so that each instance is a plain function that fits
// Command::Obey.
template <std::atomic<int> TestSwitches::*Switch> void Set(Game& game, std::string_view value)
{
    const int number = TakeNumber(value);
    // TakeNumber has removed the number from the value, so anything left, as in "5 6", is too
    // much.
    if (number < 0 || !value.empty())
        throw ArgumentException("Expected one number, 0 or more");
    game.Switches.*Switch = number;
}

void Push(Game& game, std::string_view text)
{
    const auto operations = FromJson<List<Ref<PendingOperation>>>(std::string(text));
    // The same list goes to each player, online or not, and ids given in the text are dropped
    // beforehand.
    for (const Ref<PendingOperation>& operation : operations)
        operation->Id.clear();
    for (const BsonObjectId& player : game.World.Players.Ids())
        game.World.Push(player, operations);
}

void SendToAll(Game& game, const Ref<ServerToClientMessage>& message)
{
    // Reaches only players with an open session, unlike the commands that go through Players.Ids.
    game.World.ForEachSession([&](PlayerSession& session) { game.World.Send(session, message); });
}

void Ban(Game& game, std::string_view value)
{
    const int seconds = TakeNumber(value);
    // What follows the number is the reason: "60 Too loud" bans for 60 seconds with "Too loud",
    // and "0" alone uses the default. The ban is stored first, because the sessions then read it
    // from the accounts.
    game.Accounts.Ban(seconds, value.empty() ? "server.banned" : std::string(value));
    game.World.ForEachSession([&](PlayerSession& session) { session.Ban(game.Accounts.BanOf(session.PlayerId())); });
}

void Announce(Game& game, std::string_view text)
{
    // Stored before sending, as the message for the open sessions is fetched from the accounts.
    game.Accounts.Announce(std::string(text));
    SendToAll(game, game.Accounts.AnnouncementAfter(-1));
}

/// The member that identifies a record in a list; null for other items.
const JsonValue* IdOf(const JsonValue& item)
{
    // The order decides: an item with both "id" and "slotId" is known by its "id".
    for (const char* name : {"id", "slotId", "productId"}) {
        if (const JsonValue* const id = item.IsObject() ? FindMember(item, name) : nullptr)
            return id;
    }
    return nullptr;
}

/// Overwrites the members that the changes name. Records with new ids are added to their list.
void Merge(JsonValue& target, const JsonValue& changes, JsonDocument::AllocatorType& allocator)
{
    // An empty list counts as having no ids. An empty list in the changes therefore clears the
    // target's list through the last branch, instead of leaving it as it was.
    const auto hasIds = [](const JsonValue& list) {
        return list.IsArray() && !list.Empty() && std::all_of(list.Begin(), list.End(), IdOf);
    };
    if (target.IsObject() && changes.IsObject()) {
        for (const auto& change : changes.GetObject()) {
            // Members that the changes don't name keep their values, so {"logic": {"pvp":
            // {"enabled": false}}} touches a single one. New members are copied with the target's
            // allocator, because the tree with the changes is gone after the merge.
            const auto known = target.FindMember(change.name);
            if (known != target.MemberEnd())
                Merge(known->value, change.value, allocator);
            else
                target.AddMember(JsonValue(change.name, allocator), JsonValue(change.value, allocator), allocator);
        }
    } else if (hasIds(target) && hasIds(changes)) {
        for (const JsonValue& change : changes.GetArray()) {
            // The search is repeated for each change, since adding a record can move the list in
            // memory. It also covers records added in this loop, so a second change with the same
            // new id is merged into the first. IdOf can't be null here, as both lists were checked
            // and added records have ids too.
            const auto known = std::find_if(
                target.Begin(), target.End(), [&](const JsonValue& item) { return *IdOf(item) == *IdOf(change); });
            if (known != target.End())
                Merge(*known, change, allocator);
            else
                target.PushBack(JsonValue(change, allocator), allocator);
        }
    } else {
        // Plain values, lists without ids and values of different kinds are replaced as a whole:
        // [1, 2] changed by [3] becomes [3].
        target.CopyFrom(changes, allocator);
    }
}

void Configure(Game& game, std::string_view changes)
{
    const ClientConfigAndId& current = game.World.Configuration();
    // Works on a copy, as the language overrides are kept apart from the rest and have to be put
    // into the same tree for the changes to reach them.
    ClientConfig whole = *current.OtherConfig;
    whole.LanguageOverrides = current.LanguageOverridesConfig;
    JsonDocument tree = JsonHandler::Write(whole);
    Merge(tree, ParseJson(changes), tree.GetAllocator());
    const auto next = New<ClientConfigAndId>();
    next->OtherConfig = JsonHandler::Read<Ref<ClientConfig>>(tree);
    // Takes the overrides out of the merged configuration again and leaves null there, as the two
    // parts are stored separately. The ids are calculated after this, when both parts are final.
    next->LanguageOverridesConfig = std::exchange(next->OtherConfig->LanguageOverrides, nullptr);
    next->CalculateIds();
    game.World.Configure(next);
}

void ChangeLaws(Game& game, std::string_view changes)
{
    // Starts from the current laws, so the changes of earlier commands stay in force unless they
    // are named again.
    JsonDocument tree = JsonHandler::Write(game.Switches.Laws);
    Merge(tree, ParseJson(changes), tree.GetAllocator());
    game.Switches.Laws = JsonHandler::Read<ConnectionBasedConfig>(tree);
}

struct Command {
    std::string_view Name;
    std::string_view Value;
    std::string_view Help;
    // A plain function pointer, so lambdas in the table can't capture anything and get the game as
    // an argument.
    void (*Obey)(Game& game, std::string_view value);
};

// Obey takes the first entry with a matching name, so names have to be unique. Usage prints the
// entries in this order.
constexpr Command Commands[] {
    {"slow", "MILLISECONDS", "delays each message", Set<&TestSwitches::Slow>},
    {"deaf", "TIMES", "loses that many of its messages", Set<&TestSwitches::Deaf>},
    {"disconnecting", "TIMES", "carries out that many requests, but closes the connection instead of answering",
        Set<&TestSwitches::Disconnecting>},
    {"conflicting", "TIMES", "refuses that many updates as conflicts", Set<&TestSwitches::Conflicting>},
    {"refusing", "TIMES", "refuses that many names of players", Set<&TestSwitches::Refusing>},
    {"deprecated", "TIMES", "refuses that many clients as outdated", Set<&TestSwitches::Deprecated>},
    {"opponents", "STATUS", "0 opponents are found, 1 with another version, 2 online, 3 an error",
        Set<&TestSwitches::Opponents>},
    {"seasoned", "1", "new players own some of everything and have completed all lessons, with 2 only the first one",
        Set<&TestSwitches::Seasoned>},
    {"invented", "1", "adds some forty invented players to alliances and ranks; with 2 they also act by themselves",
        [](Game& game, std::string_view value) {
            Set<&TestSwitches::Invented>(game, value);
            // Any number but 0 creates the players, and MoveIn does nothing if they exist. With 0
            // they stay in the world but no longer act by themselves.
            if (game.Switches.Invented)
                game.Invented.MoveIn();
        }},
    {"makers", "1", "lets clients do what only developers may: give their players things, move the clock",
        Set<&TestSwitches::Makers>},
    {"reject", "[MESSAGE]", "answers requests of that class with an error; without a class, none any more",
        [](Game& game, std::string_view name) { game.Switches.Rejected = name; }},
    {"ignore", "[MESSAGE]", "ignores requests of that class; without a class, none any more",
        [](Game& game, std::string_view name) { game.Switches.Ignored = name; }},
    {"laws", "CHANGES", "tells clients about the laws of their country: {\"underGdpr\": true}", ChangeLaws},
    {"announce", "[TEXT]", "pins a text for all players; without a text, removes it", Announce},
    {"time", "SECONDS", "moves the server's clock forward",
        [](Game& game, std::string_view value) { game.World.Clock.Move(TakeNumber(value)); }},
    {"ban", "SECONDS [REASON]", "bans all players, permanently with 0", Ban},
    {"pardon", "", "ends the ban", [](Game& game, std::string_view) { game.Accounts.Pardon(); }},
    {"restart", "", "asks all clients to restart",
        [](Game& game, std::string_view) { SendToAll(game, game.Accounts.RequestRestart()); }},
    {"join", "", "lets an invented player join each alliance with real players",
        [](Game& game, std::string_view) { game.Invented.Join(); }},
    {"leave", "", "lets one leave them", [](Game& game, std::string_view) { game.Invented.Leave(); }},
    {"say", "[TEXT]", "lets one write in their chats",
        [](Game& game, std::string_view text) { game.Invented.Say(std::string(text)); }},
    {"promote", "", "lets their leaders promote the real players",
        [](Game& game, std::string_view) { game.Invented.Promote(); }},
    {"demote", "", "lets their leaders demote them, or kick those of the lowest rank",
        [](Game& game, std::string_view) { game.Invented.Demote(); }},
    {"hunt", "DAMAGE", "lets one damage their hordes",
        [](Game& game, std::string_view damage) { game.Invented.Hunt(TakeNumber(damage)); }},
    {"attack", "", "lets invented players attack all real ones",
        [](Game& game, std::string_view) { game.Invented.Attack(); }},
    {"mail", "NUMBER", "sends all players one of six mails; the fourth and the sixth have a gift",
        [](Game& game, std::string_view value) {
            const int number = TakeNumber(value);
            // The number's range is checked by Mails::Send, for each player anew.
            for (const BsonObjectId& player : game.World.Players.Ids())
                game.Mails.Send(player, number);
        }},
    {"configure", "CHANGES",
        "updates the configuration while people play: {\"logic\": {\"pvp\": {\"enabled\": false}}}", Configure},
    {"push", "OPERATIONS", "sends all players pending operations, a list as JSON", Push},
    {"send", "MESSAGE", "sends a message to all players who are online, as JSON",
        [](Game& game, std::string_view text) {
            SendToAll(game, FromJson<Ref<ServerToClientMessage>>(std::string(text)));
        }},
};

} // namespace

std::string Steering::Usage()
{
    std::ostringstream text;
    // The width holds for one output only and is set again for each column. Longer texts are not
    // cut, they push the help to the right.
    for (const Command& command : Commands)
        text << "    " << std::left << std::setw(15) << command.Name << std::setw(18) << command.Value << command.Help
             << "\n";
    return text.str();
}

void Steering::Obey(const std::string& line)
{
    // Without a space, find returns npos, and the limit makes the whole line the name. "slow 500"
    // gives the value "500", "restart" an empty one.
    const size_t space = std::min(line.find(' '), line.size());
    for (const Command& command : Commands) {
        if (command.Name == std::string_view(line).substr(0, space)) {
            // The lambda refers to the line and the command by reference, so Do has to run it
            // before it returns.
            return _game.World.Do(
                [&] { command.Obey(_game, std::string_view(line).substr(std::min(space + 1, line.size()))); });
        }
    }
    throw ArgumentException("There is no command \"" + line.substr(0, space) + "\"");
}

} // namespace GameServer
