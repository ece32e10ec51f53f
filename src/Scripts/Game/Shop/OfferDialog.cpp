/*
 * Fills the product dialog with a bag's cards: the rarest goes to the large card, the others to
 * the small ones. Preparing runs again when the configuration changes, so every slot is set or
 * hidden anew. The dialog closes once the rules report the shown product as sold out.
 */
#include "OfferDialog.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/MiniCard.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/GameTimer.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopState.h"
#include "ProductOffer.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(OfferDialog)
{
    describe.Field("timeLeft", &OfferDialog::_timerText)
        .Field("best", &OfferDialog::_highlightedCard)
        .Field("cards", &OfferDialog::_cards);
}

void OfferDialog::PrepareDialog()
{
    ProductDialog::PrepareDialog();
    _timerText->SetKeyWithTimer([this] {
        const auto timer = Progress().ShopState->ActiveStarterOfferTimer();
        return timer ? timer->SecondsLeft() : 0;
    });
    ShowCards();
}

void OfferDialog::ShowCards()
{
    const auto contents = dynamic_cast<const BagProductDefinition&>(ShownProduct()).Contents().GetUniqueContents();
    List<CardDefinition> cards;
    for (const EntityConfigId& id : contents.Keys())
        cards.Add({id.AsCardConfigId(), 1});
    const LogicConfiguration& rules = *Progress().GetConfig();
    const auto isLessRare
        = [&](const CardDefinition& a, const CardDefinition& b) { return a.GetRarity(rules) < b.GetRarity(rules); };
    // Among equally rare cards the first wins: with rarities 1, 3, 3 it is the second card.
    const auto best = std::max_element(cards.begin(), cards.end(), isLessRare);
    const auto show = [this](auto& face, const CardDefinition& card) {
        face.Init(card, [this, card] { Screens().ShowCardInformationDialog(card); });
    };
    show(*_highlightedCard, *best);
    // Taken out so that the small cards don't repeat it. Of 3 cards 2 remain, and with 4 slots the
    // last two are hidden.
    cards.RemoveAt(int(best - cards.begin()));
    for (int i = 0; i < _cards.Count(); ++i) {
        const bool isFilled = i < cards.Count();
        _cards[i]->Object().Parent()->SetActive(isFilled);
        if (isFilled)
            show(*_cards[i], cards[i]);
    }
}

bool OfferDialog::CloseOnProductClaimed(const ProductDefinition&) const
{
    // Whatever was claimed, the rules decide. A withdrawn product gives ItemUnavailable instead,
    // so its dialog stays open.
    return ProductOffer::CanPurchase(ShownProduct(), Progress()) == OperationResult::SoldOut;
}

} // namespace Client
