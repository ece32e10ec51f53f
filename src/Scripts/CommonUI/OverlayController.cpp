/*
 * Shows the overlay in each mode but Hidden, and passes Init on to the menu, which must be set by
 * then.
 */
#include "OverlayController.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(OverlayController)
{
    describe.Field("mainMenu", &OverlayController::_mainMenuLayout);
}

void OverlayController::Init()
{
    _mainMenuLayout->Init();
}

void OverlayController::UpdateOverlayLayout(OverlayLayoutMode mode)
{
    Object().SetActive(mode != OverlayLayoutMode::Hidden);
}

} // namespace Client
