#pragma once

#include "GameServer/Social/Alliances.h"
#include "GameServer/Social/Duels.h"
#include "GameServer/Social/Mails.h"
#include "Support/DeterministicRandom.h"

namespace GameServer {

struct TestSwitches;

/// Some forty simulated players, so that somebody who plays alone finds alliances, opponents and a chat.
class InventedPlayers {
public:
    InventedPlayers(
        World& world, Alliances& alliances, Hordes& hordes, Duels& duels, Mails& mails, const TestSwitches& switches);

    /// Creates them and their alliances, unless they exist already.
    void MoveIn();

    // These do nothing unless invented players act by themselves.

    void Tick();
    void OnNewPlayer(const BsonObjectId& player);
    /// Adds attacks and mails from the time of the player's absence.
    void OnReturn(const BsonObjectId& player);

    // For tests: these act in each alliance with a real player.

    void Join();
    void Leave();
    /// An empty text stands for one of their own sayings.
    void Say(const std::string& text);
    void Hunt(int damage);
    /// The leader promotes or demotes the real players.
    void Promote() { ChangeRanks(&Alliances::Promote); }
    void Demote() { ChangeRanks(&Alliances::Demote); }
    /// Attacks all real players.
    void Attack();

private:
    /// One of these texts is said in the alliance at that time.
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
    /// Picks an invented member and shows them as online; none when there is none.
    BsonObjectId WakeMember(int allianceId);
    /// Shows one as offline when many are online.
    void SendToBed(int allianceId);
    void SayIn(int allianceId, const std::string& text);
    /// Says a text that wasn't said there recently.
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
