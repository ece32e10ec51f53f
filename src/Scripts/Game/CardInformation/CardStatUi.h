/*
 * Declares a row that can show a stat line, a monster category or a monster property. One of the
 * Init methods has to fill it before it means anything to the player, and a later call replaces
 * what an earlier one has shown.
 */
#pragma once

#include "CardStats.h"
#include "CommonUI/Buttons/QorButton.h"

namespace Engine {

class Animator;

} // namespace Engine

namespace GameLogic {

class LogicConfiguration;
class MonsterPropertyConfiguration;
enum class MonsterCategory;

} // namespace GameLogic

namespace Client {

class ActivityManager;

/// A row of a card's information. A touch explains it.
class CardStatUi final : public Engine::Component {
    DESCRIBED_CLASS(CardStatUi, Engine::Component);

public:
    /// With the line of the next card level, which may be null, the row shows what changes.
    void InitStat(const Support::Ref<const ICardStat>& stat, const Support::Ref<const ICardStat>& next,
        ActivityManager& activityManager);
    void InitMonsterCategory(GameLogic::MonsterCategory category, ActivityManager& activityManager);
    void InitMonsterProperty(const GameLogic::MonsterPropertyConfiguration& property,
        GameLogic::MonsterCategory category, const GameLogic::LogicConfiguration& configuration,
        ActivityManager& activityManager);

    // Only plays the animation. The new values and colours come from a call of InitStat with the
    // levelled-up lines.
    void AnimateLevelUp();

    // Dereferences the result at once, so the row's object must have a rectangle.
    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

private:
    // Callers fill this by position, so the order of the fields matters.
    struct Content {
        Engine::Sprite* Icon;
        TextKey Name;
        TextKey Value;
        // Chooses background and name colour, and shows the arrow.
        bool ShouldShowLevelUpInfo = false;
    };
    void Show(const Content& content);
    // Runs getMessage at each touch.
    void ExplainOnClick(ActivityManager& activityManager, TextKey title, std::function<TextKey()> getMessage);

    Engine::Handle<Engine::Image> _background;
    Engine::Handle<Engine::Sprite> _usualBackground;
    Engine::Handle<Engine::Sprite> _levelUpBackground;
    Engine::Color _usualNameColor;
    Engine::Color _levelUpNameColor;
    Engine::Handle<Engine::Image> _icon;
    Engine::Handle<QorCore::QorTextUI> _nameText;
    Engine::Handle<QorCore::QorTextUI> _valueText;
    Engine::Handle<Engine::SceneObject> _levelUpArrow;
    Engine::Handle<QorButton> _tooltipButton;
    Engine::Handle<Engine::Animator> _levelUpAnimator;
};

} // namespace Client
