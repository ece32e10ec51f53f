#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Battle/FinishedBattle.h"

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;

/// The base of those that show how a battle ended, and what it brought once the server has said so.
class BattleResultDialog : public AbstractDialog {
    DESCRIBED_CLASS(BattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(Support::Ref<FinishedBattle> battle) { _battle = std::move(battle); }

    void EnterDialog() override;

protected:
    const FinishedBattle& Battle() const { return *_battle; }
    /// The server has agreed. It comes once, when the dialog is open.
    virtual void OnBattleFinished(const GameLogic::FinishBattleOperation& operation) = 0;

    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

private:
    Support::Ref<FinishedBattle> _battle;
};

/// The title of that end.
std::string BattleOutcomeKey(const GameLogic::BattleResult& result);

} // namespace Client
