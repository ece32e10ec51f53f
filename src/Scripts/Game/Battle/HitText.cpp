/*
 * Turns a hit, a heal or a plain message into a text on the battlefield. The three public Init
 * methods compose a text and pass it to InitText, which sets the shared look, place and callback,
 * and then start the animation that suits them. When that animation raises its event,
 * OnAnimationEvent hands the text back to its owner through the stored callback.
 */
#include "Game/Battle/HitText.h"

#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "CommonUI/Texts/TextSpriteTypes.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "GameLogic/Battle/HitData.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

using namespace GameLogic;
using Engine::Animator;
using Engine::Color;
using Engine::Vector2;
using QorCore::TextKey;

DESCRIBE_CLASS(HitText)
{
    describe.Field("animator", &HitText::_animator)
        .Field("text", &HitText::_text)
        .Field("offset", &HitText::_hitPositionDisplacement)
        .Field("random", &HitText::_randomPositionDelta);
}

// Overwrites what an earlier use left behind: callback, text, colour, gradient and position. A
// callback that has not run yet is replaced without being called.
void HitText::InitText(
    const TextKey& text, Vector2 position, bool addRandomToPosition, const Color& color, std::function<void()> onFinish)
{
    _onFinish = std::move(onFinish);
    _text->SetKey(text);
    _text->SetColor(color);
    // InitDamage switches the gradient on after this call, so a reused text must first lose the
    // old one.
    _text->SetGradientEnabled(false);
    // Spreads texts that appear at the same spot. With a delta of (0.5, 0.3), x moves by -0.5 to
    // 0.5 and y by -0.3 to 0.3.
    if (addRandomToPosition) {
        position += Vector2(Engine::Random::Range(-_randomPositionDelta.X, _randomPositionDelta.X),
            Engine::Random::Range(-_randomPositionDelta.Y, _randomPositionDelta.Y));
    }
    Object().SetPosition(Engine::Vector3(position));
}

/// What made the hit a special one, a line each.
static std::vector<TextKey> ModifierLines(const HitModifiers& modifiers)
{
    std::vector<TextKey> lines;
    // A factor of exactly zero is immunity and one below 1 is resistance; 1 or more adds no line.
    if (modifiers.MonsterPropertyMultipliers.Damage == Fix::Zero)
        lines.emplace_back("battle.hit.immunity");
    else if (modifiers.MonsterPropertyMultipliers.Damage < Fix::One)
        lines.emplace_back("battle.hit.resistance");
    if (modifiers.HasStatusEffectResistance)
        lines.emplace_back("battle.hit.immunity");
    if (modifiers.IsCriticalHit)
        lines.emplace_back("battle.hit.critical");
    if (modifiers.DirectDamageMultipliers.Damage < Fix::One)
        lines.emplace_back("battle.hit.armor");
    return lines;
}

void HitText::InitDamage(int receivedDamage, DamageType hittingDamageType, FixVector2 position,
    const HitModifiers& modifiers, std::function<void()> onFinish)
{
    // Weakness comes from the damage type's factor, not from the monster's own factor that
    // ModifierLines reads.
    const bool isWeak = modifiers.DamageTypeMultipliers.Damage > Fix::One;
    const std::vector<TextKey> lines = ModifierLines(modifiers);
    TextKey text = Language::Literal(std::to_string(receivedDamage));
    if (isWeak)
        text = Language::GetTextSpriteAndText(TextSpriteTypes::FromDamageType(hittingDamageType), text);
    // A weak hit takes this format even without lines, so that the list may be empty here.
    if (isWeak || !lines.empty())
        text = TextKey::Format("battle.hit.modifiers", {TextKey::Lines(lines), text});
    InitText(text, position.ToVector2<Vector2>() + _hitPositionDisplacement, true, Color::White, std::move(onFinish));
    if (isWeak) {
        // Must follow InitText, which turns the gradient off.
        _text->SetGradient(UiStyles::Instance().GetDamageTypeGradient(hittingDamageType));
        _text->SetGradientEnabled(true);
    }
    constexpr int MediumDamage = 70, HeavyDamage = 150;
    // Weakness wins over the amount. Otherwise 69 is light, 70 to 149 medium, and 150 or more
    // heavy.
    _animator->Play(Animator::IdOf(isWeak   ? "DamageTextWeakness"
            : receivedDamage < MediumDamage ? "DamageTextLight"
            : receivedDamage < HeavyDamage  ? "DamageTextMedium"
                                            : "DamageTextHeavy"));
}

void HitText::InitHealing(int receivedHealing, FixVector2 position, std::function<void()> onFinish)
{
    constexpr Color Green {0, 1, 0, 1};
    InitText(Language::Literal("+" + std::to_string(receivedHealing)),
        position.ToVector2<Vector2>() + _hitPositionDisplacement, true, Green, std::move(onFinish));
    _animator->Play(Animator::IdOf("DamageTextLight"));
}

void HitText::InitGeneralText(
    const std::string& message, FixVector2 position, const Color& color, std::function<void()> onFinish)
{
    // Stays exactly at the given position, without the offset or the random shift.
    InitText(Language::Literal(message), position.ToVector2<Vector2>(), false, color, std::move(onFinish));
    _animator->Play(Animator::IdOf("DamageTextGeneralText"));
}

void HitText::OnAnimationEvent(const std::string&)
{
    // The member is emptied before the callback runs, so the callback can start this text anew
    // without its new callback being wiped afterwards.
    QorCore::Fire(std::exchange(_onFinish, nullptr));
}

} // namespace Client
