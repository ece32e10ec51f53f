#pragma once

#include "Engine/Interface/Image.h"
#include "QorCore/UI/QorTextUI.h"
#include "Support/Ref.h"

namespace QorCore {

class Task;

} // namespace QorCore

namespace Client {

class BattleController;

/// The state of a horde battle: the time left, the horde's health, the kills, and the combos, which make monsters come
/// faster.
class HordeStatus final : public Engine::Component {
    DESCRIBED_CLASS(HordeStatus, Engine::Component);

public:
    void Init(const BattleController& battleController, int maxHealth);
    void OnMonsterKilled();

protected:
    void OnFrame() override;

private:
    void UpdateHordeStatus() const;
    void UpdateSpawnRate() const;
    Support::Ref<QorCore::Task> Bounce(QorCore::QorTextUI& text, float strength, float duration);

    Engine::Handle<QorCore::QorTextUI> _levelTimerText;
    Engine::Handle<QorCore::QorTextUI> _enemyHealthText;
    Engine::Handle<Engine::Image> _enemyHealthFill;
    Engine::Handle<QorCore::QorTextUI> _enemiesKilledText;
    Engine::Handle<QorCore::QorTextUI> _hordeSpawnRateText;
    /// Sparkles when the monsters begin to come faster.
    Engine::Handle<Engine::SceneObject> _newCombo;
    /// Shown during a combo.
    Engine::Handle<Engine::SceneObject> _comboTimerContainer;
    Engine::Handle<QorCore::QorTextUI> _comboCountText;
    Engine::Handle<Engine::Image> _comboTimerFill;

    Engine::Handle<const BattleController> _battleController;
    int _maxHealth = 0;
    int _currentComboCount = 0;
    Support::Ref<QorCore::Task> _comboAnimationTask;
};

} // namespace Client
