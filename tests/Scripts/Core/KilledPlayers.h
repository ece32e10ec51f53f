#pragma once

#include "GameServer/ServerProcess.h"

#include <future>
#include <gtest/gtest.h>

namespace Client {

/// Kills games at random moments and starts them again, on several devices at once. The program KilledPlayer defines
/// what their players do.
inline void ExpectToSurviveKills(
    const GameServer::ServerProcess& server, const std::string& deeds,
    const std::function<void()>& everyHalfSecond = [] {})
{
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("KilledPlayer");
    // More kills take longer than a test may.
    const char* const times = getenv("KILLED_PLAYER_TIMES");
    if (times)
        alarm(0);
    const std::string command = "\"" + program + "\" " + deeds + " " + std::to_string(server.Port()) + " "
        + server.Pin() + " " + (times ? times : "50") + " 2>&1";
    FILE* const output = popen(command.c_str(), "r");
    std::string text(10'000, ' ');
    auto status = std::async(std::launch::async, [&] {
        text.resize(fread(text.data(), 1, text.size(), output));
        return pclose(output);
    });
    while (status.wait_for(std::chrono::milliseconds(500)) != std::future_status::ready)
        everyHalfSecond();
    EXPECT_EQ(status.get(), 0) << text;
    if (times)
        std::cout << text;
}

} // namespace Client
