#include "Figures.h"
#include "Scripts/Core/RunningGame.h"
#include "Support/Tracking/LogEventTracker.h"

using namespace Client;

/// A log entry behind 499 others, each as long as they may be, until all of them are in the file.
static const AddFigure queueFigure("events.queue-ms", "ms", [] {
    const Engine::DataFolder data {""};
    RunningGame game {data, 1, "", "ServerConnector CrashDetection OnboardingTracker LogEventTracker"};
    LogEventTracker& tracker = LogEventTracker::Instance();
    const std::string longText(1000, 'x');
    int count = 0;
    const auto track = [&] {
        tracker.TrackEvent("app", "Info", std::to_string(++count) + longText, "Figures.cpp:1", std::nullopt, "Support");
    };
    tracker.AckSentBatch(tracker.GetNextBatch().Count());
    for (int i = 0; i < 499; ++i)
        track();
    double best = INFINITY;
    for (int round = 0; round < 50; ++round) {
        best = std::min(best, SecondsOf(track));
        // Makes room again.
        tracker.AckSentBatch(1);
    }
    return best * 1000;
});
