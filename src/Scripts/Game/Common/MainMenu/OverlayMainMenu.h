#pragma once

#include "Game/Common/MainMenu/OverlayButtonHandler.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;

/// The bar at the foot of the main screens, and the counters at home.
class OverlayMainMenu final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OverlayMainMenu, QorCore::QorBehaviour);

public:
    void Init();
    /// Called by each main screen when it is entered.
    void SetLayout(MainMenuLayout layout);
    /// Throws for a screen that has none.
    QorButton& GetButton(MainMenuLayout layout) const;
    /// For lessons: shows the current story and lets the player touch only that button.
    void LeadPlayerTo(MainMenuLayout layout) const;
    /// Draws the counters above the dimmed screen while something flies to them. They take no touches.
    void LightCounters(bool areLit);

private:
    void RefreshBottomBarButtons();
    void OnMenuButtonClick(MainMenuLayout layout);

    Support::List<Engine::Handle<OverlayBottomBarButtonHandler>> _bottomBarButtons;
    Engine::Handle<Engine::SceneObject> _topLeftContainer;
    Engine::Handle<Engine::SceneObject> _topRightContainer;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    MainMenuLayout _currentLayout {};
};

} // namespace Client
