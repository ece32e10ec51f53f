#pragma once

#include "Networking/Messages/SessionMessages.h"

#include <atomic>
#include <string>

namespace GameServer {

/// Faults and conditions that tests of clients switch on. All may change while the server runs.
struct TestSwitches {
    /// Milliseconds by which each message is delayed.
    std::atomic<int> Slow = 0;

    // How many more times:

    /// A message is not sent.
    std::atomic<int> Deaf = 0;
    /// The server carries out a request but closes the connection instead of answering.
    std::atomic<int> Disconnecting = 0;
    /// An update is refused, whatever is in it.
    std::atomic<int> Conflicting = 0;
    /// A player's name is refused.
    std::atomic<int> Refusing = 0;
    /// A client's version is refused.
    std::atomic<int> Deprecated = 0;

    // 0 or 1:

    /// New players own some of everything. With 1 they have completed all lessons, with 2 only the first.
    std::atomic<int> Seasoned = 0;
    /// There are invented players; with 2 they act by themselves.
    std::atomic<int> Invented = 0;
    /// Clients may do what only developers do: give their players things, and move the server's clock.
    std::atomic<int> Makers = 0;

    /// The OpponentStatus with which opponents are found.
    std::atomic<int> Opponents = 0;

    // Only within World::Do.

    /// What clients are told about the laws of their player's country.
    Networking::ConnectionBasedConfig Laws;

    // Classes of requests:

    /// They are answered with an error.
    std::string Rejected;
    /// They are ignored.
    std::string Ignored;

    /// Uses up one of the remaining times; false when there is none.
    static bool Take(std::atomic<int>& times)
    {
        int left = times;
        while (left > 0 && !times.compare_exchange_weak(left, left - 1)) { }
        return left > 0;
    }
};

} // namespace GameServer
