/*
 * Keeps a world with few real players busy with simulated ones, who chat, hunt hordes, fight duels
 * and send mails. MoveIn gives them profiles and alliances; afterwards they act on alliance
 * events, on Tick, and on commands that reach each alliance with a real player. Talking and
 * hunting go through WakeMember, which picks the invented member who acts and shows them as
 * online. Invented players have a profile, but Players.Exists is false for them, and that is how
 * the code tells them from real ones. Answers to events wait in _sayings for a later Tick, so
 * nothing is answered unless Tick keeps being called.
 */
#include "GameServer/Social/InventedPlayers.h"

#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameServer/PlayerSession.h"
#include "GameServer/Players/Seeds.h"
#include "GameServer/Social/InventedPeople.h"
#include "Support/Picker.h"

namespace GameServer {

// ---- Texts and alliances --------------------------------------------------------------------------------------------

/// After a player has joined.
static const List<std::string> Welcomes {
    "Welcome! The soup is on the left, the swords are on the right.",
    "Good to have you here!",
    "Hello! Did you bring your own spoon?",
    "Hi! Take any chair. Not the king's, it's sticky.",
    "Welcome! Mind the hedgehog by the door.",
};

/// When a horde appears.
static const List<std::string> Alarms {
    "They smelled the soup again, didn't they?",
    "I take the left half. Who takes the right one?",
    "I'll be there after this spoonful.",
    "My towers are polished. Let's go!",
    "So many of them! I should have cooked more.",
    "My horn needs a rest. Your turn!",
    "Ice first, then everything else. That's my whole plan.",
};

/// After a horde was killed or has escaped.
static const List<std::string> Reliefs {
    "Phew. Soup, anybody?",
    "Well fought, everybody! My feet hurt, and I only stood there.",
    "Thanks for the help! I was already counting tails in my sleep.",
};

/// At any time.
static const List<std::string> Sayings {
    "Good morning! Or evening. With this sun, who can tell?",
    "Has anybody seen my left boot? It must be somewhere on the road.",
    "The witch called me dear. Twice!",
    "Which tower do you like best? I can't decide, they're all looking at me.",
    "Two cards into the cauldron, one out. But what a beauty!",
    "Tip for duels: your toughest monsters go last, like dessert.",
    "My snail has just overtaken somebody. I'm so proud.",
    "The king waved at me from the castle! Or there was a bat.",
    "I lost a duel to somebody very polite. We waved all the way home.",
    "Just one more level, and then to bed. I said that an hour ago.",
    "Plant the cactus early. It grows on them.",
    "Whose chili was that? My monsters are asking for milk.",
    "I named my boar Dumpling. He runs faster now.",
    "Does anybody else wave at the balloons?",
    "Good night! Leave a lantern on for me.",
};

// The entries below fill the fields by position, so the order here matters. The last two may be
// left out; an entry that needs trophies has to spell out its language too.
struct AllianceIdea {
    const char* Name;
    const char* Description;
    const char* FlagId;
    const char* SymbolId;
    LanguageType Language = LanguageType::English;
    int RequiredTrophies = 0;
};

/// The first invented players lead them.
static const AllianceIdea AllianceIdeas[] {
    {"Second Helpings", "First the horde, then the soup, then more soup. Bring a spoon and good company.", "picnic",
        "soup"},
    {"The Night Owls", "We set out when the snails go to bed. Quiet boots, please.", "night", "owl",
        LanguageType::English, 200},
    {"Slow but Certain", "We get there. Ask us tomorrow.", "green", "snail"},
    {"Die Teichritter", "Erst quaken, dann kämpfen.", "teal", "frog", LanguageType::German},
    {"Long Way Round", "Nobody is in a hurry here.", "evening", "boot"},
};

InventedPlayers::InventedPlayers(
    World& world, Alliances& alliances, Hordes& hordes, Duels& duels, Mails& mails, const TestSwitches& switches)
    : _world(world),
      _alliances(alliances),
      _hordes(hordes),
      _duels(duels),
      _mails(mails),
      _switches(switches),
      _random(DeterministicRandom::WithSeed(MakeSeed()))
{
    // The handler keeps a pointer to this object, which therefore has to stay at its address while
    // the alliances can raise events.
    _alliances.OnEvent = [this](int allianceId, const AllianceEvent& event) { OnEvent(allianceId, event); };
}

// ---- Creation -------------------------------------------------------------------------------------------------------

void InventedPlayers::MoveIn()
{
    static constexpr int HomelessCount = 5;
    // Set before the early return, so that the first deed waits a minute even when the players
    // exist already.
    _nextDeed = _world.Clock.Now() + 60;
    const int count = InventedNames().Count();
    // The first player's profile stands for all of them: once it exists, nothing below runs again.
    if (_world.Players.ProfileOf(InventedId(0)))
        return;
    const auto avatars = _world.Rules().Profile->Avatars.Keys();
    for (int i = 0; i < count; ++i) {
        // Few have many trophies.
        const int trophies = (count - i) * (count - i) * 3 / 2;
        // The trophies fall with the square of the index: with 40 names, the first has 40 * 40 * 3
        // / 2 = 2400 and the last has 1. The avatars start over when there are fewer of them than
        // names.
        _world.Players.SetProfile(
            {InventedId(i), PlayerName(InventedNames()[i]), avatars[i % avatars.Count()], trophies});
    }

    // The clock is set back meanwhile, so that they seem to have been there for a while.
    static constexpr int64_t Hour = 3600;
    // The destructor returns the clock to the saved time, also when one of the calls below throws.
    const struct Present {
        GameServer::Clock& Clock;
        int64_t Time;
        ~Present() { Clock.Move(Time - Clock.Now()); }
    } present {_world.Clock, _world.Clock.Now()};
    _world.Clock.Move(-20 * Hour);
    static constexpr int AllianceCount = std::size(AllianceIdeas);
    // The last few names stay without an alliance, as a reserve for JoinTo. The first five found
    // the alliances, so these exist before anybody is admitted; the others are dealt out by
    // remainder, so that 7 and 12 both go to the alliance of player 2.
    for (int i = 0; i < count - HomelessCount; ++i) {
        if (i < AllianceCount)
            CreateAlliance(i);
        else
            _alliances.Admit(InventedId(i), _alliances.AllianceOf(InventedId(i % AllianceCount)));
    }
    for (int i = 0; i < AllianceCount; ++i) {
        // The last argument is the rank held before the promotion, as in ChangeRanks. The two
        // calls in a row therefore lift the same player by two ranks, and their order matters.
        // Adding AllianceCount to a leader's index gives a member of that leader's own alliance.
        _alliances.Promote(InventedId(i), InventedId(i + AllianceCount), AllianceRank::Member);
        _alliances.Promote(InventedId(i), InventedId(i + AllianceCount), AllianceRank::Elder);
        _alliances.Promote(InventedId(i), InventedId(i + 2 * AllianceCount), AllianceRank::Member);
    }
    // Starting 20 hours back, the four rounds fall 16, 12, 8 and 4 hours before the present.
    for (int i = 0; i < 4; ++i) {
        _world.Clock.Move(4 * Hour);
        for (const int allianceId : _alliances.Ids())
            SayOneOf(Sayings, allianceId);
    }
}

void InventedPlayers::CreateAlliance(int leader)
{
    // The index selects both the idea and the player who leads it, so it has to be below the
    // number of ideas.
    const AllianceIdea& idea = AllianceIdeas[leader];
    UpdateAllianceRequest settings;
    settings.Name = idea.Name;
    settings.Description = idea.Description;
    settings.FlagId = idea.FlagId;
    settings.SymbolId = idea.SymbolId;
    settings.Language = idea.Language;
    settings.RequiredTrophiesToJoin = idea.RequiredTrophies;
    _alliances.Begin(InventedId(leader), settings);
}

// ---- Acting by themselves -------------------------------------------------------------------------------------------

void InventedPlayers::OnEvent(int allianceId, const AllianceEvent& event)
{
    const auto answer = [&](const List<std::string>& texts, int seconds) {
        // Only a reference to the texts is kept until a later Tick, so they have to be lists that
        // live as long as the program, like those above.
        _sayings.Add({_world.Clock.Now() + seconds, allianceId, texts});
    };
    if (!IsLively())
        return;
    // Only real players are welcomed; invented ones who join would otherwise set off a greeting
    // each time.
    if (event.Type == AllianceEventType::JoinedAlliance && _world.Players.Exists(event.SourcePlayer->Id))
        answer(Welcomes, 5);
    else if (event.Type == AllianceEventType::HordeAppeared)
        answer(Alarms, 8);
    else if (event.Type == AllianceEventType::HordeKilled || event.Type == AllianceEventType::HordeEscaped)
        answer(Reliefs, 4);
}

void InventedPlayers::OnNewPlayer(const BsonObjectId& player)
{
    if (IsLively())
        _mails.Send(player, 1);
}

void InventedPlayers::OnReturn(const BsonObjectId& id)
{
    if (!IsLively())
        return;
    static constexpr int64_t Hour = 3600;
    const Player player = _world.Load(id);
    const int64_t now = _world.Clock.Now();
    const int64_t secondsAway = now - player.Progress->Time;
    // The attack is dated to the middle of the absence: after 10 hours away, it happened 5 hours
    // ago. The further mail below depends on the day: with six mails, day 20003 gives 2 + 20003 %
    // 5 = 5, and the result stays between 2 and 6.
    if (secondsAway > Hour)
        _duels.Attack(player, now - secondsAway / 2);
    // The first mail is for new players; the others take turns.
    if (secondsAway > 12 * Hour)
        _mails.Send(id, 2 + int(now / (24 * Hour) % (Mails::Count() - 1)));
}

bool InventedPlayers::IsLively() const
{
    // With 1 the invented players merely exist, with 2 or more they act by themselves. The switch
    // is read on each call, since a command can change it at any time.
    return _switches.Invented > 1;
}

void InventedPlayers::Tick()
{
    const int64_t now = _world.Clock.Now();
    // The list is emptied first, because sayings that are not due yet are added to it again during
    // the loop. This happens before the check of IsLively, so answers already waiting are still
    // given after the switch is turned off.
    const List<Saying> sayings = std::exchange(_sayings, {});
    for (const Saying& saying : sayings) {
        if (saying.Time <= now)
            SayOneOf(saying.Texts, saying.AllianceId);
        else
            _sayings.Add(saying);
    }
    if (!IsLively() || now < _nextDeed)
        return;
    _nextDeed = now + _random.NextIntInclusive(40, 240);
    // A set, so that an alliance with several players online gets one deed and not one for each of
    // them. The id 0 stands for having no alliance and is removed.
    std::set<int> alliances;
    _world.ForEachSession(
        [&](const PlayerSession& session) { alliances.insert(_alliances.AllianceOf(session.PlayerId())); });
    alliances.erase(0);
    for (const int allianceId : alliances)
        DoSomething(allianceId);
}

void InventedPlayers::DoSomething(int allianceId)
{
    // Each deed may wake another member, so one of them goes offline first if too many are awake.
    SendToBed(allianceId);
    const int chance = _random.NextInt(100);
    const Ref<HordeState> horde = _hordes.StateFor(allianceId, {});
    const bool canHunt = horde && horde->Alive() && horde->EscapeTime > _world.Clock.Now();
    // Of 100 numbers, 40 are for hunting, 52 for talking and 4 each for joining and leaving.
    // Without a horde to hunt, the first 40 go to talking as well. A horde with 6000 health loses
    // between 150 and 400 at a time.
    if (chance < 40 && canHunt)
        HuntFor(allianceId, _random.NextIntInclusive(horde->MaxHealth / 40, horde->MaxHealth / 15));
    else if (chance < 92)
        SayOneOf(Sayings, allianceId);
    else if (chance < 96)
        JoinTo(allianceId);
    else
        LeaveFrom(allianceId);
}

// ---- In all alliances with real players -----------------------------------------------------------------------------

void InventedPlayers::ForEachPlayersAlliance(const std::function<void(int allianceId)>& action)
{
    // The ids are collected before anything is done, so the actions may change who belongs to
    // which alliance.
    std::set<int> alliances;
    for (const BsonObjectId& player : _world.Players.Ids())
        alliances.insert(_alliances.AllianceOf(player));
    alliances.erase(0);
    if (alliances.empty())
        throw ArgumentException("No player is in an alliance");
    for (const int allianceId : alliances)
        action(allianceId);
}

void InventedPlayers::Join()
{
    ForEachPlayersAlliance([this](int allianceId) { JoinTo(allianceId); });
}

void InventedPlayers::Leave()
{
    ForEachPlayersAlliance([this](int allianceId) { LeaveFrom(allianceId); });
}

void InventedPlayers::Say(const std::string& text)
{
    ForEachPlayersAlliance([&](int allianceId) {
        if (text.empty())
            SayOneOf(Sayings, allianceId);
        else
            SayIn(allianceId, text);
    });
}

void InventedPlayers::Hunt(int damage)
{
    ForEachPlayersAlliance([&](int allianceId) { HuntFor(allianceId, damage); });
}

void InventedPlayers::ChangeRanks(RankChange change)
{
    ForEachPlayersAlliance([&](int allianceId) {
        // This list is a copy, so it stays whole when a demotion removes somebody from the
        // alliance. Its first member is taken as the leader, who gives the orders and is skipped
        // as a target.
        const List<Ref<AllianceMember>> members = _alliances.MembersOf(allianceId);
        for (const Ref<AllianceMember>& member : members) {
            if (member != members.First() && _world.Players.Exists(member->Id))
                (_alliances.*change)(members.First()->Id, member->Id, member->Rank);
        }
    });
}

void InventedPlayers::Attack()
{
    for (const BsonObjectId& player : _world.Players.Ids())
        _duels.Attack(_world.Load(player), _world.Clock.Now());
}

// ---- In one alliance -----------------------------------------------------------------------------------------------

List<Ref<AllianceMember>> InventedPlayers::MembersOf(int allianceId)
{
    // The list is returned by value, so removing the real players here leaves the alliance itself
    // unchanged.
    List<Ref<AllianceMember>> members = _alliances.MembersOf(allianceId);
    std::erase_if(members, [this](const auto& member) { return _world.Players.Exists(member->Id); });
    return members;
}

BsonObjectId InventedPlayers::WakeMember(int allianceId)
{
    const List<Ref<AllianceMember>> members = MembersOf(allianceId);
    if (members.IsEmpty())
        return {};
    // Callers test the returned id, so the empty one above makes them do nothing in an alliance
    // without invented members.
    const BsonObjectId id = Picker::PickRandom(members, _random)->Id;
    _alliances.SetOnline(id, true);
    return id;
}

void InventedPlayers::SendToBed(int allianceId)
{
    static constexpr int MostAwake = 3;
    List<Ref<AllianceMember>> awake = MembersOf(allianceId);
    std::erase_if(awake, [](const auto& member) { return !member->IsOnline; });
    // At most one goes offline per call: of five awake members, four remain.
    if (awake.Count() > MostAwake)
        _alliances.SetOnline(Picker::PickRandom(awake, _random)->Id, false);
}

void InventedPlayers::SayIn(int allianceId, const std::string& text)
{
    if (const BsonObjectId member = WakeMember(allianceId))
        _alliances.Say(member, text);
}

void InventedPlayers::SayOneOf(const List<std::string>& texts, int allianceId)
{
    // Texts already heard are removed only while more than half of the list is left, so there is
    // something to pick even if all were said. Of 15 texts at least 15 / 2 + 1 = 8 remain, of 3 at
    // least 2.
    List<std::string> fresh = texts;
    for (const std::string& heard : _alliances.SayingsOf(allianceId)) {
        if (fresh.Count() > texts.Count() / 2 + 1)
            std::erase(fresh, heard);
    }
    SayIn(allianceId, Picker::PickRandom(fresh, _random));
}

void InventedPlayers::JoinTo(int allianceId)
{
    if (_alliances.MembersOf(allianceId).Count() >= _world.Rules().Alliances->MaxMemberCount)
        return;
    // An invented player without an alliance, otherwise one of another alliance.
    for (int i = InventedNames().Count() - 1; i >= 0; --i) {
        // The search runs backwards because the last names start without an alliance. Members of
        // this alliance are skipped, and the chosen player leaves the old alliance before entering
        // the new one.
        const int oldAllianceId = _alliances.AllianceOf(InventedId(i));
        if (oldAllianceId == allianceId)
            continue;
        _alliances.Leave(InventedId(i));
        return _alliances.Admit(InventedId(i), allianceId);
    }
}

void InventedPlayers::LeaveFrom(int allianceId)
{
    const List<Ref<AllianceMember>> members = MembersOf(allianceId);
    // A leader is never taken out here, so nobody leaves if the last invented member in the list
    // is one.
    if (!members.IsEmpty() && members.Last()->Rank != AllianceRank::Leader)
        _alliances.Leave(members.Last()->Id);
}

void InventedPlayers::HuntFor(int allianceId, int damage)
{
    const Ref<HordeState> horde = _hordes.StateFor(allianceId, {});
    // Checked before a member is woken, so that nobody appears online for a horde that is over.
    if (!horde || horde->Processed)
        return;
    if (const BsonObjectId member = WakeMember(allianceId))
        _hordes.TakeDamage(member, horde->InstanceId, damage);
}

} // namespace GameServer
