#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Engine/Animation/Animator.h"

namespace GameLogic {

class LogicConfiguration;

} // namespace GameLogic

namespace Client {

/// The main screens. Quests have no button in the bar.
DEFINE_ENUM(MainMenuLayout, Collection, Home, Fuse, Shop, Alliance, QuestList, Quest);

/// A button above the main screens.
class OverlayButtonHandler : public Engine::Component {
    DESCRIBED_CLASS(OverlayButtonHandler, Engine::Component);

public:
    /// When it is not, the button is gray and takes no clicks.
    bool Enabled = true;

    QorButton& Button() const { return Object().Require<QorButton>(); }
    void ConfigureButton(std::function<void()> onClick);
    void ShowNotificationIcon(bool show);
    virtual void RefreshButton(const GameLogic::LogicConfiguration& logic);

protected:
    Engine::Animator& Animator() const { return Object().Require<Engine::Animator>(); }

private:
    /// May be missing.
    Engine::Handle<Engine::SceneObject> _notificationIcon;
};

/// The entry of a main screen in the bar at its foot.
class OverlayBottomBarButtonHandler final : public OverlayButtonHandler {
    DESCRIBED_CLASS(OverlayBottomBarButtonHandler, OverlayButtonHandler);

public:
    /// Takes effect with the next refresh.
    bool IsSelected = false;

    Client::MainMenuLayout MainMenuLayout() const { return _mainMenuLayout; }
    void RefreshButton(const GameLogic::LogicConfiguration& logic) override;

protected:
    void OnEnable() override;

private:
    void SetSelectedAnimation(bool skipAnimation);

    Client::MainMenuLayout _mainMenuLayout {};
    /// Seen while the screen can be opened, and while it can't.
    Engine::Handle<Engine::SceneObject> _enabledObject;
    Engine::Handle<Engine::SceneObject> _disabledObject;
    Engine::Handle<Engine::SceneObject> _selectedObjects;
    Engine::Handle<Engine::SceneObject> _text;
};

} // namespace Client
