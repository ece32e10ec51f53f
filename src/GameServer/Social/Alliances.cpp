/*
 * Keeps alliances, members, chat lines and kicks in database tables and tells the members who are
 * online what has changed. Only an alliance's settings count in its stored JSON: Find works out
 * the member count, leader, trophies and scores anew at each reading. Operations check the rules
 * before their first write, then store the change, then send the alliance and after it the event.
 * Events and sayings share one table and one sequence of seconds for each alliance. The
 * constructor also hooks into the world, the profiles and the hordes, so that changes there reach
 * the members too.
 */
#include "GameServer/Social/Alliances.h"

#include "GameServer/Social/Texts.h"
#include "Support/IntSharedUtils.h"

namespace GameServer {

namespace {

/// The same limits as those of the client's text fields.
constexpr int MaxNameLength = 18;
constexpr int MaxDescriptionLength = 128;
constexpr int MaxSayingLength = 200;
constexpr int MaxImageIdLength = 32;

constexpr size_t MaxDescriptionLines = 4;

/// Lines that are kept of each kind, events and sayings.
constexpr int MaxLines = 200;
/// Since each line has its own second, many lines at once run ahead of the clock. Clients get no time later than this.
constexpr int MaxSecondsAhead = 10;
/// The limit for one player, so that nobody floods the chat.
constexpr int MaxLinesAMinute = 20;

} // namespace

Alliances::Alliances(World& world, Database& database, Hordes& hordes)
    : _world(world), _database(database), _hordes(hordes)
{
    // The ids begin at 1 and AUTOINCREMENT never gives one out twice. So 0 can stand for no
    // alliance, and an old id that a client still holds can't lead to a later alliance.
    _database.Define("alliances (id INTEGER PRIMARY KEY AUTOINCREMENT, alliance JSON)");
    // With the player as the key, nobody can be in two alliances. AddMember inserts without
    // looking, so its callers have to make sure that the player is free.
    _database.Define("members (player TEXT PRIMARY KEY, alliance INTEGER, rank INTEGER, "
                     "joined INTEGER)");
    // A row holds either an event or a saying and leaves the other column null. The key allows one
    // line in each second of an alliance, whatever its kind, which is why NextSecond has to find a
    // free one.
    _database.Define("lines (alliance INTEGER, second INTEGER, event JSON, saying JSON, "
                     "PRIMARY KEY (alliance, second)) WITHOUT ROWID");
    _database.Define("kicks (alliance INTEGER, player TEXT, until INTEGER, "
                     "PRIMARY KEY (alliance, player))");
    _world.OnPresenceChanged
        = [this](const BsonObjectId& player, bool isOnline) { OnPresenceChanged(player, isOnline); };
    // Otherwise a deleted player could lead an alliance for ever.
    _world.OnPlayerDeleted = [this](const BsonObjectId& player) { Leave(player); };
    // Members see each other's names and trophies in the alliance's data, so a changed profile
    // concerns all of them.
    _world.Players.OnProfileChanged = [this](const BsonObjectId& player) {
        if (const int allianceId = AllianceOf(player))
            SendData(allianceId);
    };
    _hordes.OnChanged = [this](int allianceId, std::string_view event) {
        SendData(allianceId);
        // The alliance may be gone by the end of a battle for it.
        if (!event.empty() && Exists(allianceId))
            AddEvent(allianceId, event);
    };
}

// ---- Stored data ----------------------------------------------------------------------------------------------------

std::vector<int> Alliances::Ids()
{
    return _database.Rows<int>("SELECT id FROM alliances ORDER BY id");
}

bool Alliances::Exists(int allianceId)
{
    return _database.Any("SELECT 1 FROM alliances WHERE id = ?", allianceId);
}

Alliances::Membership Alliances::MembershipOf(const BsonObjectId& player)
{
    const auto row = _database.First<int, AllianceRank>("SELECT alliance, rank FROM members WHERE player = ?", player);
    // Without a row this gives alliance 0 and rank None, which callers test for instead of an
    // error.
    return row ? std::make_from_tuple<Membership>(*row) : Membership();
}

List<Ref<AllianceMember>> Alliances::MembersOf(int allianceId)
{
    List<Ref<AllianceMember>> members;
    // The order matters beyond display: Find takes the first row for the leader, and ReplaceLeader
    // takes it for the successor. The rowid decides between members of equal rank who joined in
    // the same second.
    for (const auto& [player, rank, joinedAt] : _database.Rows<BsonObjectId, AllianceRank, int64_t>(
             "SELECT player, rank, joined FROM members WHERE alliance = ? ORDER BY rank, joined, rowid", allianceId)) {
        const auto member = New<AllianceMember>();
        // Fills the part that a member shares with other player data from the current profile. The
        // table of members holds no names or trophies that could become outdated.
        static_cast<PlayerData&>(*member) = *_world.Players.ProfileOf(player);
        member->Rank = rank;
        member->JoinedAt = joinedAt;
        member->IsOnline = _world.IsOnline(player) || _onlineWithoutConnection.contains(player.ToString());
        members.Add(member);
    }
    return members;
}

Ref<AllianceDataForOwnAlliance> Alliances::Find(int allianceId)
{
    const auto record
        = _database.First<Ref<AllianceDataForOwnAlliance>>("SELECT alliance FROM alliances WHERE id = ?", allianceId);
    if (!record)
        return nullptr;
    const Ref<AllianceDataForOwnAlliance>& alliance = *record;
    const List<Ref<AllianceMember>> members = MembersOf(allianceId);
    alliance->Id = allianceId;
    alliance->MembersCount = members.Count();
    // Needs at least one member. Begin adds the founder right after storing the alliance, and
    // Leave ends the alliance together with its last member.
    alliance->LeaderName = members.First()->Name;
    alliance->Trophies = 0;
    for (const Ref<AllianceMember>& member : members)
        alliance->Trophies = IntSharedUtils::Add(alliance->Trophies, member->Trophies);
    alliance->HordeScore = _hordes.ScoreOf(allianceId);
    alliance->Score = IntSharedUtils::Add(alliance->Trophies, alliance->HordeScore);
    alliance->InfoEditingEnabled = Rules().EditNameEnabled;
    alliance->CanAttackHorde = true;
    return alliance;
}

Ref<AllianceDataForOwnAlliance> Alliances::DataFor(const BsonObjectId& player)
{
    const Membership own = MembershipOf(player);
    // For a player without an alliance the id is 0, which no row has, so the result is none.
    const Ref<AllianceDataForOwnAlliance> alliance = Find(own.AllianceId);
    if (alliance) {
        alliance->Rank = own.Rank;
        alliance->HordeState = _hordes.StateFor(own.AllianceId, player);
    }
    return alliance;
}

// ---- Members -------------------------------------------------------------------------------------------------------

Alliances::Membership Alliances::RequireMembership(const BsonObjectId& player)
{
    const Membership membership = MembershipOf(player);
    if (membership.AllianceId == 0)
        throw Refusal("no_alliance");
    return membership;
}

void Alliances::RequireMember(int allianceId, const BsonObjectId& member, AllianceRank knownRank)
{
    const Membership membership = MembershipOf(member);
    // The rank that the client names must be the stored one. When a request to promote a member
    // arrives twice, the second finds the rank already raised and is refused, instead of raising
    // it by two steps.
    if (membership.AllianceId != allianceId)
        throw Refusal("no_member");
    if (membership.Rank != knownRank)
        throw Refusal("outdated_rank");
}

void Alliances::RequireFreedom(const Player& player)
{
    if (!player.Progress->AlliancesUnlocked())
        throw Refusal("locked");
    if (MembershipOf(player.Id).AllianceId != 0)
        throw Refusal("already_in_alliance");
}

void Alliances::AddMember(int allianceId, const BsonObjectId& player, AllianceRank rank)
{
    _database.Run("INSERT INTO members VALUES (?, ?, ?, ?)", player, allianceId, rank, _world.Clock.Now());
}

void Alliances::SetRank(const BsonObjectId& player, AllianceRank rank)
{
    _database.Run("UPDATE members SET rank = ? WHERE player = ?", rank, player);
}

void Alliances::RemoveMember(const BsonObjectId& player)
{
    _database.Run("DELETE FROM members WHERE player = ?", player);
}

BsonObjectId Alliances::ReplaceLeader(int allianceId)
{
    // Members are sorted by rank, so if the first one is not the leader, there is none. The
    // alliance must still have a member at this point; Leave checks that before calling.
    const Ref<AllianceMember> highest = MembersOf(allianceId).First();
    if (highest->Rank == AllianceRank::Leader)
        return {};
    SetRank(highest->Id, AllianceRank::Leader);
    return highest->Id;
}

// ---- Notifications --------------------------------------------------------------------------------------------------

std::vector<BsonObjectId> Alliances::Listeners(int allianceId, const BsonObjectId& except)
{
    std::vector<BsonObjectId> listeners;
    for (const BsonObjectId& member :
        _database.Rows<BsonObjectId>("SELECT player FROM members WHERE alliance = ?", allianceId)) {
        // Asks for real connections only. Invented players that SetOnline shows as online have
        // none, so nothing is sent to them.
        if (member != except && _world.IsOnline(member))
            listeners.push_back(member);
    }
    return listeners;
}

void Alliances::SendData(int allianceId, const BsonObjectId& except)
{
    // Each member gets a message of their own, because DataFor puts in that member's rank and view
    // of the horde. An event is the same for all, so AddEvent shares one notification.
    for (const BsonObjectId& member : Listeners(allianceId, except)) {
        const auto news = New<UpdateAllianceDataNotification>();
        news->Alliance = DataFor(member);
        _world.Send(member, news);
    }
}

bool Alliances::IsTooLoud(int allianceId, const BsonObjectId& player)
{
    // Counts the player's sayings together with the events they caused. Whichever column is null
    // gives neither a time nor a matching id, so each row counts by the kind it has. With 19 lines
    // in the last 60 seconds one more passes; with 20 it doesn't.
    const auto count = _database.First<int>("SELECT count(*) FROM lines WHERE alliance = ? "
                                            "AND ifnull(saying ->> 'time', event ->> 'timestamp') > ? "
                                            "AND ? IN (saying ->> 'playerId', event -> 'sourcePlayer' ->> 'id')",
        allianceId, _world.Clock.Now() - 60, player);
    return *count >= MaxLinesAMinute;
}

int64_t Alliances::NextSecond(int allianceId)
{
    const auto last = _database.First<int64_t>("SELECT max(second) FROM lines WHERE alliance = ?", allianceId);
    // At clock 1000 a last line at 990 gives 1000, and a last line at 1000 gives 1001. The seconds
    // go on rising even if the clock is set back, so the key stays unique and the order right.
    return std::max(_world.Clock.Now(), *last + 1);
}

int64_t Alliances::TimeOfLine(int64_t second) const
{
    // Only the time shown to clients is held back. At clock 1000, a line stored under second 1024
    // says 1010 but keeps its place in the order by its stored second.
    return std::min(second, _world.Clock.Now() + MaxSecondsAhead);
}

void Alliances::KeepLine(int allianceId, int64_t second, const std::string& kind, const std::string& line)
{
    // A column name can't be bound as a parameter, so the kind becomes part of the SQL text. It
    // must be one of the two fixed names and never come from a message.
    _database.Run("INSERT INTO lines (alliance, second, " + kind + ") VALUES (?, ?, ?)", allianceId, second, line);
    const std::string ofKind = " FROM lines WHERE alliance = ?1 AND " + kind + " IS NOT NULL ";
    // The inner query skips the 200 latest lines of the kind and takes the next one; that line and
    // all older ones of the kind go. With 200 or fewer it finds nothing, and a comparison with
    // null deletes nothing. Each kind is counted by itself, so a lively chat can't push out the
    // events.
    _database.Run(
        "DELETE" + ofKind + "AND second <= (SELECT second" + ofKind + "ORDER BY second DESC LIMIT 1 OFFSET ?2)",
        allianceId, MaxLines);
}

Ref<UpdateAllianceEventsNotification> Alliances::AddEvent(int allianceId, std::string_view type,
    const BsonObjectId& source, const BsonObjectId& target, const BsonObjectId& except)
{
    // Kicks always count: they can't be repeated quickly, and the kicked player needs the notification.
    if (source && type != AllianceEventType::KickedFromAlliance && IsTooLoud(allianceId, source))
        return nullptr;
    // Events without a source, such as the choice of a new leader, come from the server and get
    // here without being counted against anybody.
    const auto event = New<AllianceEvent>();
    const int64_t second = NextSecond(allianceId);
    event->Timestamp = TimeOfLine(second);
    event->Type = type;
    event->SourcePlayer = _world.Players.ProfileOf(source);
    event->TargetPlayer = _world.Players.ProfileOf(target);
    KeepLine(allianceId, second, "event", ToJson(*event));
    const auto news = New<UpdateAllianceEventsNotification>();
    news->Events.Add(event);
    for (const BsonObjectId& member : Listeners(allianceId, except))
        _world.Send(member, news);
    // Comes after storing and sending, so a listener that answers with another line gets a later
    // second, and members receive the two in that order.
    if (OnEvent)
        OnEvent(allianceId, *event);
    return news;
}

void Alliances::Say(const BsonObjectId& player, const std::string& text)
{
    const int allianceId = AllianceOf(player);
    // Tests the text before the query for the limit, which has to read the alliance's lines. The
    // speaker gets no error, and no message comes back either.
    if (allianceId == 0 || IsBlank(text) || !IsOneLine(text, MaxSayingLength) || IsTooLoud(allianceId, player))
        return;
    const Ref<PlayerData> speaker = _world.Players.ProfileOf(player);
    const auto news = New<AllianceChatMessageNotification>();
    AllianceChatMessage& message = news->Message;
    const int64_t second = NextSecond(allianceId);
    message.Time = TimeOfLine(second);
    message.Name = speaker->Name;
    message.PlayerId = speaker->Id;
    message.Text = text;
    message.AllianceId = allianceId;
    message.Avatar = speaker->AvatarId;
    message.Trophies = speaker->Trophies;
    KeepLine(allianceId, second, "saying", ToJson(message));
    // Nobody is left out here, so the speaker receives their own saying by the same way as the
    // others.
    for (const BsonObjectId& member : Listeners(allianceId))
        _world.Send(member, news);
}

std::vector<std::string> Alliances::SayingsOf(int allianceId)
{
    return _database.Rows<std::string>(
        "SELECT saying ->> 'text' FROM lines WHERE alliance = ? AND saying IS NOT NULL ORDER BY second DESC",
        allianceId);
}

void Alliances::Greet(const BsonObjectId& player)
{
    const auto data = New<UpdateAllianceDataNotification>();
    data->Alliance = DataFor(player);
    _world.Send(player, data);

    const auto events = New<UpdateAllianceEventsNotification>();
    const auto chat = New<RefreshAllianceChatMessagesNotification>();
    if (data->Alliance) {
        // The latest come first.
        const int allianceId = data->Alliance->Id;
        // The rows must be sorted from the latest for LIMIT to keep the right ones. Inserting each
        // at the front turns them round: rows of the seconds 5, 4, 3 are sent as 3, 4, 5.
        for (const auto& event : _database.Rows<Ref<AllianceEvent>>(
                 "SELECT event FROM lines WHERE alliance = ? AND event IS NOT NULL ORDER BY second DESC LIMIT ?",
                 allianceId, MaxLines))
            events->Events.Insert(0, event);
        for (const auto& saying : _database.Rows<AllianceChatMessage>(
                 "SELECT saying FROM lines WHERE alliance = ? AND saying IS NOT NULL ORDER BY second DESC LIMIT ?",
                 allianceId, MaxLines))
            chat->Messages.Insert(0, saying);
    }
    _world.Send(player, events);
    if (data->Alliance)
        _world.Send(player, chat);
}

void Alliances::OnPresenceChanged(const BsonObjectId& player, bool isOnline)
{
    const auto news = New<AlliancePlayerOnlineNotification>();
    news->PlayerId = player;
    news->Online = isOnline;
    // Without an alliance the id is 0, which finds no members, so nobody is notified.
    for (const BsonObjectId& member : Listeners(MembershipOf(player).AllianceId, player))
        _world.Send(member, news);
}

void Alliances::SetOnline(const BsonObjectId& player, bool isOnline)
{
    // Inserting and erasing tell whether the set really changed, so repeating a state sends
    // nothing. The set is kept in memory only; after a restart invented players are offline until
    // they are set again.
    const bool isChanged = isOnline ? _onlineWithoutConnection.insert(player.ToString()).second
                                    : _onlineWithoutConnection.erase(player.ToString()) > 0;
    if (isChanged)
        OnPresenceChanged(player, isOnline);
}

// ---- Search ---------------------------------------------------------------------------------------------------------

List<Ref<AllianceDataForOtherAlliance>> Alliances::All()
{
    List<Ref<AllianceDataForOtherAlliance>> alliances;
    // Find reads all members and their profiles, so the cost grows with the number of players in
    // alliances. The copy keeps only what the type for other alliances holds.
    for (const int id : Ids())
        alliances.Add(New<AllianceDataForOtherAlliance>(*Find(id)));
    // Being stable, the sort leaves alliances of equal score in the order of their ids, so that
    // lists don't change from one request to the next.
    std::stable_sort(
        alliances.begin(), alliances.end(), [](const auto& a, const auto& b) { return a->Score > b->Score; });
    return alliances;
}

std::string Alliances::ReasonAgainst(const Player& player, const AllianceDataForOtherAlliance& alliance)
{
    // The order of the tests decides which code the player sees: an alliance that is both full and
    // closed answers "full". Recommend and Join both ask here, so a recommended alliance is not
    // refused for these reasons unless something has changed since.
    if (alliance.MembersCount >= Rules().MaxMemberCount)
        return "full";
    if (alliance.Type != AllianceType::Open)
        return "invite_only";
    // Reaching the requirement is enough: with 500 required, 500 trophies pass and 499 don't.
    if (alliance.TrophyRequirement > player.Progress->Trophies)
        return "too_few_trophies";
    const bool isKicked = _database.Any("SELECT 1 FROM kicks WHERE alliance = ? AND player = ? AND until > ?",
        alliance.Id, player.Id, _world.Clock.Now());
    return isKicked ? "kicked" : "";
}

Ref<GetAlliancesResponse> Alliances::Recommend(const BsonObjectId& id, LanguageType language)
{
    const Player player = _world.Load(id);
    const int own = AllianceOf(id);
    const auto answer = New<GetAlliancesResponse>();
    for (const Ref<AllianceDataForOtherAlliance>& alliance : All()) {
        if (alliance->Id != own && ReasonAgainst(player, *alliance).empty())
            answer->Alliances.Add(alliance);
    }
    // Moves the alliances of the player's language to the front and keeps the order by score
    // within both groups. Shorten follows, so it works on the final order.
    std::stable_partition(answer->Alliances.begin(), answer->Alliances.end(),
        [&](const auto& alliance) { return alliance->Language == language; });
    Shorten(answer->Alliances);
    return answer;
}

Ref<GetAlliancesResponse> Alliances::Search(const std::string& text)
{
    const auto answer = New<GetAlliancesResponse>();
    // An empty or blank text becomes an empty string, which every name contains, so the search
    // then begins with all alliances. Letters outside ASCII must match exactly.
    const std::string wanted = ToLowerAscii(Trim(text));
    for (const Ref<AllianceDataForOtherAlliance>& alliance : All()) {
        if (ToLowerAscii(alliance->Name).find(wanted) != std::string::npos)
            answer->Alliances.Add(alliance);
    }
    Shorten(answer->Alliances);
    return answer;
}

Ref<GetAllianceMembersResponse> Alliances::GetMembers(int allianceId)
{
    const Ref<AllianceDataForOwnAlliance> alliance = Find(allianceId);
    if (!alliance)
        throw Refusal("unknown_alliance");
    const auto answer = New<GetAllianceMembersResponse>();
    answer->AllianceData = New<AllianceDataForOtherAlliance>(*alliance);
    answer->Members = MembersOf(allianceId);
    return answer;
}

// ---- Joining and leaving --------------------------------------------------------------------------------------------

void Alliances::CheckTexts(const UpdateAllianceRequest& request) const
{
    // Only the description may have several lines. Its lines are counted first, then each break
    // becomes a space, so that the check for one line can judge the rest. Breaks therefore count
    // towards the 128 characters. Four lines pass and a fifth is refused.
    if (IsBlank(request.Name) || !IsOneLine(request.Name, MaxNameLength)
        || Split(request.Description, '\n').size() > MaxDescriptionLines
        || !IsOneLine(ReplaceAll(request.Description, "\n", " "), MaxDescriptionLength)
        || !IsOneLine(request.SymbolId, MaxImageIdLength) || !IsOneLine(request.FlagId, MaxImageIdLength))
        throw Refusal("invalid_text");
}

/// The settings that players can change.
static void TakeSettings(AllianceDataForOwnAlliance& alliance, const UpdateAllianceRequest& request)
{
    // Takes over just what a request may set. Everything else in the record stays as it was, which
    // Edit relies on.
    alliance.Name = request.Name;
    alliance.Description = request.Description;
    alliance.SymbolId = request.SymbolId;
    alliance.FlagId = request.FlagId;
    alliance.Type = request.Type;
    alliance.Language = request.Language;
    alliance.TrophyRequirement = request.RequiredTrophiesToJoin;
}

Ref<CreateAllianceResponse> Alliances::Create(const BsonObjectId& id, const CreateAllianceRequest& request)
{
    const Player player = _world.Load(id);
    RequireFreedom(player);
    CheckTexts(request);
    const Bag cost(CurrencyType::Gems, Rules().CreateCostGems);
    // Gems that the player already owes count as spent, because a cost is only pushed as a pending
    // operation and may not have left the progress yet. With 500 gems, 450 owed and a cost of 100,
    // only 50 are free, so the request is refused.
    if (player.Progress->Gems() - _world.Players.GemsOwedBy(id) < cost.TotalGemAmount())
        throw Refusal("not_enough_gems");
    if (!cost.IsEmpty())
        _world.Push(id, {New<ApplyCostPendingOperation>("", cost)});

    Begin(id, request);
    const auto answer = New<CreateAllianceResponse>();
    answer->Alliance = DataFor(id);
    return answer;
}

int Alliances::Begin(const BsonObjectId& founder, const UpdateAllianceRequest& settings)
{
    AllianceDataForOwnAlliance alliance;
    // Neither the founder's freedom nor the texts are checked here. Create has done both before it
    // calls; other callers must see to it themselves.
    TakeSettings(alliance, settings);
    const int allianceId
        = *_database.First<int>("INSERT INTO alliances (alliance) VALUES (?) RETURNING id", ToJson(alliance));
    // The hordes learn of the alliance before Greet, which asks them for its score and state. The
    // founder must be a member by then as well, or Greet would find no alliance to send.
    _hordes.Appear(allianceId);
    AddMember(allianceId, founder, AllianceRank::Leader);
    Greet(founder);
    return allianceId;
}

Ref<UpdateAllianceResponse> Alliances::Join(const BsonObjectId& id, int allianceId)
{
    const Player player = _world.Load(id);
    RequireFreedom(player);
    const Ref<AllianceDataForOwnAlliance> alliance = Find(allianceId);
    if (!alliance)
        throw Refusal("unknown_alliance");
    // The same test as for recommendations is made again, since the alliance may have filled up or
    // changed its settings in the meantime.
    if (const std::string reason = ReasonAgainst(player, *alliance); !reason.empty())
        throw Refusal(reason);
    Admit(id, allianceId);
    const auto answer = New<UpdateAllianceResponse>();
    answer->Alliance = DataFor(id);
    return answer;
}

void Alliances::Admit(const BsonObjectId& player, int allianceId)
{
    AddMember(allianceId, player, AllianceRank::Member);
    // The newcomer is left out of both messages to the members and gets everything from Greet
    // instead. Greet reads the events from the database, so the joining must be stored before it.
    SendData(allianceId, player);
    AddEvent(allianceId, AllianceEventType::JoinedAlliance, player, {}, player);
    Greet(player);
}

void Alliances::End(int allianceId)
{
    // The members' table needs no cleaning, because Leave calls this only after the last member's
    // row is gone.
    for (const char* command : {"DELETE FROM alliances WHERE id = ?", "DELETE FROM lines WHERE alliance = ?",
             "DELETE FROM kicks WHERE alliance = ?"})
        _database.Run(command, allianceId);
}

void Alliances::Leave(const BsonObjectId& player)
{
    const int allianceId = AllianceOf(player);
    if (allianceId == 0)
        return;
    // The row goes first, so that the player no longer counts among the remaining members and
    // receives neither their data nor the event. The empty notification that follows tells the
    // player's client that it has no alliance.
    RemoveMember(player);
    _world.Send(player, New<UpdateAllianceDataNotification>());
    if (MembersOf(allianceId).IsEmpty())
        return End(allianceId);
    // The successor is chosen before the data is sent, so the members get the new leader's name
    // and ranks at once. The events follow in the order in which things happened.
    const BsonObjectId newLeader = ReplaceLeader(allianceId);
    SendData(allianceId);
    AddEvent(allianceId, AllianceEventType::LeftAlliance, player);
    if (newLeader)
        AddEvent(allianceId, AllianceEventType::InactiveLeaderElection, {}, newLeader);
}

// ---- Settings and ranks ---------------------------------------------------------------------------------------------

Ref<UpdateAllianceResponse> Alliances::Edit(const BsonObjectId& player, const UpdateAllianceRequest& request)
{
    const Membership own = RequireMembership(player);
    if (!AllianceRankHelper::CanEditSettings(own.Rank))
        throw Refusal("rank_too_low");
    CheckTexts(request);
    const Ref<AllianceDataForOwnAlliance> alliance = Find(own.AllianceId);
    // A real copy, not another reference: TakeSettings overwrites the record, and both states are
    // needed for the comparisons below.
    const AllianceDataForOwnAlliance old = *alliance;
    TakeSettings(*alliance, request);
    // Compares the texts instead of refusing every request, so the other settings can still be
    // changed while names are locked, as long as name and description come back unchanged. Nothing
    // has been stored yet when this throws.
    if (!Rules().EditNameEnabled && (alliance->Name != old.Name || alliance->Description != old.Description))
        throw Refusal("block_edit_name");
    _database.Run("UPDATE alliances SET alliance = ? WHERE id = ?", ToJson(*alliance), own.AllianceId);

    SendData(own.AllianceId);
    // Each changed setting gives an event of its own, but symbol and flag share one. A new name
    // and a new flag make two events with two different seconds. An event dropped by the limit for
    // lines doesn't undo the change, which is already stored.
    const std::pair<bool, std::string_view> changes[] = {
        {alliance->Name != old.Name, AllianceEventType::ChangedAllianceName},
        {alliance->Description != old.Description, AllianceEventType::ChangedAllianceDescription},
        {alliance->SymbolId != old.SymbolId || alliance->FlagId != old.FlagId,
            AllianceEventType::ChangedAllianceSymbol},
        {alliance->Language != old.Language, AllianceEventType::ChangedAllianceLanguage},
        {alliance->TrophyRequirement != old.TrophyRequirement,
            AllianceEventType::ChangedAllianceRequiredTrophiesToJoin},
        {alliance->Type != old.Type, AllianceEventType::ChangedAllianceType},
    };
    for (const auto& [isChanged, event] : changes) {
        if (isChanged)
            AddEvent(own.AllianceId, event, player);
    }
    const auto answer = New<UpdateAllianceResponse>();
    answer->Alliance = DataFor(player);
    return answer;
}

void Alliances::Promote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank)
{
    const Membership own = RequireMembership(player);
    // Has to come before the test of rights, which judges by the rank the client named. Only after
    // this call is that known to be the target's real rank.
    RequireMember(own.AllianceId, target, knownRank);
    if (!AllianceRankHelper::CanPlayerPromoteAnother(own.Rank, knownRank))
        throw Refusal("rank_too_low");
    const AllianceRank rank = AllianceRankHelper::Promote(knownRank);
    SetRank(target, rank);
    // There is one leader.
    if (rank == AllianceRank::Leader)
        SetRank(player, AllianceRankHelper::Demote(own.Rank));
    // Waits until both ranks are set. When the leadership is handed over there are two leaders for
    // a moment, and no member should be sent that state.
    SendData(own.AllianceId);
    AddEvent(own.AllianceId, AllianceEventType::PromotedMember, player, target);
}

void Alliances::Demote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank)
{
    const Membership own = RequireMembership(player);
    RequireMember(own.AllianceId, target, knownRank);
    if (!AllianceRankHelper::CanPlayerDemoteAnother(own.Rank, knownRank))
        throw Refusal("rank_too_low");
    const AllianceRank rank = AllianceRankHelper::Demote(knownRank);
    // Below the lowest rank comes None, which is not stored as a rank but means that the member
    // has to go.
    if (rank == AllianceRank::None)
        return Kick(own.AllianceId, player, target);
    SetRank(target, rank);
    SendData(own.AllianceId);
    AddEvent(own.AllianceId, AllianceEventType::DemotedMember, player, target);
}

void Alliances::Kick(int allianceId, const BsonObjectId& player, const BsonObjectId& target)
{
    RemoveMember(target);
    // Another kick from the same alliance replaces the old row, so the time starts afresh. A kick
    // at 1000 with a ban of 3600 seconds gives 4600, and from 4600 on the player may join again.
    _database.Run("REPLACE INTO kicks VALUES (?, ?, ?)", allianceId, target,
        _world.Clock.Now() + Rules().BanTimeAfterKickSeconds);
    SendData(allianceId);
    // The target is no longer a member, so AddEvent doesn't reach them and the same notification
    // is sent to them separately. It exists in any case, because kicks are exempt from the limit.
    const auto news = AddEvent(allianceId, AllianceEventType::KickedFromAlliance, player, target);
    _world.Send(target, news);
    _world.Send(target, New<UpdateAllianceDataNotification>());
    _world.Push(target, {New<ShowPopupPendingOperation>("", "alliance.popup.kicked")});
}

} // namespace GameServer
