#pragma once

#include "CommonUI/Buttons/QorButton.h"

namespace GameLogic {

class LevelConfiguration;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;

/// Marks levels with a special monster or a very large wave. A tap explains it.
class LevelTypeTag final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(LevelTypeTag, QorCore::QorBehaviour);

public:
    /// Hidden for all other levels.
    void Setup(const GameLogic::LevelConfiguration& level);

private:
    Engine::Handle<Engine::Image> _icon;
    Engine::Handle<QorCore::QorTextUI> _text;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
