#pragma once

#include "Networking/Messages/LeaderboardMessages.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/IndexedDictionary.h"
#include "Support/Ref.h"

namespace Client {

class GameProgressManager;
class ServerConnector;

/// Requests the best players from the server. An answer is reused until it expires or a new session begins.
class LeaderboardManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(LeaderboardManager, QorCore::QorBehaviour);

public:
    using SuccessCallback = std::function<void(const Networking::LeaderboardResponse&)>;
    using ErrorCallback = std::function<void(const std::string& code)>;

    void Initialize() override;

    /// An answer from the cache comes before this returns. Without an error callback the connector handles failures.
    void RequestLeaderboard(const Networking::GetPvpLeaderboardRequest& request, SuccessCallback onSuccess,
        ErrorCallback onError = nullptr);

private:
    static bool IsValidCache(const Support::Ref<const Networking::LeaderboardResponse>& response);

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    /// By the hashes of their requests.
    Support::IndexedDictionary<uint32_t, Support::Ref<const Networking::LeaderboardResponse>> _responses;
};

} // namespace Client
