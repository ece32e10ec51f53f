/*
 * Decides whether a level deserves a tag and fills in its text, icon, colour and tap explanation.
 * A monster category other than Regular comes first, and a very large wave counts only without
 * one. A single text key, built in Setup(), serves as the label, the title of the explanation and
 * the stem of its description.
 */
#include "LevelTypeTag.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "Support/Text.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(LevelTypeTag)
{
    describe.Field("icon", &LevelTypeTag::_icon)
        .Field("text", &LevelTypeTag::_text)
        .Inject("configurationManager", &LevelTypeTag::_configurationManager)
        .Inject("activityManager", &LevelTypeTag::_activityManager)
        .Requires<QorButton>();
}

// One wave must exceed the limit by itself, as waves aren't added up: 301 monsters qualify, while
// 300, or two waves of 200, don't. A level without waves doesn't qualify.
static bool IsMonsterRush(const LevelConfiguration& level)
{
    constexpr int LargeWave = 300;
    return std::any_of(level.Waves.begin(), level.Waves.end(),
        [](const Ref<MonsterWaveConfiguration>& wave) { return wave->MonstersCount > LargeWave; });
}

void LevelTypeTag::Setup(const LevelConfiguration& level)
{
    EnsureInjection();
    const MonsterCategory category = level.GetHighestMonsterCategory(*_configurationManager->LogicConfiguration());
    const bool hasCategory = category != MonsterCategory::Regular;
    const bool isShown = hasCategory || IsMonsterRush(level);
    Object().SetActive(isShown);
    if (!isShown)
        return;
    // The name of the category becomes part of the key, so renaming an enum member or adding one
    // needs matching texts. A rush gives "level_type.monster_rush", and its tap adds
    // ".description".
    const std::string key = "level_type." + (hasCategory ? ToLowerAscii(ToText(category)) : "monster_rush");
    _text->SetKey(key);
    _icon->SetSprite(hasCategory ? IconsConfiguration::GetMonsterCategoryIcon(category)
                                 : IconsConfiguration::GetIcon(IconType::MonsterRush));
    Object().Require<Engine::Image>().SetColor(
        hasCategory ? UiStyles::Instance().GetMonsterCategoryColor(category) : UiStyles::Instance().MonsterRushColor);
    // Copies the key, which is a local that ends with Setup(), while the handler stays on the
    // button.
    Object().Require<QorButton>().OnClick = [this, key] {
        _activityManager->ShowInformationBox(key, key + ".description", *Engine::Rectangle::Of(Object()));
    };
}

} // namespace Client
