#pragma once

#include "Networking/FrameConnection.h"
#include "QorCore/Time/RealTimer.h"

namespace Client {

/// Decides what follows when the connection is lost: another try, at once or after a while, or a restart of the game
/// that tells the player why. Until then he may do all that GameProgressManager doesn't have to ask the server for.
class ReconnectLogic {
public:
    /// Calls back whenever it is time to connect again.
    explicit ReconnectLogic(std::function<void()> requestReconnect);

    /// For every frame.
    void Update();
    /// A connection was in vain when the answer that it was needed for has not come, like that to the login.
    void OnError(const std::string& code, Networking::TcpServerConnectionState state, bool isInVain);
    /// The time in which a link is tried to be had again begins anew.
    void GrantTime() { _connectionLostTimer = QorCore::RealTimer::Start(); }
    /// The server has let the player in.
    void Connected() { _state = ReconnectState::None; }

    /// What the next connection is tried over.
    bool IpVersion6() const { return _ipVersion6; }

private:
    enum class ReconnectState { None, Reconnecting, Waiting };

    void StartReconnect();

    static constexpr int MaxReconnectTimeMillis = 10'000;

    std::function<void()> _requestReconnect;
    bool _supportsIpVersion6;
    int _reconnectWaitMillis;
    bool _ipVersion6 = false;
    ReconnectState _state = ReconnectState::None;
    /// Runs from the loss of a link that had been there, or from whatever granted more time.
    QorCore::RealTimer _connectionLostTimer;
    QorCore::RealTimer _reconnectAttemptTimer;
};

} // namespace Client
