#pragma once

#include <string>

namespace GameServer {

struct Game;

/// Commands to the running server, for tests and for trying the game out. Each is a line like "slow 500", which the
/// program also takes as the option --slow 500.
class Steering {
public:
    explicit Steering(Game& game) : _game(game) { }

    /// One line for each command.
    static std::string Usage();

    /// Throws an ArgumentException that says what is wrong with the line.
    void Obey(const std::string& line);

private:
    Game& _game;
};

} // namespace GameServer
