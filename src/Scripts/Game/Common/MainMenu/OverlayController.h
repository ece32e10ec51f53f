/*
 * Owns the main menu: prepares it in Init, which has to come before the menu is used, and switches
 * it on or off with the layer.
 */
#pragma once

#include "Core/Screens/Activity.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"

namespace Client {

/// The layer above the main screens.
class OverlayController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OverlayController, QorCore::QorBehaviour);

public:
    void Init();
    void UpdateOverlayLayout(OverlayLayoutMode mode);
    OverlayMainMenu& MainMenu() const { return *_mainMenuLayout; }

private:
    Engine::Handle<OverlayMainMenu> _mainMenuLayout;
};

} // namespace Client
