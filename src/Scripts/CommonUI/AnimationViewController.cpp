#include "AnimationViewController.h"

#include "Engine/Data/Describe.h"

namespace Client {

using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;

DESCRIBE_CLASS(AnimationViewController) { }

void AnimationViewController::ShowNotification(const QorCore::TextKey&, int, bool) { }

Rectangle* AnimationViewController::GetAnimationTarget(const GameLogic::EntityConfigId&) const
{
    return nullptr;
}

Routine AnimationViewController::AnimateGems(int, int, Handle<Rectangle>, float, float)
{
    co_return;
}

Routine AnimationViewController::AnimateFlyingSprites(Handle<Engine::Sprite>, int, float, Handle<Rectangle>,
    Handle<Rectangle>, Handle<FlyingParticlesUi>, Engine::Vector2)
{
    co_return;
}

} // namespace Client
