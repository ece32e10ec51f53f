/*
 * Fills a scrolling grid with invented cards, one for each tower that can be owned, as soon as a
 * valid progress exists. The progress only supplies the list of towers; levels and statuses are
 * made up from running numbers.
 */
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Cards/CardScroll.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

using namespace GameLogic;

/// Shows one of every tower, with each mark that a card in a grid can have.
class OwnedCards final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(OwnedCards, QorCore::QorBehaviour);

protected:
    void OnFrame() override
    {
        // The flag is set only once the progress is valid, because || skips the exchange before
        // that. Later frames return here.
        if (!_gameProgressManager->HasValidGameProgress() || std::exchange(_isShown, true))
            return;
        const auto& progress = _gameProgressManager->CurrentProgress();
        Support::List<Ref<const CardInstance>> cards;
        // Count is read before the card is added: the first card gets id 1 and level 1, the tenth
        // id 10 and level 1 again.
        for (const auto& id : progress.GetConfig()->Battle->GetOwnableTowers(progress.Time)->Keys())
            cards.Add(New<CardInstance>(CardInstanceId(cards.Count() + 1), CardDefinition(id, 1 + cards.Count() % 9)));
        CardScroll::Look look;
        // Statuses repeat after ten cards but levels after nine, so the pairs of both vary: card 1
        // has status 1, card 10 has status 0.
        look.GetCardStatus = [](const CardInstance& card) { return CardStatus(card.Id.ToLong() % 10); };
        look.UseMiniCards = _isMini;
        _cards->Configure(cards, nullptr, nullptr, look);
    }

private:
    Engine::Handle<CardScroll> _cards;
    bool _isMini = false;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    bool _isShown = false;
};

DESCRIBE_CLASS(OwnedCards)
{
    describe.Field("cards", &OwnedCards::_cards)
        .Field("mini", &OwnedCards::_isMini)
        .Inject("gameProgressManager", &OwnedCards::_gameProgressManager);
}

} // namespace Client
