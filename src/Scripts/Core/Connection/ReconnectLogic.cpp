/*
 * Turns a connection error into a new attempt or a restart through Conductor. OnError either
 * requests a connection at once, enters Waiting so that Update starts the next attempt, or gives
 * up. The callback does the connecting, and a failure of it has to come back through OnError.
 */
#include "Core/Connection/ReconnectLogic.h"

#include "Core/Conductor.h"
#include "Networking/TcpSocket.h"
#include "Support/QorLog.h"

namespace Client {

using Networking::TcpServerConnectionState;
using QorCore::RealTimer;
using Support::QorLog;

ReconnectLogic::ReconnectLogic(std::function<void()> requestReconnect)
    : _requestReconnect(std::move(requestReconnect)),
      _supportsIpVersion6(Networking::TcpSocket::SupportsIpVersion6()),
      _reconnectWaitMillis(_supportsIpVersion6 ? 2500 : 5000)
{
}

void ReconnectLogic::Update()
{
    // The wait counts from the last StartReconnect, not from the failure: with 2500, an attempt
    // that failed after 3000 ms is repeated at the next call.
    if (_state != ReconnectState::Waiting || _reconnectAttemptTimer.ElapsedMillis() < _reconnectWaitMillis)
        return;
    _ipVersion6 = !_ipVersion6;
    QorLog::Info(std::string("Trying to reconnect again. Using IPv6: ") + (_ipVersion6 ? "True" : "False"));
    StartReconnect();
}

void ReconnectLogic::StartReconnect()
{
    _state = ReconnectState::Reconnecting;
    _reconnectAttemptTimer = RealTimer::Start();
    _requestReconnect();
}

void ReconnectLogic::OnError(const std::string& code, TcpServerConnectionState state, bool isInVain)
{
    // A strange network may answer in place of the server until the device is back in its own.
    if (code == "network" || code == "network.untrusted") {
        if (state == TcpServerConnectionState::Connecting && !_ipVersion6 && _supportsIpVersion6) {
            _ipVersion6 = true;
            QorLog::Info("Main connection failed to connect, retrying with IPv6");
            return _requestReconnect();
        }
        // A connection that ended in vain doesn't renew the time, or a server that accepts and
        // then drops every login would keep the attempts going forever.
        if (state == TcpServerConnectionState::Connected && !isInVain) {
            QorLog::Info("Main connection closed due to network error, reconnecting");
            GrantTime();
            return StartReconnect();
        }
        // Checked only when an attempt fails: a failure after 9999 ms still leads to another try,
        // one after 10000 gives up.
        if (_connectionLostTimer.ElapsedMillis() < MaxReconnectTimeMillis) {
            QorLog::Info("Reconnection failed. Waiting to retry.");
            _state = ReconnectState::Waiting;
            return;
        }
    }

    _ipVersion6 = false;
    _state = ReconnectState::None;
    const std::string message = "Main connection closed due to " + code + ". Giving up.";
    const bool isOrdinary
        = code == "network" || code == "server.idle" || code == "api.deprecated" || code == "server.concurrent_login";
    if (isOrdinary)
        QorLog::Info(message);
    else
        QorLog::Warn(message);
    Conductor::ErrorOccurred(code);
}

} // namespace Client
