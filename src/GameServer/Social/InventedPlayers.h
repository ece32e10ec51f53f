#pragma once

#include "GameServer/Social/Alliances.h"
#include "GameServer/Social/Duels.h"
#include "GameServer/Social/Mails.h"
#include "Support/DeterministicRandom.h"

namespace GameServer {

struct TestSwitches;

/// Some forty players who are not there. They do what real ones do, so that somebody who plays alone meets a living
/// world.
class InventedPlayers {
public:
    InventedPlayers(
        World& world, Alliances& alliances, Hordes& hordes, Duels& duels, Mails& mails, const TestSwitches& switches);

    /// Lets them found their alliances, unless they live here already.
    void MoveIn();

    // By themselves they do nothing unless the switch says so.

    void Tick();
    void OnNewPlayer(const BsonObjectId& player);
    /// While he was away, somebody may have attacked the player or written to him.
    void OnReturn(const BsonObjectId& player);

    // What a test calls up, in each alliance with a real player.

    void Join();
    void Leave();
    /// A text, or whatever comes to somebody's mind.
    void Say(const std::string& text);
    void Hunt(int damage);
    /// The leader promotes or demotes the real players.
    void Promote() { ChangeRanks(&Alliances::Promote); }
    void Demote() { ChangeRanks(&Alliances::Demote); }
    /// Everybody's monsters.
    void Attack();

private:
    /// When somebody is about to say one of some texts.
    struct Saying {
        int64_t Time;
        int AllianceId;
        const List<std::string>& Texts;
    };

    bool IsLively() const;
    void CreateAlliance(int leader);
    void OnEvent(int allianceId, const AllianceEvent& event);
    void DoSomething(int allianceId);

    using RankChange = void (Alliances::*)(const BsonObjectId&, const BsonObjectId&, AllianceRank);
    void ChangeRanks(RankChange change);
    void ForEachPlayersAlliance(const std::function<void(int allianceId)>& action);

    /// The invented members.
    List<Ref<AllianceMember>> MembersOf(int allianceId);
    /// One of them, who comes online unless he is; or none.
    BsonObjectId WakeMember(int allianceId);
    /// One of them, when many are awake.
    void SendToBed(int allianceId);
    void SayIn(int allianceId, const std::string& text);
    /// One that the alliance hasn't heard for long.
    void SayOneOf(const List<std::string>& texts, int allianceId);
    void JoinTo(int allianceId);
    void LeaveFrom(int allianceId);
    void HuntFor(int allianceId, int damage);

    World& _world;
    Alliances& _alliances;
    Hordes& _hordes;
    Duels& _duels;
    Mails& _mails;
    const TestSwitches& _switches;
    DeterministicRandom _random;
    List<Saying> _sayings;
    int64_t _nextDeed = 0;
};

} // namespace GameServer
