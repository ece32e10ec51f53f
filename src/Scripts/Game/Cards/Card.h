/*
 * Holds what full-size and small cards have in common: handles to the parts of the face, a copy of
 * the definition on show and the questions other code asks about it. Init fills a card from a bare
 * definition or from an instance; SetInteractable, SetGlow and ShowInDeckTag then adjust it, as a
 * grid cell does after each Init. Subclasses vary the look through the virtual methods and reach
 * shared parts through the protected accessors.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Monsters/MonsterCategory.h"

namespace GameLogic {

class ICardConfiguration;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;

/// The face of a card.
class Card : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Card, QorCore::QorBehaviour);

public:
    /// Without a click action the card ignores taps.
    void Init(const GameLogic::CardDefinition& cardDefinition, std::function<void()> onClick = nullptr,
        std::function<void()> onLongClick = nullptr, bool isGreatPick = false, bool hideRarity = false);
    // An instance brings an id along with its definition; a bare definition has none to offer for
    // InstanceId.
    void Init(const GameLogic::CardInstance& cardInstance, std::function<void()> onClick = nullptr,
        std::function<void()> onLongClick = nullptr, bool isGreatPick = false, bool hideRarity = false);

    virtual void SetInteractable(bool isInteractable);
    void ShowInDeckTag(bool show);
    /// In the colour of its damage type.
    void SetGlow(bool show);

    const GameLogic::CardDefinition& Definition() const { return _cardDefinition; }
    /// Set for cards that the player owns.
    const GameLogic::CardInstanceId& InstanceId() const { return _cardInstanceId; }
    // The config id knows its own kind: each of these conversions yields something that tests
    // false when the card is of another kind.
    bool IsTower() const { return bool(_cardDefinition.ConfigId.AsTowerConfigId()); }
    bool IsMonster() const { return bool(_cardDefinition.ConfigId.AsMonsterConfigId()); }
    bool IsSpell() const { return bool(_cardDefinition.ConfigId.AsSpellConfigId()); }
    /// Regular for towers and spells.
    GameLogic::MonsterCategory MonsterCategory() const { return _monsterCategory; }
    LongClickQorButton* Button() const { return _button.Get(); }
    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

protected:
    /// Small cards show a monster's head, and no level of it.
    virtual bool UseSmallMonsterPreview() const { return false; }
    virtual void UpdateLayout(const GameLogic::ICardConfiguration& configuration);

    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    // These accessors dereference their handles, so both objects must be assigned on the card.
    // MiniCard uses the second to switch the stars off.
    Engine::SceneObject& CardBack() const { return *_cardBack; }
    Engine::SceneObject& RarityContainer() const { return *_rarityContainer; }

private:
    void ShowLevel(bool show) const;

    Engine::Handle<Engine::Image> _frame;
    Engine::Handle<Engine::SceneObject> _cardBack;
    Engine::Handle<QorCore::QorTextUI> _levelLabel;
    Engine::Handle<Engine::SceneObject> _levelContainer;
    Engine::Handle<Engine::SceneObject> _rarityContainer;
    /// The first one stands for Common.
    Support::List<Engine::Handle<Engine::SceneObject>> _rarityIndicators;
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<Engine::SceneObject> _inDeckTag;
    Engine::Handle<Engine::Image> _glow;
    Engine::Handle<Engine::SceneObject> _greatPickMarker;
    Engine::Handle<LongClickQorButton> _button;

    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    // Held by value, so the card doesn't depend on the lifetime of what Init was given, and the
    // reference from Definition stays valid as long as the card does.
    GameLogic::CardDefinition _cardDefinition;
    GameLogic::CardInstanceId _cardInstanceId;
    GameLogic::MonsterCategory _monsterCategory {};
    bool _hideRarity = false;
};

} // namespace Client
