#include "Configuration/ConfigurationManager.h"
#include "Figures.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "QorCore/Components/Registry.h"
#include "Scripts/CommonUI/Gallery/LongLists.h"
#include "Scripts/CommonUI/WidgetWorld.h"
#include "Scripts/Core/RunningGame.h"
#include "SharedScripts/GameLogic/VeteranPlayer.h"

using namespace Client;

/// A frame in which 1,000 rows, 300 cards and a picker scroll, with layout and without the driver's drawing.
static const AddFigure scrollFigure("ui.scroll-ms", "ms", [] {
    WidgetWorld world("    :Scripts/CommonUI/Gallery/Lists\n");
    auto& lists = *world.Page->GetInChildren<LongLists>();
    world.Frame();
    int frame = 0;
    return SecondsPerCall({[&] {
        // So fast that a row comes into sight in every few frames.
        const float place = float(++frame % 5000) / 5000;
        lists.Rows->SetNormalizedPosition(1 - place);
        lists.Picker->SetNormalizedPosition(place);
        lists.Cells->SetNormalizedPosition(1 - place);
        world.Frame();
    }})[0]
        * 1000;
});

/// All badges of a player with 300 cards, of which some can be fused.
static const AddFigure badgesFigure("ui.badges-ms", "ms", [] {
    const Engine::DataFolder data {""};
    RunningGame game {data, 1, "", AllManagers};
    const auto veteran = GameLogic::MakeVeteranPlayer();
    QorCore::Registry::Instance().Get<ConfigurationManager>().LogicConfiguration()->Shop = veteran->GetConfig()->Shop;
    while (veteran->CardsState->OwnedCards.Count() < 300)
        veteran->CardsState->AddCard(veteran->CardsState->OwnedCards.Values()[0]->Definition.ConfigId, 1);
    while (!veteran->QuestsUnlocked() || !veteran->UpgradingUnlocked())
        veteran->CompleteMainLevel();
    veteran->AddEntity(GameLogic::CurrencyType::Gold, 100'000);
    veteran->AddEntity(GameLogic::CurrencyType::FuseCoin, 10);
    game.SetProgress(*veteran);
    auto& highlights = game.Get<HighlightManager>();
    HighlightManager::HighlightTypes all;
    for (const auto& type : EnumInfoOf(GameLogic::HighlightType()).Members())
        all.Add(GameLogic::HighlightType(type.Value));
    return SecondsPerCall({[&] {
        highlights.MarkDirty(all);
        for (const auto type : all)
            Keep(highlights.TotalCount(type));
    }})[0]
        * 1000;
});
