/*
 * Declares the dialog that ties the settings form to the managers that supply its configuration
 * and languages, send the result and show notices.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Alliance/Views/AllianceSettingsView.h"
#include "Support/Ref.h"

namespace Client {

class ActivityManager;
class AllianceManager;
class ConfigurationManager;

/// Lets the leader change the alliance's settings.
class AllianceSettingsDialog final : public AbstractDialog {
    DESCRIBED_CLASS(AllianceSettingsDialog, AbstractDialog);

public:
    void ConfigureDialog(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance);

    std::string TrackingId() const override { return "AllianceSettingsDialog"; }
    bool HasKeyboardInput() const override { return true; }

private:
    void SaveAllianceSettings();

    Engine::Handle<AllianceSettingsView> _allianceSettingsView;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    // Set by ConfigureDialog and dereferenced when saving, so it must not be null by then. Fields
    // that the form does not edit keep their values from it.
    Support::Ref<GameLogic::AllianceDataForOwnAlliance> _alliance;
};

} // namespace Client
