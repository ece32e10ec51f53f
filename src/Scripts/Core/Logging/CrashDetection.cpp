/*
 * Keeps a marker file that says whether the game was last in the background or in use. Initialize
 * reads what the last run left there and then marks this run as active, and pause and focus
 * changes update the marker afterwards. A run that ends while active leaves "False" behind, which
 * the next start of the same build takes for a crash.
 */
#include "Core/Logging/CrashDetection.h"

#include "Core/BuildInfo.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/DataFolder.h"
#include "Support/QorLog.h"
#include "Support/Tracking/OnboardingTracker.h"

namespace Client {

using Support::QorLog;

DESCRIBE_CLASS(CrashDetection)
{
    describe.Inject("onboardingTracker", &CrashDetection::_onboardingTracker);
}

/// Holds the build's number and "True" or "False".
static constexpr const char* MarkerFile = "pauseSuccessful";

static const Engine::DataFolder& Folder()
{
    return Engine::World::Current().Part<Engine::DataFolder>();
}

void CrashDetection::Initialize()
{
    QorSingletonBehavior::Initialize();
    // Has to be read before the next line, which overwrites the marker with "False" for this run.
    _crashedLastSession = !PauseSuccessful();
    HandleApplicationPause(false);
    if (_crashedLastSession) {
        QorLog::Info("Crash detected. Game resumed without pausing...");
        _onboardingTracker->TrackStep("lifecycle.crash");
    }
}

/// True for a marker that is missing, unreadable or of another build.
bool CrashDetection::PauseSuccessful()
{
    try {
        const std::string text = Folder().Read(MarkerFile).value_or("");
        // For build 120, "120False" means a crash and "120True" none. "119False" lacks the prefix
        // and counts as no crash, as does an empty text.
        return !text.starts_with(BuildInfo::Build) || text.ends_with("True");
    } catch (...) {
        QorLog::Exception("The crash marker can't be read", std::current_exception());
        return true;
    }
}

void CrashDetection::SetPauseSuccessful(bool isSuccessful)
{
    try {
        Folder().Write(MarkerFile, std::string(BuildInfo::Build) + (isSuccessful ? "True" : "False"));
    } catch (...) {
        QorLog::Exception("The crash marker can't be written", std::current_exception());
    }
}

void CrashDetection::OnPause(bool isPaused)
{
    QorLog::Info(std::string("Application ") + (isPaused ? "pausing" : "resuming"));
    HandleApplicationPause(isPaused);
}

void CrashDetection::OnFocus(bool hasFocus)
{
    QorLog::Info(std::string("Application ") + (hasFocus ? "gaining focus" : "losing focus"));
    HandleApplicationPause(!hasFocus);
}

void CrashDetection::HandleApplicationPause(bool isPaused)
{
    // Losing focus and pausing can both report the same change, and only the first writes.
    // _lastPaused starts empty, so the call from Initialize gets through.
    if (_lastPaused == isPaused)
        return;
    _lastPaused = isPaused;
    SetPauseSuccessful(isPaused && !ClientIntentionallyCrashed);
}

} // namespace Client
