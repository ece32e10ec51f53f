#pragma once

#include "Core/ServerConnector.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/TestWorld.h"
#include "QorCore/LogRecorder.h"

namespace Client {

/// The data of a device with an account that only scripted servers know.
class KnownDevice : public Engine::DataFolder {
public:
    KnownDevice();
};

/// The game without its screens, started on a device with these data. It reaches a server on this machine. To leave it
/// is to kill it: what was not saved is lost.
class RunningGame {
public:
    /// The managers are class names of components. What they get injected has to be among them, except for the
    /// configuration.
    RunningGame(const Engine::DataFolder& data, int serverPort, const std::string& pin, const std::string& managers);

    /// The only component of that class.
    template <typename T> T& Get() { return *World.Scenes().Find<T>(true); }

    /// Runs frames in which nearly no time passes until the condition holds.
    void RunUntil(const std::function<bool()>& condition, double secondsPerFrame = 0.001);

    QorCore::LogRecorder Log;
    Engine::TestWorld World;
    ServerConnector* Connector = nullptr;
};

} // namespace Client
