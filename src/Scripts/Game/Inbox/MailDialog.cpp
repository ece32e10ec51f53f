/*
 * Shows a mail and lets the player claim its gift, delete it or follow its link. ConfigureDialog
 * has to come first, since the other steps read the mail it stores. PrepareDialog fills the texts
 * and marks the mail as read, PrepareButtons chooses the visible parts and fits the height, and
 * EnterDialog fills in the rewards. Claiming looks the mail up again and repeats the choice of
 * icon and buttons.
 */
#include "MailDialog.h"

#include "CommonUI/CommonUtils.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/LayoutGroup.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "QorCore/Language/Language.h"
#include "Support/LanguageHelper.h"

namespace Client {

using namespace GameLogic;
using QorCore::QorTextUI;

DESCRIBE_CLASS(MailDialog)
{
    describe.Field("icon", &MailDialog::_icon)
        .Field("title", &MailDialog::_title)
        .Field("sender", &MailDialog::_sender)
        .Field("body", &MailDialog::_body)
        .Field("delete", &MailDialog::_deleteButton)
        .Field("ok", &MailDialog::_okButton)
        .Field("claim", &MailDialog::_claimButton)
        .Field("openLink", &MailDialog::_openLinkButton)
        .Field("answers", &MailDialog::_answers)
        .Field("rewardsSection", &MailDialog::_rewardsSection)
        .Field("rewards", &MailDialog::_rewardSummary)
        .Field("claimed", &MailDialog::_rewardClaimedOverlay)
        .Field("content", &MailDialog::_content)
        .Inject("gameProgressManager", &MailDialog::_gameProgressManager)
        .Inject("activityManager", &MailDialog::_activityManager);
}

// A text that is known as a key is translated; anything else is taken as written, so mails can
// carry either.
void MailDialog::SetKeyOrLiteral(QorTextUI& text, const std::string& keyOrLiteral)
{
    if (QorCore::Language::HasSimpleText(keyOrLiteral))
        return text.SetKey(keyOrLiteral);
    text.SetLiteralText(Support::LanguageHelper::JoinLines(keyOrLiteral));
}

void MailDialog::ShowSender(QorTextUI& text)
{
    text.SetKey({"inbox.sender", QorCore::TextKey("inbox.sender.system")});
}

void MailDialog::ConfigureDialog(const Ref<const Mail>& mail, bool readonlyMode)
{
    _mail = mail;
    _readonlyMode = readonlyMode;
    UpdateIcon();
}

void MailDialog::UpdateIcon()
{
    const MailType type = _mail->GetMailType();
    // Opening the dialog reads the mail, so mails without a gift get the opened icon at once. A
    // gift gets it after the claim.
    _icon->SetSprite(IconsConfiguration::GetMailIcon(type, type != MailType::Donation || _mail->Applied()));
}

void MailDialog::PrepareDialog()
{
    // The progress manager used below is injected.
    EnsureInjection();
    SetKeyOrLiteral(*_title, _mail->Title);
    SetKeyOrLiteral(*_body, _mail->Body);
    ShowSender(*_sender);
    _gameProgressManager->ReadMail(_mail->Id);
    _deleteButton->SetOnClick([this] { Delete(); });
    _okButton->SetOnClick([this] { ResumeParentActivity(); });
    _claimButton->SetOnClick([this] { Claim(); });
    // The button is shown only for a link that is not empty, so the optional has a value here.
    _openLinkButton->SetOnClick([this] { CommonUtils::OpenURL(*_mail->Link); });
}

// Chooses the visible buttons and sections from the mail's current state. Claim calls it again, so
// every part is set both ways.
void MailDialog::PrepareButtons()
{
    const bool isGift = _mail->GetMailType() == MailType::Donation;
    const bool hasLink = !_mail->Link.value_or("").empty();
    // Delete needs Applied and claim needs the opposite, so the two are never shown together and
    // an unclaimed gift cannot be deleted here.
    _deleteButton->Object().SetActive(!_readonlyMode && _mail->Applied());
    _okButton->Object().SetActive(!isGift && !hasLink);
    _claimButton->Object().SetActive(!_readonlyMode && !_mail->Applied());
    _openLinkButton->Object().SetActive(hasLink);
    // Hides the row just for a gift without a link in read-only mode, when none of its four
    // buttons is visible.
    _answers->SetActive(!isGift || hasLink || !_readonlyMode);
    _rewardsSection->SetActive(isGift);
    _rewardClaimedOverlay->SetActive(_mail->Applied());
    // Comes last because the sections switched above change the height of the content.
    FitHeight();
}

void MailDialog::FitHeight()
{
    constexpr float MaxHeight = 1900, MinTextHeight = 220, SmallestText = 32;
    Engine::Rectangle& body = _body->GetRectangle();
    float height = 0;
    // Sets the body's height first, as the preferred height of the whole column depends on it. A
    // body that needs 100 still gets 220.
    const auto measure = [&] {
        body.SetSize(Engine::Axis::Vertical, std::max(MinTextHeight, _body->PreferredHeight(body.Size().X)));
        height = _content->SizesAlong(Engine::Axis::Vertical).Preferred;
        return height;
    };
    // Measures again after every step, so the final height belongs to the final font size. From
    // size 40 at most eight steps follow, and at 32 the dialog may stay higher than the maximum.
    while (measure() > MaxHeight && _body->FontSize() > SmallestText)
        _body->SetFontSize(_body->FontSize() - 1);
    SetExactSize({DialogSizer()->Size().X, height});
}

void MailDialog::EnterDialog()
{
    // The cast gives null for mails that are not gifts, which have no rewards to show.
    if (const auto gift = _mail.As<const DonationMail>())
        _rewardSummary->Init(gift->Donations, true);
}

void MailDialog::Claim()
{
    // A replaced progress holds its own mail objects, so the stored one could be outdated. The
    // check of Applied below then keeps a gift claimed meanwhile from being claimed again.
    _mail = FindMail();
    if (!_mail->Applied())
        _gameProgressManager->ApplyMail(_mail->Id);
    UpdateIcon();
    PrepareButtons();
}

/// The progress may have been replaced since the dialog opened. An expired mail keeps its last known state.
Ref<const Mail> MailDialog::FindMail() const
{
    for (const Ref<const Mail>& mail : _gameProgressManager->CurrentProgress().InboxState->GetMails()) {
        // Matched by id, since the same mail may be another object by now.
        if (mail->Id == _mail->Id)
            return mail;
    }
    return _mail;
}

void MailDialog::Delete()
{
    _gameProgressManager->DeleteMail(_mail->Id);
    ResumeParentActivity();
    _activityManager->ShowLightweightNotification("inbox.mail.deleted");
}

} // namespace Client
