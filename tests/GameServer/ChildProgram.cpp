#include "ChildProgram.h"

#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace GameServer {

ChildProgram::ChildProgram(const std::string& name, std::vector<std::string> arguments)
{
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename(name);
    arguments.insert(arguments.begin(), program);
    std::vector<char*> texts;
    for (std::string& text : arguments)
        texts.push_back(text.data());
    texts.push_back(nullptr);

    int input[2];
    int output[2];
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0)
        throw std::runtime_error("No pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    const int error = posix_spawn(&_id, program.c_str(), &actions, nullptr, texts.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    close(output[1]);
    _input.reset(fdopen(input[1], "w"));
    _output.reset(fdopen(output[0], "r"));
    if (error != 0)
        throw std::runtime_error("The program " + program + " does not start");
}

void ChildProgram::Kill()
{
    if (_id == 0)
        return;
    kill(_id, SIGKILL);
    Wait();
}

int ChildProgram::Wait()
{
    int status = 0;
    waitpid(_id, &status, 0);
    _id = 0;
    return status;
}

} // namespace GameServer
