/*
 * Tells no story: a step is done at once, through its callback if it has one, and nothing is ever
 * awaited.
 */
#include "StoryOverlay.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(StoryOverlay) { }

void StoryOverlay::ShowTutorialStepStory(TutorialStepId, const QorCore::TextKey&, std::function<void()> onDone)
{
    if (onDone)
        onDone();
}

bool StoryOverlay::IsAwaited() const
{
    return false;
}

void StoryOverlay::EndStory() { }
void StoryOverlay::Reset() { }

} // namespace Client
