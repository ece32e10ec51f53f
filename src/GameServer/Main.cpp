/*
 * Starts the server from the command line and then looks after it on the main thread. It reads the
 * configuration, builds the Server, applies the options and prints port and pin; after that Serve
 * alternates between commands from the standard input and a look at the configuration's file time.
 * Options and input lines both end up in Steering::Obey, but a faulty option ends the program
 * while a faulty line only prints its failure.
 */
#include "GameLogic/LogicConfiguration.h"
#include "GameServer/Server.h"
#include "GameServer/Steering.h"
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/NetworkExceptions.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <array>
#include <charconv>
#include <iostream>
#include <poll.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

using namespace GameServer;
namespace fs = std::filesystem;

static const std::string Usage = R"(The game server for players on this machine.

    GameServer FOLDER CONFIGURATION [--port PORT] [--OPTION VALUE]...

FOLDER stores the players, and in events.log the events that their games report. CONFIGURATION is the file that ships
with the game; when it changes, all clients get the new one. The port is 8443 if not given. The options are for tests and
for trying the game out. The running server also takes them as lines of its standard input, like "slow 500":

)" + Steering::Usage();

static Ref<ClientConfigAndId> ReadConfiguration(const fs::path& path)
try {
    // The deleter closes the file on each way out, including the exceptions below. gzread also
    // passes through files that are not compressed.
    const std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(path.c_str(), "rb"), gzclose);
    if (!file)
        throw IOException(std::generic_category().message(errno));
    std::vector<uint8_t> bytes;
    std::array<uint8_t, 65536> part;
    int count;
    while ((count = gzread(file.get(), part.data(), unsigned(part.size()))) > 0)
        bytes.insert(bytes.end(), part.begin(), part.begin() + count);
    // gzread returns 0 at the end of the file and a negative number on an error, so the loop ends
    // for both.
    if (count < 0)
        throw IOException("It can't be unpacked");

    Eva1DataStreamReader reader;
    reader.SetInput(bytes);
    const auto configuration = reader.Read<Ref<ClientConfigAndId>>(false);
    configuration->OtherConfig->Logic->Init();
    return configuration;
} catch (const std::exception&) {
    // Adds the path and keeps the original failure as the cause.
    throw Exception("Cannot read " + path.string(), std::current_exception());
}

/// Prints the message of a failure, too, which says what the server was doing.
static void PrintEntry(const QorLogEntry& entry)
{
    std::string text = entry.Message;
    if (entry.Exception)
        text += (text.empty() ? "" : ": ") + FailureText(entry.Exception);
    // Log entries go to the error stream and stay out of the standard output, where the results of
    // commands appear.
    std::cerr << ToText(entry.Level) + ": " + Printable(text) + " (" + entry.Location() + ")\n";
}

/// Runs the complete lines of the input and prints a result for each.
static void Obey(Steering& steering, std::string& input)
{
    // A line without its end stays in the input for the next read: "slow 500\nsl" runs "slow 500"
    // and leaves "sl". A failing line is erased, too, because its exception is caught inside the
    // loop.
    for (size_t end; (end = input.find('\n')) != std::string::npos; input.erase(0, end + 1)) {
        try {
            steering.Obey(input.substr(0, end));
            // std::endl flushes, so a program that reads the results through a pipe gets them at
            // once.
            std::cout << "ok" << std::endl;
        } catch (const std::exception&) {
            std::cout << FailureText(std::current_exception()) << std::endl;
        }
    }
}

/// Reads commands from the standard input and reloads the configuration when its file changes. The server may be killed
/// at any time, since everything that it has answered is on disk. It ends by itself when its input is a pipe that is
/// closed.
static void Serve(Server& server, const fs::path& configuration, fs::file_time_type configurationTime)
{
    Steering steering(server.Game);
    struct stat kind { };
    fstat(STDIN_FILENO, &kind);
    pollfd watched {.fd = STDIN_FILENO, .events = POLLIN};
    std::string input;
    while (true) {
        // The timeout of 1000 milliseconds lets the file be checked about once a second when no
        // input comes.
        if (poll(&watched, 1, 1000) > 0) {
            char part[65536];
            const ssize_t count = read(STDIN_FILENO, part, sizeof part);
            if (count <= 0 && S_ISFIFO(kind.st_mode))
                return;
            // poll skips negative descriptors. Without this, an input at its end would be ready at
            // once each time, and the loop would spin instead of waiting.
            if (count <= 0)
                watched.fd = -1;
            input.append(part, size_t(std::max<ssize_t>(count, 0)));
            Obey(steering, input);
        }
        // With an error code, a file that is missing for a moment, as while it is being replaced,
        // is skipped instead of ending the server with an exception.
        std::error_code missing;
        const fs::file_time_type time = fs::last_write_time(configuration, missing);
        if (missing || time == configurationTime)
            continue;
        // Noted before reading, so that a broken file is reported once and not every second.
        configurationTime = time;
        try {
            // Reading comes before World::Do, so a file that can't be read leaves the world's
            // configuration untouched.
            const Ref<ClientConfigAndId> news = ReadConfiguration(configuration);
            server.Game.World.Do([&] { server.Game.World.Configure(news); });
        } catch (const std::exception&) {
            QorLog::Exception("The changed configuration was refused; the old one stays", std::current_exception());
        }
    }
}

static int ReadPort(std::string_view text)
{
    int port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    static constexpr int LastPort = 65535;
    // std::from_chars stops at the first character that doesn't fit: "80x" gives 80 with the end
    // before the x, which the second condition refuses. It accepts a minus sign, so negative
    // numbers need their own check.
    if (error != std::errc() || end != text.data() + text.size() || port < 0 || port > LastPort)
        throw ArgumentException("Not a port: " + std::string(text));
    return port;
}

int main(int argumentCount, char** arguments)
try {
    QorLog::SetConsole(PrintEntry);
    // The count includes the program's name, so complete pairs of options make it odd: 3 without
    // options, 5 with one.
    if (argumentCount < 3 || argumentCount % 2 == 0) {
        std::cerr << Usage;
        return 2;
    }
    int next = 3;
    int port = 8443;
    // The port is recognised only as the first option, because the server needs it before Steering
    // can take the others.
    if (next < argumentCount && std::string_view(arguments[next]) == "--port") {
        port = ReadPort(arguments[next + 1]);
        next += 2;
    }
    const fs::path configuration = arguments[2];
    std::error_code missing;
    // Taken before the file is read, so that Serve notices a change made during the start. An
    // error is ignored here, since reading a missing file fails with a better message.
    const fs::file_time_type configurationTime = fs::last_write_time(configuration, missing);
    Server server(arguments[1], ReadConfiguration(configuration), port);
    for (; next < argumentCount; next += 2) {
        const std::string_view option = arguments[next];
        // "--slow 500" becomes "slow 500", the same form as a line of the standard input.
        Steering(server.Game)
            .Obey(std::string(option.substr(option.starts_with("--") ? 2 : 0)) + " " + arguments[next + 1]);
    }
    std::cout << "Port: " << server.Port() << "\nPin: " << server.Pin() << std::endl;
    Serve(server, configuration, configurationTime);
    return 0;
} catch (const std::exception&) {
    std::cerr << FailureText(std::current_exception()) << "\n";
    return 1;
}
