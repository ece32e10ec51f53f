/*
 * Asks the player to accept the terms of service and offers both legal pages for reading first.
 * ConfigureDialog picks the text, PrepareButtons wires the three buttons, and EnterDialog tracks
 * that the dialog was shown. The two page buttons share Open, while Accept records the version and
 * then returns to the parent activity.
 */
#include "Game/Legal/TermsOfServiceDialog.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/CommonUtils.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/Tracking/OnboardingTracker.h"

namespace Client {

DESCRIBE_CLASS(TermsOfServiceDialog)
{
    describe.Field("terms", &TermsOfServiceDialog::_termsButton)
        .Field("privacy", &TermsOfServiceDialog::_privacyButton)
        .Field("description", &TermsOfServiceDialog::_description)
        .Field("accept", &TermsOfServiceDialog::_acceptButton)
        .Inject("activityManager", &TermsOfServiceDialog::_activityManager)
        .Inject("gameProgressManager", &TermsOfServiceDialog::_gameProgressManager)
        .Inject("configurationManager", &TermsOfServiceDialog::_configurationManager)
        .Inject("onboardingTracker", &TermsOfServiceDialog::_onboardingTracker);
}

void TermsOfServiceDialog::ConfigureDialog(bool isFirstPrompt)
{
    // The key ends in "new_player" for a first prompt and in "existing_player" otherwise, so both
    // texts have to exist.
    _description->SetKey(
        std::string("dialog.terms_of_service.description.") + (isFirstPrompt ? "new_player" : "existing_player"));
}

void TermsOfServiceDialog::PrepareButtons()
{
    _termsButton->OnClick = [this] { Open("open_tos", CommonUtils::OpenTermsOfService); };
    _privacyButton->OnClick = [this] { Open("open_privacy", CommonUtils::OpenPrivacyPolicy); };
    _acceptButton->SetOnClick([this] { Accept(); });
}

void TermsOfServiceDialog::EnterDialog()
{
    _onboardingTracker->TrackStep("terms_of_service.shown");
}

void TermsOfServiceDialog::Open(const std::string& step, bool (*open)(const GameLogic::LegalConfiguration&)) const
{
    // Tracked before the page opens, so the step counts whatever becomes of the page. "open_tos"
    // is tracked as "terms_of_service.open_tos".
    _onboardingTracker->TrackStep("terms_of_service." + step);
    _activityManager->OpenPage(open, *_configurationManager->LogicConfiguration()->Legal);
}

void TermsOfServiceDialog::Accept() const
{
    // The version is read at the tap, so the one recorded is the one configured at that moment.
    _gameProgressManager->AcceptTermsOfService(
        _configurationManager->LogicConfiguration()->Legal->TermsOfServiceCurrentVersion);
    ResumeParentActivity();
}

} // namespace Client
