/*
 * Builds one of a fixed set of mails, as a donation if it has a gift and as plain text otherwise,
 * and pushes it to the player as a pending operation.
 */
#include "GameServer/Social/Mails.h"

#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/Mail.h"

namespace GameServer {

/// The client has their texts in each language.
static constexpr const char* Letters[] {"welcome", "aired", "greetings", "parcel", "news", "found"};

int Mails::Count()
{
    return int(std::size(Letters));
}

/// The mail's gift, if any.
static Bag GiftOf(int number)
{
    // The cases count from 1 like the callers, so 4 is "parcel" and 6 is "found" in Letters.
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
    // Title and body are keys, not texts: number 1 gives "inbox.letter.welcome.title" and
    // "inbox.letter.welcome.body".
    const std::string letter = std::string("inbox.letter.") + Letters[number - 1];
    mail->Title = letter + ".title";
    mail->Body = letter + ".body";
    const auto incoming = New<IncomingMailPendingOperation>();
    incoming->NewMail = mail;
    _world.Push(player, {incoming});
}

} // namespace GameServer
