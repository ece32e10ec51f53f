#pragma once

#include "Engine/Interface/Image.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

class BattleController;

/// The energy bar. It grows smoothly between ticks, and the energy of killed monsters flies to its end.
class EnergyBar final : public Engine::Component {
    DESCRIBED_CLASS(EnergyBar, Engine::Component);

public:
    void Init(BattleController& battleController);

    void UpdateEnergy() { _currentEnergy += _energyPerTick; }
    void OnEnergyUsed();
    void OnEnergyFull() { _currentEnergy = _maxEnergy; }
    void EnergyRewarded(GameLogic::FixVector2 position, float energy);
    /// Shows what a discarded hand would leave, as a part of the bar.
    void SetPreview(bool preview, float energy);

    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

protected:
    void OnFrame() override;

private:
    static Engine::Routine AnimateBarRoutine(Engine::Handle<EnergyBar> self, Engine::Vector2 from, float energy);
    static Engine::Routine HighlightRoutine(Engine::Handle<EnergyBar> self, float energy);
    void SetEnergyBar(float part) const;

    /// The fill, whose right end is the energy.
    Engine::Handle<Engine::Rectangle> _energyBar;
    Engine::Handle<Engine::Image> _ghostBar;
    Engine::Handle<Engine::Image> _energyBarHighlight;
    Engine::Handle<Engine::SceneObject> _energyTrailContainer;
    Engine::Handle<Engine::Image> _energyTrailTemplate;

    Engine::Handle<BattleController> _battleController;
    float _maxEnergy = 1;
    float _energyPerTick = 0;
    float _currentEnergy = 0;
    /// The part of a reward that is just being added.
    float _monsterEnergy = 0;
    bool _isPreview = false;
    /// Rewards from before the last card are in the energy already.
    int _cardsPlayed = 0;
    Support::Ref<QorCore::Task> _energyBarTask;
};

} // namespace Client
