#pragma once

#include "Engine/Core/Routine.h"
#include "QorCore/Components/QorSingletonBehavior.h"

namespace Client {

/// Starts the platform's game services, which the store needs. Without them the game runs without a store.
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
