/*
 * Picks one line of advice whenever the component is enabled and writes it into its text. The
 * highlights decide: a deck card marked for a level-up wins over a possible fuse, and merging is
 * the fallback when neither is marked.
 */
#include "Game/Battle/DefeatAdvice.h"

#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

DESCRIBE_CLASS(DefeatAdvice)
{
    describe.Field("text", &DefeatAdvice::_text)
        .Inject("progressManager", &DefeatAdvice::_progressManager)
        .Inject("highlightManager", &DefeatAdvice::_highlightManager);
}

void DefeatAdvice::OnEnable()
{
    // FindAdvice reads both injected managers, so this has to come first.
    EnsureInjection();
    _text->SetKey(FindAdvice());
}

/// A card of the deck helps at once, so it comes first, and the one that needs it most.
TextKey DefeatAdvice::FindAdvice() const
{
    const CardsState& cards = *_progressManager->CurrentProgress().CardsState;
    Ref<const CardInstance> weakest;
    for (const CardInstanceId& id : cards.TowerDeck) {
        const Ref<const CardInstance> card = cards.OwnedCards[id];
        // The comparison is strict, so among equal levels the earlier card of the deck stays: with
        // marked cards of levels 5, 3 and 3 the second is named.
        if (_highlightManager->Contains(HighlightType::LevelUpAvailable, id.ToString())
            && (!weakest || card->Definition.Level < weakest->Definition.Level))
            weakest = card;
    }
    if (weakest)
        return {"battle.advice.level_up", TextKey(Language::GetCardNameKey(weakest->Definition.ConfigId))};
    if (_highlightManager->TotalCount(HighlightType::FuseAvailable) > 0)
        return "battle.advice.fuse";
    return "battle.advice.merge";
}

} // namespace Client
