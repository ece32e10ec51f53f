#pragma once

#include "Game/Battle/Objects/Weapons/WeaponObject.h"
#include "GameLogic/Battle/Simulation/Entity.h"

namespace Client {

/// Turns what the simulation tells of a weapon into what is seen and heard. Each kind of weapon adds a little. It
/// outlives the weapon: after its end it ignores all calls.
class WeaponHandler : public GameLogic::IWeaponView {
public:
    static std::unique_ptr<WeaponHandler> Create(WeaponObject& weaponObject,
        const IViewObjectsFinder& viewObjectsFinder, const GameLogic::WeaponDefinition& definition,
        const WeaponClientData& data, Support::Ref<BattleTime> battleTime);
    /// A battle can be left while the weapon sounds.
    ~WeaponHandler() override { _loopingSound.End(); }

    /// Gives the object back.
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
    WeaponHandler(WeaponObject& weaponObject, const IViewObjectsFinder& viewObjectsFinder,
        const GameLogic::WeaponDefinition& definition, const WeaponClientData& data,
        Support::Ref<BattleTime> battleTime);

    // What kinds of weapons do in their own ways.

    virtual void OnFrame() { }
    virtual void OnIdle() { }
    virtual void OnAttack();
    virtual void OnHit() { }
    virtual void OnMerge() { }
    virtual void OnTargetPosition() { }

    WeaponObject& Object() const { return *_weaponObject; }
    Engine::Vector2 Place() const { return _weaponObject->Object().Position().XY(); }
    const BattleTime& Time() const { return *_battleTime; }
    /// Of what it aims at; (0, 0) when that is gone.
    Engine::Vector2 TargetCenterOffset() const;
    bool HasTarget() const { return _viewObjectsFinder.GetObjectBySuid(_targetSuid); }

    /// Turns the figure to where it flies.
    void RotateTowardsPosition(Engine::Vector2 target) const;
    void PlayFitted(int state, AnimationDurationType type, int ticks) const;
    /// Sounds until the weapon ends.
    void PlayLooping(const QorCore::BattleSfxVariantReference& sound) { _loopingSound = sound.PlayLooping(); }
    QorCore::SfxHandle& LoopingSound() { return _loopingSound; }

    const Engine::Vector2 StartingPosition;
    Engine::Vector2 TargetPosition;

private:
    /// Ends with the state.
    void PlayLastState(int state);

    /// Empty after the end.
    Engine::Handle<WeaponObject> _weaponObject;
    const IViewObjectsFinder& _viewObjectsFinder;
    Support::Ref<BattleTime> _battleTime;
    GameLogic::Suid _targetSuid = GameLogic::NoSuid;
    int _updateToken;
    QorCore::SfxHandle _loopingSound;
};

} // namespace Client
