/*
 * Adds the chosen cards and their synergies to the plain odds dialog. Configure only stores the
 * cards and the highlight text. PrepareDialog then works out the synergies from those cards and
 * fills the widgets, so Configure has to come first.
 */
#include "CardOddsFusionDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Fusion/FusionBucketData.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

DESCRIBE_CLASS(CardOddsFusionDialog)
{
    describe.Field("chosen", &CardOddsFusionDialog::_selectedCards)
        .Field("sameKind", &CardOddsFusionDialog::_entityTypeSynergy)
        .Field("sameRarity", &CardOddsFusionDialog::_raritySynergy)
        .Field("sameDamageType", &CardOddsFusionDialog::_damageTypeSynergy)
        .Field("levels", &CardOddsFusionDialog::_levels)
        .Field("nothing", &CardOddsFusionDialog::_noSynergy)
        .Field("chance", &CardOddsFusionDialog::_previewOddsHighlight);
}

void CardOddsFusionDialog::Configure(const TextKey& title, const TextKey& message, const CardRollOdds& odds,
    CardList selectedCards, const TextKey& previewOddsHighlightText)
{
    CardOddsDialog::Configure(title, message, {odds});
    _cards = std::move(selectedCards);
    _highlightText = previewOddsHighlightText;
}

void CardOddsFusionDialog::PrepareDialog()
{
    CardOddsDialog::PrepareDialog();
    // The synergies are read from the first pair alone, so the chosen cards must yield at least
    // one pair.
    const FusionCardPair pair = Progress().FusionState->GetCardPairs(_cards).First();
    ShowSynergies(FusionBucketData(pair, Rules(), Progress().Time));
    // The shorter list sets the limit: with 2 slots and 3 cards, the first two cards are shown.
    for (int i = 0; i < std::min(_selectedCards.Count(), _cards.Count()); ++i) {
        // The handler keeps its own copy of the reference, so a later tap depends neither on the
        // index nor on the list.
        _selectedCards[i]->Init(*_cards[i],
            [this, card = _cards[i]] { ActivityManager().ShowCardInformationDialog(card->Definition, card->Id); });
    }
}

/// One thumb for each thing that the cards have in common.
void CardOddsFusionDialog::ShowSynergies(const FusionBucketData& bucket)
{
    const auto thumbs
        = [](int count) { return Language::Repeat(Language::GetTextSprite(TextSpriteType::ThumbsUp), count); };
    const auto show = [&](const Engine::Handle<QorCore::QorTextUI>& row, const std::string& synergy, int count) {
        row->Object().SetActive(count > 0);
        row->SetKey(TextKey::Format("fuse.odds.dialog.synergy." + synergy, {thumbs(count)}));
    };
    // The first card decides the wording for the whole fusion, and anything but a tower reads as
    // monsters.
    const bool isTower = _cards[0]->Definition.GetEntityType() == EntityType::Tower;
    show(_entityTypeSynergy, isTower ? "entity_type.towers" : "entity_type.monsters", bucket.HasEntityTypeSynergy);
    show(_raritySynergy, "rarity_type", bucket.HasRarityTypeSynergy);
    show(_damageTypeSynergy, "damage_type", bucket.HasDamageTypeSynergy);
    show(_levels, "levels", bucket.CardPairLevelBonusThumbsUpCount());
    // Without synergy this row takes the place of the hidden ones, and the highlight below gets 0
    // thumbs.
    _noSynergy->Object().SetActive(bucket.PairTotalSynergy == 0);
    _previewOddsHighlight->SetKey(TextKey::Format("$$$$", {thumbs(bucket.PairTotalSynergy), _highlightText}));
}

} // namespace Client
