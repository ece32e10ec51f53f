/*
 * Fills a card widget from a card's definition. Both Init methods end in the one that takes a
 * definition: it finds the configuration for the kind of card, lets UpdateLayout choose frame,
 * stars and title, and passes the picture on to the CardPicture beside it. The button, title, tag,
 * glow and marker are optional, so one class serves layouts with different parts. The other
 * methods work on the stored definition, so Init has to come first.
 */
#include "Card.h"

#include "CardPicture.h"
#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/ICardConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(Card)
{
    describe.Field("frame", &Card::_frame)
        .Field("back", &Card::_cardBack)
        .Field("level", &Card::_levelLabel)
        .Field("milestone", &Card::_levelContainer)
        .Field("stars", &Card::_rarityContainer)
        .Field("rarity", &Card::_rarityIndicators)
        .Field("title", &Card::_title)
        .Field("inDeck", &Card::_inDeckTag)
        .Field("glow", &Card::_glow)
        .Field("greatPick", &Card::_greatPickMarker)
        .Field("button", &Card::_button)
        .Inject("configurationManager", &Card::_configurationManager)
        .Requires<CardPicture>();
}

void Card::Init(const CardInstance& cardInstance, std::function<void()> onClick, std::function<void()> onLongClick,
    bool isGreatPick, bool hideRarity)
{
    _cardInstanceId = cardInstance.Id;
    // Only the id is particular to an owned card; everything shown comes from its definition.
    Init(cardInstance.Definition, std::move(onClick), std::move(onLongClick), isGreatPick, hideRarity);
}

void Card::Init(const CardDefinition& cardDefinition, std::function<void()> onClick, std::function<void()> onLongClick,
    bool isGreatPick, bool hideRarity)
{
    // The configuration manager is injected and is read a few lines below, so it must be there by
    // now.
    EnsureInjection();
    _cardDefinition = cardDefinition;
    _hideRarity = hideRarity;
    // Only monsters with PvE details set a category. Without this reset, a reused card would keep
    // the one of the monster it showed before.
    _monsterCategory = GameLogic::MonsterCategory::Regular;
    const BattleConfiguration& battle = *_configurationManager->LogicConfiguration()->Battle;
    // The id holds one of three kinds, and the matching handler looks up its configuration.
    // UpdateLayout needs only the interface that they share.
    _cardDefinition.ConfigId.Match(
        [&](const MonsterConfigId& id) {
            const MonsterConfiguration& monster = *battle.GetMonsterConfiguration(id);
            if (monster.PveDetails)
                _monsterCategory = monster.PveDetails->Category;
            UpdateLayout(monster);
        },
        [&](const TowerConfigId& id) { UpdateLayout(*battle.GetTowerConfiguration(id)); },
        [&](const SpellConfigId& id) { UpdateLayout(*GLH::Resolve(id, battle.Spells->Cards)); });
    // Spells and monsters in the small preview go without a level.
    ShowLevel(IsTower() || (IsMonster() && !UseSmallMonsterPreview()));
    Object().Require<CardPicture>().Show(_cardDefinition, UseSmallMonsterPreview());

    // Read before the move below, after which the state of onClick is unspecified. A card without
    // a click handler is not interactable, even if it has one for long clicks.
    const bool isInteractable = bool(onClick);
    if (_button) {
        _button->OnClick = std::move(onClick);
        _button->OnLongClick = std::move(onLongClick);
    }
    SetInteractable(isInteractable);
    if (_greatPickMarker)
        _greatPickMarker->SetActive(isGreatPick);
}

// ---- What it shows -------------------------------------------------------------------------------------------------

void Card::ShowLevel(bool show) const
{
    _levelContainer->SetActive(show);
    if (show)
        _levelLabel->SetNumber(_cardDefinition.Level);
}

void Card::UpdateLayout(const ICardConfiguration& configuration)
{
    const DamageType damageType = configuration.MonsterDamageType;
    const CardClientConfiguration& cards = _configurationManager->CardConfiguration();
    const CardClientData& look = GLH::Resolve(damageType, cards.CardClientData);
    // Stars add up: rarity value 2 lights the indicators 0, 1 and 2. Hiding the rarity turns all
    // of them off, also those left on by an earlier card.
    for (int i = 0; i < _rarityIndicators.Count(); ++i)
        _rarityIndicators[i]->SetActive(!_hideRarity && i <= int(configuration.Rarity));
    const auto& frame = UseSmallMonsterPreview() ? look.MiniBase : look.SmallBase;
    // Spells share one frame, while towers and monsters get theirs by damage type.
    _frame->SetSprite(IsSpell() ? cards.CardFrameSmallSpell.Get() : frame.Get());
    if (_title)
        _title->SetKey(Language::GetCardNameKey(_cardDefinition.ConfigId));
}

// ---- Its state -----------------------------------------------------------------------------------------------------

void Card::SetInteractable(bool isInteractable)
{
    // Layouts without a button ignore the call.
    if (_button)
        _button->SetIsInteractable(isInteractable);
}

void Card::ShowInDeckTag(bool show)
{
    if (_inDeckTag)
        _inDeckTag->SetActive(show);
}

void Card::SetGlow(bool show)
{
    if (!_glow)
        return;
    // The colour is set on each call, as Init may have given the widget a card of another damage
    // type since.
    _glow->SetColor(UiStyles::Instance().GetDamageTypeColor(
        _cardDefinition.GetDamageType(*_configurationManager->LogicConfiguration())));
    _glow->Object().SetActive(show);
}

} // namespace Client
