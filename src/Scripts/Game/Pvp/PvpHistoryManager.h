#pragma once

#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class ConfigurationManager;

/// Knows how the player's latest battles against others ended.
class PvpHistoryManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(PvpHistoryManager, QorCore::QorBehaviour);

public:
    using Results = Support::List<Support::Ref<GameLogic::PvpResult>>;

    void AddOwnResult(const Support::Ref<GameLogic::PvpResult>& result) { _queuedResults.Add(result); }
    /// Takes the results of those who attacked the player, and gives the ones that are not too old to be told.
    Results ProcessPendingOperations(const Support::List<Support::Ref<GameLogic::PendingOperation>>& operations);

private:
    Engine::Handle<ConfigurationManager> _configurationManager;
    /// Those that the server's history may not have yet.
    Results _queuedResults;
};

} // namespace Client
