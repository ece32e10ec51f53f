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

/// What the player sets on his device, and the ways to our pages.
class OptionsActivity final : public Activity {
    DESCRIBED_CLASS(OptionsActivity, Activity);

public:
    static constexpr TabType StartTab = TabType::OptionsSettings;

    void Close() { ResumeParentActivity(); }
    void OnLanguagePickerButtonPressed();
    /// Tells whether they are on now.
    bool TogglePushNotifications();

    void OpenSupport();
    void OpenDeleteAccountSupport();
    void OpenTermsOfService();
    void OpenPrivacyPolicy();

    /// What the player tells support.
    const std::string& GetDeviceId() const;

private:
    void OpenPage(bool (*open)(const GameLogic::LegalConfiguration&));

    Engine::Handle<NotificationHelper> _notificationHelper;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ServerConnector> _serverConnector;
};

} // namespace Client
