/*
 * Shows hits with different modifiers, and at last a healing, in one hit text and compares its
 * words, animation state and colour. The same object serves for all of them, so each call must
 * replace what the one before has left.
 */
#include "Game/Battle/HitText.h"

#include "Engine/TestWorld.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "QorCore/Language/Language.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;

TEST(HitText, SaysWhatTheHitWas)
{
    Engine::TestWorld world;
    world.UseContent();
    QorCore::Language::Load(QorCore::LanguageType::English);
    // The words expected below are English, so the language has to be loaded before a text is
    // made.
    auto& hit = Copy(*world.Resources().Load<HitText>("scenery/battle/hit"));
    HitModifiers weak, critical, immune, resistant;
    weak.DamageTypeMultipliers.Damage = Fix::FromInt(2);
    critical.IsCriticalHit = true;
    critical.DirectDamageMultipliers.Damage = Fix::Half;
    // Both the multiplier of zero and the resistance are reported, so "Immune" stands there twice.
    immune.MonsterPropertyMultipliers.Damage = Fix::Zero;
    immune.HasStatusEffectResistance = true;
    resistant.MonsterPropertyMultipliers.Damage = Fix::Half;
    // 69 and 70 enclose the border between light and medium. The last case has 9 damage like two
    // light ones, but its weakness decides the state.
    const struct {
        int Damage;
        HitModifiers Modifiers;
        std::string Text;
        const char* State;
    } cases[] = {
        {69, {}, "69", "DamageTextLight"},
        {70, {}, "70", "DamageTextMedium"},
        {149, {}, "149", "DamageTextMedium"},
        {1500, {}, "1500", "DamageTextHeavy"},
        {9, critical, "Critical!\nArmour\n9", "DamageTextLight"},
        {0, immune, "Immune\nImmune\n0", "DamageTextLight"},
        {9, resistant, "Resistant\n9", "DamageTextLight"},
        {9, weak, "9", "DamageTextWeakness"},
    };
    const auto& text = *hit.Object().GetInChildren<QorCore::QorText>();
    for (const auto& hitCase : cases) {
        hit.InitDamage(hitCase.Damage, DamageType::Fire, {}, hitCase.Modifiers, nullptr);
        // The doubled multiplier of the last case exceeds one.
        const bool isWeak = hitCase.Modifiers.DamageTypeMultipliers.Damage > Fix::One;
        // The sign of its type stands between the empty lines and the number.
        if (isWeak)
            EXPECT_THAT(text.Text(), testing::AllOf(testing::StartsWith("\n<"), testing::EndsWith(hitCase.Text)));
        else
            EXPECT_EQ(text.Text(), hitCase.Text);
        EXPECT_EQ(text.IsGradientEnabled(), isWeak);
        EXPECT_EQ(hit.Object().Get<Engine::Animator>()->CurrentState(0), Engine::Animator::IdOf(hitCase.State));
    }
    // Follows directly on the weak hit, so the plus sign and the plain green must replace that
    // look.
    hit.InitHealing(1200, {}, nullptr);
    EXPECT_EQ(text.Text(), "+1200");
    EXPECT_EQ(text.GetColor(), Engine::Color(0, 1, 0, 1));
}
