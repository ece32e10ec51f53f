/*
 * Draws the energy as a bar that moves smoothly between ticks, and lets rewards from monsters fly
 * to it before they count. OnFrame adds up the settled energy, the part of a reward being shown
 * and the share of the next tick. A reward runs through two routines, the flight and then the
 * highlight, whose finalizer settles it. The count of played cards ties them together: when it
 * changes, the energy is read anew from the simulation and rewards still under way are no longer
 * added.
 */
#include "Game/Battle/EnergyBar.h"

#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Camera.h"
#include "Game/Battle/BattleController.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Pools/PoolManager.h"

#include <algorithm>

namespace Client {

using Engine::Handle;
using Engine::Vector2;
using Engine::Vector3;
using QorCore::PoolManager;
using QorCore::Task;

DESCRIBE_CLASS(EnergyBar)
{
    describe.Field("fill", &EnergyBar::_energyBar)
        .Field("ghost", &EnergyBar::_ghostBar)
        .Field("highlight", &EnergyBar::_energyBarHighlight)
        .Field("trails", &EnergyBar::_energyTrailContainer)
        .Field("trail", &EnergyBar::_energyTrailTemplate);
}

void EnergyBar::Init(BattleController& battleController)
{
    _battleController = battleController;
    const GameLogic::BattleConfiguration& config = battleController.BattleConfig();
    _maxEnergy = config.MaxEnergy.Float();
    _energyPerTick = config.EnergyPerTick.Float();
    _currentEnergy = battleController.Simulation().Energy().Float();
    _monsterEnergy = 0;
    _isPreview = false;
    _ghostBar->Object().SetActive(false);
    _energyBarHighlight->Object().SetActive(false);
    PoolManager::CreatePool(*_energyTrailTemplate, QorCore::PoolGroup::MultipleBattles, 3);
}

void EnergyBar::OnFrame()
{
    if (!_battleController || _isPreview || _battleController->Simulation().IsOver())
        return;
    const float ofNextTick = _energyPerTick * _battleController->Time().TickPhase();
    // With a maximum of 10, settled energy 4, half of a reward of 1 and 0.1 of the next tick, the
    // bar stands at 0.46. A maximum of zero gives a full bar instead of a division by zero.
    SetEnergyBar(_maxEnergy > 0 ? (_monsterEnergy + _currentEnergy + ofNextTick) / _maxEnergy : 1);
}

void EnergyBar::SetEnergyBar(float part) const
{
    _energyBar->SetAnchors(_energyBar->AnchorMin(), {std::clamp(part, 0.f, 1.f), 1});
}

// The energy goes straight to the anchor, so it is a share of the bar from 0 to 1, not an amount.
// OnFrame leaves it alone until the preview ends, then overwrites it.
void EnergyBar::SetPreview(bool preview, float energy)
{
    _isPreview = preview;
    _ghostBar->Object().SetActive(preview);
    SetEnergyBar(energy);
}

void EnergyBar::OnEnergyUsed()
{
    // Raised before the kill, so that the finalizer of a stopped highlight sees a different count
    // and does not add its reward to the energy read below.
    ++_cardsPlayed;
    if (_energyBarTask)
        _energyBarTask->Kill();
    _currentEnergy = _battleController->Simulation().Energy().Float();
}

// ---- What monsters give --------------------------------------------------------------------------------------------

void EnergyBar::EnergyRewarded(GameLogic::FixVector2 position, float energy)
{
    if (energy <= 0)
        return;
    const Vector3 place(position.ToVector2<Vector2>());
    QorCore::StartTask(
        *this, AnimateBarRoutine(*this, _battleController->BattleCamera().WorldToScreen(place).XY(), energy));
}

Engine::Routine EnergyBar::AnimateBarRoutine(Handle<EnergyBar> self, Vector2 from, float energy)
{
    // Remembered before the first wait, so that a card played at any time during the flight is
    // noticed.
    const int cardsPlayed = self->_cardsPlayed;
    co_yield Task::WaitForSeconds(0.1f);
    Engine::Image& taken = PoolManager::GetFromPool(*self->_energyTrailTemplate);
    // Gives the trail back on the early return below as well. The prefab is captured by itself, so
    // this does not depend on the bar still existing.
    Task::Current().AddFinalizer([trail = Handle(taken), prefab = self->_energyTrailTemplate] {
        if (prefab)
            PoolManager::ReturnToPool(trail, *prefab);
    });
    const Handle<Engine::SceneObject> trail = taken.Object();
    trail->SetParent(self->_energyTrailContainer.Get(), Engine::Keep::Local);
    // The pool keeps its size on the screen, so it would grow with each use.
    trail->SetLocalScale(Vector3::One);
    // The target is read at each step, so the trail follows the end of the fill while the bar
    // moves.
    const Engine::RoutineFunction<void(float)> fly = [self, trail, from](float phase) {
        trail->SetPosition(Vector3(Vector2::Lerp(from, self->_energyBar->WorldArea().Max(), phase)));
    };
    co_yield Task::GenericTween(1, fly);
    if (cardsPlayed != self->_cardsPlayed)
        co_return;
    // One highlight runs at a time, because they share the highlight image and the reward being
    // shown.
    if (self->_energyBarTask)
        self->_energyBarTask->Kill();
    self->_energyBarTask = QorCore::StartTask(*self, HighlightRoutine(self, energy));
    // Turns the shown reward into settled energy: 4 plus a shown 1 becomes 5 plus 0, so the bar
    // does not jump.
    self->_energyBarTask->AddFinalizer([self, energy, cardsPlayed] {
        if (!self)
            return;
        self->_monsterEnergy = 0;
        self->_energyBarHighlight->Object().SetActive(false);
        if (cardsPlayed == self->_cardsPlayed)
            self->_currentEnergy += energy;
    });
}

Engine::Routine EnergyBar::HighlightRoutine(Handle<EnergyBar> self, float energy)
{
    self->_energyBarHighlight->Object().SetActive(true);
    // Starts from the present alpha, and raises the shown reward from nothing to its full amount
    // along with it.
    const Engine::RoutineFunction<void(float)> shine
        = [self, energy, from = self->_energyBarHighlight->GetColor()](float phase) {
              self->_energyBarHighlight->SetColor(from.WithAlpha(std::lerp(from.A, 1.f, phase)));
              self->_monsterEnergy = energy * phase;
          };
    co_yield Task::GenericTween(0.1f, shine);
    // The reward stays at its full amount during the fade; the finalizer clears it afterwards.
    const Engine::RoutineFunction<void(float)> fade = [self](float phase) {
        self->_energyBarHighlight->SetColor(self->_energyBarHighlight->GetColor().WithAlpha(1 - phase));
    };
    co_yield Task::GenericTween(0.3f, fade);
}

} // namespace Client
