#pragma once

#include "GameServer/Social/Hordes.h"
#include "Networking/Messages/AllianceMessages.h"

namespace GameServer {

/// Groups of players who chat and fight hordes together. Members who are online are notified of every change.
///
/// Messages come in this order: the answer to the request, the alliance with the player's own rank, the events. After a
/// login or a join the client gets both even when they are empty, then the latest chat messages. A kicked player gets
/// the event first, then the empty alliance. The alliance is also sent when a member's name or trophies change.
///
/// Requests that the rules forbid throw a Refusal. Invalid messages that expect no answer are ignored.
class Alliances {
public:
    Alliances(World& world, Database& database, Hordes& hordes);

    // For a player without an alliance.

    /// Alliances that the player can join, those of the language first.
    Ref<GetAlliancesResponse> Recommend(const BsonObjectId& player, LanguageType language);
    Ref<CreateAllianceResponse> Create(const BsonObjectId& player, const CreateAllianceRequest& request);
    Ref<UpdateAllianceResponse> Join(const BsonObjectId& player, int allianceId);

    // For all players.

    /// Alliances whose names contain the text.
    Ref<GetAlliancesResponse> Search(const std::string& text);
    Ref<GetAllianceMembersResponse> GetMembers(int allianceId);

    // For members. Changes of a rank name the rank that the client knows, and are refused when it is outdated.

    Ref<UpdateAllianceResponse> Edit(const BsonObjectId& player, const UpdateAllianceRequest& request);
    void Promote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank);
    /// A member of the lowest rank is kicked.
    void Demote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank);
    /// When the leader leaves, the member of the highest rank follows, of equals the one who joined first. When the
    /// last member leaves, the alliance is deleted.
    void Leave(const BsonObjectId& player);
    void Say(const BsonObjectId& player, const std::string& text);

    // For the server itself, without checks of rights.

    /// Shows invented players, who have no connection, as online or offline.
    void SetOnline(const BsonObjectId& player, bool isOnline);
    /// Called after every event in an alliance.
    std::function<void(int allianceId, const AllianceEvent& event)> OnEvent;
    /// Sends the player their alliance, its events and its chat.
    void Greet(const BsonObjectId& player);
    int Begin(const BsonObjectId& founder, const UpdateAllianceRequest& settings);
    void Admit(const BsonObjectId& player, int allianceId);
    /// 0 for none.
    int AllianceOf(const BsonObjectId& player) { return MembershipOf(player).AllianceId; }
    /// By rank, then by time of joining.
    List<Ref<AllianceMember>> MembersOf(int allianceId);
    std::vector<int> Ids();
    /// The chat's texts, the latest first.
    std::vector<std::string> SayingsOf(int allianceId);

private:
    struct Membership {
        int AllianceId = 0;
        AllianceRank Rank = AllianceRank::None;
    };

    const AllianceConfiguration& Rules() const { return *_world.Rules().Alliances; }

    bool Exists(int allianceId);
    /// None when there is no such alliance.
    Ref<AllianceDataForOwnAlliance> Find(int allianceId);
    /// The player's own alliance with the data that only this player gets, or none.
    Ref<AllianceDataForOwnAlliance> DataFor(const BsonObjectId& player);
    /// The highest score first.
    List<Ref<AllianceDataForOtherAlliance>> All();
    /// The error code that says why the player can't join; empty if they can.
    std::string ReasonAgainst(const Player& player, const AllianceDataForOtherAlliance& alliance);

    Membership MembershipOf(const BsonObjectId& player);
    void AddMember(int allianceId, const BsonObjectId& player, AllianceRank rank);
    void SetRank(const BsonObjectId& player, AllianceRank rank);
    void RemoveMember(const BsonObjectId& player);
    /// Returns the new leader, or none when the alliance still has one.
    BsonObjectId ReplaceLeader(int allianceId);
    void End(int allianceId);
    void Kick(int allianceId, const BsonObjectId& player, const BsonObjectId& target);

    // These throw a Refusal.

    void RequireFreedom(const Player& player);
    Membership RequireMembership(const BsonObjectId& player);
    void RequireMember(int allianceId, const BsonObjectId& member, AllianceRank knownRank);
    void CheckTexts(const UpdateAllianceRequest& request) const;

    // Notifications of the members who are online.

    std::vector<BsonObjectId> Listeners(int allianceId, const BsonObjectId& except = {});
    void SendData(int allianceId, const BsonObjectId& except = {});
    /// Stores an event and notifies the members. Returns the notification, or none when the source has caused too many
    /// events.
    Ref<UpdateAllianceEventsNotification> AddEvent(int allianceId, std::string_view type,
        const BsonObjectId& source = {}, const BsonObjectId& target = {}, const BsonObjectId& except = {});
    /// Whether the player has reached the limit of lines per minute.
    bool IsTooLoud(int allianceId, const BsonObjectId& player);
    /// The time for the next line. Every line of an alliance has its own second, by which clients recognise new ones.
    int64_t NextSecond(int allianceId);
    int64_t TimeOfLine(int64_t second) const;
    /// Stores a line of the kind "event" or "saying" and deletes the oldest of that kind beyond the limit.
    void KeepLine(int allianceId, int64_t second, const std::string& kind, const std::string& line);
    void OnPresenceChanged(const BsonObjectId& player, bool isOnline);

    World& _world;
    Database& _database;
    Hordes& _hordes;
    std::set<std::string> _onlineWithoutConnection;
};

} // namespace GameServer
