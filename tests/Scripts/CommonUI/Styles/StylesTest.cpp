/*
 * Asks the style tables and icon tables for each value of the enumerations that screens use, so
 * that a new value without an entry fails here. ForEach walks the values by reflection, leaving
 * out those given as exceptions. Many lookups drop their result: there a gap has to show as an
 * exception or as a recorded error, which is why both tests end by expecting an empty record.
 */
#include "CommonUI/Styles/AnimationStyles.h"
#include "CommonUI/Styles/ColorStyles.h"
#include "CommonUI/Styles/GradientDefinitions.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Engine/TestWorld.h"
#include "QorCore/LogRecorder.h"

using namespace Client;
using namespace GameLogic;

// The enumeration has to be named by the caller, as in ForEach<IconType>; the type of the function
// is deduced. A value added to an enumeration is visited without any change here.
template <typename E, typename Function> static void ForEach(Function function, std::initializer_list<E> except = {})
{
    for (const EnumInfo::Member& member : EnumInfoOf(E()).Members()) {
        if (std::ranges::find(except, E(member.Value)) == except.end())
            function(E(member.Value));
    }
}

/// A missing style stops the first screen that uses it.
TEST(Styles, HaveAnEntryForWhateverScreensAskFor)
{
    Engine::TestWorld world;
    world.UseContent();
    const UiStyles& styles = UiStyles::Instance();
    ForEach<CommonColor>([&](auto key) { styles.GetCommonColor(key); });
    ForEach<RarityType>([&](auto key) { styles.GetRarityTypeColor(key); });
    ForEach<ChatMessageType>([&](auto key) { styles.GetChatNotificationColor(key); });
    ForEach<MonsterCategory>([&](auto key) { styles.GetMonsterCategoryColor(key); });
    // A damage type needs three entries: a colour, a gradient and a material. Only the material is
    // a pointer that can be tested for null.
    ForEach<DamageType>([&](auto key) {
        styles.GetDamageTypeColor(key);
        styles.GetDamageTypeGradient(key);
        EXPECT_TRUE(styles.GetDamageTypeMaterial(key)) << ToText(key);
    });
    ForEach<GenericButtonStyle>(
        [&](auto key) {
            const GenericButtonStyleData& look = styles.GetGenericButtonStyleData(key);
            EXPECT_TRUE(look.Sprite && look.PressedSprite) << ToText(key);
        },
        {GenericButtonStyle::None});
    // A custom size is exempt from having a height in the table.
    ForEach<GenericButtonSize>(
        [&](auto key) { EXPECT_GT(styles.GetGenericButtonSizeData(key).Height, 0); }, {GenericButtonSize::CustomSize});
    ForEach<TabButtonStyle>([&](auto key) { EXPECT_TRUE(styles.GetTabButtonStyleData(key).SelectedSprite); });
    EXPECT_GT(styles.GetRarityStarWidth(), 0);

    const ColorStyles& colors = ColorStyles::Instance();
    ForEach<ColorStyle>([&](auto key) { colors.GetColor(key); });
    for (const float brightness : {0.0f, 0.5f, 0.9f})
        colors.GetHighlightedTextColor(brightness);
    // 50 stands for a value without an entry. The exception proves that the plain lookups above
    // cannot pass over a gap in silence.
    EXPECT_THROW(colors.GetColor(ColorStyle(50)), GameLogicException);
    Engine::Material& fire = GradientDefinitions::GetTintedMaterial("Fire");
    // Both calls return the same object, so whoever changes the values of a tinted material
    // changes them for all its users.
    EXPECT_EQ(&fire, &GradientDefinitions::GetTintedMaterial("Fire"));
    EXPECT_EQ(fire.Values().GetColor(Engine::PropertyId("_Color2")).ToHex(), "#f4573a");
    // The curve has to end at exactly 1, or the animation would stop short of its final state or
    // beyond it.
    EXPECT_EQ(AnimationStyles::Instance().InfoBoxRevealAnimation.CurvePhase(1), 1);
    // This comes last, so it covers the errors of all lookups above.
    EXPECT_EQ(world.TakeErrors(), "");
}

TEST(Icons, ExistForWhateverScreensShow)
{
    Engine::TestWorld world;
    world.UseContent();
    // The recorder starts after the content is in place and before the first lookup, so what it
    // holds at the end belongs to the icons.
    QorCore::LogRecorder log;
    // The key is passed along only to name the missing icon when a check fails.
    const auto expectIcon = [](const Engine::Sprite* icon, auto key) { EXPECT_TRUE(icon) << ToText(key); };
    ForEach<IconType>([&](auto key) { expectIcon(IconsConfiguration::GetIcon(key), key); });
    ForEach<CurrencyType>(
        [&](auto key) { expectIcon(IconsConfiguration::GetCurrencyTypeIcon(key), key); }, {CurrencyType::None});
    ForEach<EnergyType>(
        [&](auto key) { expectIcon(IconsConfiguration::GetEnergyTypeIcon(key), key); }, {EnergyType::None});
    ForEach<StatType>([&](auto key) { expectIcon(IconsConfiguration::GetStatSprite(key), key); }, {StatType::None});
    ForEach<TowerPropertyType>([&](auto key) { expectIcon(IconsConfiguration::GetTowerPropertyIcon(key), key); });
    ForEach<MonsterCategory>([&](auto key) { expectIcon(IconsConfiguration::GetMonsterCategoryIcon(key), key); });
    EXPECT_EQ(log.Take(), "");
}
