#pragma once

#include "DebugManagerComponents/DebugPanelView.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Math/Rect.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Preferences/CachedPref.h"

#include <map>

namespace Client {

/// The developers' switches. They are preferences, so they outlive a run.
class DebugManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(DebugManager, QorCore::QorBehaviour);

public:
    using Switch = QorCore::CachedPrefBool;

    /// The one that was enabled last.
    static DebugManager& Instance() { return *_instance; }

    static Switch& FpsCounterEnabled() { return Instance()._fpsCounterEnabled; }
    static Switch& RunningTasksCounterEnabled() { return Instance()._runningTasksCounterEnabled; }
    static Switch& MemoryUsageDisplayEnabled() { return Instance()._memoryUsageDisplayEnabled; }
    static Switch& SkipTutorial() { return Instance()._skipTutorial; }
    static Switch& StopBattleSimulationOnBattleOver() { return Instance()._stopBattleSimulationOnBattleOver; }
    static Switch& PersistLatestBattleReplay() { return Instance()._persistLatestBattleReplay; }
    static Switch& DisablePopups() { return Instance()._disablePopups; }
    static Switch& DisablePopupLimit() { return Instance()._disablePopupLimit; }
    static Switch& HashLoggingEnabled() { return Instance()._hashLoggingEnabled; }
    static Switch& SimulateAskToBuy() { return Instance()._simulateAskToBuy; }
    static Switch& GameCenterDisabled() { return Instance()._gameCenterDisabled; }

    // These begin anew in every run.

    inline static bool DisableNetworking = false;
    inline static bool ReconnectAfterDisconnect = true;

    /// Fills a rectangle of the overlay. The origin is the upper left corner of the screen.
    static void DrawQuad(const Engine::Rect& rect, const Engine::Color& color);
    /// One shared white pixel.
    static Engine::Texture& WhiteTexture();

    /// The contents of a panel, filled by its creator.
    std::map<DebugPanelTab, std::unique_ptr<DebugPanelView>> PanelViews;

protected:
    void OnEnable() override { _instance = this; }

private:
    static Engine::Handle<DebugManager> _instance;

    Switch _fpsCounterEnabled {"debug_fps_counter_enabled"};
    Switch _runningTasksCounterEnabled {"running_tasks_counter"};
    Switch _memoryUsageDisplayEnabled {"memory_usage_display"};
    Switch _skipTutorial {"_skip_tutorial"};
    Switch _stopBattleSimulationOnBattleOver {"_stop_battle_sim"};
    Switch _persistLatestBattleReplay {"persist_latest_battle_replay", true};
    Switch _disablePopups {"disable_popups"};
    Switch _disablePopupLimit {"disable_popup_limit"};
    Switch _hashLoggingEnabled {"hash_logging"};
    Switch _simulateAskToBuy {"simulate_ask_to_buy"};
    Switch _gameCenterDisabled {"gc_disabled"};
};

} // namespace Client
