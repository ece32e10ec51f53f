/*
 * Keeps a bar of tab buttons in step with the one open tab. SetupTabs gives each button its tab by
 * position and must run before the buttons can switch anything. A click on an enabled button calls
 * Tabs::SwitchTab, which lets the buttons repaint and then fires the event. Each button holds its
 * own enabled and selected flags, and RefreshSprite derives the look from these and the style.
 */
#include "CommonUI/Buttons/Tabs.h"

#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::Color;

DESCRIBE_CLASS(TabButton)
{
    describe.Requires<QorButton>();
}

DESCRIBE_CLASS(Tabs)
{
    describe.Field("style", &Tabs::_tabButtonStyle)
        .Field("mainColor", &Tabs::_mainColor)
        .Field("disabledColor", &Tabs::_disabledColor);
}

void TabButton::Init(Tabs& tabs, TabType tabType, TabButtonStyle style)
{
    _tabs = tabs;
    _targetTabType = tabType;
    Button().OnClick = Engine::WhileAlive(this, [this] {
        if (_enabled)
            _tabs->SwitchTab(_targetTabType);
    });
    SetStyle(style);
}

void TabButton::Init(Tabs& tabs, TabType tabType, const Color& mainColor, const Color& disabledColor)
{
    Init(tabs, tabType, TabButtonStyle::Tintable);
    _disabledColor = disabledColor;
    // Comes after the refresh in Init, which paints a tab that is not enabled yet in the disabled
    // colour.
    Button().ButtonImage()->SetColor(mainColor);
}

void TabButton::SetEnabledTab(bool isEnabled)
{
    _enabled = isEnabled;
    RefreshSprite();
}

void TabButton::SetStyle(TabButtonStyle style)
{
    _style = style;
    RefreshSprite();
}

void TabButton::OnTabSwitched(TabType tabType)
{
    if (!_enabled)
        return;
    _selected = tabType == _targetTabType;
    RefreshSprite();
}

void TabButton::RefreshSprite()
{
    const UiStyles& styles = UiStyles::Instance();
    const TabButtonStyleData& look = styles.GetTabButtonStyleData(_style);
    QorButton& button = Button();
    Engine::Image& image = *button.ButtonImage();
    if (_enabled)
        image.SetSprite((_selected ? look.SelectedSprite : look.Sprite).Get());
    else
        image.SetSprite(look.DisabledSprite.Get());
    if (!_enabled && _style == TabButtonStyle::Tintable)
        image.SetColor(_disabledColor);
    button.ButtonText()->SetColor(styles.GetCommonColor(_enabled ? CommonColor::White : CommonColor::Gray));
    button.SetButtonFeedback(_enabled ? ButtonFeedback::Scale : ButtonFeedback::None);
}

void Tabs::SetupTabs(const TabTypes& tabs, const std::optional<TabTypes>& enabledTabs, const TabTypes& hiddenTabs)
{
    const auto buttons = TabButtons();
    // On a mismatch no button is touched.
    if (tabs.Count() != buttons.Count())
        return Support::QorLog::Error(
            "Layout has incorrect amount of buttons, button count should be: " + std::to_string(tabs.Count()));
    for (int i = 0; i < tabs.Count(); ++i) {
        TabButton& button = *buttons[i];
        if (_tabButtonStyle == TabButtonStyle::Tintable)
            button.Init(*this, tabs[i], _mainColor, _disabledColor);
        else
            button.Init(*this, tabs[i], _tabButtonStyle);
        // Comes after Init because it repaints with the style and colours stored there. A missing
        // list enables all tabs, an empty one disables them all.
        button.SetEnabledTab(!enabledTabs || enabledTabs->Contains(tabs[i]));
        button.Object().SetActive(!hiddenTabs.Contains(tabs[i]));
    }
}

void Tabs::SwitchTab(TabType tabType)
{
    // Stored before the event, so that a subscriber who asks for CurrentTab gets the new tab.
    _currentTab = tabType;
    for (TabButton* button : TabButtons())
        button->OnTabSwitched(tabType);
    OnTabSwitched.Fire(tabType);
}

void Tabs::SetTabButtonText(int buttonIndex, QorCore::TextKey text)
{
    // The index follows the order of the buttons, as in SetupTabs, and is not checked here. The
    // button needs a text among its children.
    TabButtons()[buttonIndex]->Object().GetInChildren<QorCore::QorTextUI>()->SetKey(std::move(text));
}

Engine::Rectangle& Tabs::GetTabRectangle(TabType tabType)
{
    for (const TabButton* button : TabButtons()) {
        if (button->TargetTabType() == tabType)
            return button->Button().Rectangle();
    }
    throw Support::InvalidOperationException("No tab button shows " + Support::ToText(tabType));
}

} // namespace Client
