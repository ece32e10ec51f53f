/*
 * Gives PvP result dialogs a shared base with a scrolled list and a trophy count. A derived dialog
 * calls ConfigureDialog, then SetResults, and frames are passed on to the list.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "PvpResultEntry.h"

namespace Client {

class GameProgressManager;

/// Past duels in a list, and the trophies that the player has now.
class AbstractPvpResultsDialog : public AbstractDialog {
    DESCRIBED_CLASS(AbstractPvpResultsDialog, AbstractDialog);

public:
    using Results = Support::List<Support::Ref<GameLogic::PvpResult>>;

    void ConfigureDialog();
    void SetResults(const Results& results);

protected:
    void OnFrame() override;

private:
    using ResultList = PooledScroll<int, PvpResultItemConfig, PvpResultEntry>;

    Engine::Handle<Engine::ScrollView> _scrollView;
    Engine::Handle<PvpResultEntry> _entryTemplate;
    Engine::Handle<QorCore::QorTextUI> _trophies;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    // Made by ConfigureDialog, and SetResults relies on it.
    std::unique_ptr<ResultList> _results;
};

} // namespace Client
