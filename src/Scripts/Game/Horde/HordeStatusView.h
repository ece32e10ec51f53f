#pragma once

#include "Engine/Interface/Rectangle.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

class HordeHandler;

/// A horde's health, stars and remaining time, or the time until the next horde.
class HordeStatusView final : public Engine::Component {
    DESCRIBED_CLASS(HordeStatusView, Engine::Component);

public:
    /// The active view shows the current horde, the other one the next.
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
    /// Its width shows the number of stars.
    Engine::Handle<Engine::Rectangle> _stars;

    const HordeHandler* _hordeHandler = nullptr;
    bool _isActiveHordeView = false;
    std::function<void()> _onTimerZero;
};

} // namespace Client
