#pragma once

#include "QorCore/Components/QorBehaviour.h"
#include "SampleGraph.h"

namespace Client {

// Figures over the running game, for developers. Each is shown while its switch of the DebugManager is on.

/// The base of displays.
class AbstractVisualization : public QorCore::QorBehaviour {
protected:
    AbstractVisualization() = default;
};

/// The number of running tasks.
class ActiveTasksDisplay final : public Engine::Component {
    DESCRIBED_CLASS(ActiveTasksDisplay, Engine::Component);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Refresh();
    void Draw() const;

    /// Seconds between two pictures.
    float _updateInterval = 0.2f;
    float _timeLeft = 0;
    std::string _label;
    std::optional<SampleGraph> _graph;
};

/// The memory in use, in megabytes.
class MemoryUsageDisplay final : public Engine::Component {
    DESCRIBED_CLASS(MemoryUsageDisplay, Engine::Component);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Refresh(int megabytes);
    void Draw() const;

    float _updateInterval = 2;
    float _timeLeft = 0;
    std::string _label;
    std::optional<SampleGraph> _graph;
};

/// The frame rate. It has settings, but shows nothing yet.
class FramesPerSecondDisplay final : public Engine::Component {
    DESCRIBED_CLASS(FramesPerSecondDisplay, Engine::Component);

public:
    using FpsData = Support::CyclicList<float>;

private:
    float _updateInterval = 0.5f;
    /// Of the lowest and the highest rate.
    float _updateIntervalMinMax = 2;
};

} // namespace Client
