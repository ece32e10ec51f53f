#pragma once

#include "Core/Screens/Activity.h"
#include "GameLogic/Cards/CardInstance.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

class Bag;
class CardPackProductDefinition;
class FuseCardsOperation;
class LogicConfiguration;

} // namespace GameLogic

namespace Engine {

class Sprite;

} // namespace Engine

namespace Client {

class CardReceivingViewController;
class ConfigurationManager;
class GameProgressManager;

enum class CardReceivingType { CardFusionResults, CardPackOpening };

/// Reveals new cards one by one, from a pack or a fusion. The player owns them already.
class CardReceivingActivity final : public Activity {
    DESCRIBED_CLASS(CardReceivingActivity, Activity);

public:
    using CardList = Support::List<Support::Ref<const GameLogic::CardInstance>>;

    void ConfigureForCardPackOpening(
        const Support::Ref<const GameLogic::CardPackProductDefinition>& pack, const CardList& cards);
    void ConfigureForCardFusionResults(const Support::Ref<const GameLogic::FuseCardsOperation>& operation,
        std::function<void()> onBonusRevealed, std::function<void()> onConcluded);

    /// The cauldron stays visible beneath.
    bool IsFullScreen() const override { return false; }
    bool BackActionPutsAppToBackground() const override { return true; }
    void HandleTutorialStepIfNeeded() override;

    Client::CardReceivingType CardReceivingType() const
    {
        return _cardPack ? CardReceivingType::CardPackOpening : CardReceivingType::CardFusionResults;
    }
    Engine::Sprite* CardPackIcon() const;
    const GameLogic::LogicConfiguration& LogicConfig() const;
    /// In display order.
    const CardList& Cards() const { return _cards; }
    /// What a fusion gave besides its card, or null.
    const GameLogic::Bag* BonusRewards() const;

    /// Whether the player owned none like it before, and none is revealed yet.
    bool IsNew(const GameLogic::CardInstance& card, const CardList& revealedCards) const;
    void HandlePlayerActionDuringTutorialIfNeeded();
    void OnBonusRevealed();
    void ConcludeCardReceiving();
    void ShowCardInfoDialog(const GameLogic::CardInstance& card);

private:
    CardReceivingViewController& ReceivingView() const;

    Support::Ref<const GameLogic::CardPackProductDefinition> _cardPack;
    Support::Ref<const GameLogic::FuseCardsOperation> _fuseCardsOperation;
    CardList _cards;
    std::function<void()> _onBonusRevealed;
    std::function<void()> _onConcluded;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
