#pragma once

namespace GameLogic {

enum class CauseOfDeath;

/// A property at work on one monster in a battle.
class ActiveMonsterPropertyInstance {
public:
    virtual ~ActiveMonsterPropertyInstance() = default;

    virtual void Tick() { }
    virtual void OnDeath(CauseOfDeath) { }
    virtual bool CanBePushed() const { return true; }
};

} // namespace GameLogic
