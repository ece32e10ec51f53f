/*
 * Runs the bar at the foot of the main screens. A tap starts the activity of the chosen screen,
 * and that screen then calls SetLayout, which stores the new layout, shows the corner counters at
 * home and hides them elsewhere, and refreshes the buttons. So the selection follows the screen
 * that was entered, not the tap. Init has to come first, as it fetches the injected managers and
 * connects the buttons.
 */
#include "Game/Common/MainMenu/OverlayMainMenu.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Canvas.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(OverlayMainMenu)
{
    describe.Field("buttons", &OverlayMainMenu::_bottomBarButtons)
        .Field("topLeft", &OverlayMainMenu::_topLeftContainer)
        .Field("topRight", &OverlayMainMenu::_topRightContainer)
        .Inject("activityManager", &OverlayMainMenu::_activityManager)
        .Inject("configurationManager", &OverlayMainMenu::_configurationManager);
}

void OverlayMainMenu::Init()
{
    EnsureInjection();
    for (const auto& button : _bottomBarButtons) {
        button->ConfigureButton(
            Engine::WhileAlive(this, [this, layout = button->MainMenuLayout()] { OnMenuButtonClick(layout); }));
    }
    // The layout starts at the first value of the enum, Collection, so this call counts as a
    // change and draws the buttons for the first time.
    SetLayout(MainMenuLayout::Home);
}

void OverlayMainMenu::SetLayout(MainMenuLayout layout)
{
    // The exchange stores the new layout and returns the old one for the comparison, so a repeated
    // call ends here without a refresh.
    if (std::exchange(_currentLayout, layout) == layout)
        return;
    for (const auto& container : {_topLeftContainer, _topRightContainer})
        container->SetActive(layout == MainMenuLayout::Home);
    RefreshBottomBarButtons();
}

void OverlayMainMenu::RefreshBottomBarButtons()
{
    for (const auto& button : _bottomBarButtons) {
        // Set before the refresh, which reads it.
        button->IsSelected = button->MainMenuLayout() == _currentLayout;
        button->RefreshButton(*_configurationManager->LogicConfiguration());
    }
}

QorButton& OverlayMainMenu::GetButton(MainMenuLayout layout) const
{
    for (const auto& button : _bottomBarButtons) {
        if (button->MainMenuLayout() == layout)
            return button->Button();
    }
    throw Support::ArgumentException("The menu has no button for " + Support::ToText(layout));
}

void OverlayMainMenu::LeadPlayerTo(MainMenuLayout layout) const
{
    _activityManager->ForcePlayerTap(GetButton(layout).Rectangle(), PointerDirection::Down, Shade::Dark);
    _activityManager->ShowCurrentTutorialStepStory();
}

void OverlayMainMenu::LightCounters(bool areLit)
{
    constexpr int AboveDialogs = 1;
    for (const auto& container : {_topLeftContainer, _topRightContainer}) {
        // The previous canvas goes first, so that lighting the counters twice doesn't leave two on
        // a container.
        Engine::DestroyNow(container->Get<Engine::Canvas>());
        if (!areLit)
            continue;
        auto& canvas = container->Add<Engine::Canvas>();
        canvas.SetOverridesSorting(true);
        canvas.SetSortingOrder(AboveDialogs);
    }
}

/// The new screen moves the selection when it is entered.
void OverlayMainMenu::OnMenuButtonClick(MainMenuLayout layout)
{
    if (layout == _currentLayout)
        return;
    // QuestList and Quest have no branch here and end in the error log.
    if (layout == MainMenuLayout::Home)
        _activityManager->StartHomeActivity();
    else if (layout == MainMenuLayout::Collection)
        _activityManager->StartCollectionActivity();
    else if (layout == MainMenuLayout::Fuse)
        _activityManager->StartFuseActivity();
    else if (layout == MainMenuLayout::Shop)
        _activityManager->StartShopActivity();
    else if (layout == MainMenuLayout::Alliance)
        _activityManager->StartAllianceActivity();
    else
        Support::QorLog::Error("Unhandled menu type: " + Support::ToText(layout));
}

} // namespace Client
