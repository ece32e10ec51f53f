/*
 * Holds what the inbox screen needs from outside: the mails, the progress manager and the
 * read-only mode, which it hands on to the dialog of an opened mail.
 */
#pragma once

#include "Core/Screens/Activity.h"
#include "GameLogic/Inbox/InboxState.h"

namespace Client {

class GameProgressManager;

/// The player's mails.
class InboxActivity final : public Activity {
    DESCRIBED_CLASS(InboxActivity, Activity);

public:
    /// Read-only players can neither claim nor delete.
    void ConfigureActivity(bool readonlyMode) { _readonlyMode = readonlyMode; }

    void Close() { ResumeParentActivity(); }
    void OpenMail(const Support::Ref<const GameLogic::Mail>& mail);

    const GameLogic::InboxState& Inbox() const;
    Client::GameProgressManager& GameProgressManager() const { return *_gameProgressManager; }

private:
    // Read when a mail is opened, so ConfigureActivity has to come before that.
    bool _readonlyMode = false;
    Engine::Handle<Client::GameProgressManager> _gameProgressManager;
};

} // namespace Client
