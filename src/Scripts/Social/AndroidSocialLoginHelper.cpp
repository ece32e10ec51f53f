/*
 * Runs the sign-in and the fetching of access codes as routines that wait for the games service,
 * and reports each outcome to the listener. TrySignIn ends in SetCredentials, Reset or Fail. The
 * credentials it passes on have no access code yet; that is fetched when a login request is to be
 * sent. Each of the two tasks has one routine at most, and a new call stops the former one.
 */
#include "AndroidSocialLoginHelper.h"

#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Networking/SocialCredentials.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::SignInStatus;
using Networking::GooglePlayCredentials;
using Networking::SwitchAccountAction;
using Support::QorLog;

DESCRIBE_CLASS(AndroidSocialLoginHelper) { }

/// The phone's games service.
static std::shared_ptr<Engine::GamesService> Service()
{
    return Engine::Services::Current().GamesService;
}

void AndroidSocialLoginHelper::TrySignIn(bool silent)
{
    _authenticationTimer = QorCore::RealTimer::Start();
    // An earlier attempt may still fail when this one has succeeded.
    _attempt.Stop();
    if (Service()->IsSignedIn() && !Service()->PlayerId().empty())
        PassAccountOn();
    else
        _attempt = StartRoutine(Authenticate(silent));
}

Engine::Routine AndroidSocialLoginHelper::Authenticate(bool silent)
{
    const auto signIn = Service()->SignIn();
    co_yield signIn;
    // The result is read only if the operation has not failed.
    const SignInStatus status = signIn->HasFailed() ? SignInStatus::Error : signIn->Result();
    if (status == SignInStatus::Cancelled) {
        QorLog::Info("SLH: PGS authentication canceled");
        // Only a cancelled sign-in changes this setting; an error leaves it as it was.
        UserSettings::Settings().PlayAnonymous = true;
        _listener->Reset();
    } else if (status == SignInStatus::Ok && !Service()->PlayerId().empty()) {
        QorLog::Info("SLH: PGS authentication succeeded");
        PassAccountOn();
    } else {
        QorLog::Info("SLH: PGS authentication error");
        if (silent) {
            co_yield Engine::NextFrame();
            // The second attempt is not silent, so its failure goes to Fail and there is no
            // endless repetition. This must stay the last step, since TrySignIn stops the routine
            // held in _attempt.
            TrySignIn(false);
        } else {
            _listener->Fail();
        }
    }
}

void AndroidSocialLoginHelper::PassAccountOn()
{
    const auto credentials = Support::New<GooglePlayCredentials>();
    const std::string id = Service()->PlayerId();
    const std::string name = Service()->PlayerName();
    credentials->SocialId = GameLogic::SocialLoginId(id);
    // A player without a name is shown by id: with the id "p7" and an empty name, the name becomes
    // "p7".
    credentials->PlayerName = GameLogic::PlayerName(name.empty() ? id : name);
    _listener->SetCredentials(credentials);
}

void AndroidSocialLoginHelper::SendSocialLoginRequestWithAuthCodeIfNeeded(
    const Credentials& credentials, SwitchAccountAction action, bool forceNewAuthCode)
{
    constexpr int64_t AuthenticationExpirationMillis = 480'000;
    // A new request replaces the former one, whose code may still come.
    _codeRequest.Stop();
    // The age counts from the last sign-in attempt, not from the arrival of the code. At 480'000
    // ms, which is 8 minutes, a code is still used; one millisecond later a new one is fetched.
    const bool hasAuthCode = credentials.As<GooglePlayCredentials>()->GoogleAuthCode.NonEmpty()
        && _authenticationTimer.ElapsedMillis() <= AuthenticationExpirationMillis;
    if (hasAuthCode && !forceNewAuthCode)
        _listener->SendSocialLoginRequest(credentials, action);
    else
        _codeRequest = StartRoutine(SendWithNewAuthCode(credentials, action));
}

// The credentials are taken by value, because a reference could dangle while the routine waits.
Engine::Routine AndroidSocialLoginHelper::SendWithNewAuthCode(Credentials credentials, SwitchAccountAction action)
{
    const auto request = Service()->RequestAccessCode();
    co_yield request;
    if (request->HasFailed() || request->Result().empty()) {
        QorLog::Info("SLH: There is no access code");
        _listener->Fail();
        co_return;
    }
    credentials.As<GooglePlayCredentials>()->GoogleAuthCode = Support::StringPIIWrapper(request->Result());
    _listener->SendSocialLoginRequest(credentials, action);
}

} // namespace Client
