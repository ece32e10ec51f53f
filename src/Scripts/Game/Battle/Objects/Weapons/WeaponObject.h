#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Game/Battle/IViewObjectsFinder.h"
#include "Game/Battle/Objects/InterpolatedObject.h"

namespace GameLogic {

class WeaponDefinition;

} // namespace GameLogic

namespace Client {

class WeaponHandler;

/// The figure of a weapon.
class Weapon final : public Engine::Component {
    DESCRIBED_CLASS(Weapon, Engine::Component);

public:
    /// With the states Attack, Hit, Ground, Idle and Air, and Spawn in its second layer.
    Engine::Handle<Engine::Animator> FigureAnimator;
    /// Is stretched between two points. Drawn 1 unit long, pointing right.
    Engine::Handle<Engine::SceneObject> StretchableTransform;

    /// Keeps its size while the rest scales with the weapon. May be missing.
    Engine::Handle<Engine::SceneObject> SteadyPart;

    /// Shows it in the colours of its damage type.
    void Dress(Engine::Sprite* picture, GameLogic::DamageType damageType);

private:
    Engine::Handle<Engine::SpriteRenderer> _picture;
    Support::List<Engine::Handle<Engine::SpriteRenderer>> _colored;
    Support::List<Engine::Handle<Engine::ParticleSystem>> _dust;
};

/// The view object of a weapon. Its shadow stays on the ground.
class WeaponObject final : public InterpolatedObject {
    DESCRIBED_CLASS(WeaponObject, InterpolatedObject);

public:
    /// Returns the weapon's view, which the caller keeps until the battle ends. The definition must live as long.
    std::unique_ptr<WeaponHandler> Initialize(const GameLogic::WeaponDefinition& weaponDefinition,
        const WeaponClientData& data, Support::Ref<BattleTime> battleTime, Engine::Vector2 position,
        const IViewObjectsFinder& viewObjectsFinder, std::function<void()> onTerminate);
    void Terminate() override;

    Engine::Handle<Engine::Animator> GetAnimator() const override;
    Engine::SceneObject& WeaponTransform() const { return _weaponInstance->Object(); }

    void SetHeight(float height);
    /// After its size has changed, or while it grows.
    void UpdateScale(float scaleModifier = 1);

    // For beams and bolts.

    void SetStretchableWidth(float width);
    void StretchStretchable(Engine::Vector2 from, Engine::Vector2 to);

private:
    Engine::Handle<Weapon> _weaponInstance;
    const GameLogic::WeaponDefinition* _weaponDefinition = nullptr;
    Engine::Handle<const WeaponClientData> _data;
    std::function<void()> _onTerminate;
};

} // namespace Client
