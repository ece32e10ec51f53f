#pragma once

#include "QorCore/UI/QorTextUI.h"

namespace QorCore {

/// Counts a timer down. Any other text that it gets ends the countdown.
class QorTextUIWithTimer : public QorTextUI {
    DESCRIBED_CLASS(QorTextUIWithTimer, QorTextUI);

public:
    /// The timer gives the seconds that are left; the text of the key shows them as "{0}", without a key they stand
    /// alone. The callback comes once, when no time is left, and ends the countdown.
    void SetKeyWithTimer(std::function<int64_t()> timer, std::string keyId = "", int maxUnits = 2,
        std::function<void()> onTimerZero = nullptr);
    /// What is shown stays.
    void Stop() { _timer = nullptr; }

    void SetKey(TextKey key) override;

protected:
    void OnFrame() override;

private:
    void UpdateTimerIfNeeded();

    /// Empty while nothing is counted down.
    std::function<int64_t()> _timer;
    std::string _keyId;
    int _maxTimerUnits = 2;
    /// The last that was shown.
    std::optional<int64_t> _timerSecondsLeft;
    std::function<void()> _onTimerZero;
};

} // namespace QorCore
