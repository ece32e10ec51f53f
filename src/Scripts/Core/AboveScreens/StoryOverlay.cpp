/*
 * Plays a story page by page in one of two formats, a small box or the full screen. ShowStory
 * stores the pages and the callback, switches the object on and shows page 0; from there the
 * continue button leads from page to page and finally to EndStory. ShowPage picks the Stage whose
 * widgets are filled, and ShowCharacter keeps a copy of the speaker in it between pages. The
 * stored callback also decides whether the last page can be clicked away.
 */
#include "Core/AboveScreens/StoryOverlay.h"

#include "CommonUI/Layout/ScreenUtils.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/UI/UiTools.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_RECORD(StoryOverlay::Stage)
{
    describe.Field("container", &StoryOverlay::Stage::Container)
        .Field("character", &StoryOverlay::Stage::Character)
        .Field("lip", &StoryOverlay::Stage::Lip)
        .Field("shadow", &StoryOverlay::Stage::Shadow)
        .Field("text", &StoryOverlay::Stage::Text)
        .Field("hint", &StoryOverlay::Stage::Hint)
        .Field("animatorSpeed", &StoryOverlay::Stage::AnimatorSpeed);
}

DESCRIBE_CLASS(StoryOverlay)
{
    describe.Field("safeArea", &StoryOverlay::_viewSafeArea)
        .Field("goOn", &StoryOverlay::_continueButton)
        .Field("small", &StoryOverlay::_small)
        .Field("fullscreen", &StoryOverlay::_fullscreen)
        .Field("smallBox", &StoryOverlay::_smallBox)
        .Field("middle", &StoryOverlay::_middlePosition)
        .Field("top", &StoryOverlay::_topPosition)
        .Field("lowerTop", &StoryOverlay::_lowerTopPosition)
        .Inject("configurationManager", &StoryOverlay::_configurationManager);
}

// ShowStory switches the object on and Reset switches it off, so the padding is set anew for a
// reopened overlay.
void StoryOverlay::OnEnable()
{
    ScreenUtils::SetSafeAreaPaddingVertical(*_viewSafeArea);
}

void StoryOverlay::ShowTutorialStepStory(
    TutorialStepId step, const QorCore::TextKey& customFormatText, std::function<void()> onDone)
{
    EnsureInjection();
    const Story* const story = _configurationManager->StoriesConfig().TutorialStepIdStoryData.TryGetValue(step);
    // An empty story counts as missing, because ShowPage(0) would read a page that doesn't exist.
    if (story && !story->IsEmpty())
        return ShowStory(*story, customFormatText, std::move(onDone));
    Support::QorLog::Warn(
        "Could not retrieve story data for tutorial step " + Support::ToText(step) + ". Skipping the story.");
    // A lesson that waits for onDone would otherwise never go on.
    QorCore::Fire(onDone);
}

// The story needs at least one page. The fields are filled before the object is switched on and
// before ShowPage, which reads them.
void StoryOverlay::ShowStory(const Story& story, const QorCore::TextKey& customFormatText, std::function<void()> onDone)
{
    EnsureInjection();
    _pages = story;
    _customFormatText = customFormatText;
    _onDone = std::move(onDone);
    Object().SetActive(true);
    ShowPage(0);
}

Engine::Vector2 StoryOverlay::PositionOf(StoryStyle smallStyle) const
{
    switch (smallStyle) {
    case StoryStyle::SmallMiddle:
        return _middlePosition;
    case StoryStyle::SmallTop:
        return _topPosition;
    case StoryStyle::SmallLowerTop:
        return _lowerTopPosition;
    case StoryStyle::FullscreenBottom:
        break;
    }
    // Reached by FullscreenBottom and by values outside the enum. ShowPage asks for a position
    // only when the page isn't fullscreen.
    throw Support::ArgumentOutOfRangeException("style: " + Support::ToText(smallStyle));
}

void StoryOverlay::ShowPage(int index)
{
    const StoryData& page = _pages[index];
    const bool isFullscreen = page.StoryStyle == StoryStyle::FullscreenBottom;
    if (!isFullscreen)
        _smallBox->SetAnchoredPosition(PositionOf(page.StoryStyle));
    _small.Container->SetActive(!isFullscreen);
    _fullscreen.Container->SetActive(isFullscreen);

    Stage& stage = isFullscreen ? _fullscreen : _small;
    ShowCharacter(stage, page);
    stage.Text->SetKey(QorCore::TextKey::Format(page.TextKey, {_customFormatText}));

    // With three pages, index 2 is the last, since 2 + 1 == 3. If there is no onDone, goesOn is
    // false there, and both the hint and the button disappear.
    const bool isLast = index + 1 == _pages.Count();
    const bool goesOn = !isLast || _onDone;
    stage.Hint->SetActive(goesOn && page.ShowClickToContinueHint);
    _continueButton->Object().SetActive(goesOn);
    _continueButton->OnClick = [this, index, isLast] {
        if (isLast)
            EndStory();
        else
            ShowPage(index + 1);
    };
}

void StoryOverlay::ShowCharacter(Stage& stage, const StoryData& page)
{
    // CurrentCharacter is empty at first and so differs even from None. The first page of each
    // stage therefore always sets the lip and the shadow. Afterwards the same speaker keeps its
    // copy, and its animation runs on.
    if (std::exchange(stage.CurrentCharacter, page.Character) == page.Character)
        return;
    QorCore::UiTools::DestroyAllChildrenImmediate(*stage.Character);
    stage.Lip->SetActive(page.Character != StoryCharacterId::None);
    stage.Shadow->SetActive(page.Character != StoryCharacterId::None);
    if (page.Character == StoryCharacterId::None)
        return;
    const StoryCharacterData& data
        = Support::GLH::Resolve(page.Character, _configurationManager->StoriesConfig().StoryCharactersData);
    Engine::SceneObject& character = Copy(data.GetTemplate(), stage.Character.Get());
    if (auto* const animator = character.Get<Engine::Animator>())
        animator->SetSpeed(stage.AnimatorSpeed);
    const Engine::Vector2 place = data.GetPosition(page.StoryStyle);
    const float scale = data.GetScale(page.StoryStyle);
    character.SetLocalPosition({place.X, place.Y, 0});
    character.SetLocalScale({scale, scale, 1});
}

void StoryOverlay::EndStory()
{
    // The callback is taken out first, since Reset clears it, and called last, since it may open
    // the next story, which a later Reset would close again.
    const std::function<void()> onDone = std::exchange(_onDone, nullptr);
    Reset();
    QorCore::Fire(onDone);
}

void StoryOverlay::Reset()
{
    _onDone = nullptr;
    _continueButton->OnClick = nullptr;
    Object().SetActive(false);
}

} // namespace Client
