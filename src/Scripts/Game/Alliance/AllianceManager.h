#pragma once

#include "Chat/ChatHistory.h"
#include "HordeHandler.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Time/RealTimer.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class AllianceConfiguration;
class AllianceEvent;

} // namespace GameLogic

namespace Networking {

class ClientToServerMessage;
class GetAllianceMembersResponse;
class UpdateAllianceResponse;

} // namespace Networking

namespace Client {

class AnalyticsManager;
class ConfigurationManager;
class ServerConnector;

/// The player's alliance, and all requests to the server about alliances.
///
/// Failure callbacks get the server's error code, or "offline". Answers may come after the screen that asked has
/// closed.
class AllianceManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AllianceManager, QorCore::QorBehaviour);

public:
    using Alliance = Support::Ref<GameLogic::AllianceDataForOwnAlliance>;
    using OtherAlliance = Support::Ref<GameLogic::AllianceDataForOtherAlliance>;
    using AllianceList = Support::List<OtherAlliance>;
    using Member = Support::Ref<GameLogic::AllianceMember>;
    using MemberList = Support::List<Member>;
    using EventList = Support::List<Support::Ref<GameLogic::AllianceEvent>>;
    using SuccessCallback = std::function<void()>;
    using AllianceCallback = std::function<void(const Alliance&)>;
    using AllianceListCallback = std::function<void(const AllianceList&)>;
    using MembersCallback = std::function<void(const MemberList&)>;
    using AllianceAndMembersCallback = std::function<void(const OtherAlliance&, const MemberList&)>;
    using FailureCallback = std::function<void(const std::string& code)>;

    void Initialize() override;

    /// The text for a failure. After a lost link it is unknown whether the server carried out the request.
    static std::string NoticeOf(const std::string& code, const std::string& refusal)
    {
        return code == "offline" || code == "network" ? "error.connection_lost" : refusal;
    }

    // The player's alliance. Updates from the server replace these objects, so keep ids instead.

    /// None without an alliance.
    Alliance CurrentAlliance;
    bool AllianceJoined() const { return bool(CurrentAlliance); }
    bool IsDifferentAlliance(const GameLogic::AllianceSummary* alliance) const;
    /// For when another player uses this device.
    void ForgetPlayer();
    /// The server can't reach the alliance. Its next update ends that.
    bool AllianceTemporarilyDisabled = false;
    /// Oldest first.
    const EventList& CurrentAllianceEvents() const { return _currentAllianceEvents; }
    Client::HordeHandler& HordeHandler() { return _hordeHandler; }
    ChatHistory& AllianceChatHistory() { return _chatHistory; }
    const Support::BsonObjectId& PlayerId() const;
    ServerConnector& Connector() const { return *_serverConnector; }
    const GameLogic::AllianceConfiguration& AllianceConfig() const;
    /// In the order in which the game lists languages.
    const Support::List<Support::LanguageType>& SupportedAllianceLanguages() const
    {
        return _supportedAllianceLanguages;
    }

    // Its members. They are requested only when somebody asks while the known ones are dirty or a minute old.

    void GetMembersForCurrentAlliance(MembersCallback onMembers);
    void ReloadAllianceMembers();
    /// From the last answer.
    MemberList CachedMembers() const { return _playerIdToAllianceMember.Values().ToList(); }
    /// Takes an answer.
    void AllianceMembersUpdated(const MemberList& members);
    void MarkAllianceMembersAsDirty() { _allianceMembersDirty = true; }
    /// None for an unknown player.
    Member TryGetMemberFromId(const Support::BsonObjectId& player) const;
    /// "Former member" for an unknown player.
    std::string GetMemberName(const Support::BsonObjectId& player) const;
    /// While the members are dirty it waits for their next update, but doesn't request one.
    void GetMemberName(const Support::BsonObjectId& player, std::function<void(const std::string&)> onName);
    /// Seconds of server time; 0 when unknown.
    int64_t GetCurrentPlayerJoinedAt() const;
    /// Whether it changes who is a member or a member's rank.
    static bool ChangesMembers(const GameLogic::AllianceEvent& event);

    // Other alliances.

    void FetchRecommendedAlliances(AllianceListCallback onAlliances, FailureCallback onFailure);
    void SearchAlliances(const std::string& text, AllianceListCallback onAlliances, FailureCallback onFailure);
    void GetAllianceDataAndMembers(int allianceId, AllianceAndMembersCallback onSuccess, FailureCallback onFailure);

    // Joining and leaving.

    void CreateAlliance(
        const GameLogic::AllianceDataForOwnAlliance& settings, AllianceCallback onSuccess, FailureCallback onFailure);
    void JoinAlliance(
        const GameLogic::AllianceSummary& alliance, AllianceCallback onSuccess, FailureCallback onFailure);
    void RequestJoinAlliance(
        int allianceId, const std::string& message, SuccessCallback onSuccess, FailureCallback onFailure);
    void AcceptJoinAlliance(const Support::BsonObjectId& player, SuccessCallback onSuccess, FailureCallback onFailure);
    void RejectJoinAllianceRequest(
        const Support::BsonObjectId& player, SuccessCallback onSuccess, FailureCallback onFailure);
    void LeaveAlliance();

    // For members. What the player's rank doesn't allow fails with "not_allowed": it may have changed since a dialog
    // opened.

    bool CanPromote(const GameLogic::AllianceMember& member) const;
    bool CanDemote(const GameLogic::AllianceMember& member) const;
    void PromoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure);
    /// Removes a member of the lowest rank.
    void DemoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure);
    /// Takes a changed copy of the current alliance.
    void UpdateAllianceSettings(const Alliance& edited, AllianceCallback onSuccess, FailureCallback onFailure);
    /// The message appears in the chat when the server sends it to all members.
    void SendAllianceChatMessage(const std::string& text);
    void ResetAllianceChat() { _chatHistory.ClearMessages(); }

    // Events.

    /// True for another alliance or none, false when only its data or its horde has changed.
    Engine::Event<bool> OnCurrentAllianceChange;
    Engine::Event<> OnAllianceDisconnected;
    /// The new ones, and whether they are the first ones of this connection, which may be old.
    Engine::Event<const EventList&, bool> OnCurrentAllianceEvents;
    Engine::Event<const MemberList&> OnAllianceMembersUpdated;
    Engine::Event<const Support::BsonObjectId&, bool> OnPlayerOnlineStatusChanged;
    Engine::Event<> OnHordeAppeared;

    static constexpr const char* NotAllowed = "not_allowed";

private:
    using ChatMessages = Support::List<GameLogic::AllianceChatMessage>;

    void ListenToServer();
    void InitAllianceLanguages();

    void ChangeCurrentAlliance(const Alliance& alliance);
    void HandleUpdateAllianceResponse(
        const Networking::UpdateAllianceResponse& answer, const AllianceCallback& onSuccess);
    void HandleAllianceDisconnected();
    void AddCurrentAllianceEvents(const EventList& events);
    void HandleEvent(const GameLogic::AllianceEvent& event, bool justConnected);
    void RequestAlliances(
        const Networking::ClientToServerMessage& request, AllianceListCallback onAlliances, FailureCallback onFailure);
    template <typename Answer>
    void RequestUpdate(
        const Networking::ClientToServerMessage& request, AllianceCallback onSuccess, FailureCallback onFailure);
    void RequestAcknowledged(
        const Networking::ClientToServerMessage& request, SuccessCallback onSuccess, FailureCallback onFailure);
    void BanFromCurrentAlliance(const GameLogic::AllianceEvent& kick);

    void RequestMembers(int allianceId, FailureCallback onFailure);
    /// Of the player's alliance, or of one that a dialog shows.
    void TakeMembers(const Networking::GetAllianceMembersResponse& answer);
    void AnswerWhoWaitsForMembers(const MemberList& members);
    template <typename Request>
    void ChangeRank(const GameLogic::AllianceMember& member, bool isAllowed,
        void (AllianceManager::*changeLocally)(const Support::BsonObjectId&), SuccessCallback onSuccess,
        FailureCallback onFailure);
    void PromoteMemberLocally(const Support::BsonObjectId& member);
    void DemoteMemberLocally(const Support::BsonObjectId& member);

    void AddChatMessages(const ChatMessages& messages);
    /// Empties the chat of another alliance.
    void SetChatAlliance(int allianceId);

    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    Client::HordeHandler _hordeHandler {*this};
    ChatHistory _chatHistory {_gameProgressManager};
    int _currentChatAllianceId = 0;
    EventList _currentAllianceEvents;
    Support::List<Support::LanguageType> _supportedAllianceLanguages;
    /// No events have come on this connection yet.
    bool _justConnected = false;

    /// The members have to be requested before they are shown again.
    bool _allianceMembersDirty = true;
    QorCore::RealTimer _sinceMembersUpdate;
    Support::IndexedDictionary<Support::BsonObjectId, Member> _playerIdToAllianceMember;
    std::vector<MembersCallback> _onAllianceMembersFetched;
    /// Of the last alliance that a dialog has asked for.
    int _fetchedAllianceId = 0;
    AllianceAndMembersCallback _onAllianceFetched;
};

} // namespace Client
