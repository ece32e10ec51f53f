#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUIWithTimer.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattleResult;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class AllianceManager;
class GameProgressManager;

/// What the player's battle did to the horde, and how much of it is left.
class HordeBattleResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(HordeBattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(Support::Ref<GameLogic::BattleResult> battleResult)
    {
        _battleResult = std::move(battleResult);
    }

    std::string TrackingId() const override { return "HordeBattleResult"; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    void ShowHorde();
    static Engine::Routine CountMonsters(Engine::Handle<QorCore::QorTextUI> text, int monstersKilled);
    void OnClickAttack() const;

    Engine::Handle<GenericButton> _attackButton;
    Engine::Handle<GenericButton> _returnButton;
    Engine::Handle<QorCore::QorTextUI> _monstersDestroyedAmountText;
    Engine::Handle<QorCore::QorTextUI> _monstersLeftText;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timer;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;

    Support::Ref<GameLogic::BattleResult> _battleResult;
};

} // namespace Client
