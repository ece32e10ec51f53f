/*
 * Gives mails their JSON form and order, and pays out the gift of a donation.
 */
#include "GameLogic/Inbox/Mail.h"

#include "GameLogic/GameProgress.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace GameLogic {

JsonInfo Mail::GetJsonInfo()
{
    return Describe<Mail>("Mail")
        .TypeTag<&Mail::GetMailType, TextMail, DonationMail>("mailType")
        .Member("id", &Mail::Id)
        .Member("serverTime", &Mail::ServerTime)
        .Member("title", &Mail::Title)
        .Member("body", &Mail::Body)
        .Member("read", &Mail::Read)
        .Member("important", &Mail::Important, Optional)
        .Member("link", &Mail::Link, Optional);
}

JsonInfo TextMail::GetJsonInfo()
{
    return Describe<TextMail, Mail>("TextMail").Member("replyTo", &TextMail::ReplyTo, Optional);
}

JsonInfo DonationMail::GetJsonInfo()
{
    return Describe<DonationMail, Mail>("DonationMail")
        .Member("applied", &DonationMail::_applied)
        .Member("donations", &DonationMail::Donations);
}

int Mail::CompareTo(const Mail& other) const
{
    // Compared rather than subtracted, as a 64-bit difference might not fit the int result.
    if (ServerTime != other.ServerTime)
        return ServerTime < other.ServerTime ? -1 : 1;
    // Breaks ties so that the order is stable. Read, Important, Link and gifts don't count: a mail
    // that was read still equals its fresh copy, on which AddMail relies.
    for (const auto text : {&Mail::Id, &Mail::Title, &Mail::Body}) {
        if (const int order = CompareUtf16(this->*text, other.*text))
            return order;
    }
    return 0;
}

void DonationMail::Apply(GameProgress& progress)
{
    // Checked before the bag is added, so that a second claim can't pay twice. The flag is part of
    // the JSON, so it outlasts a save.
    GLH::Assert(!_applied);
    progress.AddBag(Donations);
    _applied = true;
}

} // namespace GameLogic
