#include "GameServer/Social/Mails.h"

#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/Mail.h"

namespace GameServer {

static const std::pair<const char*, const char*> Texts[] {
    {"Welcome, Wayfarer!", "Follow the lanterns. If you get lost, ask the snail. He has time."},
    {"Thank you for waiting", "We had to air the castle. It's open again, and only smells of soup."},
    {"Season's greetings", "The king wishes you warm socks and hot soup. He made only the soup."},
    {"A parcel for you", "It stood at the gate with your name on it. It rattles very nicely."},
    {"News from the road", "Fresh postcards are in. Somebody far away could use your towers."},
    {"Sorry about the outage", "You couldn't play for a while, and that was our fault. This is for you."},
};

int Mails::Count()
{
    return int(std::size(Texts));
}

/// What comes with it, or nothing.
static Bag GiftOf(int number)
{
    switch (number) {
    case 4:
        return Bag(CurrencyType::Gold, 250);
    case 6:
        return Bag(CurrencyType::Gems, 20);
    default:
        return {};
    }
}

void Mails::Send(const BsonObjectId& player, int number)
{
    if (number < 1 || number > Count())
        throw ArgumentException("There are " + std::to_string(Count()) + " mails");
    Ref<Mail> mail = New<TextMail>();
    if (const Bag gift = GiftOf(number); !gift.IsEmpty()) {
        const auto parcel = New<DonationMail>();
        parcel->Donations = gift;
        mail = parcel;
    }
    mail->Id = BsonObjectId::GenerateRandom().ToString();
    mail->ServerTime = _world.Clock.Now();
    std::tie(mail->Title, mail->Body) = Texts[number - 1];
    const auto incoming = New<IncomingMailPendingOperation>();
    incoming->NewMail = mail;
    _world.Push(player, {incoming});
}

} // namespace GameServer
