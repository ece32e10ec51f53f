/*
 * Passes the player's answer on to the platform's rating prompt. RateLow and RateHigh note the
 * answer before they resume the parent activity, so that LeaveDialog, when the dialog goes,
 * doesn't ask for a reminder on top of it.
 */
#include "Game/Rating/RatingDialog.h"

#include "CommonUI/Buttons/QorButton.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"

namespace Client {

DESCRIBE_CLASS(RatingDialog)
{
    describe.Field("low", &RatingDialog::_rateLowButton)
        .Field("high", &RatingDialog::_rateHighButton)
        .Inject("activityManager", &RatingDialog::_activityManager);
}

static Engine::RatingPrompt& Prompt()
{
    return *Engine::Services::Current().RatingPrompt;
}

void RatingDialog::PrepareButtons()
{
    _rateLowButton->OnClick = [this] { RateLow(); };
    _rateHighButton->OnClick = [this] { RateHigh(); };
}

/// Also when the back key closed it.
void RatingDialog::LeaveDialog()
{
    // Without a tap on either button the question is only put off.
    if (!_isAnswered)
        Prompt().RemindLater();
}

void RatingDialog::RateLow()
{
    _isAnswered = true;
    Prompt().Decline();
    ResumeParentActivity();
    _activityManager->ShowFeedbackDialog();
}

void RatingDialog::RateHigh()
{
    _isAnswered = true;
    ResumeParentActivity();
    Prompt().Rate();
}

} // namespace Client
