#pragma once

#include "GameLogic/Operations/RootOperations.h"
#include "GameServer/Server.h"
#include "GameServer/Steering.h"
#include "Support/RulesHost.h"
#include "TestClient.h"

#include <gmock/gmock.h>

namespace GameServer {

/// Runs a server within the test program.
class ServerFixture : public testing::Test {
protected:
    ServerFixture()
    {
        ClockShift = 0;
        RulesHost::ServerTimeSeconds = [] { return RulesHost::MachineTimeSeconds() + ClockShift; };
        Start();
    }
    ~ServerFixture() override
    {
        _server.reset();
        RulesHost::ServerTimeSeconds = RulesHost::MachineTimeSeconds;
        std::filesystem::remove_all(Folder);
    }

    /// Restarts the server with its data. Clients may do what developers do.
    void Start()
    {
        Stop();
        _server = std::make_unique<Server>(Folder, MakeConfiguration(), 0);
        Tell("makers 1");
    }
    void Stop() { _server.reset(); }

    int Port() const { return _server->Port(); }
    TestClient MakeClient(const Ref<ClientConfigAndId>& configuration = MakeConfiguration()) const
    {
        return TestClient(configuration, _server->Pin());
    }

    void Tell(const std::string& line) { Steering(_server->Game).Obey(line); }
    void Do(const std::function<void(World& world)>& action)
    {
        _server->Game.World.Do([&] { action(_server->Game.World); });
    }
    void Configure(const Ref<ClientConfigAndId>& configuration)
    {
        Do([&](World& world) { world.Configure(configuration); });
    }

    static Ref<DonateOperation> Gift(Bag bag)
    {
        const auto gift = New<DonateOperation>();
        gift->Bag = std::move(bag);
        return gift;
    }
    static Ref<DonateOperation> OneGold() { return Gift(Bag(CurrencyType::Gold, 1)); }

    const std::filesystem::path Folder
        = std::filesystem::temp_directory_path() / ("players-" + BsonObjectId::GenerateRandom().ToString());
    /// Seconds that are added to the machine's clock.
    inline static std::atomic<int64_t> ClockShift;

private:
    std::unique_ptr<Server> _server;
};

} // namespace GameServer
