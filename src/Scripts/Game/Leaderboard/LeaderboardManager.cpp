/*
 * Answers leaderboard requests from a cache or from the server. Answers are stored under the hash
 * of their request, so an equal request finds them again until they expire. A new session empties
 * the cache.
 */
#include "LeaderboardManager.h"

#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Networking/GameTime.h"
#include "Support/GLH.h"
#include "Support/Json/JsonHandler.h"

namespace Client {

using Networking::LeaderboardResponse;
using Support::Ref;

DESCRIBE_CLASS(LeaderboardManager)
{
    describe.Inject("gameProgressManager", &LeaderboardManager::_gameProgressManager)
        .Inject("serverConnector", &LeaderboardManager::_serverConnector);
}

void LeaderboardManager::Initialize()
{
    _serverConnector->OnNewSessionStarted.Subscribe([this] { _responses.Clear(); });
    QorBehaviour::Initialize();
}

bool LeaderboardManager::IsValidCache(const Ref<const LeaderboardResponse>& response)
{
    // A request without a stored answer gives null and counts as invalid. An answer is still valid
    // in the very second of its expiration.
    return response && response->CacheExpirationTimestamp >= Networking::GameTime::ServerTimeSeconds();
}

void LeaderboardManager::RequestLeaderboard(
    const Networking::GetPvpLeaderboardRequest& request, SuccessCallback onSuccess, ErrorCallback onError)
{
    const uint32_t requestHash = Support::JsonHandler::Hash(request);
    const auto cached = Support::GLH::Lookup(requestHash, _responses);
    // Nothing is sent in this case, and onError is not used.
    if (IsValidCache(cached))
        return onSuccess(*cached);
    _serverConnector->SendMainServiceRequest<LeaderboardResponse>(
        request,
        [this, requestHash, onSuccess = std::move(onSuccess)](const LeaderboardResponse& response) {
            // Replaces an expired answer to the same request. Stored before the callback runs, so
            // a request made from there can already find it.
            _responses.Set(requestHash, Support::New<LeaderboardResponse>(response));
            onSuccess(response);
        },
        std::move(onError));
}

} // namespace Client
