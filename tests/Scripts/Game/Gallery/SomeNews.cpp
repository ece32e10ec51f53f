/*
 * Builds made-up players, duels and mails from short fixed tables, repeating a table when more
 * entries are asked for than it holds. Duels and mails are dated back from the current machine
 * time and come out oldest first. Duels draw their opponents from the same table as the player
 * list.
 */
#include "SomeNews.h"

#include "Support/RulesHost.h"

namespace Client {

using namespace GameLogic;

static constexpr int Hour = 3600;

static Ref<PlayerData> SomePlayer(int index)
{
    // The longest name that a player can have is among them.
    static constexpr std::pair<const char*, const char*> People[] {{"Bartholomew", "bear"}, {"Leopold", "lion"},
        {"Dumpling", "panda"}, {"WWWWWWWWWWWWWWWW", "rabbit"}, {"Wilma", "witch"}, {"Saffron", "cat"},
        {"King Olaf", "king"}, {"Russet", "avatar_rogue"}};
    // After eight players the names repeat, but the random id and the falling number still differ:
    // index 0 gets 2418, index 8 gets 2234.
    const auto& [name, face] = People[index % std::size(People)];
    return New<PlayerData>(BsonObjectId::GenerateRandom(), PlayerName(name), AvatarConfigId(face), 2418 - 23 * index);
}

List<Ref<PlayerData>> SomePlayers(int count)
{
    List<Ref<PlayerData>> players;
    for (int i = 0; i < count; ++i)
        players.Add(SomePlayer(i));
    return players;
}

List<Ref<PvpResult>> SomeDuels(int count, bool areAllAttacks)
{
    static constexpr int Deltas[] {28, -14, 22, -24, 0, -16, 31};
    List<Ref<PvpResult>> duels;
    for (int i = count - 1; i >= 0; --i) {
        const auto duel = New<PvpResult>();
        // The distance grows faster than the index: 0 seconds for i = 0, 7800 for 1, 30000 for 2.
        // Counting i down therefore puts the oldest duel first and one of this very moment last.
        duel->ServerTime = Support::RulesHost::MachineTimeSeconds() - i * (i * 2 * Hour + 600);
        duel->Opponent = SomePlayer(i + 1);
        duel->TrophyDelta = Deltas[i % std::size(Deltas)];
        duel->IsAsync = areAllAttacks || i % 2 == 1;
        duels.Add(duel);
    }
    return duels;
}

List<Ref<Mail>> SomeMails(int count)
{
    struct Words {
        const char* Title;
        const char* Body;
        bool IsGift = false;
        bool IsRead = true;
    };
    static constexpr Words All[] {
        {"inbox.letter.welcome.title", "inbox.letter.welcome.body"},
        {"About the noise", "That was the bees. They promise to practise earlier from now on."},
        {"Lost and found", "Somebody left a boot on level 12. It hums at night. Is it yours?"},
        {"Your castle is one today", "It wished for gold and a cake. The cake did not survive the journey.", true},
        {"The windmills are turning",
            "A new quest begins tomorrow. The wind has promised to behave, but we know the wind. Hold on to your hat.",
            false, false},
        {"Sorry about the bridge",
            "It was closed all morning: the boar had fallen asleep on it, and nobody dared to wake him. Please take "
            "this for the long way round. The snail has carried it himself.",
            true, false},
        // Looks like the key of a text that needs an argument, but must be shown as it is.
        {"inbox.sender", "First line\r\nSecond line"},
    };
    List<Ref<Mail>> mails;
    for (int i = 0; i < count; ++i) {
        const Words& words = All[i % std::size(All)];
        Ref<Mail> mail = New<TextMail>();
        // The kind of mail must be settled before the common fields are filled, because a parcel
        // replaces the whole object. Only an unread mail without a gift gets a link.
        if (words.IsGift) {
            const auto parcel = New<DonationMail>();
            parcel->Donations
                = Bag(CurrencyType::Gems, 50).Add(CurrencyType::Gold, 1500).Add(EnergyType::PveEnergy, 10);
            mail = parcel;
        } else if (!words.IsRead) {
            mail->Link = "https://example.com";
        }
        mail->Id = std::to_string(i);
        // Mails lie 41 hours apart. With a count of 3 they are 123, 82 and 41 hours old, so the
        // last one is the newest.
        mail->ServerTime = Support::RulesHost::MachineTimeSeconds() - (count - i) * 41 * Hour;
        mail->Title = words.Title;
        mail->Body = words.Body;
        mail->Read = words.IsRead;
        mails.Add(mail);
    }
    return mails;
}

} // namespace Client
