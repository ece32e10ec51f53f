/*
 * Fills one row of a card's information and answers touches on it. Each Init method turns its
 * source into a Content, which Show writes to the bound images and texts, and then hands a title
 * and a message source to ExplainOnClick. Only a stat line can bring the level-up look, for the
 * other two sources have no next level to compare with.
 */
#include "CardStatUi.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "MonsterPropertyDescriptionHelper.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardStatUi)
{
    describe.Field("background", &CardStatUi::_background)
        .Field("usual", &CardStatUi::_usualBackground)
        .Field("rising", &CardStatUi::_levelUpBackground)
        .Field("usualName", &CardStatUi::_usualNameColor)
        .Field("risingName", &CardStatUi::_levelUpNameColor)
        .Field("icon", &CardStatUi::_icon)
        .Field("name", &CardStatUi::_nameText)
        .Field("value", &CardStatUi::_valueText)
        .Field("arrow", &CardStatUi::_levelUpArrow)
        .Field("button", &CardStatUi::_tooltipButton)
        .Field("animator", &CardStatUi::_levelUpAnimator);
}

void CardStatUi::InitStat(
    const Ref<const ICardStat>& stat, const Ref<const ICardStat>& next, ActivityManager& activityManager)
{
    // The value and the level-up flag both come from the comparison with the next line. Without a
    // change the row keeps its usual look.
    Show({stat->GetCardStatIcon(), stat->TitleKey, stat->GetValueTextKey(next.Get()),
        stat->ChangesInLevelUp(next.Get())});
    // The handler holds its own copies of both references and builds the description at the touch.
    ExplainOnClick(
        activityManager, stat->InfoBoxTitleKey, [stat, next] { return stat->GetDescriptionTextKey(next.Get()); });
}

void CardStatUi::InitMonsterCategory(MonsterCategory category, ActivityManager& activityManager)
{
    const TextKey name = Language::GetMonsterCategoryName(category);
    // The flag for level-up information is left out and so stays false, which gives the usual
    // colours and no arrow.
    Show({IconsConfiguration::GetMonsterCategoryIcon(category), Language::GetMonsterCategoryTitle(), name});
    ExplainOnClick(activityManager, name, [category] { return Language::GetMonsterCategoryDescription(category); });
}

void CardStatUi::InitMonsterProperty(const MonsterPropertyConfiguration& property, MonsterCategory category,
    const LogicConfiguration& configuration, ActivityManager& activityManager)
{
    const TextKey name = Language::GetMonsterPropertyName(property.Id, configuration);
    const TextKey subtitle = Language::GetMonsterPropertySubtitle(property.Id, configuration);
    Show({IconsConfiguration::GetMonsterPropertyIcon(property.Id), name, subtitle});
    // Built at once, so that the handler keeps the finished text and no reference to the property
    // or the configuration.
    const TextKey description = MonsterPropertyDescriptionHelper::GetDescription(property, category, configuration);
    ExplainOnClick(activityManager, TextKey::Format(Language::CombinedTextsColon, {name, subtitle}),
        [description] { return description; });
}

// Writes both outcomes of the flag every time, so a row that is filled again loses the level-up
// look of its former content.
void CardStatUi::Show(const Content& content)
{
    _icon->SetSprite(content.Icon);
    _nameText->SetKey(content.Name);
    _nameText->SetColor(content.ShouldShowLevelUpInfo ? _levelUpNameColor : _usualNameColor);
    _valueText->SetKey(content.Value);
    _levelUpArrow->SetActive(content.ShouldShowLevelUpInfo);
    _background->SetSprite(content.ShouldShowLevelUpInfo ? _levelUpBackground.Get() : _usualBackground.Get());
}

void CardStatUi::ExplainOnClick(ActivityManager& activityManager, TextKey title, std::function<TextKey()> getMessage)
{
    // The assignment puts this handler in place of the former one. The message and the row's
    // rectangle are both fetched at the touch, not when the row is filled.
    _tooltipButton->OnClick
        = [this, screens = Engine::Handle(activityManager), title = std::move(title),
              getMessage = std::move(getMessage)] { screens->ShowInformationBox(title, getMessage(), Rectangle()); };
}

void CardStatUi::AnimateLevelUp()
{
    _levelUpAnimator->Play("LevelUp");
}

} // namespace Client
