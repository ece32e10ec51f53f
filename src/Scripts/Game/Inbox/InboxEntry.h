/*
 * Describes a row of the inbox list and the data it is filled with. The list hands an
 * InboxEntryConfiguration to UpdateConfiguration, and a click on the row passes the mail back
 * through the configuration's OnClick.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Lists/PooledScroll.h"
#include "GameLogic/Inbox/Mail.h"

namespace Client {

struct InboxEntryConfiguration {
    Support::Ref<const GameLogic::Mail> Mail;
    /// Seconds left.
    int ExpirationTime = 0;
    // Called with the row's own mail, so the same function can serve all rows.
    std::function<void(const Support::Ref<const GameLogic::Mail>&)> OnClick;
};

/// A row of the inbox.
class InboxEntry final : public Engine::Component, public IScrollListEntry<InboxEntryConfiguration> {
    DESCRIBED_CLASS(InboxEntry, Engine::Component);

public:
    int Spacing() const override { return 40; }
    // The same for long and short mails, which is why the row cuts its body to a fixed number of
    // lines.
    int Height(const InboxEntryConfiguration&) override { return 260; }
    void UpdateConfiguration(const InboxEntryConfiguration& config) override;

private:
    Engine::Handle<Engine::Image> _image;
    Engine::Handle<Engine::Image> _stage;
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<QorCore::QorTextUI> _body;
    Engine::Handle<QorCore::QorTextUI> _timeStamp;
    Engine::Handle<QorCore::QorTextUI> _sender;
    Engine::Handle<QorButton> _button;
    Engine::Handle<Engine::SceneObject> _newLabel;
    /// The background of the icon for each kind of mail.
    Support::IndexedDictionary<GameLogic::MailType, Engine::Handle<Engine::Sprite>> _stages;
};

} // namespace Client
