#include "ServerProcess.h"

#include "GameLogic/Operations/PendingOperation.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/Json/JsonHandler.h"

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

ServerProcess::ServerProcess(const ClientConfigAndId& configuration, Options options) : _folder(MakeFolder())
{
    Configure(configuration);
    Start(std::move(options));
}

ServerProcess::ServerProcess(const fs::path& configuration, Options options) : _folder(MakeFolder())
{
    fs::copy_file(configuration, _folder / "configuration");
    Start(std::move(options));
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

void ServerProcess::Start(Options options)
{
    Kill();
    // It lies beside the test program.
    const std::string program = fs::read_symlink("/proc/self/exe").replace_filename("GameServer");
    options.insert(options.begin(), {program, _folder / "players", _folder / "configuration", "--port", "0"});
    std::vector<char*> arguments;
    for (std::string& text : options)
        arguments.push_back(text.data());
    arguments.push_back(nullptr);

    int input[2];
    int output[2];
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0)
        throw std::runtime_error("No pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    const int error = posix_spawn(&_id, program.c_str(), &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    close(output[1]);
    _input.reset(fdopen(input[1], "w"));
    _output.reset(fdopen(output[0], "r"));
    int port = 0;
    char pin[65] {};
    if (error != 0 || fscanf(_output.get(), "Port: %d Pin: %64s%*c", &port, pin) != 2)
        throw std::runtime_error("The program " + program + " does not start");
    Link.SetServerPort(port);
    _pin = pin;
}

void ServerProcess::Tell(const std::string& line)
{
    fprintf(_input.get(), "%s\n", line.c_str());
    fflush(_input.get());
    char answer[1024] {};
    if (!fgets(answer, sizeof answer, _output.get()) || std::string(answer) != "ok\n")
        throw std::runtime_error("The server does not obey \"" + line + "\": " + answer);
}

void ServerProcess::Push(const List<Ref<PendingOperation>>& operations)
{
    Tell("push " + ToJsonText(JsonHandler::Write(operations)));
}

void ServerProcess::Send(const ServerToClientMessage& message)
{
    Tell("send " + ToJsonText(JsonHandler::Write(message)));
}

void ServerProcess::Configure(const ClientConfigAndId& configuration) const
{
    Eva1DataWriter writer;
    writer.Write(configuration);
    const auto bytes = writer.Written();
    const fs::path written = _folder / "configuration.new";
    std::ofstream(written, std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    fs::rename(written, _folder / "configuration");
}

} // namespace GameServer
