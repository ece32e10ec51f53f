#pragma once

#include "Networking/FrameConnection.h"
#include "QorCore/Time/RealTimer.h"

namespace Client {

/// Decides what follows the loss of the connection: another attempt, at once or after a wait, or a restart of the game
/// with a dialog that gives the reason. Until then the player can do everything that needs no answer from the server.
class ReconnectLogic {
public:
    /// Calls back whenever it is time to connect again.
    explicit ReconnectLogic(std::function<void()> requestReconnect);

    /// For every frame.
    void Update();
    /// isInVain: the connection ended before an awaited answer came, such as that to the login.
    void OnError(const std::string& code, Networking::TcpServerConnectionState state, bool isInVain);
    /// Restarts the time for which reconnecting is tried.
    void GrantTime() { _connectionLostTimer = QorCore::RealTimer::Start(); }
    /// The server has let the player in.
    void Connected() { _state = ReconnectState::None; }

    /// Whether the next connection uses it.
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
    /// Since the loss of an established connection or the last call of GrantTime.
    QorCore::RealTimer _connectionLostTimer;
    QorCore::RealTimer _reconnectAttemptTimer;
};

} // namespace Client
