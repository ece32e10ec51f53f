/*
 * Provides what dialogs have in common: the panel's size, the close action and the counters in the
 * header. The counters are set up when the dialog wakes, so resources that are overridden later
 * appear only after another UpdateResourcesContainer. Parts that the template lacks are left out,
 * in some cases with an error in the log.
 */
#include "Core/Dialogs/AbstractDialog.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Core/Counters/ResourcesContainer.h"
#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using Support::QorLog;

DESCRIBE_CLASS(AbstractDialog)
{
    describe.Field("panel", &AbstractDialog::_dialogSizer)
        .Field("close", &AbstractDialog::_closeButton)
        .Field("dimmer", &AbstractDialog::_dimmerColor)
        .Field("dialogSize", &AbstractDialog::_dialogSize)
        .Field("shows", &AbstractDialog::_shownResources);
}

void AbstractDialog::OnWake()
{
    QorBehaviour::OnWake();
    UpdateResourcesContainer();
}

void AbstractDialog::ConfigureClose(std::function<void()> close)
{
    ResumeParentActivity = std::move(close);
    if (_closeButton)
        _closeButton->SetOnClick(ResumeParentActivity);
    else if (_dismissible)
        QorLog::Error("Tried to add close action but there's no close button assigned for Dialog" + TrackingId() + "!");
}

void AbstractDialog::SetDismissible(bool isDismissible)
{
    _dismissible = isDismissible;
    if (_closeButton)
        _closeButton->Object().SetActive(isDismissible);
}

void AbstractDialog::SetDialogSize(DialogSize size)
{
    switch (size) {
    case DialogSize::Small:
        // The braces choose the overload that takes a Vector2, here and below.
        return SetDialogSize({850, 750});
    case DialogSize::Medium:
        return SetDialogSize({940, 1000});
    case DialogSize::Large:
        return SetDialogSize({940, 1400});
    default:
        return SetDialogSize(_exactSize);
    }
}

void AbstractDialog::SetDialogSize(Engine::Vector2 size)
{
    if (_dialogSizer)
        _dialogSizer->SetSize(size);
    else
        QorLog::Error(
            "Tried to adjust dialog size but there's no dialog sizer object assigned for Dialog" + TrackingId() + "!");
}

void AbstractDialog::SetExactSize(Engine::Vector2 size)
{
    _exactSize = size;
    // Applies the template's size again, so the exact size shows only with CustomSize. A Medium
    // dialog gets its 940 by 1000 once more.
    SetDialogSize(_dialogSize);
}

void AbstractDialog::SetExactPosition(Engine::Vector2 position)
{
    _dialogSizer->Object().SetLocalPosition({position.X, position.Y, 0});
}

ResourcesContainer* AbstractDialog::ResourcesContainer()
{
    // The container is looked up at the first need: a child from the template is preferred, else
    // the shared template is copied below the dialog. Once found it is kept, even if the list
    // becomes empty; Configure then hides all its indicators.
    if (!_resourcesContainer && !_shownResources.ResourceIndicators().empty()) {
        _resourcesContainer = Object().GetInChildren<Client::ResourcesContainer>();
        if (!_resourcesContainer)
            _resourcesContainer = Copy(*UiStyles::Instance().ResourcesContainerTemplate, &Object())
                                      .Require<Client::ResourcesContainer>();
    }
    return _resourcesContainer.Get();
}

void AbstractDialog::UpdateResourcesContainer()
{
    // This call also fills _resourcesContainer, which the next lines use directly.
    if (!ResourcesContainer())
        return;
    _resourcesContainer->Object().MoveToEnd();
    _resourcesContainer->Configure(_shownResources.ResourceIndicators());
}

} // namespace Client
