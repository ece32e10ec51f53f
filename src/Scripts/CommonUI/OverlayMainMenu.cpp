/*
 * Keeps which main screen is the current one: Init begins with Home, and SetLayout just replaces
 * the stored value, without touching a button.
 */
#include "OverlayMainMenu.h"

#include "CommonUI/QorButton.h"
#include "Engine/Data/Describe.h"
#include "Support/Text.h"

namespace Client {

DESCRIBE_CLASS(OverlayMainMenu) { }

void OverlayMainMenu::Init()
{
    SetLayout(MainMenuLayout::Home);
}

void OverlayMainMenu::SetLayout(MainMenuLayout layout)
{
    _currentLayout = layout;
}

QorButton& OverlayMainMenu::GetButton(MainMenuLayout layout) const
{
    throw Support::ArgumentException("The menu has no button for " + Support::ToText(layout));
}

} // namespace Client
