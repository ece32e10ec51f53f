#include "AllianceManager.h"

#include "Core/ServerConnector.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(AllianceManager)
{
    describe.Inject("serverConnector", &AllianceManager::_serverConnector);
}

const Support::BsonObjectId& AllianceManager::PlayerId() const
{
    return _serverConnector->PlayerId();
}

} // namespace Client
