/*
 * Describes how the pages and characters of stories are stored, and answers how a character looks
 * in a given style. A character has one scale and position for the small styles and one for
 * fullscreen, and IsFullscreen chooses between them. A character without a template falls back on
 * a shared one, loaded from an asset of its own.
 */
#include "Configuration/Stories/StoriesClientConfiguration.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_RECORD(StoryCharacterData)
{
    describe.Field("template", &StoryCharacterData::_template)
        .Field("scaleSmall", &StoryCharacterData::_scaleSmall)
        .Field("scaleFullscreen", &StoryCharacterData::_scaleFullscreen)
        .Field("positionSmall", &StoryCharacterData::_positionSmall)
        .Field("positionFullscreen", &StoryCharacterData::_positionFullScreen);
}

DESCRIBE_RECORD(StoryData)
{
    describe.Field("character", &StoryData::Character)
        .Field("style", &StoryData::StoryStyle)
        .Field("text", &StoryData::TextKey)
        .Field("showsHint", &StoryData::ShowClickToContinueHint);
}

DESCRIBE_CLASS(StoriesClientConfiguration)
{
    describe.Field("characters", &StoriesClientConfiguration::StoryCharactersData)
        .Field("stories", &StoriesClientConfiguration::TutorialStepIdStoryData)
        .Field("missingCharacter", &StoriesClientConfiguration::_missingCharacterTemplate);
}

static bool IsFullscreen(StoryStyle style)
{
    // The values have gaps, so the number is looked up instead of compared with a range: 2 and 10
    // pass, 5 throws.
    if (!EnumInfoOf(style).Find(int(style)))
        throw Support::ArgumentOutOfRangeException("style: " + Support::ToText(style));
    return style == StoryStyle::FullscreenBottom;
}

float StoryCharacterData::GetScale(StoryStyle style) const
{
    return IsFullscreen(style) ? _scaleFullscreen : _scaleSmall;
}

Engine::Vector2 StoryCharacterData::GetPosition(StoryStyle style) const
{
    return IsFullscreen(style) ? _positionFullScreen : _positionSmall;
}

Engine::SceneObject& StoryCharacterData::GetTemplate() const
{
    return _template
        ? *_template
        : StoriesClientConfiguration::GetMissingCharacterTemplate("No template for character " + Support::ToText(Id));
}

Engine::SceneObject& StoriesClientConfiguration::GetMissingCharacterTemplate(const std::string& context)
{
    Support::QorLog::Warn(context);
    constexpr const char* ResourcePath = "Configuration/Tutorials/StoriesConfig";
    // The method is static, and a character holds no link to its configuration, so the instance is
    // fetched by its path.
    const auto instance = Engine::World::Current().Resources().LoadForGood<StoriesClientConfiguration>(ResourcePath);
    return *Engine::Handle(instance)->_missingCharacterTemplate;
}

void StoriesClientConfiguration::OnRestored()
{
    // The id is no described field of the character, so the key of its entry supplies it.
    for (auto [id, character] : StoryCharactersData)
        character.Id = id;
}

} // namespace Client
