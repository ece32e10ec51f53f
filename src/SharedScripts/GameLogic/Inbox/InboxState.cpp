/*
 * Keeps the mails by id and tells the client of changes to them. Operations look up their mail by
 * id, change or remove it, and end in RecordChange. CatchUp drops what has expired by the
 * progress's current time. Init must come first, since expiry and recording go through the
 * progress.
 */
#include "GameLogic/Inbox/InboxState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace GameLogic {

JsonInfo InboxState::GetJsonInfo()
{
    return Describe<InboxState>("InboxState").Member("inbox", &InboxState::_inbox);
}

void InboxState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime)
        _inbox.Clear();
}

int InboxState::UnreadMails() const
{
    return GLH::Count(_inbox.Values(), [](const Ref<Mail>& mail) { return !mail->Read; });
}

List<Ref<const Mail>> InboxState::GetMails() const
{
    const auto mails
        = GLH::ToOrderedList(_inbox.Values(), [](const Ref<Mail>& a, const Ref<Mail>& b) { return a->CompareTo(*b); });
    return {mails.begin(), mails.end()};
}

int64_t InboxState::GetMailExpirationTime(const Mail& mail) const
{
    // Sent at 1000 with a lifetime of 500, a mail has 300 seconds left at time 1200 and counts as
    // expired from 1500 on.
    return mail.ServerTime + _progress->GetConfig()->MailExpirationTime - _progress->Time;
}

void InboxState::AddMail(const Ref<Mail>& mail)
{
    // The mail already present wins, so its read and claimed state survives a repeated delivery.
    if (const Ref<Mail>* const present = _inbox.TryGetValue(mail->Id)) {
        if ((*present)->CompareTo(*mail) != 0)
            QorLog::Error("Mail already exists in the inbox but the contents are different");
    } else {
        _inbox.Add(mail->Id, mail);
    }
    RecordChange();
}

void InboxState::ReadMail(const ReadMailOperation& operation)
{
    if (const Ref<Mail>* const mail = _inbox.TryGetValue(operation.MailId))
        (*mail)->Read = true;
    RecordChange();
}

void InboxState::ApplyMail(const ApplyMailOperation& operation)
{
    // A DonationMail asserts that it wasn't claimed before.
    if (const Ref<Mail>* const mail = _inbox.TryGetValue(operation.MailId))
        (*mail)->Apply(*_progress);
    RecordChange();
}

void InboxState::DeleteMail(const DeleteMailOperation& operation)
{
    RemoveMail(operation.MailId);
}

void InboxState::CatchUp()
{
    // GetMails returns a separate list, so removing from _inbox doesn't disturb the loop. Gifts
    // not yet claimed expire as well.
    for (const Ref<const Mail>& mail : GetMails()) {
        if (GetMailExpirationTime(*mail) <= 0)
            RemoveMail(mail->Id);
    }
}

void InboxState::RemoveMail(const std::string& mailId)
{
    _inbox.Remove(mailId);
    RecordChange();
}

void InboxState::RecordChange()
{
    _progress->RecordChange(New<InboxChangedEvent>());
}

} // namespace GameLogic
