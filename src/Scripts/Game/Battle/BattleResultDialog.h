#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Battle/FinishedBattle.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;

/// The base of the result dialogs. Rewards are shown once the server has confirmed them.
class BattleResultDialog : public AbstractDialog {
    DESCRIBED_CLASS(BattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(Support::Ref<FinishedBattle> battle) { _battle = std::move(battle); }

    void EnterDialog() override;

protected:
    const FinishedBattle& Battle() const { return *_battle; }
    /// The server has confirmed the result. Called once, when the dialog is open.
    virtual void OnBattleFinished(const GameLogic::FinishBattleOperation& operation) = 0;

    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

private:
    Support::Ref<FinishedBattle> _battle;
};

/// The key of the title.
std::string BattleOutcomeKey(const GameLogic::BattleResult& result);

} // namespace Client
