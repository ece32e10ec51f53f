/*
 * Shows a spell in the battle by copying the figure from its template and playing the warmup and
 * cast animations on it. The handler stays with the simulation after the object has ended, so
 * Remove empties its handle first and later calls do nothing.
 */
#include "Game/Battle/Objects/SpellObject.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

DESCRIBE_CLASS(SpellObject) { }

std::unique_ptr<SpellHandler> SpellObject::Initialize(
    const SpellClientData& data, Support::Ref<BattleTime> battleTime, std::function<void()> onDestroy)
{
    _onDestroy = std::move(onDestroy);
    _animator = Copy(data.Template->Require<Engine::Animator>(), &ContainerOf(BattleObjectHeightLayer::AboveGround));
    BattleObject::Initialize(std::move(battleTime));
    return std::make_unique<SpellHandler>(*this);
}

void SpellObject::Terminate()
{
    BattleObject::Terminate();
    // GetAnimator returns null from here on, and a repeated call finds no figure to destroy.
    if (const auto figure = std::exchange(_animator, nullptr))
        DestroyNow(&figure->Object());
    // Taken out of the field before it runs, so the callback can't run a second time.
    QorCore::Fire(std::exchange(_onDestroy, nullptr));
}

void SpellHandler::Warmup()
{
    if (_spellObject)
        _spellObject->PlayAnimationState(AnimationId::Warmup);
}

void SpellHandler::Cast()
{
    if (_spellObject)
        _spellObject->PlayAnimationState(AnimationId::Cast);
}

void SpellHandler::Remove()
{
    if (const auto object = std::exchange(_spellObject, nullptr))
        object->Terminate();
}

} // namespace Client
