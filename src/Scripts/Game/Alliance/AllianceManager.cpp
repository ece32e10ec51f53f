/*
 * Keeps the player's alliance, its members, events and chat in step with the server, and sends the
 * requests that change them. Alliance data from notifications and from answers goes through
 * ChangeCurrentAlliance, which compares ids to tell an update from a change to another alliance.
 * The members are a cache that is fetched again when marked as outdated or after a minute, while
 * callers wait in a queue. RequestMembers serves the player's own and other alliances, and
 * TakeMembers tells the answers apart by id. Initialize has to run first, since it registers the
 * handlers.
 */
#include "AllianceManager.h"

#include "Chat/ChatHelper.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "GameLogic/LogicConfiguration.h"
#include "Networking/Messages/AllianceMessages.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Language/Language.h"
#include "Support/QorLog.h"
#include "Support/Tracking/AnalyticsManager.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using namespace Networking;
using QorCore::Fire;
using EventType = AllianceEventType;

DESCRIBE_CLASS(AllianceManager)
{
    describe.Inject("analyticsManager", &AllianceManager::_analyticsManager)
        .Inject("configurationManager", &AllianceManager::_configurationManager)
        .Inject("gameProgressManager", &AllianceManager::_gameProgressManager)
        .Inject("serverConnector", &AllianceManager::_serverConnector);
}

void AllianceManager::Initialize()
{
    ListenToServer();
    // The argument tells whether the player is in another alliance than before. A new state of the
    // horde leaves the alliance the same, hence false.
    _hordeHandler.OnHordeStateChanged.Subscribe(
        [this](HordeStateChangeReason) { OnCurrentAllianceChange.Fire(false); });
    // The member list shows the player's own trophies too, so the cached one is outdated now.
    _gameProgressManager->OnTrophiesChanged.Subscribe([this](const auto&) { MarkAllianceMembersAsDirty(); });
    _gameProgressManager->OnBlockedPlayersChanged.Subscribe([this] { _chatHistory.RemoveBlockedMessages(); });
    _gameProgressManager->OnProgressSet.Subscribe([this](const auto&...) { _chatHistory.RemoveBlockedMessages(); });
    _configurationManager->OnConfigurationUpdated.Subscribe([this] { InitAllianceLanguages(); });
    // The event alone would miss a configuration that was loaded before this subscription.
    if (_configurationManager->Loaded())
        InitAllianceLanguages();
    QorBehaviour::Initialize();
}

void AllianceManager::ListenToServer()
{
    _serverConnector->OnMainServiceConnectionChanged.Subscribe([this](bool isConnected) {
        // Marks the next batch of events as the first one of this connection.
        // AddCurrentAllianceEvents takes the mark away again.
        if (isConnected)
            _justConnected = true;
    });
    _serverConnector->HandleMainServiceMessage<UpdateAllianceDataNotification>(
        [this](const auto& news) { ChangeCurrentAlliance(news.Alliance); });
    _serverConnector->HandleMainServiceMessage<AllianceDisconnectedNotification>(
        [this](const auto&) { HandleAllianceDisconnected(); });
    _serverConnector->HandleMainServiceMessage<UpdateAllianceEventsNotification>(
        [this](const auto& news) { AddCurrentAllianceEvents(news.Events); });
    _serverConnector->HandleMainServiceMessage<RefreshAllianceChatMessagesNotification>([this](const auto& news) {
        // The alliance is read from the first message, so there must be one. An empty refresh
        // leaves the chat as it is.
        if (news.Messages.IsEmpty())
            return;
        // Must precede the adding, because a change of the alliance clears the history.
        SetChatAlliance(news.Messages[0].AllianceId);
        AddChatMessages(news.Messages);
    });
    _serverConnector->HandleMainServiceMessage<AllianceChatMessageNotification>(
        [this](const auto& news) { AddChatMessages({news.Message}); });
    _serverConnector->HandleMainServiceMessage<AlliancePlayerOnlineNotification>([this](const auto& news) {
        MarkAllianceMembersAsDirty();
        // The cached entry is corrected at once, without waiting for a new list. The event below
        // is fired even for a player who isn't in the cache.
        if (const Member member = TryGetMemberFromId(news.PlayerId))
            member->IsOnline = news.Online;
        OnPlayerOnlineStatusChanged.Fire(news.PlayerId, news.Online);
    });
}

void AllianceManager::InitAllianceLanguages()
{
    const auto& disabled = AllianceConfig().DisabledAllianceLanguages;
    // This runs at each update of the configuration, so without clearing, the languages would pile
    // up.
    _supportedAllianceLanguages.Clear();
    for (const LanguageType language : QorCore::Language::OrderedLanguageNames().Keys()) {
        // Without a list of disabled languages, all are supported.
        if (!disabled || !disabled->Contains(language))
            _supportedAllianceLanguages.Add(language);
    }
}

const BsonObjectId& AllianceManager::PlayerId() const
{
    return _serverConnector->PlayerId();
}

const AllianceConfiguration& AllianceManager::AllianceConfig() const
{
    // The logic configuration must be loaded by now, as it is dereferenced here.
    return *_configurationManager->LogicConfiguration()->Alliances;
}

// ---- The player's alliance -----------------------------------------------------------------------------------------

void AllianceManager::ForgetPlayer()
{
    // Dropping the alliance keeps its chat, so the chat has to be cleared by a call of its own.
    ChangeCurrentAlliance(nullptr);
    SetChatAlliance(0);
}

static int IdOf(const AllianceSummary* alliance)
{
    // 0 stands for no alliance, so that two null alliances compare as the same one.
    return alliance ? alliance->Id : 0;
}

bool AllianceManager::IsDifferentAlliance(const AllianceSummary* alliance) const
{
    return IdOf(alliance) != IdOf(CurrentAlliance.Get());
}

void AllianceManager::ChangeCurrentAlliance(const Alliance& alliance)
{
    // Any call, even one with null, ends the state that HandleAllianceDisconnected has set.
    AllianceTemporarilyDisabled = false;
    if (!IsDifferentAlliance(alliance.Get())) {
        // The object is replaced even though the id is the same, since its other data may have
        // changed.
        CurrentAlliance = alliance;
        // No event tells of members' new names and trophies.
        MarkAllianceMembersAsDirty();
        return OnCurrentAllianceChange.Fire(false);
    }
    QorLog::Info("Alliance changed: " + std::to_string(IdOf(CurrentAlliance.Get())) + " -> "
        + std::to_string(IdOf(alliance.Get())));
    // The old events and members go before the listeners are told, so that they don't find them
    // next to the new alliance.
    _currentAllianceEvents.Clear();
    _playerIdToAllianceMember.Clear();
    CurrentAlliance = alliance;
    // After leaving an alliance its chat stays readable.
    if (alliance)
        SetChatAlliance(alliance->Id);
    OnCurrentAllianceChange.Fire(true);
    // Without an alliance this reports an empty list at once instead of asking the server.
    ReloadAllianceMembers();
}

void AllianceManager::HandleUpdateAllianceResponse(
    const UpdateAllianceResponse& answer, const AllianceCallback& onSuccess)
{
    // Must be tested before the alliance is replaced. Changed settings arrive here too, but then
    // the player already has an alliance and no joining is tracked.
    if (!CurrentAlliance)
        _analyticsManager->TrackJoinAlliance();
    ChangeCurrentAlliance(answer.Alliance);
    Fire(onSuccess, CurrentAlliance);
}

void AllianceManager::HandleAllianceDisconnected()
{
    // Set directly rather than through ChangeCurrentAlliance, so the events and the chat stay and
    // OnCurrentAllianceChange isn't fired. When the alliance comes back, its id differs from 0 and
    // it is set up as a new one.
    CurrentAlliance = nullptr;
    _playerIdToAllianceMember.Clear();
    AllianceTemporarilyDisabled = true;
    OnAllianceDisconnected.Fire();
}

void AllianceManager::AddCurrentAllianceEvents(const EventList& events)
{
    // The mark is used up even by an empty batch, so the batch after that counts as news.
    const bool justConnected = std::exchange(_justConnected, false);
    // The first batch of a connection replaces the stored events instead of adding to them.
    if (justConnected)
        _currentAllianceEvents.Clear();
    if (events.IsEmpty())
        return;
    for (const Ref<AllianceEvent>& event : events)
        _currentAllianceEvents.Add(event);
    // Fired when all events of the batch are stored but before their effects, such as a ban, are
    // applied.
    OnCurrentAllianceEvents.Fire(events, justConnected);
    for (const Ref<AllianceEvent>& event : events)
        HandleEvent(*event, justConnected);
    _chatHistory.AddMessages(ChatHelper::AllianceEventsToChatMessages(events));
}

void AllianceManager::HandleEvent(const AllianceEvent& event, bool justConnected)
{
    const std::string& type = event.Type;
    // The appearance of a horde and a kick are handled in the first batch of a connection as well.
    // The refreshes further down are left out for it.
    if (type == EventType::HordeAppeared)
        OnHordeAppeared.Fire();
    if (type == EventType::KickedFromAlliance)
        BanFromCurrentAlliance(event);
    if (justConnected)
        return;
    // The end of a horde changes the alliance's data but not its members, so the member cache
    // stays valid.
    if (type == EventType::HordeKilled || type == EventType::HordeEscaped)
        OnCurrentAllianceChange.Fire(false);
    else if (ChangesMembers(event))
        MarkAllianceMembersAsDirty();
}

bool AllianceManager::ChangesMembers(const AllianceEvent& event)
{
    // An event type that affects the member list has to be listed here, or the cached members pass
    // as current until their minute is over.
    constexpr std::string_view Types[] = {EventType::JoinedAlliance, EventType::LeftAlliance,
        EventType::KickedFromAlliance, EventType::PromotedMember, EventType::DemotedMember};
    return std::ranges::find(Types, event.Type) != std::end(Types);
}

void AllianceManager::BanFromCurrentAlliance(const AllianceEvent& kick)
{
    // Kicks of other members end here. The ban needs the id of the alliance, so none is recorded
    // if the alliance has been dropped before this event is handled.
    if (!CurrentAlliance || !kick.TargetPlayer || kick.TargetPlayer->Id != PlayerId())
        return;
    auto& bans = UserSettings::AllianceBans();
    const int id = CurrentAlliance->Id;
    // The same kick may be seen twice, and an existing ban then keeps its end. A kick at 1000 with
    // a ban time of 3600 seconds ends at 4600.
    if (std::ranges::find(bans, id, &AllianceBanData::AllianceId) == bans.end())
        bans.Add({id, kick.Timestamp + AllianceConfig().BanTimeAfterKickSeconds});
}

// ---- Its members ---------------------------------------------------------------------------------------------------

void AllianceManager::GetMembersForCurrentAlliance(MembersCallback onMembers)
{
    constexpr int MillisToUpdateAllianceMembers = 60'000;
    // A list that isn't marked is served up to an age of 59,999 ms and fetched again from 60,000
    // ms on.
    if (!_allianceMembersDirty && _sinceMembersUpdate.ElapsedMillis() < MillisToUpdateAllianceMembers)
        return onMembers(CachedMembers());
    // Queued before the reload, because without an alliance the reload answers the queue at once.
    _onAllianceMembersFetched.push_back(std::move(onMembers));
    ReloadAllianceMembers();
}

void AllianceManager::ReloadAllianceMembers()
{
    if (!CurrentAlliance)
        return AllianceMembersUpdated({});
    // Marked before the request, so that callers queue up instead of getting the old list, and so
    // that the next one asks again after a failure.
    MarkAllianceMembersAsDirty();
    // The known members stay when the request fails.
    RequestMembers(CurrentAlliance->Id, [this](const std::string&) { AnswerWhoWaitsForMembers({}); });
}

void AllianceManager::AllianceMembersUpdated(const MemberList& members)
{
    _allianceMembersDirty = false;
    _sinceMembersUpdate = QorCore::RealTimer::Start();
    // The map is filled anew before anyone is answered, because the callbacks queued by
    // GetMemberName look the player up in it. Whoever has left the alliance drops out here.
    _playerIdToAllianceMember.Clear();
    for (const Member& member : members)
        _playerIdToAllianceMember.Set(member->Id, member);
    AnswerWhoWaitsForMembers(members);
    OnAllianceMembersUpdated.Fire(members);
}

void AllianceManager::AnswerWhoWaitsForMembers(const MemberList& members)
{
    // The queue is emptied before the first answer, so a callback that asks again joins a new
    // queue instead of changing the one being walked through, and is called once per request.
    for (const MembersCallback& answer : std::exchange(_onAllianceMembersFetched, {}))
        answer(members);
}

AllianceManager::Member AllianceManager::TryGetMemberFromId(const BsonObjectId& player) const
{
    // A null id isn't looked up but treated like an unknown player.
    const Member* const member = player ? _playerIdToAllianceMember.TryGetValue(player) : nullptr;
    return member ? *member : nullptr;
}

std::string AllianceManager::GetMemberName(const BsonObjectId& player) const
{
    const Member member = TryGetMemberFromId(player);
    // Anyone who isn't in the cache is called an ex-member, even if the list just hasn't arrived
    // yet. The overload with a callback can wait for it.
    return member ? member->Name.Unwrap() : QorCore::Language::GetText("alliance.exmember");
}

void AllianceManager::GetMemberName(const BsonObjectId& player, std::function<void(const std::string&)> onName)
{
    // If the list is current, a missing player really is an ex-member, so that is answered at once
    // too. Otherwise the name waits for the next answer to the queue, as this method sends no
    // request itself.
    if (TryGetMemberFromId(player) || !_allianceMembersDirty)
        return onName(GetMemberName(player));
    _onAllianceMembersFetched.push_back(
        [this, player, onName = std::move(onName)](const MemberList&) { onName(GetMemberName(player)); });
}

int64_t AllianceManager::GetCurrentPlayerJoinedAt() const
{
    const Member self = CurrentAlliance ? TryGetMemberFromId(PlayerId()) : nullptr;
    // 0 means that there is no alliance or that the player's own entry isn't loaded.
    return self ? self->JoinedAt : 0;
}

// ---- Other alliances -----------------------------------------------------------------------------------------------

void AllianceManager::RequestAlliances(
    const ClientToServerMessage& request, AllianceListCallback onAlliances, FailureCallback onFailure)
{
    // Without an error callback the game tells the player at once that there is no link. Callers handle a link that is
    // lost later.
    if (!_serverConnector->MainServiceConnected())
        onFailure = nullptr;
    _serverConnector->SendMainServiceRequest<GetAlliancesResponse>(
        request, [onAlliances = std::move(onAlliances)](const auto& answer) { onAlliances(answer.Alliances); },
        std::move(onFailure));
}

void AllianceManager::FetchRecommendedAlliances(AllianceListCallback onAlliances, FailureCallback onFailure)
{
    GetRecommendedAlliancesRequest request;
    request.Language = UserSettings::Settings().GameLanguage;
    RequestAlliances(request, std::move(onAlliances), std::move(onFailure));
}

void AllianceManager::SearchAlliances(
    const std::string& text, AllianceListCallback onAlliances, FailureCallback onFailure)
{
    SearchAlliancesRequest request;
    request.SearchString = text;
    RequestAlliances(request, std::move(onAlliances), std::move(onFailure));
}

void AllianceManager::GetAllianceDataAndMembers(
    int allianceId, AllianceAndMembersCallback onSuccess, FailureCallback onFailure)
{
    // There is room for one fetch. After asking for alliance 7 and then 9, the answer for 7 no
    // longer matches, and its callback isn't called.
    _fetchedAllianceId = allianceId;
    _onAllianceFetched = std::move(onSuccess);
    RequestMembers(allianceId, std::move(onFailure));
}

void AllianceManager::RequestMembers(int allianceId, FailureCallback onFailure)
{
    GetAllianceMembersRequest request;
    request.AllianceId = allianceId;
    _serverConnector->SendMainServiceRequest<GetAllianceMembersResponse>(
        request, [this](const GetAllianceMembersResponse& answer) { TakeMembers(answer); }, std::move(onFailure));
}

void AllianceManager::TakeMembers(const GetAllianceMembersResponse& answer)
{
    // Compares with the alliance at the time of the answer, so a late list of an alliance that the
    // player has left doesn't get into the cache. A list of the own alliance that was requested
    // for display refreshes the cache as well.
    if (!IsDifferentAlliance(answer.AllianceData.Get()))
        AllianceMembersUpdated(answer.Members);
    // One answer can serve both purposes. The callback is given up before it runs, so a second
    // answer doesn't call it again and it may start another fetch itself.
    if (answer.AllianceData->Id == _fetchedAllianceId)
        Fire(std::exchange(_onAllianceFetched, nullptr), answer.AllianceData, answer.Members);
}

// ---- Coming and going ----------------------------------------------------------------------------------------------

static std::string SystemLanguageCode()
{
    return QorCore::Language::GetISOCode(QorCore::Language::GetSystemLanguage());
}

// Answer must be an UpdateAllianceResponse or convert to one. The alliance is already replaced
// when onSuccess is called.
template <typename Answer>
void AllianceManager::RequestUpdate(
    const ClientToServerMessage& request, AllianceCallback onSuccess, FailureCallback onFailure)
{
    _serverConnector->SendMainServiceRequest<Answer>(
        request,
        [this, onSuccess = std::move(onSuccess)](
            const auto& answer) { HandleUpdateAllianceResponse(answer, onSuccess); },
        std::move(onFailure));
}

// For requests whose answer carries no data. Nothing is changed locally here, so a caller that
// needs it passes the change in with onSuccess, as ChangeRank does.
void AllianceManager::RequestAcknowledged(
    const ClientToServerMessage& request, SuccessCallback onSuccess, FailureCallback onFailure)
{
    _serverConnector->SendMainServiceRequest<AllianceAckResponse>(
        request, [onSuccess = std::move(onSuccess)](const auto&) { Fire(onSuccess); }, std::move(onFailure));
}

void AllianceManager::CreateAlliance(
    const AllianceDataForOwnAlliance& settings, AllianceCallback onSuccess, FailureCallback onFailure)
{
    RequestUpdate<CreateAllianceResponse>(
        CreateAllianceRequest(settings, SystemLanguageCode()), std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::JoinAlliance(
    const AllianceSummary& alliance, AllianceCallback onSuccess, FailureCallback onFailure)
{
    JoinAllianceRequest request;
    request.AllianceId = alliance.Id;
    RequestUpdate<UpdateAllianceResponse>(request, std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::RequestJoinAlliance(
    int allianceId, const std::string& message, SuccessCallback onSuccess, FailureCallback onFailure)
{
    RequestJoinAllianceRequest request;
    request.AllianceId = allianceId;
    request.Message = message;
    RequestAcknowledged(request, std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::AcceptJoinAlliance(
    const BsonObjectId& player, SuccessCallback onSuccess, FailureCallback onFailure)
{
    AcceptJoinAllianceRequest request;
    request.PlayerId = player;
    // The answer brings the alliance's new data, hence RequestUpdate. The lambda drops its
    // argument because the caller's callback takes none.
    RequestUpdate<UpdateAllianceResponse>(
        request, [onSuccess = std::move(onSuccess)](const Alliance&) { Fire(onSuccess); }, std::move(onFailure));
}

void AllianceManager::RejectJoinAllianceRequest(
    const BsonObjectId& player, SuccessCallback onSuccess, FailureCallback onFailure)
{
    // The namespace is needed, since the bare name means this method inside the class.
    Networking::RejectJoinAllianceRequest request;
    request.PlayerId = player;
    RequestAcknowledged(request, std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::LeaveAlliance()
{
    // Nothing changes locally: CurrentAlliance stays until a message from the server replaces it.
    _serverConnector->SendMainServiceMessage(LeaveAllianceRequest(), false);
}

// ---- Life in it ----------------------------------------------------------------------------------------------------

bool AllianceManager::CanPromote(const AllianceMember& member) const
{
    // The alliance's Rank is the player's own rank in it, which PromoteMemberLocally has to keep
    // up to date.
    return CurrentAlliance && AllianceRankHelper::CanPlayerPromoteAnother(CurrentAlliance->Rank, member.Rank);
}

bool AllianceManager::CanDemote(const AllianceMember& member) const
{
    return CurrentAlliance && AllianceRankHelper::CanPlayerDemoteAnother(CurrentAlliance->Rank, member.Rank);
}

template <typename Request>
void AllianceManager::ChangeRank(const AllianceMember& member, bool isAllowed,
    void (AllianceManager::*changeLocally)(const BsonObjectId&), SuccessCallback onSuccess, FailureCallback onFailure)
{
    // Refused without a request, so the failure callback may run before this method returns.
    if (!isAllowed)
        return Fire(onFailure, NotAllowed);
    Request request;
    request.MemberId = member.Id;
    request.CurrentRank = member.Rank;
    // Keeps the id instead of the member, as the list may be replaced before the answer. The rank
    // changes before onSuccess, so the caller sees the new one.
    const auto change = [this, changeLocally, id = member.Id, onSuccess = std::move(onSuccess)] {
        (this->*changeLocally)(id);
        Fire(onSuccess);
    };
    RequestAcknowledged(request, change, std::move(onFailure));
}

void AllianceManager::PromoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure)
{
    ChangeRank<PromoteAllianceMemberRequest>(*member, CanPromote(*member), &AllianceManager::PromoteMemberLocally,
        std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::PromoteMemberLocally(const BsonObjectId& id)
{
    const Member member = TryGetMemberFromId(id);
    // The list may have changed since the request: the member may be gone or already lead, and
    // there is no higher rank.
    if (!member || member->Rank == AllianceRank::Leader)
        return;
    // An alliance has one leader, so the player steps down.
    if (member->Rank == AllianceRank::Coleader) {
        const Member self = TryGetMemberFromId(PlayerId());
        // Without the player's own entry nothing is changed at all, or the list would show two
        // leaders.
        if (!self)
            return;
        self->Rank = AllianceRankHelper::Demote(self->Rank);
        // The player's rank is held in the member list and in the alliance. CanPromote and
        // CanDemote read the latter, so both must change together.
        CurrentAlliance->Rank = self->Rank;
    }
    member->Rank = AllianceRankHelper::Promote(member->Rank);
    OnAllianceMembersUpdated.Fire(CachedMembers());
}

void AllianceManager::DemoteMember(const Member& member, SuccessCallback onSuccess, FailureCallback onFailure)
{
    ChangeRank<DemoteAllianceMemberRequest>(
        *member, CanDemote(*member), &AllianceManager::DemoteMemberLocally, std::move(onSuccess), std::move(onFailure));
}

void AllianceManager::DemoteMemberLocally(const BsonObjectId& id)
{
    const Member member = TryGetMemberFromId(id);
    if (!member)
        return;
    // There is no rank below this one, so demoting such a member removes him. It is noted before
    // the rank changes, because a coleader's or other higher rank may only just have sunk to it.
    const bool isThrownOut = member->Rank == AllianceRank::Member;
    if (isThrownOut)
        _playerIdToAllianceMember.Remove(id);
    else
        member->Rank = AllianceRankHelper::Demote(member->Rank);
    OnAllianceMembersUpdated.Fire(CachedMembers());
    if (isThrownOut && CurrentAlliance) {
        // The count is kept apart from the member list: when one of 20 members is thrown out, it
        // has to be set to 19 here.
        --CurrentAlliance->MembersCount;
        OnCurrentAllianceChange.Fire(false);
    }
}

static bool HasSameTexts(const AllianceDataForOwnAlliance& a, const AllianceDataForOwnAlliance& b)
{
    return a.Name == b.Name && a.Description == b.Description;
}

static bool HasSameSettings(const AllianceDataForOwnAlliance& a, const AllianceDataForOwnAlliance& b)
{
    // Every setting that can be edited has to be compared here, or an edit of it alone would pass
    // as unchanged and not be sent.
    return HasSameTexts(a, b) && a.SymbolId == b.SymbolId && a.FlagId == b.FlagId
        && a.TrophyRequirement == b.TrophyRequirement && a.Type == b.Type && a.Language == b.Language;
}

void AllianceManager::UpdateAllianceSettings(
    const Alliance& edited, AllianceCallback onSuccess, FailureCallback onFailure)
{
    // For an edited alliance with an id other than 0, equal ids also mean that CurrentAlliance
    // isn't null, so its rank can be read.
    if (IsDifferentAlliance(edited.Get()) || !AllianceRankHelper::CanEditSettings(CurrentAlliance->Rank))
        return Fire(onFailure, NotAllowed);
    // Comes before the test for locked texts and succeeds without a request.
    if (HasSameSettings(*CurrentAlliance, *edited))
        return Fire(onSuccess, CurrentAlliance);
    // The switch covers the description as well as the name. The other settings can still be
    // changed while it is off.
    if (!HasSameTexts(*CurrentAlliance, *edited) && !AllianceConfig().EditNameEnabled)
        return Fire(onFailure, "block_edit_name");
    RequestUpdate<UpdateAllianceResponse>(
        UpdateAllianceRequest(*edited, SystemLanguageCode()), std::move(onSuccess), std::move(onFailure));
}

// ---- The chat ------------------------------------------------------------------------------------------------------

void AllianceManager::SendAllianceChatMessage(const std::string& text)
{
    SendAllianceChatMessageNotification message;
    message.Text = text;
    // The line isn't added to the history here, which takes its chat lines from the server's
    // messages.
    _serverConnector->SendMainServiceMessage(message, false);
    _serverConnector->SessionActivityTrackingState.IncChatMessageSent();
}

void AllianceManager::AddChatMessages(const ChatMessages& messages)
{
    ChatHistory::MessageList lines;
    for (const auto& message : messages)
        lines.Add(ChatMessage(ChatMessageType::User, message));
    // The players' lines share this history with the events that AddCurrentAllianceEvents turns
    // into messages.
    _chatHistory.AddMessages(std::move(lines));
}

void AllianceManager::SetChatAlliance(int allianceId)
{
    // The exchange stores the new id and compares the old one: from 7 to 7 the messages stay, from
    // 7 to 9 they are cleared.
    if (std::exchange(_currentChatAllianceId, allianceId) != allianceId)
        _chatHistory.ClearMessages();
}

} // namespace Client
