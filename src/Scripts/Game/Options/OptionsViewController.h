/*
 * Declares the view that shows the options and passes most presses on to OptionsActivity. One hook
 * subscribes to the tabs, another prepares the controls, and a third refreshes what depends on the
 * current tab or language. The controls are bound to names in the class description.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Core/Screens/ActivityView.h"
#include "Core/UserSettings.h"
#include "Engine/Widgets/ScrollView.h"
#include "OptionsActivity.h"

namespace Client {

/// The options in three tabs: settings, support and about.
class OptionsViewController final : public ActivityView<OptionsActivity> {
    DESCRIBED_CLASS(OptionsViewController, ActivityView<OptionsActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;

protected:
    void OnWake() override;

private:
    /// Switches a volume between off and full.
    static void PrepareVolumeButton(ToggleButton& button, QorCore::MixerGroup group, float SettingsObject::*volume);
    void PrepareNotificationsButton();
    void PrepareLinks();

    // Its current tab decides which of the three scroll views below is active.
    Engine::Handle<Tabs> _tabs;
    // One for each tab.
    Engine::Handle<Engine::ScrollView> _settings;
    Engine::Handle<Engine::ScrollView> _support;
    Engine::Handle<Engine::ScrollView> _about;

    // This button and the next two switch one mixer group each.
    Engine::Handle<ToggleButton> _musicToggleButton;
    Engine::Handle<ToggleButton> _uiSfxToggleButton;
    Engine::Handle<ToggleButton> _battleSfxToggleButton;
    Engine::Handle<ToggleButton> _pushNotificationsButton;
    Engine::Handle<GenericButton> _languagePickerButton;
    Engine::Handle<GenericButton> _getHelpButton;
    Engine::Handle<GenericButton> _deleteAccountButton;
    Engine::Handle<QorButton> _termsButton;
    Engine::Handle<QorButton> _privacyPolicyButton;

    // Set in PrepareView from a text key and the device id.
    Engine::Handle<QorCore::QorTextUI> _accountCode;
    Engine::Handle<QorCore::QorTextUI> _versionInfo;
    Engine::Handle<QorCore::QorTextUI> _copyrightText;
};

} // namespace Client
