/*
 * Keeps the layer within the safe area of the display, sets up the main menu in it, and shows or
 * hides the whole layer by its mode.
 */
#include "Game/Common/MainMenu/OverlayController.h"

#include "CommonUI/Layout/ScreenUtils.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(OverlayController)
{
    describe.Field("mainMenu", &OverlayController::_mainMenuLayout);
}

void OverlayController::Init()
{
    ScreenUtils::SetSafeAreaPaddingVertical(*Engine::Rectangle::Of(Object()));
    _mainMenuLayout->Init();
}

void OverlayController::UpdateOverlayLayout(OverlayLayoutMode mode)
{
    Object().SetActive(mode != OverlayLayoutMode::Hidden);
}

} // namespace Client
