/*
 * Fills a row of the inbox from a mail: icon, texts, time left and the mark for new mails. Rows
 * get their contents through UpdateConfiguration, which sets all parts again, so nothing remains
 * of a mail shown before. Long bodies are cut by a search for the longest beginning that still
 * fits the row.
 */
#include "InboxEntry.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "MailDialog.h"
#include "Support/GLH.h"
#include "Support/Text.h"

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

/// Cuts the text to that many lines and ends it with an ellipsis.
static void CutToLines(QorCore::QorTextUI& text, int lines)
{
    const float width = text.GetRectangle().Size().X;
    if (text.LayoutFor(width).LineCount() <= lines)
        return;
    const Engine::TextFormat format {text.GetFont(), text.FontSize(), text.Align(), text.Wraps(), text.IsRightToLeft()};
    const std::string whole = text.Text();
    // Builds a candidate of at most that many UTF-16 units, with the ellipsis included, so that
    // the measured text is the one shown later.
    const auto beginning = [&](int length) {
        std::string part = Support::CutToUtf16Length(whole, length);
        // Half a tag would be shown as text.
        if (const size_t tag = part.rfind('<'); tag != std::string::npos && part.find('>', tag) == std::string::npos)
            part.resize(tag);
        return Support::Trim(part) + "…";
    };
    // A beginning of tooLong units does not fit, and fitting is the longest length found to fit so
    // far. If none fits, only the ellipsis remains.
    int fitting = 0, tooLong = Support::Utf16Length(whole);
    // Halves the gap until the two are neighbours. With 100 units the first try is 50; if that
    // fits, the next is 75, and if that is too long, 62.
    while (tooLong - fitting > 1) {
        const int middle = (fitting + tooLong) / 2;
        (Engine::TextLayout(beginning(middle), format, width).LineCount() <= lines ? fitting : tooLong) = middle;
    }
    text.SetLiteralText(beginning(fitting));
}

void InboxEntry::UpdateConfiguration(const InboxEntryConfiguration& config)
{
    constexpr int ShortExpirationDurationDays = 3;
    constexpr int SecondsPerDay = 24 * 60 * 60;
    const Mail& mail = *config.Mail;
    const bool isGift = mail.GetMailType() == GameLogic::MailType::Donation;
    // A gift counts as opened once it is claimed, other mails once they are read.
    _image->SetSprite(IconsConfiguration::GetMailIcon(mail.GetMailType(), isGift ? mail.Applied() : mail.Read));
    _stage->SetSprite(Support::GLH::Lookup(mail.GetMailType(), _stages).Get());
    MailDialog::SetKeyOrLiteral(*_title, mail.Title);
    MailDialog::SetKeyOrLiteral(*_body, mail.Body);
    // Has to follow the setting of the body, as it measures and replaces the text shown.
    CutToLines(*_body, 2);
    MailDialog::ShowSender(*_sender);
    _timeStamp->SetKey(QorCore::Language::GetFriendlyTimeLeft(config.ExpirationTime));
    // The limit is 3 * 86400 = 259200 seconds. Exactly three days left still gives white.
    const bool isShort = config.ExpirationTime < ShortExpirationDurationDays * SecondsPerDay;
    _timeStamp->SetColor(
        UiStyles::Instance().GetCommonColor(isShort ? CommonColor::ResourceUnavailable : CommonColor::White));
    _newLabel->SetActive(!mail.Read);
    // The handler keeps its own copy of the configuration, and with it a reference to the mail.
    _button->OnClick = [config] { config.OnClick(config.Mail); };
}

} // namespace Client
