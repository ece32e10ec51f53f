/*
 * Signs the player in on the platform, tells the server about it and lets the player choose when
 * the server reports another account. ForceSignIn starts the platform service, which reports back
 * through SetCredentials, Reset or Fail. New credentials make a link due, and LinkIfPossible hands
 * it on as soon as the main service is connected. The request comes back from the platform service
 * to SendSocialLoginRequest, and OnAnswer or OnError takes the result. Choose sets
 * _isChoiceAwaited and blocks the input until EndChoice releases both or the account is switched.
 */
#include "SocialLoginHelper.h"

#include "AchievementsHelper.h"
#include "AndroidSocialLoginHelper.h"
#include "Commerce/InAppPurchasesManager.h"
#include "Core/BuildInfo.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "Game/Login/AccountCompareDialog.h"
#include "Game/Login/SwitchAccountsDialog.h"
#include "GameLogic/GameProgress.h"
#include "Networking/Messages/AccountMessages.h"
#include "Support/QorLog.h"
#include "Support/Tracking/FirebaseEvents.h"

namespace Client {

using Networking::SocialLoginResult;
using Networking::SwitchAccountAction;
using Support::QorLog;

DESCRIBE_CLASS(SocialLoginHelper)
{
    describe.Inject("serverConnector", &SocialLoginHelper::_serverConnector)
        .Inject("activityManager", &SocialLoginHelper::_activityManager)
        .Inject("gameProgressManager", &SocialLoginHelper::_gameProgressManager)
        .Inject("conductor", &SocialLoginHelper::_conductor)
        .Inject("achievementsHelper", &SocialLoginHelper::_achievementsHelper)
        .Inject("purchasesManager", &SocialLoginHelper::_purchasesManager);
}

void SocialLoginHelper::Initialize()
{
    _platformLoginService = static_cast<IPlatformLoginHelper&>(Object().Add<AndroidSocialLoginHelper>());
    _platformLoginService->Initialize(*this);
    // The handle is tested first, so that a callback that outlives this helper answers false.
    _purchasesManager->IsAccountChanging = [self = Engine::Handle(this)] { return self && self->_isChoiceAwaited; };
    _serverConnector->OnMainServiceConnectionChanged.Subscribe([this](bool isConnected) {
        if (isConnected)
            LinkIfPossible();
    });
    // The question closes with the screens. After it was dismissed, it comes again in the next run.
    _activityManager->OnReconnect.Subscribe([this] {
        if (IsAsking())
            SignIn();
    });
    QorBehaviour::Initialize();
    SignIn();
}

// ---- The sign-in ---------------------------------------------------------------------------------------------------

void SocialLoginHelper::ForceSignIn(bool silent)
{
    QorLog::Info("SLH: sign-in started");
    // Set before the platform is called, since an immediate answer clears it again. In the reverse
    // order the sign-in would seem to go on after its end.
    _loggingIn = true;
    _signInDurationTimer = QorCore::RealTimer::Start();
    _platformLoginService->TrySignIn(silent);
}

bool SocialLoginHelper::LoggingIn() const
{
    constexpr int64_t PatienceMillis = 20'000;
    // True at 19,999 ms, false from 20,000 ms on. The flag itself stays set, so a late success is
    // still tracked with its full time.
    return _loggingIn && _signInDurationTimer.ElapsedMillis() < PatienceMillis;
}

void SocialLoginHelper::SetCredentials(const Credentials& credentials)
{
    QorLog::Info("SLH: logged in");
    // Must come before the flag is cleared, because TrackLoginTime ignores calls made outside a
    // sign-in.
    TrackLoginTime(true);
    _credentials = credentials;
    _loggingIn = false;
    OnSignInSuccess.Fire();
    _isLinkDue = true;
    LinkIfPossible();
}

void SocialLoginHelper::Reset()
{
    QorLog::Info("SLH: reset credentials");
    TrackLoginTime(false);
    _credentials = nullptr;
    _loggingIn = false;
    // Without credentials a later connection must not send a link request.
    _isLinkDue = false;
}

void SocialLoginHelper::Fail()
{
    Reset();
    // Lifts the input blocker and closes the account dialogs if a choice was pending, so that the
    // failure dialog can be operated.
    EndChoice();
    ShowLoginFailedDialogWhenReady();
}

void SocialLoginHelper::TrackLoginTime(bool success)
{
    // Reports each started sign-in at most once: the first result stops the timer, and a Reset or
    // Fail that comes later, such as after a refused link, finds it inactive.
    if (!_signInDurationTimer.Active() || !_loggingIn)
        return;
    FirebaseEvents::SocialLogin(_signInDurationTimer.ElapsedMillis(), success);
    _signInDurationTimer.Deactivate();
}

// ---- The link ------------------------------------------------------------------------------------------------------

void SocialLoginHelper::LinkIfPossible()
{
    // The order of the two tests matters. While offline the flag isn't touched, and the connection
    // event calls this again. Once connected, the exchange clears it, so that one sign-in sends
    // one request even if the connection changes repeatedly.
    if (!_serverConnector->MainServiceConnected() || !std::exchange(_isLinkDue, false))
        return;
    _platformLoginService->SendSocialLoginRequestWithAuthCodeIfNeeded(_credentials, SwitchAccountAction::None, false);
}

void SocialLoginHelper::SendSocialLoginRequest(const Credentials& credentials, SwitchAccountAction action)
{
    // From here on the connection limits the wait.
    _platformWait.Stop();
    Networking::SocialLoginRequest request;
    request.SocialLogin = credentials;
    request.SwitchAction = action;
    request.Debug = std::string(BuildInfo::FullVersion);
    // The credentials and the action are copied into the callback, because the answer comes after
    // this call has returned and is judged by the action that was asked for.
    _serverConnector->SendMainServiceRequest<Networking::SocialLoginResponse>(
        request, [this, credentials, action](const auto& answer) { OnAnswer(answer, credentials, action); },
        [this](const std::string& code) { OnError(code); });
}

void SocialLoginHelper::OnAnswer(
    const Networking::SocialLoginResponse& answer, const Credentials& credentials, SwitchAccountAction action)
{
    if (answer.Result == SocialLoginResult::Switched) {
        // Only the flag is cleared here. EndChoice would also lift the input blocker and close the
        // dialogs, which would let the player act in the old account while the switch begins.
        _isChoiceAwaited = false;
        return _conductor->SwitchAccount();
    }
    // A demand for confirmation without the other account's overview can't be shown and counts as
    // no question. After the player chose the cloud's account, an answer that neither switches nor
    // asks is a failure. After None or ReplaceCloudWithCurrent, the same answer just ends the
    // choice.
    const bool hasQuestion = answer.Result == SocialLoginResult::NeedConfirmation && answer.OtherAccount;
    if (!hasQuestion && action == SwitchAccountAction::ReplaceCurrentWithCloud)
        return Fail();
    // Comes before the new question, since it closes the account dialogs that are open.
    EndChoice();
    if (hasQuestion)
        AskWhichAccount(*answer.OtherAccount, credentials);
}

void SocialLoginHelper::OnError(const std::string& code)
{
    QorLog::Info("SLH: The account was not linked: " + code);
    // A lost connection leaves the outcome unknown and keeps the credentials for another request.
    // With other codes the credentials are dropped and the player is told.
    if (code == "offline")
        AskAgain();
    else
        Fail();
}

/// The server may have carried out the lost request. The next login tells the current account, and the next request
/// what is left to do.
void SocialLoginHelper::AskAgain()
{
    EndChoice();
    // The new request carries the action None, not the player's earlier choice, so the player is
    // asked again if the server still has a question. While offline it waits for the connection
    // event.
    _isLinkDue = IsLoggedIn();
    LinkIfPossible();
}

// ---- The player ----------------------------------------------------------------------------------------------------

void SocialLoginHelper::AskWhichAccount(const Networking::AccountOverview& otherAccount, const Credentials& credentials)
{
    // Holds copies of both arguments, because the dialog may be shown long after the server's
    // answer is gone.
    const auto ask = [this, otherAccount, credentials] {
        const auto takeOther
            = [this, credentials] { Choose(credentials, SwitchAccountAction::ReplaceCurrentWithCloud); };
        const auto keepThis = [this, credentials] {
            CloseAccountDialogs();
            Choose(credentials, SwitchAccountAction::ReplaceCloudWithCurrent);
        };
        _activityManager->ShowSwitchAccountsDialog(
            otherAccount,
            [=, this] { _activityManager->ShowReplaceCurrentAccountWithCloudDialog(otherAccount, takeOther); },
            [=, this] { _activityManager->ShowReplaceCloudAccountWithCurrentDialog(otherAccount, keepThis); });
    };
    StartRoutine(ShowWhenReady(ask));
}

void SocialLoginHelper::Choose(const Credentials& credentials, SwitchAccountAction action)
{
    // The blocker keeps the player from choosing twice while the request is prepared and sent.
    _activityManager->ManuallySetUiWaitInputBlocker(true);
    _isChoiceAwaited = true;
    // Started before the request, so that SendSocialLoginRequest finds the wait that it has to
    // stop.
    _platformWait = StartRoutine(GiveUpLater());
    StartRoutine(AskOnceNothingIsDelivered(credentials, action));
}

/// A purchase that is being delivered would be missing in the other account, or be delivered twice.
Engine::Routine SocialLoginHelper::AskOnceNothingIsDelivered(Credentials credentials, SwitchAccountAction action)
{
    // The arguments are taken by value, as a routine that waits for later frames outlives its
    // caller's references. The flag is tested in each frame, since the time limit may end the
    // choice during a long delivery.
    while (_isChoiceAwaited && _purchasesManager->IsDelivering())
        co_yield Engine::NextFrame();
    // If the choice has ended meanwhile, nothing may be sent: the input is free again and the
    // player may be facing a new question.
    if (_isChoiceAwaited)
        _platformLoginService->SendSocialLoginRequestWithAuthCodeIfNeeded(credentials, action, true);
}

Engine::Routine SocialLoginHelper::GiveUpLater()
{
    constexpr float Patience = 15;
    // The 15 seconds cover both the wait for deliveries and the wait for the platform. If a
    // delivery takes 10 seconds, 5 are left for the access code. SendSocialLoginRequest stops this
    // routine before it fires.
    co_yield Engine::RealSeconds(Patience);
    QorLog::Info("SLH: The access code timed out");
    AskAgain();
}

void SocialLoginHelper::EndChoice()
{
    // Without a pending choice nothing happens, so the first link's answer neither touches the
    // blocker nor closes dialogs. It also makes repeated calls harmless to a blocker set
    // elsewhere.
    if (!std::exchange(_isChoiceAwaited, false))
        return;
    _platformWait.Stop();
    _activityManager->ManuallySetUiWaitInputBlocker(false);
    CloseAccountDialogs();
}

bool SocialLoginHelper::IsAsking() const
{
    return _activityManager->IsDialogActive<AccountCompareDialog>()
        || _activityManager->IsDialogActive<SwitchAccountsDialog>();
}

void SocialLoginHelper::CloseAccountDialogs()
{
    // Closing one dialog may bring up the other, so this repeats until neither is active.
    while (IsAsking())
        _activityManager->ResumeParentActivity();
}

void SocialLoginHelper::ShowLoginFailedDialogWhenReady()
{
    const auto cancel = [this] {
        _activityManager->ResumeParentActivity();
        Reset();
    };
    const auto retry = [this] {
        _activityManager->ResumeParentActivity();
        _platformLoginService->TrySignIn(false);
    };
    StartRoutine(ShowWhenReady([=, this] { _activityManager->ShowSocialLoginFailedDialog(cancel, retry); }));
}

Engine::Routine SocialLoginHelper::ShowWhenReady(Engine::RoutineFunction<void()> show)
{
    // The latest number wins. If dialogs 1 and 2 are both waiting, the count is 2, and 1 shows
    // nothing when its turn comes. The test is made on showing, since the home screen may hold the
    // dialog for a while.
    const int number = ++_dialogCount;
    const auto showUnlessOutdated = [this, number, show = std::move(show)] {
        if (number == _dialogCount)
            show();
    };
    while (!_activityManager->IsDialogActive<TermsOfServiceDialog>()) {
        // Progress is checked for validity before it is read. With accepted terms the home screen
        // takes over the dialog. Otherwise this looks again in the next frame until the terms are
        // accepted or their dialog is open.
        if (_gameProgressManager->HasValidGameProgress()
            && _gameProgressManager->CurrentProgress().HasAcceptedCurrentTerms()) {
            _activityManager->AddPendingHomeScreenDialog(showUnlessOutdated);
            co_return;
        }
        co_yield Engine::NextFrame();
    }
    showUnlessOutdated();
}

} // namespace Client
