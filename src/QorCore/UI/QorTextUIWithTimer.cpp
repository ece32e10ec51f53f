/*
 * Polls a function in each frame and writes the text only when the seconds have changed.
 * SetKeyWithTimer shows the countdown at once; its first update sets a whole key, later ones
 * replace just the literal in it. A key from elsewhere stops the polling.
 */
#include "QorCore/UI/QorTextUIWithTimer.h"

#include "Engine/Data/Describe.h"

namespace QorCore {

DESCRIBE_CLASS(QorTextUIWithTimer) { }

void QorTextUIWithTimer::SetKeyWithTimer(
    std::function<int64_t()> timer, std::string keyId, int maxUnits, std::function<void()> onTimerZero)
{
    _timer = std::move(timer);
    _keyId = std::move(keyId);
    _maxTimerUnits = maxUnits;
    _onTimerZero = std::move(onTimerZero);
    // Makes the first update set the new key even if the seconds equal the last ones shown.
    _timerSecondsLeft.reset();
    UpdateTimerIfNeeded();
}

void QorTextUIWithTimer::SetKey(TextKey key)
{
    Stop();
    QorTextUI::SetKey(std::move(key));
}

void QorTextUIWithTimer::OnFrame()
{
    UpdateTimerIfNeeded();
}

void QorTextUIWithTimer::UpdateTimerIfNeeded()
{
    if (!_timer)
        return;
    const int64_t secondsLeft = _timer();
    if (secondsLeft == _timerSecondsLeft)
        return;
    const bool isShown = std::exchange(_timerSecondsLeft, secondsLeft).has_value();
    TextKey time = Language::GetFriendlyTime(secondsLeft, _maxTimerUnits);
    if (isShown)
        ChangeLiteral(std::move(time.Param));
    else
        QorTextUI::SetKey(_keyId.empty() ? std::move(time) : TextKey(_keyId, std::move(time)));
    if (secondsLeft > 0 || !_onTimerZero)
        return;
    // The callback may start the next countdown.
    Stop();
    // Taken out before the call, so that the callback of a new countdown isn't cleared afterwards.
    const auto onTimerZero = std::exchange(_onTimerZero, nullptr);
    onTimerZero();
}

} // namespace QorCore
