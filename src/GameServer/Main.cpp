#include "GameLogic/LogicConfiguration.h"
#include "GameServer/Server.h"
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/NetworkExceptions.h"

#include <array>
#include <charconv>
#include <iostream>
#include <map>
#include <unistd.h>
#include <zlib.h>

using namespace GameServer;

static constexpr const char* Usage = R"(The game server for players on this machine.

    GameServer FOLDER CONFIGURATION [OPTION NUMBER]...

FOLDER keeps the players; CONFIGURATION is the file that the game ships with.

    --port           where to listen, 8443 if not given
    --slow           milliseconds before each answer

The others say with which message of a connection, from 1 on, the server begins to misbehave:

    --deaf           it answers no more
    --disconnecting  it does what it is asked and hangs up
    --conflicting    it refuses updates
)";

static Ref<ClientConfigAndId> ReadConfiguration(const char* path)
try {
    const std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(path, "rb"), gzclose);
    if (!file)
        throw IOException(std::generic_category().message(errno));
    std::vector<uint8_t> bytes;
    std::array<uint8_t, 65536> part;
    int count;
    while ((count = gzread(file.get(), part.data(), unsigned(part.size()))) > 0)
        bytes.insert(bytes.end(), part.begin(), part.begin() + count);
    if (count < 0)
        throw IOException("It can't be unpacked");

    Eva1DataStreamReader reader;
    reader.SetInput(bytes);
    const auto configuration = reader.Read<Ref<ClientConfigAndId>>(false);
    configuration->OtherConfig->Logic->Init();
    return configuration;
} catch (const std::exception&) {
    throw Exception("Cannot read " + std::string(path), std::current_exception());
}

/// Whether the text is a whole number from 0 on, which then goes into the value.
static bool ReadNumber(std::string_view text, int& value)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() && value >= 0;
}

int main(int argumentCount, char** arguments)
try {
    int port = 8443;
    TestSwitches switches;
    const std::map<std::string_view, int*> options {{"--port", &port}, {"--slow", &switches.Slow},
        {"--deaf", &switches.Deaf}, {"--disconnecting", &switches.Disconnecting},
        {"--conflicting", &switches.Conflicting}};
    bool isUnderstood = argumentCount >= 3 && argumentCount % 2 == 1;
    for (int i = 3; isUnderstood && i < argumentCount; i += 2)
        isUnderstood = options.contains(arguments[i]) && ReadNumber(arguments[i + 1], *options.at(arguments[i]));
    static constexpr int LastPort = 65535;
    if (!isUnderstood || port > LastPort) {
        std::cerr << Usage;
        return 2;
    }

    const Server server(arguments[1], ReadConfiguration(arguments[2]), port, switches);
    std::cout << "Port: " << server.Port() << "\nPin: " << server.Pin() << std::endl;
    // What was answered is on disk, so the server can be ended at any time.
    while (true)
        pause();
} catch (const std::exception&) {
    std::cerr << FailureText(std::current_exception()) << "\n";
    return 1;
}
