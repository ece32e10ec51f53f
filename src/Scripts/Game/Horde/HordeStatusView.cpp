/*
 * Shows the state of a horde as the handler reports it at the moment of a call. Initialize fixes
 * which of the two kinds of view this is, and Refresh draws it. Between refreshes just the timer
 * moves, and at zero it switches to the processing state by itself.
 */
#include "HordeStatusView.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Core/Counters/ClientTimer.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/HordeHandler.h"

namespace Client {

DESCRIBE_CLASS(HordeStatusView)
{
    describe.Field("healthTitle", &HordeStatusView::_healthTitle)
        .Field("health", &HordeStatusView::_health)
        .Field("timerTitle", &HordeStatusView::_timerTitle)
        .Field("status", &HordeStatusView::_status)
        .Field("timer", &HordeStatusView::_timer)
        .Field("timerContainer", &HordeStatusView::_timerContainer)
        .Field("stars", &HordeStatusView::_stars);
}

void HordeStatusView::Initialize(
    const HordeHandler& hordeHandler, bool initializeAsActiveHordeView, std::function<void()> onTimerZero)
{
    // Later calls read through this pointer, so the handler must outlive the view, and Initialize
    // must come before Refresh.
    _hordeHandler = &hordeHandler;
    _isActiveHordeView = initializeAsActiveHordeView;
    _onTimerZero = std::move(onTimerZero);
    if (_isActiveHordeView)
        SetStars();
}

void HordeStatusView::SetStars()
{
    _stars->SetSize(
        Engine::Axis::Horizontal, float(_hordeHandler->HordeStars()) * UiStyles::Instance().GetRarityStarWidth());
}

void HordeStatusView::SetTimer()
{
    const int64_t seconds
        = _isActiveHordeView ? _hordeHandler->SecondsToHordeEscape() : _hordeHandler->SecondsToNextHorde();
    _timerTitle->SetKey(_isActiveHordeView ? "alliance.horde.escape_timer" : "alliance.horde.appear_timer");
    // Starts a new countdown from the handler's current seconds. At zero the processing state is
    // drawn before the owner's callback runs, so what that callback draws isn't overwritten.
    _timer->SetKeyWithTimer([timer = ClientTimer(seconds)] { return timer.SecondsLeft(); }, "", 2,
        [this] {
            ShowProcessing();
            if (_onTimerZero)
                _onTimerZero();
        });
}

void HordeStatusView::Refresh()
{
    // The timer hides it at zero.
    _timerContainer->SetActive(true);
    SetTimer();
    if (!_isActiveHordeView)
        return;
    SetStars();
    if (!_hordeHandler->HordeExists())
        return;
    if (_hordeHandler->HordeProcessing())
        return ShowProcessing();
    _healthTitle->Object().SetActive(true);
    _health->SetFormattedKey(
        "common.value_and_max_spaces", {_hordeHandler->HordeHealth(), _hordeHandler->HordeMaxHealth()});
    // While the horde can be fought, timer and title show and the status is hidden. While waiting
    // for the next one, the timer container goes, and title and outcome show. In neither case, the
    // container stays, the title goes and the outcome shows.
    const bool isAvailable = _hordeHandler->HordeAvailable(), isProcessed = _hordeHandler->WaitingForNextHorde();
    _timerContainer->SetActive(!isProcessed);
    _timerTitle->Object().SetActive(isAvailable || isProcessed);
    _status->Object().SetActive(!isAvailable);
    _status->SetKey(Outcome());
}

/// While the server works out the rewards.
void HordeStatusView::ShowProcessing()
{
    _timerContainer->SetActive(false);
    if (!_isActiveHordeView)
        return;
    _status->Object().SetActive(true);
    _status->SetKey("alliance.horde.status_processing");
    _healthTitle->Object().SetActive(false);
    _health->SetKey(Outcome());
}

std::string HordeStatusView::Outcome() const
{
    // Whatever isn't defeated counts as escaped, even a horde still being fought, for which
    // Refresh hides the status.
    return _hordeHandler->HordeDefeated() ? "alliance.horde.status_defeated" : "alliance.horde.status_escaped";
}

} // namespace Client
