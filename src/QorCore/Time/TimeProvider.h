#pragma once

#include "Engine/Core/Component.h"
#include "QorCore/Preferences/CachedPref.h"

namespace QorCore {

/// Keeps the time that the client lives by. All of it stands still within a frame.
class TimeProvider final : public Engine::Component {
    DESCRIBED_CLASS(TimeProvider, Engine::Component);

public:
    static TimeProvider& Instance();

    /// Milliseconds that go on while the device sleeps, whatever its user does to the clock. 0 until a time provider
    /// woke.
    static int64_t MonotonicClockMillis() { return _instance ? _instance->_monotonicClockMillis : 0; }

    /// The UTC time in milliseconds since 1970.
    int64_t TimeMillis() const;
    /// The time played in this run, without pauses.
    double SecondsSinceStartup() const;

    /// Whether the host is asked for the time, on devices whose own clock fails. The next run remembers it.
    void SetUseAndroidJniTimeQuery(bool use);

    /// After a pause; the engine's own notice may come too late for whoever resumes first.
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
