/*
 * Shows the tower or monster deck by copying a card template into a fixed list of slots.
 * Initialize() empties and refills the slots from the player's current progress, and AddCard()
 * ties the caller's click handlers to each card. FlashMissingCards() has no list of free slots: it
 * finds them as active slots without children. Initialize() must therefore have run before it, and
 * nothing but cards may be put into a slot.
 */
#include "DeckInfoPanel.h"

#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Tasks/Task.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;
using Engine::Color;
using Engine::Handle;

DESCRIBE_CLASS(DeckInfoPanel)
{
    describe.Field("card", &DeckInfoPanel::_cardTemplate)
        .Field("slots", &DeckInfoPanel::_slots)
        .Inject("gameProgressManager", &DeckInfoPanel::_gameProgressManager);
}

void DeckInfoPanel::Initialize(CardType cardType, const Options& options)
{
    // Must come first, as the progress manager used below is injected.
    EnsureInjection();
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    const LogicConfiguration& configuration = *progress.GetConfig();
    const CardsState& cards = *progress.CardsState;
    const bool isTower = cardType == CardType::Tower;
    const CardsState::Deck& deck = isTower ? cards.TowerDeck : cards.MonsterDeck;
    const int deckSize = isTower ? cards.CurrentTowerDeckSize() : cards.CurrentMonsterDeckSize();
    const List<DamageType> weaknesses
        = configuration.Battle->DamageTypeConfiguration->GetWeaknessesForDamageTypes(options.MonsterDamageTypes);
    // Until the onboarding tutorial is completed no card is marked as a great pick, however well
    // it counters the monsters.
    const bool knowsLessons = progress.TutorialsState->IsTutorialCompleted(TutorialId::Onboarding);

    for (int i = 0; i < _slots.Count(); ++i) {
        Engine::SceneObject& slot = _slots[i]->Object();
        // Removed at once, because a leftover child would make a free slot look taken to
        // FlashMissingCards().
        QorCore::UiTools::DestroyAllChildrenImmediate(slot);
        // With 6 slots, a deck size of 5 and 3 cards, slots 0 to 2 get cards, 3 and 4 stay visible
        // but empty, and 5 is hidden.
        slot.SetActive(i < deckSize);
        if (i >= deck.Count())
            continue;
        const CardInstance& card = *GLH::Resolve(deck[i], cards.OwnedCards);
        AddCard(
            slot, card, knowsLessons && DamageTypeConfiguration::IsGreatPick(card, weaknesses, configuration), options);
    }
}

void DeckInfoPanel::AddCard(
    Engine::SceneObject& slot, const CardInstance& card, bool isGreatPick, const Options& options) const
{
    // Passes an empty handler on as null instead of wrapping it, since calling an empty
    // std::function throws. The inner lambda copies the action and the card, so a later tap
    // doesn't depend on references that ended with this call.
    const auto withCard = [&](const auto& action) -> std::function<void()> {
        if (!action)
            return nullptr;
        return [=] { action(card, isGreatPick); };
    };
    Copy(*_cardTemplate, &slot)
        .Init(card.Definition, withCard(options.OnCardClick), withCard(options.OnCardLongClick), card.Id,
            {.IsGreatPick = isGreatPick,
                .HideRarity = options.HideRarity,
                .HideLevelUpIndicator = options.HideLevelUpIndicator});
}

void DeckInfoPanel::FlashMissingCards()
{
    constexpr float Duration = 0.4f;

    std::vector<Handle<Engine::Image>> emptySlots;
    for (const Handle<Engine::Image>& slot : _slots) {
        if (slot->Object().IsActive() && slot->Object().ChildCount() == 0)
            emptySlots.push_back(slot);
    }
    // The weight of the resting colour falls from 1 at phase 0 to 0 at phase 0.5, which is pure
    // red, and is back at 1 at phase 1.
    const auto show = [emptySlots, rest = _slots.First()->GetColor()](float phase) {
        for (const Handle<Engine::Image>& slot : emptySlots) {
            // The tween outlasts this call, so a slot may be gone by the time its colour is set.
            if (slot)
                slot->SetColor(Color::Lerp({1, 0, 0}, rest, std::abs(2 * phase - 1)));
        }
    };
    QorCore::StartTask(*this, QorCore::Task::GenericTween(Duration, show));
}

} // namespace Client
