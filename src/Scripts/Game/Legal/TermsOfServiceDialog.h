/*
 * Declares the dialog that takes the acceptance of the terms. ConfigureDialog chooses between the
 * texts for new and existing players, and the overrides wire the buttons and track the showing.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUI.h"

namespace GameLogic {

class LegalConfiguration;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;
class OnboardingTracker;
class QorButton;

/// Asks for acceptance of the current terms, without which the game does not start.
class TermsOfServiceDialog final : public AbstractDialog {
    DESCRIBED_CLASS(TermsOfServiceDialog, AbstractDialog);

public:
    void ConfigureDialog(bool isFirstPrompt);

    std::string TrackingId() const override { return "TermsOfService"; }
    void PrepareButtons() override;
    void EnterDialog() override;

private:
    // Tracks the step, then has the activity manager open the page. As open is a plain function
    // pointer, a lambda with captures can't be passed.
    void Open(const std::string& step, bool (*open)(const GameLogic::LegalConfiguration&)) const;
    void Accept() const;

    Engine::Handle<QorButton> _termsButton;
    Engine::Handle<QorButton> _privacyButton;
    Engine::Handle<QorCore::QorTextUI> _description;
    Engine::Handle<GenericButton> _acceptButton;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
};

} // namespace Client
