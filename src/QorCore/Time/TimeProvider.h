#pragma once

#include "Engine/Core/Component.h"
#include "QorCore/Preferences/CachedPref.h"

namespace QorCore {

/// The client's clocks. They change once per frame.
class TimeProvider final : public Engine::Component {
    DESCRIBED_CLASS(TimeProvider, Engine::Component);

public:
    static TimeProvider& Instance();

    /// Milliseconds, including the device's sleep and independent of its date. 0 until a time provider woke.
    static int64_t MonotonicClockMillis() { return _instance ? _instance->_monotonicClockMillis : 0; }

    /// The UTC time in milliseconds since 1970.
    int64_t TimeMillis() const;
    /// The time played in this run, without pauses.
    double SecondsSinceStartup() const;

    /// Whether to use the host's clock, for devices whose own one fails. It is stored for the next run.
    void SetUseAndroidJniTimeQuery(bool use);

    /// After a pause. The engine's own notice may come later than the first use of the clocks.
    void Resume();

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnPause(bool isPaused) override;

private:
    void RefreshAdjustment();
    void RefreshMonotonicClock();

    static Engine::Handle<TimeProvider> _instance;

    int64_t _monotonicClockMillis = 0;
    /// The sleep since boot that the clock in use leaves out.
    int64_t _monotonicClockAdjustment = 0;
    int64_t _ticksSinceStartup = 0;
    /// The UTC time of the frame.
    int64_t _lastFrameTicks = 0;
    bool _isPaused = false;
    CachedPrefBool _useAndroidJniTimeQuery {"android_jni_time_query", false};
};

} // namespace QorCore
