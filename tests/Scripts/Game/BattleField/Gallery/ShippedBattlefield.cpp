/*
 * Puts one battlefield from the rules of the game into a scene, dressed in a chosen theme. On
 * waking, the component looks up the battlefield by its id, hands it to the view and refreshes
 * that, then replaces the ground and sets a copy of the slot object on each tower slot. The
 * described fields supply the view, the slot object, the id and the theme, so they must be filled
 * before OnWake runs.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Engine/Data/Describe.h"
#include "Game/BattleField/BattleFieldView.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

/// Shows a battlefield of the game in a theme.
class ShippedBattlefield final : public Engine::Component {
    DESCRIBED_CLASS(ShippedBattlefield, Engine::Component);

protected:
    void OnWake() override
    {
        const auto game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        const auto battlefield = game->Battle->Battlefields[GameLogic::BattlefieldConfigId(_battlefield)];
        _view->SetConfig(_theme, battlefield, nullptr);
        _view->Refresh();
        // Only the field itself: the ground around it would cover the neighbours.
        Engine::Mesh ground;
        ground.AddRect({{-16, -4}, {32, 48}}, {{}, Engine::Vector2::One}, 0xFFFFFFFF);
        Object().GetInChildren<Engine::MeshRenderer>()->SetMesh(ground);
        // The copies become children of this object and take the slot's position as a local one,
        // so they move along when the whole field is placed elsewhere.
        for (const auto& slot : battlefield->TowerSlots)
            Copy(*_slot, &Object()).SetLocalPosition(slot.Position.ToVector2<Engine::Vector2>());
    }

private:
    Engine::Handle<BattleFieldView> _view;
    Engine::Handle<Engine::SceneObject> _slot;
    std::string _battlefield;
    GameLogic::LevelTheme _theme {};
};

DESCRIBE_CLASS(ShippedBattlefield)
{
    // The fields are known to the data by these names, so a renamed member must keep its string.
    describe.Field("view", &ShippedBattlefield::_view)
        .Field("slot", &ShippedBattlefield::_slot)
        .Field("battlefield", &ShippedBattlefield::_battlefield)
        .Field("theme", &ShippedBattlefield::_theme);
}

} // namespace Client
