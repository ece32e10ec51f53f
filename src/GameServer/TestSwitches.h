#pragma once

#include <atomic>
#include <string>

namespace GameServer {

/// How the server misbehaves, for tests of clients. All may change while it runs.
struct TestSwitches {
    /// Milliseconds before each message.
    std::atomic<int> Slow = 0;

    // How often from now on:

    /// A message is not sent.
    std::atomic<int> Deaf = 0;
    /// The server does what it is asked and hangs up in place of answering.
    std::atomic<int> Disconnecting = 0;
    /// An update is refused, whatever is in it.
    std::atomic<int> Conflicting = 0;
    /// A player's name is refused.
    std::atomic<int> Refusing = 0;
    /// The version of a client is refused.
    std::atomic<int> Deprecated = 0;

    // 0 or 1:

    /// New players own some of everything. With 1 all lessons lie behind them, with 2 only the first.
    std::atomic<int> Seasoned = 0;
    /// Invented players live here; with 2 they act by themselves.
    std::atomic<int> Invented = 0;
    /// Clients may do what only makers do: give their players things, and move the server's clock.
    std::atomic<int> Makers = 0;

    // What the server says about where players come from.

    std::atomic<int> Embargo = 0;
    std::atomic<int> Gdpr = 0;
    std::atomic<int> California = 0;
    std::atomic<int> AgeGate = 0;
    std::atomic<int> VideoPrivacy = 0;

    /// The OpponentStatus with which opponents are found.
    std::atomic<int> Opponents = 0;

    // Classes of requests. For inside the world.

    /// They are answered with an error.
    std::string Rejected;
    /// They are lost.
    std::string Ignored;

    /// Counts one of the remaining times down.
    static bool Take(std::atomic<int>& times)
    {
        int left = times;
        while (left > 0 && !times.compare_exchange_weak(left, left - 1)) { }
        return left > 0;
    }
};

} // namespace GameServer
