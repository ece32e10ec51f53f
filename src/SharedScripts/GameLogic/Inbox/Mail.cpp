#include "GameLogic/Inbox/Mail.h"

#include "GameLogic/GameProgress.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"
#include "Support/Text.h"

namespace GameLogic {

const JsonInfo& Mail::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<Mail>("Mail")
              .TypeTag<&Mail::GetMailType>("mailType",
                  {{MailType::Text, TextMail::GetJsonInfo}, {MailType::Donation, DonationMail::GetJsonInfo}})
              .Member("id", &Mail::Id)
              .Member("serverTime", &Mail::ServerTime)
              .Member("title", &Mail::Title)
              .Member("body", &Mail::Body)
              .Member("read", &Mail::Read)
              .Member("important", &Mail::Important, Optional)
              .Member("link", &Mail::Link, Optional);
    return info;
}

const JsonInfo& TextMail::GetJsonInfo()
{
    static const JsonInfo info = Describe<TextMail, Mail>("TextMail").Member("replyTo", &TextMail::ReplyTo, Optional);
    return info;
}

const JsonInfo& DonationMail::GetJsonInfo()
{
    static const JsonInfo info = Describe<DonationMail, Mail>("DonationMail")
                                     .Member("applied", &DonationMail::_applied)
                                     .Member("donations", &DonationMail::Donations);
    return info;
}

int Mail::CompareTo(const Mail& other) const
{
    if (ServerTime != other.ServerTime)
        return ServerTime < other.ServerTime ? -1 : 1;
    for (const auto text : {&Mail::Id, &Mail::Title, &Mail::Body}) {
        if (const int order = CompareUtf16(this->*text, other.*text))
            return order;
    }
    return 0;
}

void DonationMail::Apply(GameProgress& progress)
{
    GLH::Assert(!_applied);
    progress.AddBag(Donations);
    _applied = true;
}

} // namespace GameLogic
