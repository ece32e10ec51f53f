#include "ServerProcess.h"

#include "GameLogic/Operations/PendingOperation.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/Json/JsonHandler.h"

#include <fstream>

namespace GameServer {

using namespace GameLogic;

namespace fs = std::filesystem;

static fs::path MakeFolder()
{
    const fs::path folder = fs::temp_directory_path() / ("server-" + BsonObjectId::GenerateRandom().ToString());
    fs::create_directory(folder);
    return folder;
}

ServerProcess::ServerProcess(const ClientConfigAndId& configuration, Options options)
    : _folder(MakeFolder()), _options(std::move(options))
{
    Configure(configuration);
    Start();
}

ServerProcess::ServerProcess(const fs::path& configuration, Options options)
    : _folder(MakeFolder()), _options(std::move(options))
{
    fs::copy_file(configuration, _folder / "configuration");
    Start();
}

ServerProcess::~ServerProcess()
{
    Kill();
    fs::remove_all(_folder);
}

void ServerProcess::Start()
{
    Kill();
    Options arguments {_folder / "players", _folder / "configuration", "--port", "0"};
    arguments.insert(arguments.end(), _options.begin(), _options.end());
    _program = std::make_unique<ChildProgram>("GameServer", std::move(arguments));
    int port = 0;
    char pin[65] {};
    if (fscanf(_program->Output(), "Port: %d Pin: %64s%*c", &port, pin) != 2)
        throw std::runtime_error("The server does not start");
    Link.SetServerPort(port);
    _pin = pin;
}

void ServerProcess::Tell(const std::string& line)
{
    if (!_program)
        throw std::runtime_error("No server runs that could obey \"" + line + "\"");
    fprintf(_program->Input(), "%s\n", line.c_str());
    fflush(_program->Input());
    char answer[1024] {};
    if (!fgets(answer, sizeof answer, _program->Output()) || std::string(answer) != "ok\n")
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
