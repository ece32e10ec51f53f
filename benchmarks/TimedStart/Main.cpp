#include "CommonUI/ActionIds.h"
#include "Core/Connection/ServerSettings.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/Boot.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Program.h"
#include "Engine/Host/Settings.h"
#include "Game/Home/HomeActivity.h"
#include "Scripts/Core/TouchMoment.h"

#include <iostream>

// Starts the game as players do, and prints the times until they see it and until it responds, and the bytes of its
// textures then. Run by the figures.

using namespace Client;

/// Whether the home screen is open and responds.
static bool IsHomeReady(Engine::World& world)
{
    const auto* const screens = world.Scenes().Find<ActivityManager>();
    const auto* const button = UniqueActionId::GetAt("Home.Play");
    return screens && dynamic_cast<HomeActivity*>(screens->CurrentActivity()) && button
        && ClickGate::Instance().IsOpen() && TouchMoment::IsInFront(button->Rectangle());
}

int main(int count, char** arguments)
{
    if (count != 4) {
        std::cerr << "usage: TimedStart <server's port> <server's pin> <data folder>\n";
        return 2;
    }
    Engine::World world;
    auto& settings = world.Part<Engine::Settings>();
    settings = Engine::Settings::ForProgram("TimedStart");
    settings.DataPath = arguments[3];
    settings.KeyFolder = settings.DataPath / "keys";
    world.Part<ServerSettings>() = {std::string("lark://127.0.0.1:") + arguments[1] + "/", arguments[2]};
    Engine::Program program(world);
    world.Scenes().SetList(Boot::Scenes());
    world.Scenes().Load("Boot");
    // Stops drawing: a software renderer would take most of the remaining time.
    world.OnPhase(Engine::FramePhase::Arrivals, [&, frame = 0]() mutable {
        if (++frame != 2)
            return;
        std::cout << "picture" << std::endl;
        world.Part<Engine::Painter>().Rest(true);
    });
    world.OnPhase(Engine::FramePhase::End, [&, framesAtHome = 0]() mutable {
        if (framesAtHome == 0 && !IsHomeReady(world))
            return;
        if (++framesAtHome == 1) {
            std::cout << "home" << std::endl;
            world.Part<Engine::Painter>().Rest(false);
        }
        // By then all pictures are loaded, and everything that only the start needed is released.
        if (framesAtHome < 20)
            return;
        std::cout << "textures " << Engine::Texture::TotalSize() << std::endl;
        world.Part<Engine::Host>().Close();
    });
    return program.Run();
}
