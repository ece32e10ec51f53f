#pragma once

#include "Core/Tutorials/TutorialStepId.h"
#include "Engine/Core/Asset.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Math/Vector2.h"
#include "Support/IndexedDictionary.h"

namespace Client {

DEFINE_ENUM(StoryCharacterId, None, King, Witch);

/// Where on the screen a story is told.
DEFINE_ENUM(StoryStyle, SmallMiddle = 0, SmallTop = 1, SmallLowerTop = 2, FullscreenBottom = 10);

/// A character who tells stories.
class StoryCharacterData {
    DESCRIBED_RECORD(StoryCharacterData);

    StoryCharacterId Id {};

    float GetScale(StoryStyle style) const;
    Engine::Vector2 GetPosition(StoryStyle style) const;
    Engine::SceneObject& GetTemplate() const;

private:
    Engine::Handle<Engine::SceneObject> _template;
    float _scaleSmall = 1;
    float _scaleFullscreen = 1;
    Engine::Vector2 _positionSmall;
    Engine::Vector2 _positionFullScreen;
};

/// A page of a story.
struct StoryData {
    DESCRIBED_RECORD(StoryData);

    /// May be none.
    StoryCharacterId Character {};
    Client::StoryStyle StoryStyle {};
    std::string TextKey;
    bool ShowClickToContinueHint = false;
};

/// The stories of the lessons, from "Configuration/Stories/StoriesConfig".
class StoriesClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(StoriesClientConfiguration, Engine::DataAsset);

public:
    using Story = Support::List<StoryData>;

    Support::IndexedDictionary<StoryCharacterId, StoryCharacterData> StoryCharactersData;
    Support::IndexedDictionary<TutorialStepId, Story> TutorialStepIdStoryData;

    /// From "Configuration/Tutorials/StoriesConfig", which holds nothing else. The context goes into the log.
    static Engine::SceneObject& GetMissingCharacterTemplate(const std::string& context);

protected:
    void OnRestored() override;

private:
    Engine::Handle<Engine::SceneObject> _missingCharacterTemplate;
};

} // namespace Client
