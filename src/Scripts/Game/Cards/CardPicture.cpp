/*
 * Draws a card's picture from the configured assets. Show sets the medal by damage type, then
 * switches on either the tower parts or the single image for monsters and spells, and hands over
 * to the matching private method. Both of these store the chosen asset in the same handle, so each
 * new picture replaces the hold on the last one.
 */
#include "CardPicture.h"

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "QorCore/UI/UiTools.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardPicture)
{
    describe.Field("medal", &CardPicture::_medal)
        .Field("tower", &CardPicture::_tower)
        .Field("walls", &CardPicture::_walls)
        .Field("weapon", &CardPicture::_weapon)
        .Field("thing", &CardPicture::_thing)
        .Inject("configurationManager", &CardPicture::_configurationManager);
}

void CardPicture::Show(const CardDefinition& card, bool isSmall)
{
    // Show may be called before the configuration manager has been injected, and the next line
    // already needs it.
    EnsureInjection();
    const DamageType element = card.GetDamageType(*_configurationManager->LogicConfiguration());
    const TowerConfigId& tower = card.ConfigId.AsTowerConfigId();
    _medal->SetSprite(CardClientData::GetDamageTypeIcon(element));
    _tower->SetActive(bool(tower));
    _thing->Object().SetActive(!tower);
    if (tower)
        ShowTower(tower, element);
    else
        ShowThing(card.ConfigId, isSmall);
}

void CardPicture::ShowTower(const TowerConfigId& id, DamageType element)
{
    auto& look = _configurationManager->BattleConfig().GetTowerData(id);
    _look = look;
    // The walls depend on the damage type alone; what tells towers of one type apart is the
    // weapon.
    _walls->SetSprite(Support::GLH::Resolve(element, _configurationManager->CardConfiguration().CardClientData)
                          .GetTowerIcon(element));
    // Without this, showing a second tower would put its weapon on top of the first one's.
    QorCore::UiTools::DestroyAllChildrenImmediate(*_weapon);
    Copy(look.WeaponPreviewObject(), _weapon.Get());
}

void CardPicture::ShowThing(const CardConfigId& id, bool isSmall)
{
    BattleClientConfiguration& looks = _configurationManager->BattleConfig();
    if (const MonsterConfigId& monster = id.AsMonsterConfigId()) {
        auto& look = looks.GetMonsterData(monster);
        _look = look;
        _thing->SetSprite(look.GetPreview(isSmall));
    } else {
        // Whatever is neither tower nor monster is looked up as a spell. Spells have one preview,
        // so isSmall makes no difference to them.
        auto& look = looks.GetSpellData(id.AsSpellConfigId());
        _look = look;
        _thing->SetSprite(look.GetPreview());
    }
}

} // namespace Client
