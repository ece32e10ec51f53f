#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Game/Battle/Objects/BattleObject.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace Client {

class SpellHandler;

/// The view object of a spell.
class SpellObject final : public BattleObject {
    DESCRIBED_CLASS(SpellObject, BattleObject);

public:
    /// Returns the spell's view, which the caller keeps until the battle ends.
    std::unique_ptr<SpellHandler> Initialize(
        const SpellClientData& data, Support::Ref<BattleTime> battleTime, std::function<void()> onDestroy);
    void Terminate() override;

    Engine::Handle<Engine::Animator> GetAnimator() const override { return _animator; }

private:
    Engine::Handle<Engine::Animator> _animator;
    std::function<void()> _onDestroy;
};

/// Ignores calls after the spell's end.
class SpellHandler final : public GameLogic::ISpellView {
public:
    explicit SpellHandler(SpellObject& spellObject) : _spellObject(spellObject) { }

    void Warmup() override;
    void Cast() override;
    void Remove() override;

private:
    Engine::Handle<SpellObject> _spellObject;
};

} // namespace Client
