#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "GameLogic/Inbox/Mail.h"

namespace Engine {

class VerticalGroup;

} // namespace Engine

namespace Client {

class ActivityManager;
class GameProgressManager;
class RewardSummary;

/// A mail to read, with a gift to claim or a link to follow.
class MailDialog final : public AbstractDialog {
    DESCRIBED_CLASS(MailDialog, AbstractDialog);

public:
    /// Read-only players can neither claim nor delete.
    void ConfigureDialog(const Support::Ref<const GameLogic::Mail>& mail, bool readonlyMode);

    std::string TrackingId() const override { return "OpenedMailDialog"; }
    void PrepareDialog() override;
    void PrepareButtons() override;
    void EnterDialog() override;

    // Shared with the rows of the inbox.

    /// Shows the text of a key, or the given text itself without its line breaks.
    static void SetKeyOrLiteral(QorCore::QorTextUI& text, const std::string& keyOrLiteral);
    static void ShowSender(QorCore::QorTextUI& text);

private:
    Support::Ref<const GameLogic::Mail> FindMail() const;
    void UpdateIcon();
    void Claim();
    void Delete();
    /// Fits the height to the text. Very long texts get a smaller font.
    void FitHeight();

    Engine::Handle<Engine::Image> _icon;
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<QorCore::QorTextUI> _sender;
    Engine::Handle<QorCore::QorTextUI> _body;
    Engine::Handle<GenericButton> _deleteButton;
    Engine::Handle<GenericButton> _okButton;
    Engine::Handle<GenericButton> _claimButton;
    Engine::Handle<GenericButton> _openLinkButton;
    /// The row of buttons.
    Engine::Handle<Engine::SceneObject> _answers;
    Engine::Handle<Engine::SceneObject> _rewardsSection;
    Engine::Handle<RewardSummary> _rewardSummary;
    Engine::Handle<Engine::SceneObject> _rewardClaimedOverlay;
    /// The column with all contents.
    Engine::Handle<Engine::VerticalGroup> _content;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;

    bool _readonlyMode = false;
    /// Its last known state: it may expire while it is open.
    Support::Ref<const GameLogic::Mail> _mail;
};

} // namespace Client
