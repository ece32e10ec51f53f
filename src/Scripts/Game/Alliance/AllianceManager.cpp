#include "AllianceManager.h"

#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "Networking/Messages/AllianceMessages.h"

namespace Client {

using namespace Networking;

DESCRIBE_CLASS(AllianceManager)
{
    describe.Inject("gameProgressManager", &AllianceManager::_gameProgressManager)
        .Inject("serverConnector", &AllianceManager::_serverConnector);
}

void AllianceManager::Initialize()
{
    _serverConnector->HandleMainServiceMessage<UpdateAllianceDataNotification>(
        [this](const auto& news) { ChangeCurrentAlliance(news.Alliance); });
    _serverConnector->HandleMainServiceMessage<UpdateAllianceEventsNotification>(
        [this](const auto& news) { HandleEvents(news.Events); });
    _serverConnector->HandleMainServiceMessage<RefreshAllianceChatMessagesNotification>([this](const auto& news) {
        if (news.Messages.IsEmpty())
            return;
        SetChatAlliance(news.Messages[0].AllianceId);
        AddChatMessages(news.Messages);
    });
    _serverConnector->HandleMainServiceMessage<AllianceChatMessageNotification>(
        [this](const auto& news) { AddChatMessages({news.Message}); });
    _gameProgressManager->OnBlockedPlayersChanged.Subscribe([this] { _chatHistory.RemoveBlockedMessages(); });
    QorBehaviour::Initialize();
}

const Support::BsonObjectId& AllianceManager::PlayerId() const
{
    return _serverConnector->PlayerId();
}

const GameLogic::HordeSettingsConfiguration& AllianceManager::HordeSettings() const
{
    return *_gameProgressManager->CurrentProgress().GetConfig()->Alliances->HordeSettings;
}

static int IdOf(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance)
{
    return alliance ? alliance->Id : 0;
}

void AllianceManager::ChangeCurrentAlliance(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance)
{
    const bool isAnotherOne = IdOf(alliance) != IdOf(CurrentAlliance);
    CurrentAlliance = alliance;
    // Who leaves an alliance can still read what was said there.
    if (isAnotherOne && alliance)
        SetChatAlliance(alliance->Id);
    OnCurrentAllianceChange.Fire(isAnotherOne);
}

void AllianceManager::HandleEvents(const Support::List<Support::Ref<GameLogic::AllianceEvent>>& events)
{
    for (const auto& event : events) {
        if (event->Type == GameLogic::AllianceEventType::HordeAppeared)
            OnHordeAppeared.Fire();
    }
}

void AllianceManager::AddChatMessages(const ChatMessages& messages)
{
    ChatHistory::MessageList lines;
    for (const auto& message : messages)
        lines.Add(ChatMessage(ChatMessageType::User, message));
    _chatHistory.AddMessages(std::move(lines));
}

void AllianceManager::SetChatAlliance(int allianceId)
{
    if (std::exchange(_currentChatAllianceId, allianceId) != allianceId)
        _chatHistory.ClearMessages();
}

} // namespace Client
