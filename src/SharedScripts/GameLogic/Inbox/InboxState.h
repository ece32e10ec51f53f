#pragma once

#include "GameLogic/GameProgressEvent.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class ApplyMailOperation;
class DeleteMailOperation;
class ReadMailOperation;

class InboxChangedEvent final : public GameProgressEvent {
public:
    GameProgressEventType Type() const override { return GameProgressEventType::InboxChanged; }
};

/// The player's mails. Every operation on them records a change, also one that finds no such mail.
class InboxState {
public:
    void Init(GameProgress& progress, bool firstTime);

    int UnreadMails() const;
    /// The oldest first.
    List<Ref<const Mail>> GetMails() const;
    /// Seconds that are left; 0 or less for an expired mail.
    int64_t GetMailExpirationTime(const Mail& mail) const;

    /// A mail that is there already stays as it is.
    void AddMail(const Ref<Mail>& mail);
    void ReadMail(const ReadMailOperation& operation);
    void ApplyMail(const ApplyMailOperation& operation);
    void DeleteMail(const DeleteMailOperation& operation);

    /// Removes the mails that have expired.
    void CatchUp();

    static const JsonInfo& GetJsonInfo();

private:
    void RemoveMail(const std::string& mailId);
    void RecordChange();

    ProgressPointer _progress;
    IndexedDictionary<std::string, Ref<Mail>> _inbox;
};

} // namespace GameLogic
