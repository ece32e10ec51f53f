/*
 * Declares the requests to read, apply or delete a mail, which carry its id, and the pending
 * operation that brings a new mail.
 */
#pragma once

#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/PendingOperation.h"

namespace GameLogic {

class Mail;

/// Base of the operations on one mail.
class MailOperation : public Operation {
public:
    // The key in InboxState's dictionary.
    std::string MailId;

    static JsonInfo GetJsonInfo();
};

class ReadMailOperation final : public MailOperation {
public:
    OperationType GetOperationType() const override { return OperationType::ReadMail; }
    static JsonInfo GetJsonInfo();
};

class ApplyMailOperation final : public MailOperation {
public:
    OperationType GetOperationType() const override { return OperationType::ApplyMail; }
    static JsonInfo GetJsonInfo();
};

class DeleteMailOperation final : public MailOperation {
public:
    OperationType GetOperationType() const override { return OperationType::DeleteMail; }
    static JsonInfo GetJsonInfo();
};

class IncomingMailPendingOperation final : public PendingOperation {
public:
    // The inbox stores this same Ref, not a copy of the mail.
    Ref<Mail> NewMail;

    PendingOperationType GetOperationType() const override { return PendingOperationType::IncomingMail; }
    // The client can still learn of the mail from the InboxChanged event that AddMail records.
    bool TriggersUI() const override { return false; }
    void Apply(GameProgress& progress) override;
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
