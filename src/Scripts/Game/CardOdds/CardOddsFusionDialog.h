#pragma once

#include "CardOddsDialog.h"

namespace GameLogic {

class FusionBucketData;

} // namespace GameLogic

namespace Client {

/// The odds of a fusion, with the chosen cards and what they have in common.
class CardOddsFusionDialog final : public CardOddsDialog {
    DESCRIBED_CLASS(CardOddsFusionDialog, CardOddsDialog);

public:
    using CardList = Support::List<Support::Ref<const GameLogic::CardInstance>>;

    /// Needs all cards of the fusion.
    void Configure(const QorCore::TextKey& title, const QorCore::TextKey& message, const CardRollOdds& odds,
        CardList selectedCards, const QorCore::TextKey& previewOddsHighlightText);

    void PrepareDialog() override;

private:
    void ShowSynergies(const GameLogic::FusionBucketData& bucket);

    Support::List<Engine::Handle<Card>> _selectedCards;
    Engine::Handle<QorCore::QorTextUI> _entityTypeSynergy;
    Engine::Handle<QorCore::QorTextUI> _raritySynergy;
    Engine::Handle<QorCore::QorTextUI> _damageTypeSynergy;
    Engine::Handle<QorCore::QorTextUI> _levels;
    Engine::Handle<QorCore::QorTextUI> _noSynergy;
    Engine::Handle<QorCore::QorTextUI> _previewOddsHighlight;

    CardList _cards;
    QorCore::TextKey _highlightText;
};

} // namespace Client
