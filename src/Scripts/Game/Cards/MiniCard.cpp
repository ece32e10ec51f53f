/*
 * Adds to the common card what only the small form has: crests for monster categories and a
 * level-up badge. Both forms of Init end in the longer one, which lets Card::Init fill the face
 * first and then sets its own parts on or off, so a card can be filled anew.
 */
#include "MiniCard.h"

#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MiniCard)
{
    describe.Field("elite", &MiniCard::_eliteDecoration)
        .Field("champion", &MiniCard::_championDecoration)
        .Field("boss", &MiniCard::_bossDecoration)
        .Field("levelUp", &MiniCard::_levelUpBadge);
}

void MiniCard::Init(const CardDefinition& cardDefinition, std::function<void()> onClick)
{
    // With no id and a default look, the card shows no crest and no badge.
    Init(cardDefinition, std::move(onClick), nullptr, std::nullopt, {});
}

void MiniCard::Init(const CardDefinition& cardDefinition, std::function<void()> onClick,
    std::function<void()> onLongClick, std::optional<CardInstanceId> cardInstanceId, const Look& look)
{
    Card::Init(cardDefinition, std::move(onClick), std::move(onLongClick), look.IsGreatPick, look.HideRarity);
    const auto show = [&](const Engine::Handle<Engine::SceneObject>& decoration, GameLogic::MonsterCategory category) {
        // At most one crest matches, and a Regular monster gets none. The others are switched off,
        // which clears what an earlier card left.
        if (decoration)
            decoration->SetActive(look.IsPve && IsMonster() && MonsterCategory() == category);
    };
    show(_eliteDecoration, GameLogic::MonsterCategory::Elite);
    show(_championDecoration, GameLogic::MonsterCategory::Champion);
    show(_bossDecoration, GameLogic::MonsterCategory::Boss);
    // In levels the stars go for every kind of card, so towers, spells and regular monsters show
    // neither stars nor crest.
    RarityContainer().SetActive(!look.IsPve);
    if (!_levelUpBadge)
        return;
    if (cardInstanceId && !look.HideLevelUpIndicator)
        _levelUpBadge->Configure(cardInstanceId->ToString(), {HighlightType::LevelUpAvailable});
    else
        _levelUpBadge->Disable();
}

} // namespace Client
