#pragma once

#include "Engine/Interface/Rectangle.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

class HordeHandler;

/// How the alliance's horde stands: how much of it is left and for how long, or when the next one comes.
class HordeStatusView final : public Engine::Component {
    DESCRIBED_CLASS(HordeStatusView, Engine::Component);

public:
    /// The active view speaks of the horde that is there, the other one of the next.
    void Initialize(const HordeHandler& hordeHandler, bool initializeAsActiveHordeView,
        std::function<void()> onTimerZero = nullptr);
    void Refresh();

private:
    void SetStars();
    void SetTimer();
    void ShowProcessing();
    std::string Outcome() const;

    Engine::Handle<QorCore::QorTextUI> _timerTitle;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timer;
    Engine::Handle<Engine::SceneObject> _timerContainer;
    // Only the active view has these.
    Engine::Handle<QorCore::QorTextUI> _healthTitle;
    Engine::Handle<QorCore::QorTextUI> _health;
    Engine::Handle<QorCore::QorTextUI> _status;
    /// As wide as there are stars.
    Engine::Handle<Engine::Rectangle> _stars;

    const HordeHandler* _hordeHandler = nullptr;
    bool _isActiveHordeView = false;
    std::function<void()> _onTimerZero;
};

} // namespace Client
