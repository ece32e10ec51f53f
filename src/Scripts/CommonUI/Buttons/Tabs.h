#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/Buttons/TabType.h"
#include "CommonUI/Styles/UiStyles.h"

namespace Client {

class Tabs;

/// One tab of a bar: open, closed, or disabled.
class TabButton final : public Engine::Component {
    DESCRIBED_CLASS(TabButton, Engine::Component);

public:
    void Init(Tabs& tabs, TabType tabType, TabButtonStyle style);
    /// With the bar's own colours.
    void Init(Tabs& tabs, TabType tabType, const Engine::Color& mainColor, const Engine::Color& disabledColor);

    TabType TargetTabType() const { return _targetTabType; }
    bool IsEnabledTab() const { return _enabled; }
    void SetEnabledTab(bool isEnabled);
    void SetStyle(TabButtonStyle style);

    void OnTabSwitched(TabType tabType);

    QorButton& Button() const { return Object().Require<QorButton>(); }

private:
    void RefreshSprite();

    Engine::Handle<Tabs> _tabs;
    TabType _targetTabType {};
    TabButtonStyle _style {};
    Engine::Color _disabledColor;
    bool _selected = false;
    bool _enabled = false;
};

/// A bar of tabs, one of which is open. A screen sets them up, opens the first and subscribes to switches.
class Tabs final : public Engine::Component {
    DESCRIBED_CLASS(Tabs, Engine::Component);

public:
    using TabTypes = Support::List<TabType>;

    /// As many as there are buttons. Without a list, all are enabled and none is hidden.
    void SetupTabs(const TabTypes& tabs, const std::optional<TabTypes>& enabledTabs = std::nullopt,
        const TabTypes& hiddenTabs = {});
    void SetTabButtonText(int buttonIndex, QorCore::TextKey text);

    TabType CurrentTab() const { return _currentTab; }
    /// Fires also when the tab is open already.
    void SwitchTab(TabType tabType);
    Support::Event<TabType> OnTabSwitched;

    /// For lessons that point at a tab.
    Engine::Rectangle& GetTabRectangle(TabType tabType);

private:
    const Support::List<TabButton*> TabButtons() const { return Object().GetAllInChildren<TabButton>(); }

    TabButtonStyle _tabButtonStyle {};
    // For the tintable style.
    Engine::Color _mainColor;
    Engine::Color _disabledColor;
    TabType _currentTab {};
};

} // namespace Client
