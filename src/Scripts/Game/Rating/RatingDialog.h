#pragma once

#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

class ActivityManager;
class QorButton;

/// Asks whether the player likes the game, and leads to the store or to feedback. HomeActivity decides when.
class RatingDialog final : public AbstractDialog {
    DESCRIBED_CLASS(RatingDialog, AbstractDialog);

public:
    std::string TrackingId() const override { return "RatingDialog"; }
    void PrepareButtons() override;
    void LeaveDialog() override;

private:
    void RateLow();
    void RateHigh();

    Engine::Handle<QorButton> _rateLowButton;
    Engine::Handle<QorButton> _rateHighButton;
    Engine::Handle<ActivityManager> _activityManager;
    bool _isAnswered = false;
};

} // namespace Client
