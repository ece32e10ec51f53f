#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "ISocialLoginListener.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Time/RealTimer.h"

namespace Networking {

class AccountOverview;
class SocialLoginResponse;

} // namespace Networking

namespace Client {

class AchievementsHelper;
class ActivityManager;
class Conductor;
class GameProgressManager;
class InAppPurchasesManager;
class ServerConnector;

/// Ties the game's account to the one that the player has on his platform, so that he finds his game again on another
/// device. When that one belongs to another game of his, he chooses which of the two goes on.
class SocialLoginHelper final : public QorCore::QorBehaviour, public ISocialLoginListener {
    DESCRIBED_CLASS(SocialLoginHelper, QorCore::QorBehaviour);

public:
    void Initialize() override;

    void SignIn() { ForceSignIn(true); }
    void ForceSignIn(bool silent);

    /// Whether a sign-in is under way. One that takes too long holds nobody up any more, but may still succeed.
    bool LoggingIn() const;
    bool IsLoggedIn() const { return bool(_credentials); }
    /// Null until then.
    const Credentials& SocialCredentials() const { return _credentials; }
    Support::Event<> OnSignInSuccess;

    void SetCredentials(const Credentials& credentials) override;
    void Reset() override;
    void Fail() override;
    void SendSocialLoginRequest(const Credentials& credentials, Networking::SwitchAccountAction action) override;

private:
    void TrackLoginTime(bool success);

    // The link to the game's account.

    void LinkIfPossible();
    void OnAnswer(const Networking::SocialLoginResponse& answer, const Credentials& credentials,
        Networking::SwitchAccountAction action);
    void OnError(const std::string& code);
    void AskAgain();

    // What the player has to say about it.

    void AskWhichAccount(const Networking::AccountOverview& otherAccount, const Credentials& credentials);
    void Choose(const Credentials& credentials, Networking::SwitchAccountAction action);
    Engine::Routine AskOnceNothingIsDelivered(Credentials credentials, Networking::SwitchAccountAction action);
    Engine::Routine GiveUpLater();
    void EndChoice();
    /// Whether he looks at the question which account goes on.
    bool IsAsking() const;
    void CloseAccountDialogs();
    void ShowLoginFailedDialogWhenReady();
    /// Before a new player begins his journey, or else at home: no dialog shall lie over a battle or a lesson. Of
    /// several that wait only the last one comes.
    Engine::Routine ShowWhenReady(std::function<void()> show);

    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Conductor> _conductor;
    Engine::Handle<AchievementsHelper> _achievementsHelper;
    Engine::Handle<InAppPurchasesManager> _purchasesManager;
    Engine::Handle<IPlatformLoginHelper> _platformLoginService;

    Credentials _credentials;
    bool _loggingIn = false;
    QorCore::RealTimer _signInDurationTimer;

    /// Whether the server has yet to hear of the sign-in.
    bool _isLinkDue = false;
    /// Whether the player waits for what he has chosen.
    bool _isChoiceAwaited = false;
    /// Runs until the server can be asked for it.
    Engine::StartedRoutine _platformWait;
    int _dialogCount = 0;
};

} // namespace Client
