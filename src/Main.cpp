/*
 * Turns the command line into settings, starts the engine and runs the game from its boot scene.
 * main first stores the program's default settings in the world, then lets Read overwrite some of
 * them, and only then builds the Program on that world. Failures arrive as exceptions and become a
 * message on the error stream and an exit code.
 */
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerSettings.h"
#include "Core/Start/Boot.h"
#include "Core/Start/LocalPlatform.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Program.h"
#include "Engine/Host/Settings.h"
#include "Support/Exception.h"

#include <iostream>

static constexpr auto Usage = R"(usage: Wayfarers --pin DIGITS [--server lark://localhost:8443/] [--data FOLDER]
                 [--services none|local]

The pin is the digest of the server's key, which the local server tells when it starts. FOLDER keeps the player's data in
place of the usual one. Local services stand in for the store, the sign-in and the notifications of a phone.)";

/// Whether local services are wanted.
static bool Read(std::span<char*> arguments, Engine::World& world)
{
    bool isLocal = false;
    auto& server = world.Part<Client::ServerSettings>();
    auto& settings = world.Part<Engine::Settings>();
    // Arguments come in pairs of name and value. In "--pin 12 --data" the last name has no value:
    // i is 2, and i + 1 equals the size of 3, which gives the usage. A repeated option takes its
    // last value.
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string_view name = arguments[i];
        if (i + 1 == arguments.size())
            throw Support::ArgumentException(Usage);
        const std::string value = arguments[i + 1];
        if (name == "--server")
            server.ServerUrl = value;
        else if (name == "--pin")
            server.Pin = value;
        else if (name == "--data")
            settings.DataPath = value, settings.KeyFolder = std::filesystem::path(value) / "keys";
        else if (name == "--services" && (value == "none" || value == "local"))
            isLocal = value == "local";
        else
            throw Support::ArgumentException(Usage);
    }
    // Without it, the game would trust no server.
    if (server.Pin.empty())
        throw Support::ArgumentException(Usage);
    return isLocal;
}

int main(int count, char** arguments)
{
    try {
        Engine::World world;
        world.Part<Engine::Settings>() = Engine::Settings::ForProgram(std::string(Client::BuildInfo::ProductName));
        const bool isLocal = Read({arguments + 1, arguments + count}, world);
        // Declared after the world, so it is destroyed before it.
        Engine::Program program(world);
        if (isLocal)
            Client::UseLocalPlatform(world);
        world.Scenes().SetList(Client::Boot::Scenes());
        world.Scenes().Load("Boot");
        return program.Run();
    } catch (const Support::ArgumentException& failure) {
        // A bad command line ends with 2, other standard exceptions with 1.
        std::cerr << failure.Message() << std::endl;
        return 2;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << std::endl;
        return 1;
    }
}
