#pragma once

#include "Chat/ChatHistory.h"
#include "HordeHandler.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Time/RealTimer.h"
#include "Support/IndexedDictionary.h"

#include <deque>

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

/// What the client knows of the player's alliance, and all that it asks the server about alliances.
///
/// Who waits for an answer is told of each failure too, by its code, "offline" among them. Answers may come when the
/// screen that asked is long gone.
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

    /// What the player reads about a failure. Of what was lost with the link nobody knows whether the server did it.
    static std::string NoticeOf(const std::string& code, const std::string& refusal)
    {
        return code == "offline" || code == "network" ? "error.connection_lost" : refusal;
    }

    // The player's alliance. The server's news replace these objects: hold ids.

    /// None for a player without one.
    Alliance CurrentAlliance;
    bool AllianceJoined() const { return bool(CurrentAlliance); }
    bool IsDifferentAlliance(const GameLogic::AllianceSummary* alliance) const;
    /// Somebody else plays on this device. The server tells him of his own alliance.
    void ForgetPlayer();
    /// The server can't reach the alliance now; its next news end that.
    bool AllianceTemporarilyDisabled = false;
    /// The oldest first.
    const EventList& CurrentAllianceEvents() const { return _currentAllianceEvents; }
    Client::HordeHandler& HordeHandler() { return _hordeHandler; }
    ChatHistory& AllianceChatHistory() { return _chatHistory; }
    const Support::BsonObjectId& PlayerId() const;
    ServerConnector& Connector() const { return *_serverConnector; }
    const GameLogic::AllianceConfiguration& AllianceConfig() const;
    /// What an alliance may speak, in the order in which players choose.
    const Support::List<Support::LanguageType>& SupportedAllianceLanguages() const
    {
        return _supportedAllianceLanguages;
    }

    // Its members. They are fetched when somebody asks and the last answer is too old.

    void GetMembersForCurrentAlliance(MembersCallback onMembers);
    void ReloadAllianceMembers();
    /// Those of the last answer.
    MemberList CachedMembers() const { return _playerIdToAllianceMember.Values().ToList(); }
    /// Takes an answer.
    void AllianceMembersUpdated(const MemberList& members);
    void MarkAllianceMembersAsDirty() { _allianceMembersDirty = true; }
    /// None for who is not known as a member.
    Member TryGetMemberFromId(const Support::BsonObjectId& player) const;
    /// A former member's is a text that says so.
    std::string GetMemberName(const Support::BsonObjectId& player) const;
    /// Waits for the members if they are on their way, but doesn't ask for them.
    void GetMemberName(const Support::BsonObjectId& player, std::function<void(const std::string&)> onName);
    /// Seconds of server time; 0 when unknown.
    int64_t GetCurrentPlayerJoinedAt() const;
    /// Whether others are members or hold other ranks after it.
    static bool ChangesMembers(const GameLogic::AllianceEvent& event);

    // Other alliances.

    void FetchRecommendedAlliances(AllianceListCallback onAlliances, FailureCallback onFailure);
    void SearchAlliances(const std::string& text, AllianceListCallback onAlliances, FailureCallback onFailure);
    void GetAllianceDataAndMembers(int allianceId, AllianceAndMembersCallback onSuccess, FailureCallback onFailure);

    // Coming and going.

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

    // Life in it. Ranks may have changed since a dialog opened: what the player's own forbids is a failure,
    // "not_allowed".

    bool CanPromote(const GameLogic::AllianceMember& member) const;
    bool CanDemote(const GameLogic::AllianceMember& member) const;
    void PromoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure);
    /// A mere member is thrown out.
    void DemoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure);
    /// Takes a changed copy of the current alliance.
    void UpdateAllianceSettings(const Alliance& edited, AllianceCallback onSuccess, FailureCallback onFailure);
    /// The line appears when the server sends it to all.
    void SendAllianceChatMessage(const std::string& text);
    void ResetAllianceChat() { _chatHistory.ClearMessages(); }

    // What happened.

    /// True when it is another one than before, false when something of it or of its horde has changed.
    Engine::Event<bool> OnCurrentAllianceChange;
    Engine::Event<> OnAllianceDisconnected;
    /// The new ones, and whether they are the first since the connection was made: then they may be old.
    Engine::Event<const EventList&, bool> OnCurrentAllianceEvents;
    Engine::Event<const MemberList&> OnAllianceMembersUpdated;
    Engine::Event<const Support::BsonObjectId&, bool> OnPlayerOnlineStatusChanged;
    Engine::Event<> OnHordeAppeared;

    static constexpr const char* NotAllowed = "not_allowed";

private:
    using ChatMessages = Support::List<GameLogic::AllianceChatMessage>;

    struct MembersRequest {
        int AllianceId = 0;
        AllianceAndMembersCallback OnSuccess;
        FailureCallback OnFailure;
    };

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

    /// One alliance after the other, for the connector knows one handler for all answers.
    void RequestMembers(MembersRequest request);
    void SendNextMembersRequest();
    void DealOutMembers(const Networking::GetAllianceMembersResponse& answer);
    void FailMembersRequest(const std::string& code);
    void AnswerWhoWaitsForMembers(const MemberList& members);
    template <typename Request>
    void ChangeRank(const GameLogic::AllianceMember& member, bool isAllowed,
        void (AllianceManager::*changeLocally)(const Support::BsonObjectId&), SuccessCallback onSuccess,
        FailureCallback onFailure);
    void PromoteMemberLocally(const Support::BsonObjectId& member);
    void DemoteMemberLocally(const Support::BsonObjectId& member);

    void AddChatMessages(const ChatMessages& messages);
    /// Empties the chat when it was that of another alliance.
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
    /// No events have come since the connection was made.
    bool _justConnected = false;

    /// What is known of the members is no longer sure.
    bool _allianceMembersDirty = true;
    QorCore::RealTimer _sinceMembersUpdate;
    /// Whose members are on their way; 0 for none.
    int _reloadedAllianceId = 0;
    Support::IndexedDictionary<Support::BsonObjectId, Member> _playerIdToAllianceMember;
    std::vector<MembersCallback> _onAllianceMembersFetched;
    /// The first one is with the server.
    std::deque<MembersRequest> _membersRequests;
};

} // namespace Client
