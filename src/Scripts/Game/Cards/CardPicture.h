#pragma once

#include "Engine/Interface/Image.h"
#include "GameLogic/Cards/CardInstance.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ConfigurationManager;

/// The picture on a card: a tower with its weapon, a monster or a spell, and the medal of its element.
class CardPicture final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(CardPicture, QorCore::QorBehaviour);

public:
    /// Small ones show a monster's head.
    void Show(const GameLogic::CardDefinition& card, bool isSmall = false);

private:
    void ShowTower(const GameLogic::TowerConfigId& id, GameLogic::DamageType element);
    void ShowThing(const GameLogic::CardConfigId& id, bool isSmall);

    Engine::Handle<Engine::Image> _medal;
    Engine::Handle<Engine::SceneObject> _tower;
    Engine::Handle<Engine::Image> _walls;
    Engine::Handle<Engine::SceneObject> _weapon;
    /// A monster or spell.
    Engine::Handle<Engine::Image> _thing;
    Engine::Handle<ConfigurationManager> _configurationManager;
    /// Keeps the assets of the picture loaded.
    Engine::Handle<Engine::DataAsset> _look;
};

} // namespace Client
