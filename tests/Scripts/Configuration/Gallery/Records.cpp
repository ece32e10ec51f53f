/*
 * Fills a gallery when it wakes: the authored rules supply ids, damage types and rarities, and the
 * configuration manager supplies the pictures for them. Alliance symbols and flags come from the
 * client data alone. An entry is copied from a template into the current row, gets its name, and
 * then gets its picture, which for a tower is a copied scene object instead of a sprite. The
 * templates come in through the described fields and must be set before OnWake runs.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/AllianceClientConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Configuration/CardClientConfiguration.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ProfileClientConfiguration.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/Image.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "QorCore/UI/QorTextUI.h"

namespace Client {

using namespace GameLogic;
using Engine::Image;
using Engine::SceneObject;

/// Shows every record that has a picture, with its name.
class Records final : public Engine::Component {
    DESCRIBED_CLASS(Records, Engine::Component);

protected:
    void OnWake() override
    {
        // The path is relative, so the process must run in a folder that has content/rules.
        const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        for (const auto& [id, tower] : game->Battle->Towers)
            Copy(_manager->BattleConfig().GetTowerData(id).WeaponPreviewObject(), &AddCard(id, *tower, true));
        for (const auto& [id, monster] : game->Battle->Monsters)
            AddPicture(AddCard(id, *monster, false), _manager->BattleConfig().GetMonsterData(id).GetPreview(false));
        for (const auto& [id, spell] : game->Battle->Spells->Cards)
            AddPicture(AddCard(id, *spell, false), _manager->BattleConfig().GetSpellData(id).GetPreview());
        for (const auto& id : game->Profile->Avatars.Keys())
            AddThing(_manager->ProfileClientConfiguration().GetAvatar(id), id.ToString());
        const AllianceClientConfiguration& alliances = _manager->AllianceClientConfiguration();
        for (const auto& [id, symbol] : alliances.SymbolsClientData)
            AddThing(symbol.GetImage(), "banner " + id);
        for (const auto& [id, flag] : alliances.FlagsClientData)
            AddThing(flag.GetImage(), id);
        for (const auto& id : game->Shop->Products.Keys()) {
            const std::string name = Language::GetText(Language::GetShopProductNameKey(id));
            SetPicture(
                Add(*_product, 6, name), _manager->ShopClientConfiguration().GetShopProductClientData(id).GetIcon());
        }
    }

private:
    /// Entries of one template share rows.
    SceneObject& Add(const SceneObject& entry, int columns, const std::string& name)
    {
        // A row is also closed by a template with another name, so templates need distinct names
        // and copies must keep theirs. With 6 columns, the seventh product opens a second row.
        if (!_row || _row->ChildCount() == columns || _row->Child(0).Name() != entry.Name())
            _row = Copy(*_rowTemplate, &Object());
        SceneObject& added = Copy(entry, _row.Get());
        added.FindChild("Name")->Require<QorCore::QorTextUI>().SetLiteralText(name);
        return added;
    }

    /// Returns where the picture goes.
    SceneObject& AddCard(const CardConfigId& id, const ICardConfiguration& card, bool isTower)
    {
        SceneObject& face = *Add(*_face, 10, Language::GetText(Language::GetCardNameKey(id))).FindChild("Card");
        const CardClientConfiguration& cards = _manager->CardConfiguration();
        const CardClientData& look = cards.CardClientData[card.MonsterDamageType];
        // Spells share one frame; monsters and towers take theirs from the damage type.
        const auto& frame = id.AsSpellConfigId() ? cards.CardFrameSmallSpell : look.SmallBase;
        face.Require<Image>().SetSprite(frame.Get());
        face.FindChild("Medal")->Require<Image>().SetSprite(CardClientData::GetDamageTypeIcon(card.MonsterDamageType));
        face.FindChild("Tower")->SetActive(isTower);
        face.FindChild("Tower")->Require<Image>().SetSprite(look.GetTowerIcon(card.MonsterDamageType));
        // Rarity 0 gets one star and rarity 2 gets three.
        for (int i = 0; i <= int(card.Rarity); ++i)
            Copy(*_star, face.FindChild("Stars"));
        SceneObject& thing = *face.FindChild("Thing");
        // A tower's preview is copied in as an object, so the image of the place itself is
        // switched off.
        thing.Require<Image>().SetEnabled(!isTower);
        return thing;
    }

    // Gives monsters and spells one size and position, whatever the template says.
    static void AddPicture(SceneObject& thing, Engine::Sprite* picture)
    {
        thing.Require<Image>().SetSprite(picture);
        Engine::Rectangle::Of(thing)->SetSize({124, 124});
        Engine::Rectangle::Of(thing)->SetAnchoredPosition({0, 23});
    }

    /// Things without a name in the game show their ids.
    void AddThing(Engine::Sprite* picture, std::string id)
    {
        // Drops what stands before the first underscore: "flag_red" becomes "Red". Without an
        // underscore, find returns npos, npos + 1 wraps to 0, and the whole id stays, as in
        // "Banner lion".
        id = id.substr(id.find('_') + 1);
        id[0] = char(std::toupper(id[0]));
        SetPicture(Add(*_thing, 10, id), picture);
    }

    static void SetPicture(const SceneObject& entry, Engine::Sprite* picture)
    {
        // The thing and product templates need this path; the pictures of cards go where AddCard
        // says.
        entry.FindChild("Stage")->FindChild("Picture")->Require<Image>().SetSprite(picture);
    }

    // Made together with the component, so a world must be current by then.
    Engine::Handle<ConfigurationManager> _manager
        = Engine::World::Current().Resources().Own(std::make_unique<ConfigurationManager>());
    Engine::Handle<SceneObject> _rowTemplate;
    Engine::Handle<SceneObject> _face;
    Engine::Handle<SceneObject> _thing;
    Engine::Handle<SceneObject> _product;
    Engine::Handle<SceneObject> _star;
    // The row being filled, empty until the first entry. It is working state and so isn't
    // described below.
    Engine::Handle<SceneObject> _row;
};

DESCRIBE_CLASS(Records)
{
    // The name "row" stands for the template, not for the row being filled.
    describe.Field("row", &Records::_rowTemplate)
        .Field("face", &Records::_face)
        .Field("thing", &Records::_thing)
        .Field("product", &Records::_product)
        .Field("star", &Records::_star);
}

} // namespace Client
