#pragma once

#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"

namespace Client {

/// Starts the platform's services for games, which the store waits for. The game goes on without them.
class GameServicesManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(GameServicesManager, QorCore::QorSingletonBehavior);

public:
    bool IsReady() const { return _isReady; }

protected:
    void OnStart() override;

private:
    Engine::Routine StartServices();

    bool _isReady = false;
};

} // namespace Client
