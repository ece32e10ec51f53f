/*
 * Shows the details of one monster, tower or spell card, and lets the player level up an owned
 * one. A Configure method stores the subject and options first, then PrepareDialog() picks the
 * Prepare method for the kind of card, and each of these ends in the shared PrepareCard(). While
 * open, the dialog listens for level-ups: OnCardLevelUp() takes the new definition and runs the
 * same preparation again, so every step must cope with being repeated. The stats kept from the
 * previous run show which rows to animate.
 */
#include "CardInformationDialog.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/ViewHeader.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/LayoutGroup.h"
#include "Game/Cards/CardPicture.h"
#include "Game/Cards/CardSorter.h"
#include "Game/Cards/MiniCard.h"
#include "Game/Common/CostsAndRewards/CostItem.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "QorCore/UI/UiTools.h"
#include "Support/StringSharedUtils.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardInformationDialog)
{
    describe.Field("content", &CardInformationDialog::_content)
        .Field("title", &CardInformationDialog::_cardTitle)
        .Field("description", &CardInformationDialog::_descriptionText)
        .Field("preview", &CardInformationDialog::_previewBackground)
        .Field("picture", &CardInformationDialog::_picture)
        .Field("greatPick", &CardInformationDialog::_greatPickMarker)
        .Field("milestone", &CardInformationDialog::_levelButton)
        .Field("level", &CardInformationDialog::_levelText)
        .Field("rank", &CardInformationDialog::_monsterRank)
        .Field("rarity", &CardInformationDialog::_rarityButton)
        .Field("rarityName", &CardInformationDialog::_rarityText)
        .Field("rarities", &CardInformationDialog::_raritySprites)
        .Field("stars", &CardInformationDialog::_rarityStars)
        .Field("relation", &CardInformationDialog::_relationButton)
        .Field("relationLeft", &CardInformationDialog::_relationLeft)
        .Field("relationRight", &CardInformationDialog::_relationRight)
        .Field("relationArrow", &CardInformationDialog::_relationArrow)
        .Field("relationText", &CardInformationDialog::_relationText)
        .Field("stats", &CardInformationDialog::_statsContainer)
        .Field("stat", &CardInformationDialog::_statTemplate)
        .Field("costPanel", &CardInformationDialog::_costPanel)
        .Field("costs", &CardInformationDialog::_costContainer)
        .Field("cost", &CardInformationDialog::_costTemplate)
        .Field("atMaxLevel", &CardInformationDialog::_maxLevelContents)
        .Field("weaknesses", &CardInformationDialog::_weaknesses)
        .Field("weaknessesText", &CardInformationDialog::_weaknessesText)
        .Field("strongCards", &CardInformationDialog::_strongCards)
        .Field("card", &CardInformationDialog::_miniCardTemplate)
        .Field("button", &CardInformationDialog::_button)
        .Field("animator", &CardInformationDialog::_levelUpAnimator)
        .Inject("configurationManager", &CardInformationDialog::_configurationManager)
        .Inject("gameProgressManager", &CardInformationDialog::_gameProgressManager)
        .Inject("activityManager", &CardInformationDialog::_activityManager);
}

// Looks the state up on each call instead of keeping a reference, so that callers see the progress
// as it is after a level-up.
const CardsState& CardInformationDialog::Cards() const
{
    return *_gameProgressManager->CurrentProgress().CardsState;
}

// ---- What it is about ----------------------------------------------------------------------------------------------

void CardInformationDialog::ConfigureDialog(
    const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options)
{
    EnsureInjection();
    _card = card;
    _ownedCard = ownedCard;
    _options = options;
    // Both the caller and the player's progress must permit upgrading, so a caller's true can
    // still become false here.
    _options.IsUpgradingAllowed &= _gameProgressManager->CurrentProgress().UpgradingUnlocked();
    // Replaces any button the caller passed in. Its text and style are left to PrepareButtons(),
    // as they depend on whether the card can be levelled up at that moment.
    if (UpgradeUnlocked())
        _options.Button = ButtonInfo {.OnClick = [this] { LevelUp(); }};
    if (options.OnClose)
        ConfigureClose(options.OnClose);
}

// Keeps a copy of the monster, so the caller's may end before the dialog does. PrepareMonster()
// then shows these stats instead of computing them from the card's level.
void CardInformationDialog::ConfigureInBattleMonsterDialog(const MonsterDefinition& monster)
{
    _battleMonster = New<MonsterDefinition>(monster);
    ConfigureDialog(monster.ToCardDefinition(), {}, {.ShowWeaknessesExtraInfo = true});
}

// The stats are taken right away and the tower itself isn't kept. PrepareTower() prefers them to
// those of the card's level.
void CardInformationDialog::ConfigureInBattleTowerDialog(const TowerDefinition& tower)
{
    _battleTowerStats = MakeTowerStats(tower);
    ConfigureDialog(tower.ToCardDefinition(), {}, {});
}

void CardInformationDialog::PrepareDialog()
{
    _card.ConfigId.Match([this](const MonsterConfigId& id) { PrepareMonster(id); },
        [this](const TowerConfigId& id) { PrepareTower(id); }, [this](const SpellConfigId& id) { PrepareSpell(id); });
}

// PrepareStats() has to run before PrepareMonsterRows(), because it restarts the row count and the
// monster's own rows are appended after the stats.
void CardInformationDialog::PrepareMonster(const MonsterConfigId& id)
{
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    const MonsterConfiguration& monster = *rules.Battle->GetMonsterConfiguration(id);
    const auto atLevel = [&](int level) { return monster.ToPvpDefinition(level, Fix::One, Fix::One, rules); };
    const Ref<const MonsterDefinition> definition = _battleMonster ? _battleMonster : atLevel(_card.Level);
    // At the maximum level, or without upgrading, an empty list is passed as the next stats, which
    // keeps the preview of the next level off.
    const bool canRise = UpgradeUnlocked() && !definition->IsMaxLevel(rules);

    PrepareStats(MakeMonsterStats(*definition), canRise ? MakeMonsterStats(*atLevel(_card.Level + 1)) : CardStats());
    PrepareMonsterRows(*definition);

    const auto name = [](DamageType type) { return Language::GetDamageTypeTextKey(type, true); };
    const DamageType type = monster.MonsterDamageType;
    const List<DamageType> weaknesses = rules.Battle->DamageTypeConfiguration->GetWeaknessesForDamageType(type);
    const List<DamageType> resistances = rules.Battle->DamageTypeConfiguration->GetResistancesForDamageType(type);
    // Several weaknesses may exist, but the dialog names the first, and None stands in for an
    // empty list. PrepareWeaknesses() picks its towers by this same type.
    const DamageType weakness = weaknesses.IsEmpty() ? DamageType::None : weaknesses.First();
    const DamageType resistance = resistances.IsEmpty() ? DamageType::None : resistances.First();
    PrepareDamageRelation(type, weakness, Language::GetDamageTypeWeaknessDescription(type),
        TextKey::Format("card.stat.damage_type.description_monster", {name(type), name(weakness), name(resistance)}));
    PrepareWeaknesses(type, weakness);

    _monsterRank->SetSprite(IconsConfiguration::GetMonsterCategoryIcon(definition->Category));
    // The level button explains the category here, whereas PrepareTower() makes it explain the
    // level.
    ExplainOnClick(
        *_levelButton, "card.type.pvemonster", Language::GetMonsterCategoryDescription(definition->Category));
    PrepareCard(monster);
}

void CardInformationDialog::PrepareTower(const TowerConfigId& id)
{
    const Ref<LogicConfiguration>& rules = _configurationManager->LogicConfiguration();
    const TowerConfiguration& tower = *rules->Battle->GetTowerConfiguration(id);
    const TowerClientData& look = _configurationManager->BattleConfig().GetTowerData(id);
    // The highest level depends on the rarity. It limits the preview of the next level and is
    // named in the explanation of the level button.
    const int maxLevel = rules->Progression->CardLevelUp->GetMaxLevel(tower.Rarity);
    const auto statsAtLevel = [&](int level) { return MakeTowerStats(*tower.ToDefinition(level, rules, 0)); };

    PrepareStats(_battleTowerStats ? *_battleTowerStats : statsAtLevel(_card.Level),
        UpgradeUnlocked() && _card.Level < maxLevel ? statsAtLevel(_card.Level + 1) : CardStats(), &look);

    const auto name = [](DamageType type) { return Language::GetDamageTypeTextKey(type, true); };
    const DamageType type = tower.MonsterDamageType;
    // The rules have the names the wrong way round: those that it is "weak against" take more damage.
    const List<DamageType> more = rules->Battle->DamageTypeConfiguration->GetWeakAgainstForDamageType(type);
    const List<DamageType> less = rules->Battle->DamageTypeConfiguration->GetStrongAgainstForDamageType(type);
    const DamageType victim = more.IsEmpty() ? DamageType::None : more.First();
    const DamageType resistant = less.IsEmpty() ? DamageType::None : less.First();
    PrepareDamageRelation(type, victim, Language::GetDamageTypeStrengthDescription(type),
        TextKey::Format("card.stat.damage_type.description_tower", {name(type), name(victim), name(resistant)}));

    ExplainOnClick(
        *_levelButton, "card.stat.level", TextKey::Format("card.stat.level.description", {_card.Level, maxLevel}));
    PrepareCard(tower);
}

// Spells pass no next stats and set no damage relation, and PrepareCard() hides the relation and
// level buttons for them.
void CardInformationDialog::PrepareSpell(const SpellConfigId& id)
{
    const SpellConfiguration& spell
        = *GLH::Resolve(id, _configurationManager->LogicConfiguration()->Battle->Spells->Cards);
    PrepareStats(MakeSpellStats(spell), {});
    PrepareCard(spell);
}

// The common last step for all three kinds. The parts that not every kind uses are switched both
// on and off here, so none depends on its earlier state.
void CardInformationDialog::PrepareCard(const ICardConfiguration& card)
{
    const DamageType element = card.MonsterDamageType;
    const CardClientData& look = GLH::Resolve(element, _configurationManager->CardConfiguration().CardClientData);
    const bool isSpell = bool(_card.ConfigId.AsSpellConfigId());

    _cardTitle->SetKey(Language::GetCardNameKey(_card.ConfigId));
    _descriptionText->SetKey(Language::GetCardDescriptionKey(_card.ConfigId));
    _descriptionText->Object().SetActive(bool(_card.ConfigId.AsTowerConfigId()));
    _previewBackground->SetSprite(look.PreviewBackground.Get());
    _picture->Show(_card);
    _greatPickMarker->SetActive(_options.IsGreatPick);
    _relationButton->Object().SetActive(!isSpell);

    _levelButton->Object().SetActive(!isSpell);
    // The level and the monster's rank take turns: a monster from a battle shows its rank, and any
    // other card its level.
    _levelText->Object().SetActive(!_battleMonster);
    _levelText->SetNumber(_card.Level);
    _monsterRank->Object().SetActive(bool(_battleMonster));

    PrepareRarity(card.Rarity);
    SetRequiredItemsForLevelUp(card.Rarity);
    PrepareResources(element);
    // Needs a monster as well as the option. PrepareWeaknesses() tests the same option before it
    // fills this section.
    _weaknesses->SetActive(_options.ShowWeaknessesExtraInfo && _card.ConfigId.AsMonsterConfigId());
}

void CardInformationDialog::PrepareRarity(RarityType rarity)
{
    const TextKey name = Language::GetRarityNameKey(rarity, false);
    const RarityColors& colors = UiStyles::Instance().GetRarityTypeColor(rarity);
    _rarityText->SetKey(name);
    // The colours are given per corner, two for the top and two for the bottom, which makes the
    // gradient vertical.
    _rarityText->SetGradient({colors.TextTop, colors.TextTop, colors.TextBottom, colors.TextBottom});
    // The enum value counts from zero, so value 0 lights one star and value 2 lights three. The
    // same number picks the sprite below, so _raritySprites must follow the order of the enum.
    for (int i = 0; i < _rarityStars.Count(); ++i)
        _rarityStars[i]->SetActive(i <= int(rarity));
    _rarityButton->Object().Require<Engine::Image>().SetSprite(_raritySprites[int(rarity)].Get());
    ExplainOnClick(*_rarityButton, "card.stat.rarity", name);
}

// The card's own type stands on the left. On the right is what hurts it, for a monster, or what it
// hurts, for a tower.
void CardInformationDialog::PrepareDamageRelation(
    DamageType type, DamageType other, const TextKey& text, const TextKey& message)
{
    const bool isMonster = bool(_card.ConfigId.AsMonsterConfigId());
    _relationLeft->SetSprite(CardClientData::GetDamageTypeIcon(type));
    _relationRight->SetSprite(CardClientData::GetDamageTypeIcon(other));
    // A negative width scale mirrors the arrow, as the damage goes the other way for a monster.
    _relationArrow->SetLocalScale({isMonster ? -1.0f : 1.0f, 1, 1});
    _relationText->SetKey(text);
    ExplainOnClick(*_relationButton,
        TextKey::Format("card.stat.damage_type", {Language::GetDamageTypeTextKey(type, false)}), message);
}

void CardInformationDialog::ExplainOnClick(QorButton& button, const TextKey& title, const TextKey& message)
{
    // The handler is stored in the very button it refers to, so the reference lasts as long as it
    // is needed. The rectangle is read at the tap, which puts the box where the button is by then.
    button.OnClick = [screens = _activityManager, &button, title, message] {
        screens->ShowInformationBox(title, message, button.Rectangle());
    };
}

// ---- Rows ----------------------------------------------------------------------------------------------------------

CardStatUi& CardInformationDialog::AddRow(int columns)
{
    // Rows are kept and reused when the dialog is prepared again. A new copy is made only when all
    // existing ones are in use.
    if (_rowCount == _rows.Count())
        _rows.Add(Copy(*_statTemplate, &_statsContainer->Object()).Require<CardStatUi>());
    CardStatUi& row = *_rows[_rowCount++];
    constexpr float Gap = 14;
    const Engine::Vector2 size = Engine::Rectangle::Of(*_statTemplate)->Size();
    if (columns == 2)
        _usedPlaces += _usedPlaces % 2;
    const int line = _usedPlaces / 2;
    row.Rectangle().SetInset(Engine::Edge::Top, float(line) * (size.Y + Gap), size.Y);
    row.Rectangle().SetInset(_usedPlaces % 2 ? Engine::Edge::Right : Engine::Edge::Left, 0,
        columns == 2 ? _statsContainer->Size().X : size.X);
    // The last line has no gap beneath it. With rows 50 high, two lines give 2 * 64 - 14 = 114.
    _statsContainer->SetSize(Engine::Axis::Vertical, float(line + 1) * (size.Y + Gap) - Gap);
    _usedPlaces += columns;
    return row;
}

// Fills one row per visible stat. When upgrading is possible, next must list the same stats in the
// same order, because the two are matched by index.
void CardInformationDialog::PrepareStats(const CardStats& stats, const CardStats& next, const TowerClientData* tower)
{
    // The next values appear only if the level-up could be done now. With an empty next the card
    // isn't looked up at all.
    const bool canLevelUpNow = !next.IsEmpty() && Cards().CanLevelUpCard(_ownedCard) == OperationResult::Ok;
    // Keeps the stats of the previous run for the comparison below. On the first run they are
    // empty, so nothing is animated.
    const CardStats before = std::exchange(_stats, stats);
    _rowCount = _usedPlaces = 0;
    for (int i = 0; i < stats.Count(); ++i) {
        // A hidden stat takes no place in the grid, but still counts in the index, which keeps
        // next and before aligned.
        if (stats[i]->IsHidden(tower))
            continue;
        CardStatUi& row = AddRow(1);
        row.InitStat(stats[i], canLevelUpNow ? next[i] : Ref<const ICardStat>(), *_activityManager);
        // An update may have added some.
        if (i < before.Count() && before[i]->ChangesInLevelUp(stats[i].Get()))
            row.AnimateLevelUp();
    }
}

// These rows span both columns, so they start below the last stat even if it left the place beside
// it free.
void CardInformationDialog::PrepareMonsterRows(const MonsterDefinition& monster)
{
    if (IsSpecial(monster.Category))
        AddRow(2).InitMonsterCategory(monster.Category, *_activityManager);
    for (const auto& property : monster.Properties)
        AddRow(2).InitMonsterProperty(
            *property, monster.Category, *_configurationManager->LogicConfiguration(), *_activityManager);
}

// ---- Whom a monster fears ------------------------------------------------------------------------------------------

void CardInformationDialog::PrepareWeaknesses(DamageType type, DamageType weakness)
{
    if (!_options.ShowWeaknessesExtraInfo)
        return;
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    _weaknessesText->SetKey("monster.weaknesses." + StringSharedUtils::ToSnakeCase(ToText(type)));

    // Collects the player's own towers that deal the type the monster is weak to. With none, the
    // list of cards stays empty.
    CardsState::CardList towers;
    for (const auto& tower : Cards().OwnedTowers().Values()) {
        if (tower->Definition.GetDamageType(rules) == weakness)
            towers.Add(tower);
    }
    // Stable, so towers that compare equal keep the order in which they were collected, and the
    // same ones make the cut every time.
    std::stable_sort(towers.begin(), towers.end(), [&](const auto& a, const auto& b) {
        return CardSorter::CompareCardDefinitions(a->Definition, b->Definition, rules) < 0;
    });
    QorCore::UiTools::DestroyAllChildrenImmediate(*_strongCards);
    constexpr int MostCards = 3;
    for (int i = 0; i < std::min(towers.Count(), MostCards); ++i) {
        MiniCard& card = Copy(*_miniCardTemplate, _strongCards.Get()).Require<MiniCard>();
        // Captures the activity manager and the tower, not the dialog, so the tap doesn't rely on
        // this dialog.
        card.Init(towers[i]->Definition, [screens = _activityManager, tower = towers[i]] {
            screens->ShowCardInformationDialog(tower->Definition, tower->Id);
        });
    }
}

// ---- The next level ------------------------------------------------------------------------------------------------

void CardInformationDialog::SetRequiredItemsForLevelUp(RarityType rarity)
{
    // Runs for every kind of card and again when the configuration changes, so it also has to hide
    // the panel and not just fill it.
    _costPanel->SetActive(UpgradeUnlocked());
    if (!UpgradeUnlocked())
        return;
    const bool isAtMaxLevel = Cards().IsCardAtMaxLevel(_card, rarity);
    _maxLevelContents->SetActive(isAtMaxLevel);
    _costContainer->SetActive(!isAtMaxLevel);
    // The first child survives each refill, so a copied cost item must never be the first in the
    // container.
    QorCore::UiTools::DestroyAllChildrenExceptFirstImmediate(*_costContainer);
    const std::optional<Bag> cost = Cards().GetLevelUpCost(_ownedCard);
    // Without a cost to name, the container is left without cost items.
    if (!cost)
        return;
    for (const auto& [id, amount] : cost->GetUniqueContents())
        Copy(*_costTemplate, _costContainer.Get()).Require<CostItem>().Initialize(id, amount);
}

/// Gold, and all emblems of the element.
void CardInformationDialog::PrepareResources(DamageType element)
{
    // Stays empty when upgrading isn't possible, and is still passed on below, which replaces the
    // resources of an earlier run.
    List<EntityConfigId> resources;
    if (UpgradeUnlocked()) {
        resources.Add(CurrencyType::Gold);
        const InventoryConfiguration& inventory = *_configurationManager->LogicConfiguration()->Inventory;
        // Goes through the members of the enum, so a rarity added there appears here by itself and
        // needs an emblem for every element.
        for (const auto& rarity : EnumInfoOf(RarityType()).Members())
            resources.Add(ItemConfigId(inventory.GetEmblemByRarityAndElement(RarityType(rarity.Value), element)->Id));
    }
    OverrideShownResources(resources);
    UpdateResourcesContainer();
}

void CardInformationDialog::PrepareButtons()
{
    _button->Object().SetActive(_options.Button.has_value());
    // Text and style are overwritten just for the level-up button. One supplied by the caller is
    // shown as it came.
    if (_options.Button && UpgradeUnlocked()) {
        const OperationResult result = Cards().CanLevelUpCard(_ownedCard);
        _options.Button->TextKey
            = result == OperationResult::MaximumLevelReached ? "common.max_level" : "common.level_up";
        // Gray covers every reason against a level-up. LevelUp() has notices for missing items or
        // gold and for the maximum level.
        _options.Button->Style = result == OperationResult::Ok ? GenericButtonStyle::Green : GenericButtonStyle::Gray;
    }
    if (_options.Button)
        _button->Configure(*_options.Button);
    // Keeps the width and takes the height from the content, so the rows and costs must be in
    // place before this.
    SetExactSize({DialogSizer()->Size().X, _content->SizesAlong(Engine::Axis::Vertical).Preferred});
}

void CardInformationDialog::LevelUp()
{
    if (!_gameProgressManager->CurrentProgress().UpgradingUnlocked())
        return _activityManager->ShowLightweightNotification("common.coming_soon");
    // Asked again at the tap, because the player's items may have changed since the button was
    // styled.
    switch (Cards().CanLevelUpCard(_ownedCard)) {
    case OperationResult::Ok:
        // Nothing is refreshed here: the dialog follows through the OnCardLevelUp event that
        // EnterDialog() subscribes to.
        return _gameProgressManager->LevelUpCard(_ownedCard);
    case OperationResult::NotEnoughItems:
    case OperationResult::NotEnoughGold:
        return _activityManager->ShowLightweightNotification("card_upgrade.insufficient_resources");
    case OperationResult::MaximumLevelReached:
        return _activityManager->ShowLightweightNotification("card_upgrade.max_level");
    case OperationResult::CardNotExist:
        return _activityManager->ShowLightweightNotification("card_upgrade.card_not_exist");
    default:
        return;
    }
}

void CardInformationDialog::EnterDialog()
{
    Heard.Add(_gameProgressManager, &GameProgressManager::OnCardLevelUp, [this](const auto&) { OnCardLevelUp(); });
    // The button would name an old price, and a tap take the new one.
    Heard.Add(_configurationManager, &ConfigurationManager::OnConfigurationUpdated, [this] {
        SetRequiredItemsForLevelUp(_card.GetRarity(*_configurationManager->LogicConfiguration()));
        PrepareButtons();
    });
    const ViewHeader* const header = Engine::World::Current().Scenes().Find<ViewHeader>();
    // The header is optional. Its counters are hidden while the dialog shows the resources for
    // upgrading itself, and are remembered so that LeaveDialog() can bring them back.
    if (header && UpgradeUnlocked()) {
        _countersBeneath = header->Counters();
        _countersBeneath->SetActive(false);
    }
}

void CardInformationDialog::LeaveDialog()
{
    // Null when EnterDialog() hid nothing, and then there is nothing to restore.
    if (_countersBeneath)
        _countersBeneath->SetActive(true);
}

// The event's argument is ignored and the shown card is looked up by its id. Without an owned
// card, as for a monster from a battle, nothing happens.
void CardInformationDialog::OnCardLevelUp()
{
    const Ref<const CardInstance>* const card = Cards().OwnedCards.TryGetValue(_ownedCard);
    if (!card)
        return;
    // Must precede PrepareDialog(), which computes the stats from the level in _card. The old
    // stats are still in _stats, so the rows that changed get animated.
    _card = (*card)->Definition;
    _levelUpAnimator->Play("LevelUp");
    PrepareDialog();
    PrepareButtons();
    // Comes last because the lesson may point at the button, whose place is settled once
    // PrepareButtons() has resized the dialog, and because it checks the new level.
    HandleTutorialStepIfNeeded();
}

// ---- The lesson ----------------------------------------------------------------------------------------------------

void CardInformationDialog::HandleTutorialStepIfNeeded()
{
    using enum TutorialStepId;
    // Captures this, so the story below, which may end after the dialog is gone, gets it wrapped
    // in WhileAlive.
    const auto advance = [this] { _gameProgressManager->AdvanceOrCompleteCurrentTutorial(); };
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case ChestCollectionDetailsTap:
        _activityManager->AllowAllPlayerInput();
        return advance();
    case FirstLevelUpPickCard:
        return advance();
    case FirstLevelUpLevelUp:
        // Input is blocked before the story begins, so that no tap can reach the dialog in
        // between.
        _activityManager->BlockPlayerInput(Shade::Dark);
        return _activityManager->ShowCurrentTutorialStepStory(Engine::WhileAlive(this, advance));
    case FirstLevelUpMoreLevelUp: {
        const auto& lesson = _configurationManager->LogicConfiguration()->Tutorials->LevelUpTutorialConfig;
        // The step repeats after each level-up: with a LevelUpToLevel of 4, a card at 2 or 3
        // forces another tap, and at 4 the lesson moves on. It also moves on when no further
        // level-up is possible, since the player would otherwise be stuck on a button that can't
        // work.
        if (_card.Level < lesson.LevelUpToLevel && Cards().CanLevelUpCard(_ownedCard) == OperationResult::Ok)
            return _activityManager->ForcePlayerTap(_button->Rectangle(), PointerDirection::Right, Shade::None);
        // Lifts the restriction to the one button before the tutorial advances.
        _activityManager->AllowAllPlayerInput();
        return advance();
    }
    default:
        return;
    }
}

} // namespace Client
