/*
 * Carries out what the options view asks for: opening the language picker, switching push
 * notifications, opening a support or legal page, and giving the device id. It keeps no options
 * itself. The notification choice lives in the user settings, and each page opener is handed the
 * legal part of the logic configuration.
 */
#include "OptionsActivity.h"

#include "CommonUI/CommonUtils.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/NotificationHelper.h"

namespace Client {

DESCRIBE_CLASS(OptionsActivity)
{
    describe.Inject("notificationHelper", &OptionsActivity::_notificationHelper)
        .Inject("configurationManager", &OptionsActivity::_configurationManager)
        .Inject("serverConnector", &OptionsActivity::_serverConnector);
}

void OptionsActivity::OnLanguagePickerButtonPressed()
{
    ActivityManager->ShowLanguagePickerDialog();
}

bool OptionsActivity::TogglePushNotifications()
{
    // A reference, so that the flip below changes the stored setting and not a copy.
    bool& isEnabled = UserSettings::Settings().PushNotificationsEnabled;
    isEnabled = !isEnabled;
    _notificationHelper->EnableNotifications(isEnabled);
    return isEnabled;
}

// Each public opener passes its own CommonUtils function, so the lookup of the configuration is
// written once.
void OptionsActivity::OpenPage(bool (*open)(const GameLogic::LegalConfiguration&))
{
    ActivityManager->OpenPage(open, *_configurationManager->LogicConfiguration()->Legal);
}

void OptionsActivity::OpenSupport()
{
    OpenPage(CommonUtils::OpenSupport);
}

void OptionsActivity::OpenDeleteAccountSupport()
{
    OpenPage(CommonUtils::OpenDeleteAccountSupport);
}

void OptionsActivity::OpenTermsOfService()
{
    OpenPage(CommonUtils::OpenTermsOfService);
}

void OptionsActivity::OpenPrivacyPolicy()
{
    OpenPage(CommonUtils::OpenPrivacyPolicy);
}

const std::string& OptionsActivity::GetDeviceId() const
{
    return _serverConnector->DeviceId();
}

} // namespace Client
