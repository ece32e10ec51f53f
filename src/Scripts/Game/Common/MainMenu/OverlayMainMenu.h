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
    /// Each main screen says that it is the one.
    void SetLayout(MainMenuLayout layout);
    /// Throws for a screen that has none.
    QorButton& GetButton(MainMenuLayout layout) const;
    /// For lessons: the player hears why, and can touch nothing else.
    void LeadPlayerTo(MainMenuLayout layout) const;
    /// While something flies to the counters, they shine through what dims the screen, but can't be touched.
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
