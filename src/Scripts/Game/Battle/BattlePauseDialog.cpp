/*
 * Wires the pause menu's buttons to the callbacks of its opener. Resuming goes through
 * ResumeParentActivity, and _onClose fires from LeaveDialog rather than from a button.
 */
#include "Game/Battle/BattlePauseDialog.h"

#include "Core/BuildInfo.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

DESCRIBE_CLASS(BattlePauseDialog)
{
    describe.Field("version", &BattlePauseDialog::_versionText)
        .Field("flee", &BattlePauseDialog::_fleeButton)
        .Field("resume", &BattlePauseDialog::_resumeButton)
        .Field("deck", &BattlePauseDialog::_deckButton)
        .Inject("progressManager", &BattlePauseDialog::_progressManager);
}

void BattlePauseDialog::ConfigureDialog(
    std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck)
{
    // Comes first because _progressManager is injected and is read below.
    EnsureInjection();
    _onClose = std::move(onClose);
    _resumeButton->SetOnClick([this] { ResumeParentActivity(); });
    _fleeButton->SetOnClick(std::move(onFlee));
    _deckButton->SetOnClick(std::move(onOpenDeck));
    // Lessons can't be left.
    const bool isLesson = _progressManager->IsInLesson();
    // Set both ways, so a dialog that is configured again after a lesson shows the buttons again.
    _fleeButton->Object().SetActive(!isLesson);
    _deckButton->Object().SetActive(!isLesson);
    _versionText->SetLiteralText(std::string(BuildInfo::FullVersion));
}

void BattlePauseDialog::LeaveDialog()
{
    QorCore::Fire(_onClose);
}

} // namespace Client
