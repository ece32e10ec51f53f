#pragma once

#include "CommonUI/Subscriptions.h"
#include "Core/Screens/ActivityView.h"
#include "InboxActivity.h"
#include "InboxEntry.h"

namespace Client {

/// The mails in a list, the newest first.
class InboxViewController final : public ActivityView<InboxActivity> {
    DESCRIBED_CLASS(InboxViewController, ActivityView<InboxActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

protected:
    void OnEnable() override;
    void OnDisable() override { _heard.Clear(); }
    void OnFrame() override;

private:
    using MailList = PooledScroll<std::string, InboxEntryConfiguration, InboxEntry>;

    Engine::Handle<Engine::ScrollView> _inboxScrollRect;
    Engine::Handle<InboxEntry> _entryTemplate;
    Engine::Handle<Engine::SceneObject> _noMailText;

    std::unique_ptr<MailList> _inboxPooledScroll;
    /// Mails come and run out while the player reads.
    Subscriptions _heard;
};

} // namespace Client
