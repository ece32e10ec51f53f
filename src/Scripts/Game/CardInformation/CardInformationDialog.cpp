#include "CardInformationDialog.h"

#include "CommonUI/Language.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/Card.h"

namespace Client {

DESCRIBE_CLASS(CardInformationDialog)
{
    describe.Field("title", &CardInformationDialog::_title)
        .Field("description", &CardInformationDialog::_description)
        .Field("face", &CardInformationDialog::_face);
}

void CardInformationDialog::ConfigureDialog(
    const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options)
{
    _card = card;
    _ownedCard = ownedCard;
    _options = options;
    if (options.OnClose)
        ConfigureClose(options.OnClose);
}

void CardInformationDialog::ConfigureInBattleMonsterDialog(const MonsterDefinition& monster)
{
    ConfigureDialog(monster.ToCardDefinition(), {}, {.ShowWeaknesses = true});
}

void CardInformationDialog::ConfigureInBattleTowerDialog(const TowerDefinition& tower)
{
    ConfigureDialog(tower.ToCardDefinition(), {}, {});
}

void CardInformationDialog::PrepareDialog()
{
    _title->SetKey(Language::GetCardNameKey(_card.ConfigId));
    _description->SetKey(Language::GetCardDescriptionKey(_card.ConfigId));
    _face->Init(_card, nullptr, nullptr, _options.IsGreatPick);
}

} // namespace Client
