#pragma once

#include "Services.h"

namespace Engine {

class World;

/// Stand-ins for all outside services, without a network: they answer in the next frame and record their calls.
/// Creating this part of the world installs them.
class LocalServices {
public:
    /// A deferred payment completes later. Only the store has that outcome.
    enum class Outcome { Succeed, Cancel, Fail, Defer };

    explicit LocalServices(World& world);

    // Settings for later answers.
    Outcome Answers = Outcome::Succeed;
    /// In seconds; 0 is the next frame.
    float Delay = 0;
    /// The player who signs in to the games service. An empty id cancels the sign-in.
    struct {
        std::string Id;
        std::string Name;
    } Account;
    /// The games service's achievements.
    Support::List<Achievement> Achievements;
    /// Gives the store's product for an id.
    std::function<StoreProduct(const std::string& id)> Describe;

    /// The last thousand calls, a line each: "store.buy gems_100".
    Support::List<std::string> Calls;

    // For the stand-ins.

    void Record(std::string call, std::initializer_list<std::string> arguments = {});
    void AnswerLater(std::function<void(Outcome)> answer);

private:
    struct Pending {
        double Time;
        int Frame;
        Outcome Result;
        std::function<void(Outcome)> Answer;
    };

    void AnswerThoseDue();

    World& _world;
    std::vector<Pending> _pending;
};

} // namespace Engine
