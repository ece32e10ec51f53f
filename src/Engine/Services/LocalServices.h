#pragma once

#include "Services.h"

namespace Engine {

class World;

/// Stand-ins for all outside services, without any network: they answer in the next frame and remember what they were
/// asked. Making this part of the world puts them in place.
class LocalServices {
public:
    /// A payment that is deferred takes longer. Only the store knows such a thing.
    enum class Outcome { Succeed, Cancel, Fail, Defer };

    explicit LocalServices(World& world);

    // How they answer from now on.
    Outcome Answers = Outcome::Succeed;
    /// In seconds; 0 is the next frame.
    float Delay = 0;
    /// With which the player signs in to the games service. Without an id he cancels that.
    struct {
        std::string Id;
        std::string Name;
    } Account;
    /// Those that the games service knows.
    Support::List<Achievement> Achievements;
    /// What the store offers for an id.
    std::function<StoreProduct(const std::string& id)> Describe;

    /// The last thousand calls, a line each, as "store.buy gems_100".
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
