/*
 * Follows mails through the inbox: they are added, sorted, compared with known ones, claimed, and
 * dropped once the progress catches up past their expiration time. Mails are told apart by their
 * id.
 */
#include "../ProgressFixture.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/Inbox/InboxState.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"

using namespace GameLogic;

class InboxTest : public ProgressFixture {
protected:
    InboxTest() { Config->MailExpirationTime = 50; }

    InboxState& Inbox() { return *Progress().InboxState; }

    // T selects the kind of mail. The other fields keep their defaults, so two mails made with the
    // same id and time are equal in content.
    template <typename T = TextMail> static Ref<T> MakeMail(const std::string& id, int64_t time = StartTime)
    {
        const auto mail = New<T>();
        mail->Id = id;
        mail->ServerTime = time;
        return mail;
    }

    std::string MailIds()
    {
        std::string ids;
        for (const auto& mail : Inbox().GetMails())
            ids += mail->Id;
        return ids;
    }
};

TEST_F(InboxTest, MailsLieInOrderAndExpire)
{
    // Time comes first, then the id by character code: "c" is the oldest, and "B" precedes "a"
    // because capitals have lower codes.
    for (const auto& [id, time] : std::initializer_list<std::pair<const char*, int>> {{"a", 1}, {"B", 1}, {"c", 0}})
        Inbox().AddMail(MakeMail(id, StartTime + time));
    EXPECT_EQ(MailIds(), "cBa");
    Progress().CatchUp(StartTime + 49);
    EXPECT_EQ(MailIds(), "cBa");
    // "c" expires when its age reaches 50, not a second later; the other two are only 49 seconds
    // old.
    Progress().CatchUp(StartTime + 50);
    EXPECT_EQ(MailIds(), "Ba");
}

TEST_F(InboxTest, ARepeatedMailChangesNothingAndADifferentOneIsReported)
{
    int errors = 0;
    // The handler captures the local counter by reference, so it must be removed before this test
    // returns.
    const int handler
        = QorLog::AddHandler([&](const QorLogEntry& entry) { errors += entry.Level == QorLogLevel::Error; });
    const auto mail = MakeMail("a");
    Inbox().AddMail(mail);
    // The inbox holds this very object, so the mail counts as read there. The unread copy that
    // follows neither counts as different nor resets the flag.
    mail->Read = true;
    Inbox().AddMail(MakeMail("a"));
    EXPECT_EQ(errors, 0);
    const auto changed = MakeMail("a");
    changed->Body = "other";
    Inbox().AddMail(changed);
    QorLog::RemoveHandler(handler);
    EXPECT_EQ(errors, 1);
    // The first version stays; the changed one is reported and dropped.
    EXPECT_EQ(Inbox().GetMails()[0]->Body, "");
    EXPECT_EQ(Inbox().UnreadMails(), 0);
}

TEST_F(InboxTest, AGiftIsClaimedOnce)
{
    const auto gift = MakeMail<DonationMail>("gift");
    gift->Donations = {CurrencyType::Gold, 7};
    gift->Link = "link";
    // Written and read back through the base type, the mail must return as a DonationMail, or
    // there would be no gold to claim.
    Inbox().AddMail(JsonHandler::Read<Ref<Mail>>(JsonHandler::Write(Ref<Mail>(gift))));
    EXPECT_EQ(Inbox().GetMails()[0]->Link, "link");

    ApplyMailOperation claim;
    claim.MailId = "gift";
    Inbox().ApplyMail(claim);
    EXPECT_THROW(Inbox().ApplyMail(claim), GameLogicException);
    EXPECT_EQ(Progress().Gold(), 7);
}

TEST_F(InboxTest, EveryOperationRecordsAChange)
{
    ReadMailOperation read;
    read.MailId = "unknown";
    DeleteMailOperation remove;
    remove.MailId = "unknown";
    Progress().PollPendingEvents();
    Inbox().ReadMail(read);
    Inbox().DeleteMail(remove);
    // Even for unknown ids, each of the two operations leaves one event.
    EXPECT_EQ(Progress().PollPendingEvents().Count(), 2);
}
