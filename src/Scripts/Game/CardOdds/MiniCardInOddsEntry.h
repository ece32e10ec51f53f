#pragma once

#include "CommonUI/Lists/PooledGridScroll.h"
#include "Game/Cards/CardSorter.h"
#include "Game/Cards/MiniCard.h"

namespace Client {

/// A cell of the grid: a card with its chance, or the title of a group with the sum of its chances.
class MiniCardInOddsEntryConfiguration final : public IGridScrollEntryConfig {
public:
    int Width() const override { return IsTitleEntry ? 830 : 130; }
    int Height() const override { return IsTitleEntry ? 160 : 220; }
    const Engine::SceneObject& Template() const override { return *EntryTemplate; }

    Engine::Handle<const Engine::SceneObject> EntryTemplate;
    Support::Fix Probability;

    bool IsTitleEntry = false;
    std::string TitleTextKey;
    GameLogic::RarityType TitleEntryRarity {};

    GameLogic::CardDefinition CardDefinition;
    CardSortingInfo SortingInfo;
    std::function<void()> OnClick;
};

class MiniCardInOddsEntry final : public Engine::Component, public IGridScrollEntry<MiniCardInOddsEntryConfiguration> {
    DESCRIBED_CLASS(MiniCardInOddsEntry, Engine::Component);

public:
    void SetConfiguration(const Support::Ref<MiniCardInOddsEntryConfiguration>& config) override;

private:
    Engine::Handle<QorCore::QorTextUI> _probability;
    // A template has the parts of a card or those of a title.
    Engine::Handle<MiniCard> _card;
    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<Engine::SceneObject> _rarityStars;
};

} // namespace Client
