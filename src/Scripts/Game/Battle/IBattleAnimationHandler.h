/*
 * Lets battle code ask for hit texts and effects without knowing who draws them. Damage, healing
 * and general texts take positions in the simulation's fixed-point vectors, whereas effects take
 * the engine's float vectors, so a caller with a simulation position must convert it for those.
 */
#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace Engine {
class SceneObject;
}

namespace Client {

class BattleEffect;

/// Shows hit texts and effects on the battlefield.
class IBattleAnimationHandler {
public:
    virtual ~IBattleAnimationHandler() = default;

    virtual void ShowDamage(int receivedDamage, GameLogic::DamageType hittingDamageType, GameLogic::FixVector2 position,
        const GameLogic::HitModifiers& modifiers)
        = 0;
    virtual void ShowHealing(int receivedHealing, GameLogic::FixVector2 position) = 0;
    virtual void ShowGeneralText(const std::string& message, GameLogic::FixVector2 position, const Engine::Color& color)
        = 0;
    virtual void PlayBattleEffect(const BattleEffect& effectTemplate, Engine::Vector2 position) = 0;
    virtual void PlayDangerAreaHitAnimation(Engine::Vector2 position) = 0;
};

} // namespace Client
