#pragma once

#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"

namespace GameLogic {

class LegalConfiguration;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class NotificationHelper;
class ServerConnector;

/// The device's settings, and the links to support and legal pages.
class OptionsActivity final : public Activity {
    DESCRIBED_CLASS(OptionsActivity, Activity);

public:
    static constexpr TabType StartTab = TabType::OptionsSettings;

    void Close() { ResumeParentActivity(); }
    void OnLanguagePickerButtonPressed();
    /// Returns whether they are on now.
    bool TogglePushNotifications();

    void OpenSupport();
    void OpenDeleteAccountSupport();
    void OpenTermsOfService();
    void OpenPrivacyPolicy();

    /// The account code for support.
    const std::string& GetDeviceId() const;

private:
    void OpenPage(bool (*open)(const GameLogic::LegalConfiguration&));

    Engine::Handle<NotificationHelper> _notificationHelper;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
