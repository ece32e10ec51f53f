#pragma once

#include "Game/Battle/Objects/Weapons/WeaponObject.h"
#include "GameLogic/Battle/Simulation/Entity.h"

namespace Client {

/// Turns the simulation's calls about a weapon into animations and sounds. Each kind of weapon has a subclass. It
/// outlives the weapon, and ignores calls after its end.
class WeaponHandler : public GameLogic::IWeaponView {
public:
    /// What each handler is made from.
    struct Setup {
        Client::WeaponObject& WeaponObject;
        const IViewObjectsFinder& ViewObjectsFinder;
        const GameLogic::WeaponDefinition& Definition;
        const WeaponClientData& Data;
    };
    static std::unique_ptr<WeaponHandler> Create(const Setup& setup);
    /// A battle can be left while the weapon sounds.
    ~WeaponHandler() override { _loopingSound.End(); }

    /// Returns the object to its pool.
    void Terminate();

    void UpdatePosition(GameLogic::FixVector2 position) final;
    void Idle() final;
    void Attack() final;
    void Hit() final;
    void Ground() final;
    void Merge() final;
    void Remove() final { Terminate(); }
    void UpdateTarget(GameLogic::Suid targetSuid) final { _targetSuid = targetSuid; }
    void UpdateTargetPosition(GameLogic::FixVector2 position) final;

protected:
    explicit WeaponHandler(const Setup& setup);

    // What subclasses change.

    virtual void OnFrame() { }
    virtual void OnIdle() { }
    virtual void OnAttack();
    virtual void OnHit() { }
    virtual void OnMerge() { }
    virtual void OnTargetPosition() { }

    WeaponObject& Object() const { return *_weaponObject; }
    Engine::Vector2 Place() const { return _weaponObject->Object().Position().XY(); }
    /// (0, 0) when the target is gone.
    Engine::Vector2 TargetCenterOffset() const;
    bool HasTarget() const { return _viewObjectsFinder.GetObjectBySuid(_targetSuid); }

    /// Turns the figure from its start to the target.
    void RotateTowardsPosition(Engine::Vector2 target) const;
    void PlayFitted(int state, AnimationDurationType type, int ticks) const;
    /// Until the weapon ends.
    void PlayLooping(const QorCore::BattleSfxVariantReference& sound) { _loopingSound = sound.PlayLooping(); }
    QorCore::SfxHandle& LoopingSound() { return _loopingSound; }

    const GameLogic::WeaponDefinition& BaseDefinition;
    const Engine::Vector2 StartingPosition;
    Engine::Vector2 TargetPosition;

private:
    /// The weapon ends with this state.
    void PlayLastState(int state);

    /// Empty after the end.
    Engine::Handle<WeaponObject> _weaponObject;
    const IViewObjectsFinder& _viewObjectsFinder;
    GameLogic::Suid _targetSuid = GameLogic::NoSuid;
    int _updateToken;
    QorCore::SfxHandle _loopingSound;
};

} // namespace Client
