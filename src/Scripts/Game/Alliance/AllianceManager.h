#pragma once

#include "GameLogic/Alliance/AllianceData.h"
#include "HordeHandler.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ServerConnector;

/// What the client knows of the player's alliance.
class AllianceManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceManager, QorCore::QorBehaviour);

public:
    /// None for a player without one.
    Support::Ref<GameLogic::AllianceDataForOwnAlliance> CurrentAlliance;
    Client::HordeHandler& HordeHandler() { return _hordeHandler; }
    const Support::BsonObjectId& PlayerId() const;

private:
    Client::HordeHandler _hordeHandler {*this};
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
