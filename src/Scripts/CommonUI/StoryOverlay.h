#pragma once

#include "Core/TutorialStepId.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

/// The king and the witch, who tell a new player what he needs to know.
class StoryOverlay final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(StoryOverlay, QorCore::QorBehaviour);

public:
    /// A step without a story is done at once.
    void ShowTutorialStepStory(
        TutorialStepId step, const QorCore::TextKey& customFormatText, std::function<void()> onDone);
    /// Whether one is being told that somebody waits for.
    bool IsAwaited() const;
    void EndStory();
    /// Closes it, and nobody hears that it is done.
    void Reset();
};

} // namespace Client
