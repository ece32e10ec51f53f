#pragma once

#include "ChatHistory.h"
#include "HordeHandler.h"
#include "QorCore/Components/QorBehaviour.h"

namespace GameLogic {

class AllianceEvent;
class HordeSettingsConfiguration;

} // namespace GameLogic

namespace Client {

class ServerConnector;

/// What the client knows of the player's alliance, as the server tells it.
class AllianceManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceManager, QorCore::QorBehaviour);

public:
    void Initialize() override;

    /// None for a player without one.
    Support::Ref<GameLogic::AllianceDataForOwnAlliance> CurrentAlliance;
    bool AllianceJoined() const { return bool(CurrentAlliance); }
    Client::HordeHandler& HordeHandler() { return _hordeHandler; }
    ChatHistory& AllianceChatHistory() { return _chatHistory; }
    const Support::BsonObjectId& PlayerId() const;
    const GameLogic::HordeSettingsConfiguration& HordeSettings() const;

    /// True when it is another one than before.
    Engine::Event<bool> OnCurrentAllianceChange;
    Engine::Event<> OnHordeAppeared;

private:
    using ChatMessages = Support::List<GameLogic::AllianceChatMessage>;

    void ChangeCurrentAlliance(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance);
    void HandleEvents(const Support::List<Support::Ref<GameLogic::AllianceEvent>>& events);
    void AddChatMessages(const ChatMessages& messages);
    /// Empties the chat when it was that of another alliance.
    void SetChatAlliance(int allianceId);

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    Client::HordeHandler _hordeHandler {*this};
    ChatHistory _chatHistory {_gameProgressManager};
    int _currentChatAllianceId = 0;
};

} // namespace Client
