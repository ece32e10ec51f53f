#include "OfferDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/CloseOnceOnTop.h"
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
    describe.Field("title", &OfferDialog::_titleText)
        .Field("timeLeft", &OfferDialog::_timerText)
        .Field("buy", &OfferDialog::_buyButton)
        .Field("best", &OfferDialog::_highlightedCard)
        .Field("cards", &OfferDialog::_cards)
        .Inject("gameProgressManager", &OfferDialog::_gameProgressManager)
        .Inject("activityManager", &OfferDialog::_activityManager);
}

void OfferDialog::PrepareDialog()
{
    _titleText->SetKey(Language::GetShopProductNameKey(_productDefinition->Id));
    _timerText->SetKeyWithTimer([this] {
        const auto timer = _gameProgressManager->CurrentProgress().ShopState->ActiveStarterOfferTimer();
        return timer ? timer->SecondsLeft() : 0;
    });
    ShowCards();
}

void OfferDialog::ShowCards()
{
    const auto contents = _productDefinition.As<const BagProductDefinition>()->Contents().GetUniqueContents();
    List<CardDefinition> cards;
    for (const EntityConfigId& id : contents.Keys())
        cards.Add({id.AsCardConfigId(), 1});
    const LogicConfiguration& rules = *_gameProgressManager->CurrentProgress().GetConfig();
    const auto isLessRare
        = [&](const CardDefinition& a, const CardDefinition& b) { return a.GetRarity(rules) < b.GetRarity(rules); };
    const auto best = std::max_element(cards.begin(), cards.end(), isLessRare);
    const auto show = [this](auto& face, const CardDefinition& card) {
        face.Init(card, [this, card] { _activityManager->ShowCardInformationDialog(card); });
    };
    show(*_highlightedCard, *best);
    cards.RemoveAt(int(best - cards.begin()));
    for (int i = 0; i < cards.Count(); ++i)
        show(*_cards[i], cards[i]);
}

void OfferDialog::EnterDialog()
{
    _heard.Add(_activityManager, &ActivityManager::OnProductBagCollected, [this](const ProductDefinition&) {
        const GameProgress& progress = _gameProgressManager->CurrentProgress();
        if (ProductOffer::CanPurchase(*_productDefinition, progress) == OperationResult::SoldOut)
            CloseOnceOnTop(*this, *_activityManager);
    });
}

} // namespace Client
