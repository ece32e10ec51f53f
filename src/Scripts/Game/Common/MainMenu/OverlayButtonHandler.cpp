/*
 * Keeps the look of the menu buttons in step with their state. The fields Enabled and IsSelected
 * are set from outside, and RefreshButton then carries them over to colors, icons and animation.
 * The buttons of the bottom bar build on the common refresh and add the marks for a selected and
 * for a locked screen.
 */
#include "Game/Common/MainMenu/OverlayButtonHandler.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

DESCRIBE_CLASS(OverlayButtonHandler)
{
    describe.Field("works", &OverlayButtonHandler::Enabled)
        .Field("notificationIcon", &OverlayButtonHandler::_notificationIcon)
        .Requires<QorButton>()
        .Requires<Engine::Animator>();
}

DESCRIBE_CLASS(OverlayBottomBarButtonHandler)
{
    describe.Field("opens", &OverlayBottomBarButtonHandler::_mainMenuLayout)
        .Field("enabledObject", &OverlayBottomBarButtonHandler::_enabledObject)
        .Field("disabledObject", &OverlayBottomBarButtonHandler::_disabledObject)
        .Field("tile", &OverlayBottomBarButtonHandler::_selectedObjects)
        .Field("name", &OverlayBottomBarButtonHandler::_text);
}

void OverlayButtonHandler::ConfigureButton(std::function<void()> onClick)
{
    Button().OnClick = std::move(onClick);
    Animator().SetKeepState(true);
}

void OverlayButtonHandler::ShowNotificationIcon(bool show)
{
    if (_notificationIcon)
        _notificationIcon->SetActive(show);
}

void OverlayButtonHandler::RefreshButton(const GameLogic::LogicConfiguration&)
{
    const UiStyles& styles = UiStyles::Instance();
    Button().SetInteractable(Enabled);
    Button().ButtonText()->SetColor(styles.GetCommonColor(Enabled ? CommonColor::White : CommonColor::Gray));
    Animator().SetEnabled(true);
}

/// The button of a locked screen stays clickable: the tap explains why.
void OverlayBottomBarButtonHandler::RefreshButton(const GameLogic::LogicConfiguration& logic)
{
    OverlayButtonHandler::RefreshButton(logic);
    // Fuse is the one screen that the configuration can lock; the others count as available.
    const bool isAvailable = _mainMenuLayout != Client::MainMenuLayout::Fuse || logic.FusionConfiguration->Enabled;
    _selectedObjects->SetActive(IsSelected);
    _text->SetActive(IsSelected);
    _enabledObject->SetActive(isAvailable);
    _disabledObject->SetActive(!isAvailable);
    QorCore::UiTools::SetAlpha(*Button().ButtonIcon(), isAvailable ? 1 : UiStyles::Instance().DisableButtonIconAlpha);
    // Comes after the base refresh, which enables the animator that is played here.
    SetSelectedAnimation(false);
}

/// The selection may have changed while the menu was hidden.
void OverlayBottomBarButtonHandler::OnEnable()
{
    // A selected button plays its animation from the start unless it is already in that state; one
    // that isn't selected jumps to the end of Deselect.
    SetSelectedAnimation(!IsSelected);
}

void OverlayBottomBarButtonHandler::SetSelectedAnimation(bool skipAnimation)
{
    const int state = IsSelected ? AnimationId::Select : AnimationId::Deselect;
    // Without the state check each refresh would start the animation again. The last argument is
    // where it starts: 0 at its beginning, 1 at its end.
    if (skipAnimation || Animator().CurrentState() != state)
        Animator().Play(state, 0, skipAnimation ? 1 : 0);
}

} // namespace Client
