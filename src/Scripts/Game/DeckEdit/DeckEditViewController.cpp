/*
 * Shows the deck being edited together with the player's cards. The working deck is the map from
 * slot to card: it starts as the saved deck, each tap may add or remove a card, and nothing is
 * stored until the save button hands it to the activity. Taps on the slots and in the scroll both
 * end in OnCardClicked, which looks the card up in the map to tell adding from removing. After a
 * change the statuses in the scroll and the save button are brought up to date from that map.
 */
#include "DeckEditViewController.h"

#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using QorCore::Task;
using QorCore::UiTools;

DESCRIBE_CLASS(DeckEditViewController)
{
    describe.Field("card", &DeckEditViewController::_cardInDeckTemplate)
        .Field("slots", &DeckEditViewController::_cardSlots)
        .Field("lock", &DeckEditViewController::_lockTemplate)
        .Field("landing", &DeckEditViewController::_landingLight)
        .Field("name", &DeckEditViewController::_title)
        .Field("waves", &DeckEditViewController::_monsterWaveObjects)
        .Field("waveHealth", &DeckEditViewController::_waveHealthBonusTexts)
        .Field("cards", &DeckEditViewController::_cardScroll)
        .Field("save", &DeckEditViewController::_saveButton)
        .Field("fillDeck", &DeckEditViewController::_monsterDeckHelperText);
}

void DeckEditViewController::PrepareView()
{
    const bool isMonsterDeck = Activity().DeckEditHelper().DeckType() == CardType::Monster;
    _saveButton->SetOnClick([this] { Activity().SubmitDeckAndClose(WorkingDeck()); });
    SetOnCloseButtonClick([this] { Activity().Close(); });
    _title->SetKey(isMonsterDeck ? "deckedit.title.pvp" : "deckedit.title");
    ShowWaves(isMonsterDeck);
    _landingLight->SetActive(false);
    InitDeck();
    // Counts the cards in the map, so the deck has to be filled in before.
    OnDeckUpdated();
    _cardScroll->ScrollToTop();
}

void DeckEditViewController::RefreshView()
{
    // Cards may have been levelled up.
    for (const auto& [slot, card] : _miniCardsInDeck)
        Show(card->Card(), card->Card().InstanceId());
    _cardScroll->Configure(
        Activity().DeckEditHelper().OwnedCards().Values().ToList(),
        [this](const CardInstance& card) { OnCardClicked(card); },
        [this](const CardInstance& card) { Activity().ShowCardInformationDialog(card); },
        {.GetCardStatus = [this](const CardInstance& card) { return GetCardStatus(card); },
            .MonsterWeaknesses = Activity().MonsterWeaknesses(),
            .UseMiniCards = true,
            .Padding = GridPadding {10, 10, 280, 90}});
}

/// Monsters come in the order of their slots, and those of later waves have more health.
void DeckEditViewController::ShowWaves(bool isMonsterDeck)
{
    for (const auto& wave : _monsterWaveObjects)
        wave->SetActive(isMonsterDeck);
    const List<Fix>& multipliers = Activity().LogicConfig().Pvp->WaveMonsterHealthMultiplier;
    for (int i = 0; i < _waveHealthBonusTexts.Count(); ++i) {
        // A multiplier of 1.25 gives a bonus of 0.25, shown as a percentage. One of 1, or a wave
        // without an entry, gives 0, and the label is hidden along with its parent.
        const Fix bonus = i < multipliers.Count() ? multipliers[i] - Fix::One : Fix::Zero;
        _waveHealthBonusTexts[i]->SetKey(
            {"deckedit.wave.health_multiplier", Language::FormattedPercentage(bonus.Float())});
        _waveHealthBonusTexts[i]->Object().Parent()->SetActive(bonus > Fix::Zero);
    }
}

// ---- The deck ------------------------------------------------------------------------------------------------------

void DeckEditViewController::InitDeck()
{
    const IDeckEditHelper& helper = Activity().DeckEditHelper();
    // The handles go together with the cards they point to, which are destroyed slot by slot
    // below.
    _miniCardsInDeck.clear();
    // With 8 slots, a deck size of 6 and 4 saved cards, slots 0 to 3 get cards, 4 and 5 stay
    // empty, and 6 and 7 get locks.
    for (int i = 0; i < _cardSlots.Count(); ++i) {
        Engine::SceneObject& slot = _cardSlots[i]->Object();
        UiTools::DestroyAllChildrenImmediate(slot);
        // The server may have made the decks smaller since this one was saved.
        if (i >= helper.TotalDeckSize())
            Copy(*_lockTemplate, &slot);
        else if (i < helper.Deck().Count())
            InitDeckCard(i, helper.Deck()[i]);
    }
}

MiniCardInDeck& DeckEditViewController::InitDeckCard(int slot, const CardInstanceId& id)
{
    MiniCardInDeck& card = Copy(*_cardInDeckTemplate, &_cardSlots[slot]->Object());
    Show(card.Card(), id);
    _miniCardsInDeck[slot] = card;
    return card;
}

void DeckEditViewController::Show(Card& face, const CardInstanceId& id)
{
    // The id is resolved anew on each call, so that a refresh shows the instance as it is now
    // among the owned cards.
    const Ref<const CardInstance> instance = GLH::Resolve(id, Activity().CardsState().OwnedCards);
    face.Init(
        *instance, [this, instance] { OnCardClicked(*instance); },
        [this, instance] { Activity().ShowCardInformationDialog(*instance); },
        DamageTypeConfiguration::IsGreatPick(*instance, Activity().MonsterWeaknesses(), Activity().LogicConfig()));
}

// The deck has no gaps: cards in slots 0 and 2 give two entries, which will stand in slots 0 and 1
// when a saved deck is opened again.
DeckEditViewController::Deck DeckEditViewController::WorkingDeck() const
{
    Deck deck;
    for (const auto& [slot, card] : _miniCardsInDeck)
        deck.Add(card->Card().InstanceId());
    return deck;
}

// Looks for this very instance; another copy of the same card doesn't count. Without a match the
// result is the end of the map.
DeckEditViewController::Slot DeckEditViewController::FindInDeck(const CardInstanceId& id) const
{
    return std::find_if(_miniCardsInDeck.begin(), _miniCardsInDeck.end(),
        [&](const auto& slot) { return slot.second->Card().InstanceId() == id; });
}

std::optional<int> DeckEditViewController::NextAvailableIndex() const
{
    // Neither a locked slot nor an index past the last slot may come out. The first gap wins: with
    // slots 0 and 2 taken it is 1, not 3.
    const int size = std::min(Activity().DeckEditHelper().TotalDeckSize(), _cardSlots.Count());
    for (int i = 0; i < size; ++i) {
        if (!_miniCardsInDeck.contains(i))
            return i;
    }
    return std::nullopt;
}

Engine::Rectangle* DeckEditViewController::GetCardTransformFromSelectedCards(const CardConfigId& card) const
{
    for (const auto& [slot, shown] : _miniCardsInDeck) {
        // Any copy will do here, as the ConfigId is compared and not the id of the instance.
        if (shown->Card().Definition().ConfigId == card)
            return &shown->Card().Rectangle();
    }
    return nullptr;
}

CardStatus DeckEditViewController::GetCardStatus(const CardInstance& card) const
{
    // Has to come first: a chosen card also matches its own ConfigId and would be taken for
    // another copy.
    if (FindInDeck(card.Id) != _miniCardsInDeck.end())
        return CardStatus::SelectedToDeck;
    return GetCardTransformFromSelectedCards(card.Definition.ConfigId) ? CardStatus::NotAllowedBecauseAnotherCopyInDeck
                                                                       : CardStatus::Ok;
}

// ---- What the player does ------------------------------------------------------------------------------------------

void DeckEditViewController::OnCardClicked(const CardInstance& card)
{
    const Slot slot = FindInDeck(card.Id);
    if (slot == _miniCardsInDeck.end())
        AddToDeck(card);
    else
        RemoveFromDeck(slot);
    OnDeckUpdated();
}

void DeckEditViewController::AddToDeck(const CardInstance& card)
{
    // The rules are tested on a trial deck, so a refused card leaves the map as it was.
    Deck deck = WorkingDeck();
    deck.Add(card.Id);
    if (!Activity().ValidateDeck(deck))
        return;
    const std::optional<int> slot = NextAvailableIndex();
    if (!slot)
        return;
    InitDeckCard(*slot, card.Id).PlayAddToDeck();
    // Restarts its animation.
    _landingLight->SetActive(false);
    _landingLight->SetLocalPosition(_cardSlots[*slot]->Object().LocalPosition());
    _landingLight->SetActive(true);
    // Comes after the change of the map, from which GetCardStatus gets its answer.
    _cardScroll->RefreshStatuses();
    Activity().OnDeckSelectionChanged();
}

void DeckEditViewController::RemoveFromDeck(Slot slot)
{
    // Copied before the erase, which makes the iterator invalid.
    const Handle<MiniCardInDeck> card = slot->second;
    // The slot is free at once, though the card is still seen leaving it; a new card can already
    // go there.
    _miniCardsInDeck.erase(slot);
    // An earlier removal still under way is cut short, and its finalizer destroys that card.
    QorCore::TaskManager::KillAllWithTag(_destroyCardTag);
    QorCore::StartTask(*this, DestroyCardFromDeckSlot(card), {_destroyCardTag});
    _cardScroll->RefreshStatuses();
    Activity().OnDeckSelectionChanged();
}

Routine DeckEditViewController::DestroyCardFromDeckSlot(Handle<MiniCardInDeck> card)
{
    // In a finalizer the card is destroyed whether the wait ends or the task is killed. InitDeck
    // may have destroyed it already, hence the test.
    Task::Current().AddFinalizer([card] {
        if (card)
            Engine::Destroy(&card->Object());
    });
    card->PlayRemoveFromDeck();
    co_yield Task::WaitForSeconds(0.35f);
}

/// The lesson about duels needs a full deck.
void DeckEditViewController::OnDeckUpdated()
{
    // Holds back the button during that lesson alone. At other times it can be pressed with too
    // few cards, and SubmitDeckAndClose then decides what happens.
    const bool isIncomplete = Activity().DeckEditHelper().DeckType() == CardType::Monster
        && int(_miniCardsInDeck.size()) != Activity().LogicConfig().Battle->MonsterDeckSize
        && Activity().Progress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked;
    _saveButton->SetIsInteractable(!isIncomplete);
    _monsterDeckHelperText->SetActive(isIncomplete);
}

} // namespace Client
