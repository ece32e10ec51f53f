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

/// Links the game's account to the player's account on the platform, so that they can continue on another device. When
/// the platform's account is linked to another game account, the player chooses which of the two to keep.
class SocialLoginHelper final : public QorCore::QorBehaviour, public ISocialLoginListener {
    DESCRIBED_CLASS(SocialLoginHelper, QorCore::QorBehaviour);

public:
    void Initialize() override;

    void SignIn() { ForceSignIn(true); }
    void ForceSignIn(bool silent);

    /// Whether a sign-in is under way. One that takes too long no longer counts, but may still succeed.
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

    // The player's choices.

    void AskWhichAccount(const Networking::AccountOverview& otherAccount, const Credentials& credentials);
    void Choose(const Credentials& credentials, Networking::SwitchAccountAction action);
    Engine::Routine AskOnceNothingIsDelivered(Credentials credentials, Networking::SwitchAccountAction action);
    Engine::Routine GiveUpLater();
    void EndChoice();
    /// Whether the player is being asked which account to keep.
    bool IsAsking() const;
    void CloseAccountDialogs();
    void ShowLoginFailedDialogWhenReady();
    /// Waits for the start of a new player's game or for the home screen, so that no dialog covers a battle or a
    /// lesson. Only the last waiting dialog is shown.
    Engine::Routine ShowWhenReady(Engine::RoutineFunction<void()> show);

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

    /// Whether the server doesn't know of the sign-in yet.
    bool _isLinkDue = false;
    /// Whether the player waits for the result of their choice.
    bool _isChoiceAwaited = false;
    /// Runs until the request can be sent.
    Engine::StartedRoutine _platformWait;
    int _dialogCount = 0;
};

} // namespace Client
