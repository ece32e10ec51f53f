/*
 * Answers as a client that is never connected or registered: the queries return false, an empty id
 * or zero, and the sending methods do nothing.
 */
#include "ServerConnector.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ServerConnector) { }

void ServerConnector::Initialize()
{
    QorSingletonBehavior::Initialize();
}

void ServerConnector::ReconnectIfNeeded(bool) { }

void ServerConnector::OnAppIniCompleted() { }

void ServerConnector::CloseMainConnection() { }

bool ServerConnector::MainServiceConnected() const
{
    return false;
}

void ServerConnector::SendMainServiceMessage(const Networking::ClientToServerMessage&, bool) { }

void ServerConnector::CheckPlayerName(
    const std::string&, std::function<void(const Networking::CheckPlayerNameResponse&)>, ErrorCallback)
{
}

std::string ServerConnector::DeviceId() const
{
    return "";
}

bool ServerConnector::IsRegistered() const
{
    return false;
}

int64_t ServerConnector::GetNewHash()
{
    return 0;
}

// False makes SendMainServiceRequest return before it stores the answer's handler or calls
// SendRequest.
bool ServerConnector::VerifyMainServiceConnected(const Networking::ClientToServerMessage&, const ErrorCallback&) const
{
    return false;
}

void ServerConnector::SendRequest(const Networking::ClientToServerMessage&, ErrorCallback) { }

} // namespace Client
