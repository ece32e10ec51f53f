#pragma once

#include "CommonUI/GenericButton.h"
#include "Core/AbstractDialog.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/Towers/TowerDefinition.h"

namespace Client {

using namespace GameLogic;

class ActivityManager;
class Card;
class ConfigurationManager;
class GameProgressManager;

/// What a card's information offers beside the card.
struct CardInformationOptions {
    /// In place of closing the dialog.
    std::function<void()> OnClose;
    /// Where the card can't be levelled up.
    std::optional<ButtonInfo> Button;
    /// The player can level the card up, once he may do so at all.
    bool IsUpgradingAllowed = false;
    bool IsGreatPick = false;
    /// Of a monster, with the towers that it fears.
    bool ShowWeaknesses = false;
};

/// Shows all about one card, and levels it up.
class CardInformationDialog final : public AbstractDialog {
    DESCRIBED_CLASS(CardInformationDialog, AbstractDialog);

public:
    /// The id is empty for a card that the player doesn't own.
    void ConfigureDialog(
        const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options);
    void ConfigureInBattleMonsterDialog(const MonsterDefinition& monster);
    void ConfigureInBattleTowerDialog(const TowerDefinition& tower);

    std::string TrackingId() const override { return "CardInformation"; }
    void PrepareDialog() override;

private:
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<QorCore::QorTextUI> _description;
    Engine::Handle<Card> _face;

    CardDefinition _card;
    CardInstanceId _ownedCard;
    CardInformationOptions _options;
};

} // namespace Client
