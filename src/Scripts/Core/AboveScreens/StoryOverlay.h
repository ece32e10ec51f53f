#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Configuration/Stories/StoriesClientConfiguration.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class ConfigurationManager;

/// The king and the witch, who tell a new player what he needs to know.
class StoryOverlay final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(StoryOverlay, QorCore::QorBehaviour);

public:
    using Story = StoriesClientConfiguration::Story;

    /// A step without a story is done at once.
    void ShowTutorialStepStory(
        TutorialStepId step, const QorCore::TextKey& customFormatText, std::function<void()> onDone);
    /// The text stands for "{0}" on each page. What nobody waits for stays open until it is ended.
    void ShowStory(const Story& story, const QorCore::TextKey& customFormatText, std::function<void()> onDone);
    /// Whether one is being told that somebody waits for.
    bool IsAwaited() const { return bool(_onDone); }
    void EndStory();
    /// Closes it, and nobody hears that it is done.
    void Reset();

protected:
    void OnEnable() override;

private:
    /// One of the two places where stories are told.
    struct Stage {
        DESCRIBED_RECORD(Stage);

        Engine::Handle<Engine::SceneObject> Container;
        Engine::Handle<Engine::SceneObject> Character;
        Engine::Handle<Engine::SceneObject> Lip;
        Engine::Handle<QorCore::QorTextUI> Text;
        Engine::Handle<Engine::SceneObject> Hint;
        StoryCharacterId CurrentCharacter {};
    };
    void ShowPage(int index);
    static Engine::Routine StayForAMoment(Engine::Handle<Engine::SceneObject> shield);
    Engine::Vector2 PositionOf(StoryStyle smallStyle) const;
    void ShowCharacter(Stage& stage, const StoryData& page);

    Engine::Handle<Engine::Rectangle> _viewSafeArea;
    Engine::Handle<QorButton> _continueButton;
    /// Lies over the button while a page is too young to be turned.
    Engine::Handle<Engine::SceneObject> _shield;
    Support::Ref<QorCore::Task> _youth;
    Stage _small;
    Stage _fullscreen;
    /// The small box, and its heights.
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
