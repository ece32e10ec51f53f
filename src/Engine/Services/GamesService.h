#pragma once

#include "Answer.h"
#include "Support/Enum.h"
#include "Support/List.h"

namespace Engine {

DEFINE_ENUM(SignInStatus, Ok, Error, Cancelled);

struct Achievement {
    std::string Id;
    bool IsCompleted = false;
};

/// The platform's own account for games.
class GamesService {
public:
    virtual ~GamesService() = default;

    /// Fails when the service isn't available. The stage is "production" or the name of a test environment.
    virtual Support::Ref<AsyncOperation> Start(const std::string& /*stage*/)
    {
        return Refuse<AsyncOperation>("There is no games service");
    }

    virtual Support::Ref<AsyncResult<SignInStatus>> SignIn() { return Answer(SignInStatus::Cancelled); }
    virtual bool IsSignedIn() { return false; }
    // Empty until the player has signed in.
    virtual std::string PlayerId() { return ""; }
    virtual std::string PlayerName() { return ""; }
    /// A new code with which the game's server can check the account; empty when there is none.
    virtual Support::Ref<AsyncResult<std::string>> RequestAccessCode() { return Answer(std::string()); }

    virtual void Unlock(const std::string& /*achievement*/) { }
    virtual void Increment(const std::string& /*achievement*/, int /*amount*/) { }
    virtual Support::Ref<AsyncResult<Support::List<Achievement>>> LoadAchievements()
    {
        return Answer(Support::List<Achievement>());
    }
    virtual void ShowAchievements() { }
};

} // namespace Engine
