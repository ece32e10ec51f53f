#include "ServerProcess.h"

#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/BsonObjectId.h"

#include <fcntl.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace GameServer {

namespace fs = std::filesystem;

static fs::path MakeFolder()
{
    const fs::path folder = fs::temp_directory_path() / ("server-" + BsonObjectId::GenerateRandom().ToString());
    fs::create_directory(folder);
    return folder;
}

ServerProcess::ServerProcess(const ClientConfigAndId& configuration, Switches switches) : _folder(MakeFolder())
{
    Eva1DataWriter writer;
    writer.Write(configuration);
    const auto bytes = writer.Written();
    std::ofstream(_folder / "configuration", std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    Start(std::move(switches));
}

ServerProcess::ServerProcess(const fs::path& configuration, Switches switches) : _folder(MakeFolder())
{
    fs::copy_file(configuration, _folder / "configuration");
    Start(std::move(switches));
}

ServerProcess::~ServerProcess()
{
    Kill();
    fs::remove_all(_folder);
}

void ServerProcess::Kill()
{
    if (_id == 0)
        return;
    kill(_id, SIGKILL);
    waitpid(_id, nullptr, 0);
    _id = 0;
}

void ServerProcess::Start(Switches switches)
{
    Kill();
    // It lies beside the test program.
    const std::string program = fs::read_symlink("/proc/self/exe").replace_filename("GameServer");
    switches.insert(switches.begin(), {program, _folder / "players", _folder / "configuration", "--port", "0"});
    std::vector<char*> arguments;
    for (std::string& text : switches)
        arguments.push_back(text.data());
    arguments.push_back(nullptr);

    int output[2];
    if (pipe2(output, O_CLOEXEC) != 0)
        throw std::runtime_error("No pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    const int error = posix_spawn(&_id, program.c_str(), &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(output[1]);
    FILE* const lines = fdopen(output[0], "r");
    int port = 0;
    char pin[65] {};
    const int found = error == 0 ? fscanf(lines, "Port: %d Pin: %64s", &port, pin) : 0;
    fclose(lines);
    if (found != 2)
        throw std::runtime_error("The program " + program + " does not start");
    Link.SetServerPort(port);
    _pin = pin;
}

} // namespace GameServer
