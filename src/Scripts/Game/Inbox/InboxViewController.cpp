/*
 * Builds the inbox list and rebuilds its contents whenever the inbox changes. PrepareView creates
 * the pooled list, which RefreshView and EnterView then use without a check, so it has to run
 * first. RefreshView turns the mails into configurations whose clicks lead back to the activity.
 */
#include "InboxViewController.h"

#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"

namespace Client {

using GameLogic::Mail;
using Support::Ref;

DESCRIBE_CLASS(InboxViewController)
{
    describe.Field("list", &InboxViewController::_inboxScrollRect)
        .Field("entry", &InboxViewController::_entryTemplate)
        .Field("noMail", &InboxViewController::_noMailText);
}

void InboxViewController::PrepareView()
{
    SetOnCloseButtonClick([this] { Activity().Close(); });
    // Banned players have no balances to show.
    if (Activity().GameProgressManager().HasValidGameProgress())
        OverrideShownResources({GameLogic::CurrencyType::Gold, GameLogic::CurrencyType::Gems});
    else
        OverrideShownResources({});
    // Created once and kept, so preparing the view again reuses the list.
    if (!_inboxPooledScroll)
        _inboxPooledScroll = std::make_unique<MailList>(MailList::Pairs(), *_entryTemplate, *_inboxScrollRect);
}

void InboxViewController::RefreshView()
{
    const GameLogic::InboxState& inbox = Activity().Inbox();
    Support::List<Ref<const Mail>> mails = inbox.GetMails();
    // The inbox keeps the oldest mail first. The reversal works on a local list and leaves the
    // inbox as it is.
    std::reverse(mails.begin(), mails.end());
    MailList::Pairs entries;
    for (const Ref<const Mail>& mail : mails) {
        // The mail's id is the key of its row. The time left is computed here and changes only
        // with the next refresh.
        entries.Add({mail->Id, {mail, int(inbox.GetMailExpirationTime(*mail)), [this](const auto& opened) {
                                    Activity().OpenMail(opened);
                                }}});
    }
    _noMailText->SetActive(mails.IsEmpty());
    _inboxPooledScroll->UpdateConfigurations(entries);
}

void InboxViewController::EnterView()
{
    _inboxPooledScroll->SetNormalizedPosition(1);
    // The server sends many mails in batches.
    const Engine::Handle<GameProgressManager> player = Activity().GameProgressManager();
    Activity().Heard.Add(player, &GameProgressManager::OnInboxChanged, [this] { RefreshView(); });
}

void InboxViewController::OnFrame()
{
    // Frames may come before PrepareView has created the list.
    if (_inboxPooledScroll)
        _inboxPooledScroll->OnFrame();
}

} // namespace Client
