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

void RatingDialog::Configure()
{
    _close = ResumeParentActivity;
    ConfigureClose([close = _close] {
        close();
        Prompt().RemindLater();
    });
}

void RatingDialog::PrepareButtons()
{
    _rateLowButton->OnClick = [this] { RateLow(); };
    _rateHighButton->OnClick = [this] { RateHigh(); };
}

void RatingDialog::RateLow() const
{
    Prompt().Decline();
    _close();
    _activityManager->ShowFeedbackDialog();
}

void RatingDialog::RateHigh() const
{
    _close();
    Prompt().Rate();
}

} // namespace Client
