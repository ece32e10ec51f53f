/*
 * Looks for touches that repeat an earlier sequence at exactly the same positions. OnFrame picks
 * out new touches, OnTouchBegan moves them through a short window into a longer history, and
 * HasRepeatedItself searches the history for the window. When the matches of a session reach the
 * limit, ReportLater sends a marked sync message.
 */
#include "Debug/EventProcessor.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Input.h"
#include "Engine/Math/Random.h"
#include "Networking/Messages/ProgressMessages.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tools/ListUtils.h"

#include <algorithm>

namespace Client {

using Engine::Vector2;

DESCRIBE_CLASS(EventProcessor)
{
    describe.Inject("configurationManager", &EventProcessor::_configurationManager)
        .Inject("serverConnector", &EventProcessor::_serverConnector);
}

void EventProcessor::PostAwake()
{
    // Only the count starts over. The recorded positions stay.
    _serverConnector->OnNewSessionStarted.Subscribe(Engine::WhileAlive(this, [this] { _matchCount = 0; }));
}

const Networking::EventProcessorConfiguration& EventProcessor::Config() const
{
    return _configurationManager->ClientConfiguration().EventProcessor;
}

void EventProcessor::OnFrame()
{
    // A window of one touch would match whenever it hits the same place.
    constexpr int ShortestSequence = 2;
    const auto& touches = Engine::World::Current().Part<Engine::Input>().Touches();
    if (touches.IsEmpty() || touches.First().Phase != Engine::TouchPhase::Began)
        return;
    // Once the count has reached the limit, touches are no longer recorded, so one session doesn't
    // report again and again.
    if (Config().Enabled && Config().RecentEventsHistorySize >= ShortestSequence && _matchCount < Config().MatchLimit)
        OnTouchBegan(touches.First().Position);
}

void EventProcessor::OnTouchBegan(Vector2 position)
{
    // Repeated touches of one spot count as a single entry.
    if (!_recentClicks.IsEmpty() && _recentClicks.Last() == position)
        return;
    _recentClicks.Add(position);
    // With a window of 3, the touches A B C D leave B C D in it and move A to the history. The
    // loops also shorten both lists when the configured sizes have shrunk.
    while (_recentClicks.Count() > Config().RecentEventsHistorySize) {
        _clickHistory.Add(_recentClicks.First());
        _recentClicks.RemoveAt(0);
    }
    while (_clickHistory.Count() > std::max(0, Config().EventsHistorySize))
        _clickHistory.RemoveAt(0);
    if (HasRepeatedItself() && ++_matchCount == Config().MatchLimit)
        ReportLater();
}

bool EventProcessor::HasRepeatedItself() const
{
    const int length = Config().RecentEventsHistorySize;
    // With a length of 3 this needs at least 7 touches: 3 in the window and 4 before it.
    if (_recentClicks.Count() != length || _clickHistory.Count() <= length
        || !QorCore::ListUtils::ContainsSequence(_clickHistory, _recentClicks))
        return false;
    // People often touch one button several times.
    return std::any_of(_recentClicks.begin(), _recentClicks.end(), [&](Vector2 click) {
        return (click - _recentClicks.First()).Length() > float(Config().MinDistanceBetweenClicks);
    });
}

/// After a random delay, so that the report doesn't reveal which touch caused it.
void EventProcessor::ReportLater()
{
    const float shortest = float(Config().SyncPeriodMin);
    // Periods of 10 and 30 with a random value of 0.5 give a delay of 20.
    const float delay = shortest + (float(Config().SyncPeriodMax) - shortest) * Engine::Random::Value();
    QorCore::ExecuteDelayedAction(*this, delay, [this] {
        // The link is tested when the delay ends. Without one the report is dropped.
        if (!_serverConnector->MainServiceConnected())
            return;
        Networking::SyncStateRequest report;
        // The inverted last bit marks the report.
        report.Hash = _serverConnector->GetNewHash() ^ 1;
        _serverConnector->SendMainServiceMessage(report, true);
    });
}

} // namespace Client
