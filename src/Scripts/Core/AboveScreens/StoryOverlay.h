#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Configuration/Stories/StoriesClientConfiguration.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class ConfigurationManager;

/// Shows the stories of lessons, told by the king and the witch.
class StoryOverlay final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(StoryOverlay, QorCore::QorBehaviour);

public:
    using Story = StoriesClientConfiguration::Story;

    /// Calls onDone at once when the step has no story.
    void ShowTutorialStepStory(
        TutorialStepId step, const QorCore::TextKey& customFormatText, std::function<void()> onDone);
    /// The text replaces "{0}" on each page. Without onDone the last page stays open until EndStory.
    void ShowStory(const Story& story, const QorCore::TextKey& customFormatText, std::function<void()> onDone);
    /// Whether a story with onDone is open.
    bool IsAwaited() const { return bool(_onDone); }
    void EndStory();
    /// Closes it without calling onDone.
    void Reset();

protected:
    void OnEnable() override;

private:
    /// The widgets of one of the two formats.
    struct Stage {
        DESCRIBED_RECORD(Stage);

        Engine::Handle<Engine::SceneObject> Container;
        Engine::Handle<Engine::SceneObject> Character;
        Engine::Handle<Engine::SceneObject> Lip;
        Engine::Handle<Engine::SceneObject> Shadow;
        Engine::Handle<QorCore::QorTextUI> Text;
        Engine::Handle<Engine::SceneObject> Hint;
        /// Speed of the character's animation, from 0 to 1.
        float AnimatorSpeed = 1;
        std::optional<StoryCharacterId> CurrentCharacter;
    };
    void ShowPage(int index);
    Engine::Vector2 PositionOf(StoryStyle smallStyle) const;
    void ShowCharacter(Stage& stage, const StoryData& page);

    Engine::Handle<Engine::Rectangle> _viewSafeArea;
    Engine::Handle<QorButton> _continueButton;
    Stage _small;
    Stage _fullscreen;
    /// The small box and its positions.
    Engine::Handle<Engine::Rectangle> _smallBox;
    Engine::Vector2 _middlePosition;
    Engine::Vector2 _topPosition;
    Engine::Vector2 _lowerTopPosition;
    Engine::Handle<ConfigurationManager> _configurationManager;

    Story _pages;
    QorCore::TextKey _customFormatText;
    std::function<void()> _onDone;
};

} // namespace Client
