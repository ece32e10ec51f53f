/*
 * Changes the look of a monster's figure through shader values and the alphas of its sprites.
 * Flashes, effects and the fade run as tweens on battle time, so Init must come before them.
 * Flashes and effects have separate routine handles, so a new flash replaces the old one and
 * leaves an effect alone. ReturnedToPool stops everything and restores the look.
 */
#include "Game/Battle/Objects/Monsters/Monster.h"

#include "CommonUI/Styles/ShaderProperty.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

#include <numbers>

namespace Client {

using Engine::Color;

DESCRIBE_CLASS(Monster)
{
    describe.Field("animator", &Monster::_animator);
}

void Monster::ReturnedToPool()
{
    // Comes first, or a running tween could write its values again after the reset.
    StopAllRoutines();
    SetFlash(0);
    SetEffect(MonsterEffectType::None, 0);
    // Both lists have the same order. Without a fade the list of alphas is empty and the colors
    // stay as they are.
    for (size_t i = 0; i < _formerAlphas.size(); ++i)
        _renderers[i]->SetColor(_renderers[i]->GetColor().WithAlpha(_formerAlphas[i]));
    _formerAlphas.clear();
}

void Monster::Flash()
{
    _flashRoutine.Stop();
    // Half a sine wave: 0 at the start, 1 at phase 0.5 and about 0 at the end, so the flash needs
    // no reset of its own.
    _flashRoutine = StartRoutine(_battleTime->Tween(
        FlashDuration, [this](float phase) { SetFlash(std::sin(phase * std::numbers::pi_v<float>)); }));
}

void Monster::AddEffect(MonsterEffectType type)
{
    // Adding and removing share one handle, so the later call takes over from a tween that still
    // runs.
    _phaseEffectRoutine.Stop();
    _phaseEffectRoutine
        = StartRoutine(_battleTime->Tween(EffectPhaseDuration, [this, type](float phase) { SetEffect(type, phase); }));
}

void Monster::RemoveEffect()
{
    _phaseEffectRoutine.Stop();
    _phaseEffectRoutine = StartRoutine(Unwind());
}

Engine::Routine Monster::Unwind()
{
    // The type stays set while the phase falls from 1 to 0. Clearing it earlier would cut the
    // effect off instead of fading it.
    co_yield _battleTime->Tween(EffectPhaseDuration, [this](float phase) {
        for (const auto& renderer : AllRenderers())
            renderer->Values().SetFloat(ShaderPropertyId::EffectPhase, 1 - phase);
    });
    SetEffect(MonsterEffectType::None, 0);
}

Engine::Routine Monster::FadeOut(float duration, Engine::RoutineFunction<void()> onDone)
{
    // Recorded once until the next reset, or a second fade would take half-faded alphas for the
    // original ones.
    if (_formerAlphas.empty()) {
        for (const auto& renderer : AllRenderers())
            _formerAlphas.push_back(renderer->GetColor().A);
    }
    co_yield _battleTime->Tween(duration, [this](float phase) {
        // An alpha of 0.8 is 0.4 at phase 0.5.
        for (size_t i = 0; i < _formerAlphas.size(); ++i)
            _renderers[i]->SetColor(_renderers[i]->GetColor().WithAlpha(_formerAlphas[i] * (1 - phase)));
    });
    onDone();
}

const Monster::Renderers& Monster::AllRenderers()
{
    // The list is kept once it has entries. While it is empty, each call searches again.
    if (_renderers.empty() && _animator) {
        for (Engine::SpriteRenderer* renderer : _animator->Object().GetAllInChildren<Engine::SpriteRenderer>())
            _renderers.emplace_back(renderer);
    }
    return _renderers;
}

void Monster::SetFlash(float phase)
{
    for (const auto& renderer : AllRenderers())
        renderer->Values().SetFloat(ShaderPropertyId::FlashPhase, phase);
}

void Monster::SetEffect(MonsterEffectType type, float phase)
{
    for (const auto& renderer : AllRenderers()) {
        renderer->Values().SetInt(ShaderPropertyId::Effect, int(type));
        renderer->Values().SetFloat(ShaderPropertyId::EffectPhase, phase);
    }
}

} // namespace Client
