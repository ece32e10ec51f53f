/*
 * Turns the phase from UiAnimation into an index in a list of sprites and shows that sprite. The
 * template holds the logic; the two classes below it choose the component that draws and describe
 * the list. The index last shown is kept, so the component is touched just when the index changes.
 */
#include "CommonUI/Animations/UiAnimation.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/Interface/Image.h"

namespace Client {

/// Shows one sprite after another on the object's renderer or image, and nothing for an empty frame.
template <typename Target> class FlipBook : public UiAnimation {
protected:
    void ShowFrame(float phase) override
    {
        // With 4 frames, a phase of 0.6 gives 2.4 and so index 2. The phase stays below 1, which
        // keeps the index below the count.
        const int index = int(float(_frames.Count()) * phase);
        if (_frames.IsEmpty() || index == std::exchange(_currentFrameIndex, index))
            return;
        Engine::Sprite* const frame = _frames[index].Get();
        auto& target = Object().template Require<Target>();
        target.SetSprite(frame);
        target.SetColor(target.GetColor().WithAlpha(frame ? 1 : 0));
    }

    Support::List<Engine::Handle<Engine::Sprite>> _frames;

private:
    // No frame has this index, so the first one is not taken for a repetition.
    int _currentFrameIndex = -1;
};

class SpriteFlipAnimation final : public FlipBook<Engine::SpriteRenderer> {
    DESCRIBED_CLASS(SpriteFlipAnimation, UiAnimation);
};
DESCRIBE_CLASS(SpriteFlipAnimation)
{
    describe.Field("frames", &SpriteFlipAnimation::_frames);
}

class SpriteFlipUiAnimation final : public FlipBook<Engine::Image> {
    DESCRIBED_CLASS(SpriteFlipUiAnimation, UiAnimation);
};
DESCRIBE_CLASS(SpriteFlipUiAnimation)
{
    describe.Field("frames", &SpriteFlipUiAnimation::_frames);
}

} // namespace Client
