#include "InboxEntry.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "MailDialog.h"
#include "Support/GLH.h"

namespace Client {

using GameLogic::Mail;

DESCRIBE_CLASS(InboxEntry)
{
    describe.Field("image", &InboxEntry::_image)
        .Field("stage", &InboxEntry::_stage)
        .Field("title", &InboxEntry::_title)
        .Field("body", &InboxEntry::_body)
        .Field("timeStamp", &InboxEntry::_timeStamp)
        .Field("sender", &InboxEntry::_sender)
        .Field("button", &InboxEntry::_button)
        .Field("newLabel", &InboxEntry::_newLabel)
        .Field("stages", &InboxEntry::_stages);
}

void InboxEntry::UpdateConfiguration(const InboxEntryConfiguration& config)
{
    constexpr int ShortExpirationDurationDays = 3;
    constexpr int SecondsPerDay = 24 * 60 * 60;
    const Mail& mail = *config.Mail;
    const bool isGift = mail.GetMailType() == GameLogic::MailType::Donation;
    _image->SetSprite(IconsConfiguration::GetMailIcon(mail.GetMailType(), isGift ? mail.Applied() : mail.Read));
    _stage->SetSprite(Support::GLH::Lookup(mail.GetMailType(), _stages).Get());
    MailDialog::SetKeyOrLiteral(*_title, mail.Title);
    MailDialog::SetKeyOrLiteral(*_body, mail.Body);
    MailDialog::ShowSender(*_sender);
    _timeStamp->SetKey(QorCore::Language::GetFriendlyTimeLeft(config.ExpirationTime));
    const bool isShort = config.ExpirationTime < ShortExpirationDurationDays * SecondsPerDay;
    _timeStamp->SetColor(
        UiStyles::Instance().GetCommonColor(isShort ? CommonColor::ResourceUnavailable : CommonColor::White));
    _newLabel->SetActive(!mail.Read);
    _button->OnClick = [config] { config.OnClick(config.Mail); };
}

} // namespace Client
