#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/Monsters/MonsterDefinition.h"

namespace Client {

class ActivityManager;
class BattleController;
class ConfigurationManager;

/// One kind of monster of a wave, with its number and health.
class MonsterBadge final : public Engine::Component {
    DESCRIBED_CLASS(MonsterBadge, Engine::Component);

public:
    void Prepare(const GameLogic::MonsterDefinition& monster, bool isPvp, std::function<void()> onClick);

private:
    Engine::Handle<MiniCard> _miniCard;
    Engine::Handle<QorCore::QorTextUI> _monsterCountText;
    Engine::Handle<QorCore::QorTextUI> _monsterHealthText;
};

/// One wave.
class WaveInfoPanel final : public Engine::Component {
    DESCRIBED_CLASS(WaveInfoPanel, Engine::Component);

public:
    void Init(ActivityManager& activityManager, ConfigurationManager& configurationManager, int waveIndex,
        const BattleController& battleController);

private:
    Engine::Handle<QorCore::QorTextUI> _waveText;
    Support::List<Engine::Handle<MonsterBadge>> _monsterBadges;
};

/// All waves of a battle, whether they have come or not.
class WaveInfoDialog final : public AbstractDialog {
    DESCRIBED_CLASS(WaveInfoDialog, AbstractDialog);

public:
    std::string TrackingId() const override { return "WaveInfoDialog"; }

    void ConfigureDialog(const BattleController& battleController);

private:
    Engine::Handle<WaveInfoPanel> _panelTemplate;
    /// Scrolls when there are more waves than the screen is high.
    Engine::Handle<Engine::SceneObject> _panels;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;
};

} // namespace Client
