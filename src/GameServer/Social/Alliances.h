#pragma once

#include "GameServer/Social/Hordes.h"
#include "Networking/Messages/AllianceMessages.h"

namespace GameServer {

/// Players who chat and fight hordes together. All members who play hear of each change.
///
/// What a client hears, in this order: the answer to its request, its alliance with its own rank, what happened. Who
/// comes to the server or joins gets both even when there is nothing, and then the latest lines of the chat. Only who
/// is kicked hears of that before he has no alliance any more. When a member takes another name or wins trophies, all
/// hear of the alliance.
///
/// Whoever asks for what the rules forbid gets a Refusal; messages without an answer are passed over then.
class Alliances {
public:
    Alliances(World& world, Database& database, Hordes& hordes);

    // For a player without an alliance.

    /// Those that the player can join, first those of the language.
    Ref<GetAlliancesResponse> Recommend(const BsonObjectId& player, LanguageType language);
    Ref<CreateAllianceResponse> Create(const BsonObjectId& player, const CreateAllianceRequest& request);
    Ref<UpdateAllianceResponse> Join(const BsonObjectId& player, int allianceId);

    // For everybody.

    /// Those whose names hold the text.
    Ref<GetAlliancesResponse> Search(const std::string& text);
    Ref<GetAllianceMembersResponse> GetMembers(int allianceId);

    // For a member. Whoever changes a rank names the one that he knows.

    Ref<UpdateAllianceResponse> Edit(const BsonObjectId& player, const UpdateAllianceRequest& request);
    void Promote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank);
    /// Whoever has the lowest rank is kicked.
    void Demote(const BsonObjectId& player, const BsonObjectId& target, AllianceRank knownRank);
    /// When the leader goes, the highest rank leads, of equals who came first. The last one out ends the alliance.
    void Leave(const BsonObjectId& player);
    void Say(const BsonObjectId& player, const std::string& text);

    // For the server, which asks for no rights.

    /// For invented players, who have no connection.
    void SetOnline(const BsonObjectId& player, bool isOnline);
    /// Called whenever something has happened in an alliance.
    std::function<void(int allianceId, const AllianceEvent& event)> OnEvent;
    /// What a player must hear who has just come.
    void Greet(const BsonObjectId& player);
    int Begin(const BsonObjectId& founder, const UpdateAllianceRequest& settings);
    void Admit(const BsonObjectId& player, int allianceId);
    /// 0 for none.
    int AllianceOf(const BsonObjectId& player) { return MembershipOf(player).AllianceId; }
    /// By rank, of equals who came first.
    List<Ref<AllianceMember>> MembersOf(int allianceId);
    std::vector<int> Ids();
    /// What was said there, the latest first.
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
    /// The player's own alliance with what only he sees, or none.
    Ref<AllianceDataForOwnAlliance> DataFor(const BsonObjectId& player);
    /// The best first.
    List<Ref<AllianceDataForOtherAlliance>> All();
    /// Why the player can't join, or nothing.
    std::string ReasonAgainst(const Player& player, const AllianceDataForOtherAlliance& alliance);

    Membership MembershipOf(const BsonObjectId& player);
    void AddMember(int allianceId, const BsonObjectId& player, AllianceRank rank);
    void SetRank(const BsonObjectId& player, AllianceRank rank);
    void RemoveMember(const BsonObjectId& player);
    /// Gives who leads from now on, or none while the old leader is there.
    BsonObjectId ReplaceLeader(int allianceId);
    void End(int allianceId);
    void Kick(int allianceId, const BsonObjectId& player, const BsonObjectId& target);

    // What throws a Refusal.

    void RequireFreedom(const Player& player);
    Membership RequireMembership(const BsonObjectId& player);
    void RequireMember(int allianceId, const BsonObjectId& member, AllianceRank knownRank);
    void CheckTexts(const UpdateAllianceRequest& request) const;

    // What members hear who play.

    std::vector<BsonObjectId> Listeners(int allianceId, const BsonObjectId& except = {});
    void SendData(int allianceId, const BsonObjectId& except = {});
    /// Remembers and tells what happened. Gives what was sent, or none when the source does too much at once.
    Ref<UpdateAllianceEventsNotification> AddEvent(int allianceId, std::string_view type,
        const BsonObjectId& source = {}, const BsonObjectId& target = {}, const BsonObjectId& except = {});
    /// The player has caused many lines within the last minute.
    bool IsTooLoud(int allianceId, const BsonObjectId& player);
    /// Of an alliance's lines no two have the same second, or clients could not tell which are new.
    int64_t NextSecond(int allianceId);
    int64_t TimeOfLine(int64_t second) const;
    /// Of a kind, "event" or "saying", of which the latest are remembered.
    void KeepLine(int allianceId, int64_t second, const std::string& kind, const std::string& line);
    void OnPresenceChanged(const BsonObjectId& player, bool isOnline);

    World& _world;
    Database& _database;
    Hordes& _hordes;
    std::set<std::string> _onlineWithoutConnection;
};

} // namespace GameServer
