/*
 * Declares the inbox view, which fills a pooled list of InboxEntry rows from the mails of its
 * activity and drives that list on every frame.
 */
#pragma once

#include "Core/Screens/ActivityView.h"
#include "InboxActivity.h"
#include "InboxEntry.h"

namespace Client {

/// The mails in a list, newest first.
class InboxViewController final : public ActivityView<InboxActivity> {
    DESCRIBED_CLASS(InboxViewController, ActivityView<InboxActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

protected:
    void OnFrame() override;

private:
    using MailList = PooledScroll<std::string, InboxEntryConfiguration, InboxEntry>;

    Engine::Handle<Engine::ScrollView> _inboxScrollRect;
    Engine::Handle<InboxEntry> _entryTemplate;
    Engine::Handle<Engine::SceneObject> _noMailText;

    // Null until PrepareView creates it from the template and the scroll view.
    std::unique_ptr<MailList> _inboxPooledScroll;
};

} // namespace Client
