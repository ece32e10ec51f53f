/*
 * Fills the options screen and binds its buttons to the activity, the user settings and the audio
 * mixer. OnWake subscribes to tab switches, PrepareView sets up tabs, buttons and texts and then
 * selects the start tab, and RefreshView shows the page of the current tab. The volume buttons
 * write the settings directly, while notifications, links and the language picker go through the
 * activity.
 */
#include "OptionsViewController.h"

#include "CommonUI/CommonUtils.h"
#include "Core/BuildInfo.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Approximately.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/Language/Language.h"

namespace Client {

using QorCore::MixerGroup;

DESCRIBE_CLASS(OptionsViewController)
{
    using T = OptionsViewController;
    describe.Field("tabs", &T::_tabs)
        .Field("settings", &T::_settings)
        .Field("support", &T::_support)
        .Field("about", &T::_about)
        .Field("music", &T::_musicToggleButton)
        .Field("uiSounds", &T::_uiSfxToggleButton)
        .Field("battleSounds", &T::_battleSfxToggleButton)
        .Field("notifications", &T::_pushNotificationsButton)
        .Field("language", &T::_languagePickerButton)
        .Field("getHelp", &T::_getHelpButton)
        .Field("deleteAccount", &T::_deleteAccountButton)
        .Field("terms", &T::_termsButton)
        .Field("privacy", &T::_privacyPolicyButton)
        .Field("account", &T::_accountCode)
        .Field("version", &T::_versionInfo)
        .Field("copyright", &T::_copyrightText);
}

void OptionsViewController::OnWake()
{
    ActivityView::OnWake();
    // The tab passed in is ignored, because RefreshView asks the tabs for the current one.
    _tabs->OnTabSwitched.Subscribe([this](TabType) { RefreshView(); });
}

void OptionsViewController::PrepareView()
{
    SetOnCloseButtonClick([this] { Activity().Close(); });
    _tabs->SetupTabs({TabType::OptionsSettings, TabType::OptionsSupport, TabType::OptionsAbout});
    PrepareVolumeButton(*_musicToggleButton, MixerGroup::Music, &SettingsObject::MusicVolume);
    PrepareVolumeButton(*_uiSfxToggleButton, MixerGroup::UiSfx, &SettingsObject::UiSfxVolume);
    PrepareVolumeButton(*_battleSfxToggleButton, MixerGroup::BattleSfx, &SettingsObject::BattleSfxVolume);
    PrepareNotificationsButton();
    _languagePickerButton->SetOnClick([this] { Activity().OnLanguagePickerButtonPressed(); });
    PrepareLinks();
    _accountCode->SetKey({"options.account", Activity().GetDeviceId()});
    _versionInfo->SetKey({"options.version", std::string(BuildInfo::FullVersion)});
    _copyrightText->SetKey(CommonUtils::CopyrightText());
    _tabs->SwitchTab(OptionsActivity::StartTab);
}

// The pointer to member tells which setting the button controls. A press stores only 0 or 1: with
// 0.4 stored, the button shows on, the first press stores 0 and the next stores 1, not 0.4.
void OptionsViewController::PrepareVolumeButton(ToggleButton& button, MixerGroup group, float SettingsObject::*volume)
{
    // Reads the setting at each call, so the same test gives the state before and after a press.
    const auto isOn = [volume] { return !Engine::Approximately(UserSettings::Settings().*volume, 0); };
    // The helper and the other parameters are copied, since they end with this method. The button
    // is held by reference and must outlive the handler.
    button.OnClick = [=, &button] {
        const float newVolume = isOn() ? 0 : 1;
        UserSettings::Settings().*volume = newVolume;
        QorCore::QorAudio::SetVolume(group, newVolume);
        button.SetToggle(isOn());
    };
    button.SetToggle(isOn());
}

void OptionsViewController::PrepareNotificationsButton()
{
    // Shows the value that the activity returns, so the button follows the stored setting.
    _pushNotificationsButton->OnClick
        = [this] { _pushNotificationsButton->SetToggle(Activity().TogglePushNotifications()); };
    _pushNotificationsButton->SetToggle(UserSettings::Settings().PushNotificationsEnabled);
}

void OptionsViewController::PrepareLinks()
{
    _getHelpButton->SetOnClick([this] { Activity().OpenSupport(); });
    _deleteAccountButton->SetOnClick([this] { Activity().OpenDeleteAccountSupport(); });
    _termsButton->OnClick = [this] { Activity().OpenTermsOfService(); };
    _privacyPolicyButton->OnClick = [this] { Activity().OpenPrivacyPolicy(); };
}

/// Also called after the language has changed.
void OptionsViewController::RefreshView()
{
    using QorCore::Language;
    _settings->Object().SetActive(_tabs->CurrentTab() == TabType::OptionsSettings);
    _support->Object().SetActive(_tabs->CurrentTab() == TabType::OptionsSupport);
    _about->Object().SetActive(_tabs->CurrentTab() == TabType::OptionsAbout);
    // Set on each refresh and not in PrepareView, so that the button names the new language after
    // a change.
    _languagePickerButton->SetKey(Language::Literal(Language::OrderedLanguageNames()[Language::Current()]));
}

} // namespace Client
