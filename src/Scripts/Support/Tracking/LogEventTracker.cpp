/*
 * Keeps log events in a queue that survives restarts and sends them to the game server in batches.
 * TrackEvent adds an event or counts a repeat, Save writes the whole queue to a cache file, and
 * OnFrame sends a batch once the oldest event has waited long enough. Sent events stay queued
 * until the server answers or refuses them, so a lost connection doesn't drop them, and
 * _inProgress holds back the next batch until then. PostAwake must load the saved events before it
 * adds its own, because adding one overwrites the file.
 */
#include "Support/Tracking/LogEventTracker.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/DataFolder.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "Networking/Messages/TrackingMessages.h"
#include "QorCore/Components/EnsureSingleton.h"
#include "QorCore/Time/TimeProvider.h"
#include "Support/DeviceInfo.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

namespace Client {

using Engine::World;
using Networking::ClientEvent;
using Networking::ClientEventsResponse;
using QorCore::TimeProvider;
using Support::QorLog;

DESCRIBE_CLASS(LogEventTracker)
{
    describe.Inject("serverConnector", &LogEventTracker::_serverConnector)
        .Inject("configurationManager", &LogEventTracker::_configurationManager);
}

static constexpr const char* LogEventQueueFile = "logEventQueue";
static constexpr const char* EnabledKey = "log_event_tracking";

Engine::Handle<LogEventTracker> LogEventTracker::_instance;

// Keeps the event's JSON text beside it, so Save only has to join finished texts instead of
// converting the whole queue each time.
LogEventTracker::UnsentEvent::UnsentEvent(ClientEvent event) : Event(std::move(event))
{
    UpdateText();
}

// Must follow each change to Event, or the file would keep the old values.
void LogEventTracker::UnsentEvent::UpdateText()
{
    Text = Support::ToJsonText(Support::JsonHandler::Write(Event));
}

LogEventTracker& LogEventTracker::Instance()
{
    LogEventTracker& instance = QorCore::EnsureSingleton(_instance);
    // Loads the events of the last run before the first new one is added.
    instance.EnsureInjection();
    return instance;
}

void LogEventTracker::PostAwake()
{
    // A batch under way may get no answer once the connection is gone. Without this reset OnFrame
    // would then wait for it forever.
    _serverConnector->OnMainServiceConnectionChanged.Subscribe(Engine::WhileAlive(this, [this](bool isConnected) {
        if (!isConnected)
            _inProgress = false;
    }));
    _serverConnector->OnNewSessionStarted.Subscribe(
        Engine::WhileAlive(this, [this] { _writeExceptionReported = false; }));
    // The subscriptions above are made even while tracking is off, because SetEnabled can turn it
    // on later.
    if (!Enabled())
        return;

    Load();
    const auto track = [this](std::string message) {
        TrackEvent(CategoryApplication, Support::ToText(Support::QorLogLevel::Info), std::move(message),
            "LogEventTracker.cpp", std::nullopt, "Support");
    };
    track("Starting, version " + std::string(BuildInfo::FullVersion));
    const Engine::Device& device = World::Current().Part<Engine::Host>().Device();
    track(Support::Format("Device info {0} / {1} / emulator = {2}",
        {device.System, device.Model, DeviceInfo::IsEmulator() ? "True" : "False"}));
}

bool LogEventTracker::Enabled()
{
    // A missing preference counts as 1, so tracking is on until SetEnabled stores a 0.
    return World::Current().Part<Engine::PreferenceStore>().GetInt(EnabledKey, 1) == 1;
}

void LogEventTracker::SetEnabled(bool isEnabled)
{
    World::Current().Part<Engine::PreferenceStore>().SetInt(EnabledKey, isEnabled);
}

void LogEventTracker::TrackLog(Support::QorLogLevel level, const std::string& message, Text location, Text group,
    Text objectName, const std::string& stackTrace)
{
    // The stack trace becomes part of the message, so the same error from two different stacks is
    // not counted as a repeat.
    Instance().TrackEvent(CategoryApplication, Support::ToText(level),
        stackTrace.empty() ? message : message + "\nStackTrace:\n" + stackTrace, std::move(location),
        std::move(objectName), std::move(group));
}

void LogEventTracker::TrackEvent(
    std::string category, std::string eventType, std::string message, Text location, Text objectName, Text group)
{
    if (message.empty())
        return;
    const int64_t now = TimeProvider::Instance().TimeMillis();
    // The first event in an empty queue starts the waiting period that OnFrame measures.
    if (_unsentLogEvents.IsEmpty())
        _oldestLogEntryTime = now;
    // A full queue keeps its older events and drops the new one, without even counting it as a
    // repeat.
    if (!Enabled() || _unsentLogEvents.Count() >= MaxQueueLength)
        return;

    ++_currentFrameMessageCounter;
    // Events with the same timestamp are numbered from 0 to keep their order: two at 5000 get 0
    // and 1, and one at 5016 starts again with 0. At that change _lastMessageTimeStamp becomes
    // 5000, the time of the newest queued event, so the search below covers the events of 5000 and
    // 5016.
    if (now != _currentFrameTimeStamp) {
        _lastMessageTimeStamp = _unsentLogEvents.IsEmpty() ? now : _unsentLogEvents.Last().Event.Timestamp;
        _currentFrameTimeStamp = now;
        _currentFrameMessageCounter = 0;
    }
    ClientEvent event(std::move(category), std::move(eventType), now, _currentFrameMessageCounter, std::move(message),
        std::move(location), std::move(objectName), std::move(group));
    // Goes back from the newest event and stops at the first one that is too old, which relies on
    // the queue being in order of time. Only the messages are compared, not level or location.
    for (int i = _unsentLogEvents.Count() - 1; i >= 0; --i) {
        UnsentEvent& earlier = _unsentLogEvents[i];
        if (earlier.Event.Timestamp < _lastMessageTimeStamp)
            break;
        if (earlier.Event.Message == event.Message) {
            ++earlier.Event.DuplicateCount;
            // There is no Save here; the higher count reaches the file with the next one.
            earlier.UpdateText();
            return;
        }
    }
    _unsentLogEvents.Add(UnsentEvent(std::move(event)));
    Save();
}

void LogEventTracker::Flush()
{
    // With 0 as the oldest time the queue counts as overdue, so OnFrame sends as soon as it can.
    // AckSentBatch then sets the real time of the next event, so this hurries one batch only. If
    // the queue is empty, the next event resets the time.
    if (_instance)
        _instance->_oldestLogEntryTime = 0;
}

LogEventTracker::Events LogEventTracker::GetNextBatch() const
{
    Events batch;
    int size = 0;
    for (const UnsentEvent& unsent : _unsentLogEvents) {
        size += unsent.Event.Size;
        // Stops before the event that would exceed the limit. With a limit of 100 and sizes 40, 50
        // and 30, the sum reaches 90 and then 120, so two events are sent and the third waits.
        if (size > MaxBatchSize)
            break;
        batch.Add(unsent.Event);
    }
    return batch;
}

void LogEventTracker::AckSentBatch(int eventsCount)
{
    if (eventsCount <= 0 || eventsCount > _unsentLogEvents.Count())
        return;
    // New events are added at the end only, so the first eventsCount entries are still the ones
    // that were sent.
    _unsentLogEvents.erase(_unsentLogEvents.begin(), _unsentLogEvents.begin() + eventsCount);
    // The remaining events keep their own age, so a backlog can go out batch after batch without a
    // new wait.
    if (!_unsentLogEvents.IsEmpty())
        _oldestLogEntryTime = _unsentLogEvents.First().Event.Timestamp;
    Save();
}

void LogEventTracker::OnFrame()
{
    if (_unsentLogEvents.IsEmpty() || _inProgress || !Enabled() || !_serverConnector->MainServiceConnected())
        return;
    if (TimeProvider::Instance().TimeMillis() - _oldestLogEntryTime >= LogsMinSendPeriod())
        Send();
}

int64_t LogEventTracker::LogsMinSendPeriod() const
{
    // Both periods are in milliseconds: a setting of 5 seconds gives 5000. The cast comes first,
    // so the product is computed in 64 bits.
    return _configurationManager->FastLogsFlushEnabled()
        ? int64_t(_configurationManager->ClientConfiguration().FastClientLogFlushTimeSeconds) * 1000
        : MinSendPeriod;
}

void LogEventTracker::Send()
{
    Networking::ClientEventsRequest request;
    request.Events = GetNextBatch();
    _inProgress = true;
    const int count = request.Events.Count();
    const auto forget = [this, count](const ClientEventsResponse&) {
        // A batch that was given up may still be answered.
        if (std::exchange(_inProgress, false))
            AckSentBatch(count);
    };
    // After "offline" or "network" the batch stays in the queue and is tried again. After other
    // codes it is removed, or it would block the events behind it.
    const auto giveUp = [this, count](const std::string& code) {
        _inProgress = false;
        // The server would refuse the same batch again.
        if (code != "offline" && code != "network")
            AckSentBatch(count);
        QorLog::Info("The log was not sent: " + code);
    };
    _serverConnector->SendMainServiceRequest<ClientEventsResponse>(
        request, Engine::WhileAlive(this, forget), Engine::WhileAlive(this, giveUp), false);
}

/// Logging a failure here adds an event, which calls this function again. Since each failure is logged once per
/// session, that ends.
void LogEventTracker::Save()
{
    std::string text = "[";
    // The text starts as "[", so a length above 1 means that an event is already there and a comma
    // is needed.
    for (const UnsentEvent& unsent : _unsentLogEvents)
        text.append(text.size() > 1 ? "," : "").append(unsent.Text);
    text += "]";
    try {
        World::Current().Part<Engine::DataFolder>().WriteCache(LogEventQueueFile, text);
    } catch (const Support::Exception& failure) {
        // The flag is set before the logging below, so the nested call for the logged event
        // returns here. A new session clears it.
        if (std::exchange(_writeExceptionReported, true))
            return;
        if (dynamic_cast<const Engine::DiskFullException*>(&failure))
            QorLog::Info(std::string("SOME ENTRIES WILL BE MISSING!!! Disk full: ") + failure.what());
        else
            QorLog::Error(std::string("SOME ENTRIES WILL BE MISSING!!! Unexpected exception writing event queue file: ")
                + failure.what());
    }
}

void LogEventTracker::Load()
{
    try {
        const Text text = World::Current().Part<Engine::DataFolder>().Read(LogEventQueueFile);
        // A missing file reads as an empty array, so a first run is no error.
        const Support::JsonDocument json = Support::ParseJson(text.value_or("[]"));
        if (json.IsArray()) {
            for (ClientEvent& event : Support::JsonHandler::Read<Events>(json))
                _unsentLogEvents.Add(UnsentEvent(std::move(event)));
        }
    } catch (...) {
        QorLog::Error(
            "Unexpected exception loading event queue file: " + Support::FailureText(std::current_exception()));
    }
    // Restored events keep their old timestamps, so they are usually due as soon as there is a
    // connection.
    if (!_unsentLogEvents.IsEmpty())
        _oldestLogEntryTime = _unsentLogEvents.First().Event.Timestamp;
}

} // namespace Client
