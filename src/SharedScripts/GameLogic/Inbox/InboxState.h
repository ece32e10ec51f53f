#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class ApplyMailOperation;
class DeleteMailOperation;
class ReadMailOperation;

using InboxChangedEvent = GameProgressEventOf<GameProgressEvent, GameProgressEventType::InboxChanged>;

/// The player's mails. Every operation on them records a change, even when there is no such mail.
class InboxState {
public:
    void Init(GameProgress& progress, bool firstTime);

    int UnreadMails() const;
    /// The oldest first.
    List<Ref<const Mail>> GetMails() const;
    /// The seconds until the mail expires; 0 or less when it has.
    int64_t GetMailExpirationTime(const Mail& mail) const;

    /// Does nothing when the mail is there already.
    void AddMail(const Ref<Mail>& mail);
    void ReadMail(const ReadMailOperation& operation);
    void ApplyMail(const ApplyMailOperation& operation);
    void DeleteMail(const DeleteMailOperation& operation);

    /// Removes the mails that have expired.
    void CatchUp();

    static JsonInfo GetJsonInfo();

private:
    void RemoveMail(const std::string& mailId);
    void RecordChange();

    ProgressPointer _progress;
    IndexedDictionary<std::string, Ref<Mail>> _inbox;
};

} // namespace GameLogic
