#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "GameLogic/Bag.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class CardDefinition;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class MiniCard;

/// One thing of a reward: a card, or a picture with its name and how much there is of it.
class RewardEntry final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(RewardEntry, QorCore::QorBehaviour);

public:
    using CardAction = std::function<void(const GameLogic::CardDefinition&)>;

    /// Everything but a card shows its explanation when touched. The format is the key of a text that takes the amount.
    void Init(const GameLogic::BagEntry& entry, CardAction onCardClick, const std::string& customAmountFormat);

    const GameLogic::EntityConfigId& Id() const { return _id; }
    /// The one that takes the touches.
    QorButton& Button() const { return *_shownButton; }
    /// What it sounds like when it arrives.
    const QorCore::OptionalUiSfxVariantReference& Sound() const;

private:
    /// The background and sound of a currency.
    struct Look {
        DESCRIBED_RECORD(Look);

        Engine::Handle<Engine::Sprite> Stage;
        QorCore::OptionalUiSfxVariantReference Sound;
        /// False where the name would be too long.
        bool HasName = true;
    };

    void PrepareAsCard(const GameLogic::CardConfigId& card, CardAction onCardClick);
    void PrepareAsOther(const GameLogic::BagEntry& entry, const std::string& customAmountFormat);
    const Look& FindLook() const;

    Engine::Handle<Engine::SceneObject> _cardContainer;
    Engine::Handle<Engine::SceneObject> _otherContainer;
    Engine::Handle<MiniCard> _card;
    Engine::Handle<QorButton> _button;
    Engine::Handle<Engine::Image> _image;
    Engine::Handle<Engine::Image> _stage;
    Engine::Handle<QorCore::QorTextUI> _name;
    Engine::Handle<QorCore::QorTextUI> _amount;
    Engine::Handle<Engine::SceneObject> _rarityStarsParent;
    Support::IndexedDictionary<GameLogic::CurrencyType, Look> _currencyLooks;
    Look _energyLook;
    Look _otherLook;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    GameLogic::EntityConfigId _id;
    Engine::Handle<QorButton> _shownButton;
};

} // namespace Client
