#pragma once

#include "CardStatUi.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Towers/TowerDefinition.h"

namespace Engine {

class VerticalGroup;

} // namespace Engine

namespace GameLogic {

class CardsState;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class CardPicture;
class ConfigurationManager;
class GameProgressManager;
class MiniCard;

/// What the opener of a card's information may choose.
struct CardInformationOptions {
    /// In place of closing the dialog.
    std::function<void()> OnClose;
    /// Shown unless the card can be levelled up here.
    std::optional<ButtonInfo> Button;
    /// Offers to level the card up, once the player has unlocked that.
    bool IsUpgradingAllowed = false;
    bool IsGreatPick = false;
    /// Shows a monster's weakness and the player's best towers against it.
    bool ShowWeaknessesExtraInfo = false;
};

/// Shows all about one card, and levels it up.
class CardInformationDialog final : public AbstractDialog {
    DESCRIBED_CLASS(CardInformationDialog, AbstractDialog);

public:
    /// The id is empty for a card that the player doesn't own.
    void ConfigureDialog(const GameLogic::CardDefinition& card, const GameLogic::CardInstanceId& ownedCard,
        const CardInformationOptions& options);
    void ConfigureInBattleMonsterDialog(const GameLogic::MonsterDefinition& monster);
    void ConfigureInBattleTowerDialog(const GameLogic::TowerDefinition& tower);

    std::string TrackingId() const override { return "CardInformation"; }
    void PrepareDialog() override;
    void PrepareButtons() override;
    void EnterDialog() override;
    void LeaveDialog() override;
    void HandleTutorialStepIfNeeded() override;

private:
    using Sprites = Support::List<Engine::Handle<Engine::Sprite>>;
    using Objects = Support::List<Engine::Handle<Engine::SceneObject>>;

    const GameLogic::CardsState& Cards() const;
    /// Whether the dialog offers to level the card up, affordable or not.
    bool UpgradeUnlocked() const { return _options.IsUpgradingAllowed && _card.IsUpgradeable(); }

    void PrepareMonster(const GameLogic::MonsterConfigId& id);
    void PrepareTower(const GameLogic::TowerConfigId& id);
    void PrepareSpell(const GameLogic::SpellConfigId& id);
    void PrepareCard(const GameLogic::ICardConfiguration& card);
    void PrepareRarity(GameLogic::RarityType rarity);
    void PrepareResources(GameLogic::DamageType element);

    /// Animates the lines that have changed since the last call. Those of the next level may be missing.
    void PrepareStats(const CardStats& stats, const CardStats& next, const TowerClientData* tower = nullptr);
    void PrepareMonsterRows(const GameLogic::MonsterDefinition& monster);
    /// Spans one of the two columns, or both for longer texts.
    CardStatUi& AddRow(int columns);

    void PrepareDamageRelation(
        GameLogic::DamageType type, GameLogic::DamageType other, const TextKey& text, const TextKey& message);
    void PrepareWeaknesses(GameLogic::DamageType type, GameLogic::DamageType weakness);
    void SetRequiredItemsForLevelUp(GameLogic::RarityType rarity);

    void LevelUp();
    void OnCardLevelUp();
    void ExplainOnClick(QorButton& button, const TextKey& title, const TextKey& message);

    // Parts of the template.

    Engine::Handle<Engine::VerticalGroup> _content;
    Engine::Handle<QorCore::QorTextUI> _cardTitle;
    Engine::Handle<QorCore::QorTextUI> _descriptionText;
    Engine::Handle<Engine::Image> _previewBackground;
    Engine::Handle<CardPicture> _picture;
    Engine::Handle<Engine::SceneObject> _greatPickMarker;
    Engine::Handle<QorButton> _levelButton;
    Engine::Handle<QorCore::QorTextUI> _levelText;
    /// In place of a level.
    Engine::Handle<Engine::Image> _monsterRank;
    Engine::Handle<QorButton> _rarityButton;
    Engine::Handle<QorCore::QorTextUI> _rarityText;
    /// From common up.
    Sprites _raritySprites;
    Objects _rarityStars;
    Engine::Handle<QorButton> _relationButton;
    Engine::Handle<Engine::Image> _relationLeft;
    Engine::Handle<Engine::Image> _relationRight;
    Engine::Handle<Engine::SceneObject> _relationArrow;
    Engine::Handle<QorCore::QorTextUI> _relationText;
    Engine::Handle<Engine::Rectangle> _statsContainer;
    Engine::Handle<Engine::SceneObject> _statTemplate;
    Engine::Handle<Engine::SceneObject> _costPanel;
    Engine::Handle<Engine::SceneObject> _costContainer;
    Engine::Handle<Engine::SceneObject> _costTemplate;
    Engine::Handle<Engine::SceneObject> _maxLevelContents;
    Engine::Handle<Engine::SceneObject> _weaknesses;
    Engine::Handle<QorCore::QorTextUI> _weaknessesText;
    Engine::Handle<Engine::SceneObject> _strongCards;
    Engine::Handle<Engine::SceneObject> _miniCardTemplate;
    Engine::Handle<GenericButton> _button;
    Engine::Handle<Engine::Animator> _levelUpAnimator;
    /// The counters of the screen beneath, hidden while the dialog shows its own.
    Engine::Handle<Engine::SceneObject> _countersBeneath;

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;

    // What it shows.

    GameLogic::CardDefinition _card;
    GameLogic::CardInstanceId _ownedCard;
    CardInformationOptions _options;
    // Of a battle: at most one of them.
    Support::Ref<const GameLogic::MonsterDefinition> _battleMonster;
    std::optional<CardStats> _battleTowerStats;

    Support::List<Engine::Handle<CardStatUi>> _rows;
    int _rowCount = 0;
    /// Cells of the grid, two in each line.
    int _usedPlaces = 0;
    CardStats _stats;
};

} // namespace Client
