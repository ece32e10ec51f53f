/*
 * Declares the pause menu, which is set up through ConfigureDialog and reports its end through
 * LeaveDialog.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"

namespace Client {

class GameProgressManager;

/// The battle waits while it is open.
class BattlePauseDialog final : public AbstractDialog {
    DESCRIBED_CLASS(BattlePauseDialog, AbstractDialog);

public:
    // Only onClose is stored in the dialog itself; the other two callbacks move into their
    // buttons, so a new call replaces all three.
    void ConfigureDialog(std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck);

    std::string TrackingId() const override { return "BattlePauseMenu"; }
    void LeaveDialog() override;

private:
    Engine::Handle<QorCore::QorTextUI> _versionText;
    Engine::Handle<GenericButton> _fleeButton;
    Engine::Handle<GenericButton> _resumeButton;
    Engine::Handle<GenericButton> _deckButton;
    Engine::Handle<GameProgressManager> _progressManager;
    std::function<void()> _onClose;
};

} // namespace Client
