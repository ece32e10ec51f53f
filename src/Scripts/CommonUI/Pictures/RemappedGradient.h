#pragma once

#include "Engine/Interface/Graphic.h"
#include "Support/Enum.h"

namespace Client {

/// The shades that are drawn: those around one, or all from one on.
DEFINE_ENUM(RemappedGradientMode, Spike, RisingEdge);

/// Draws its object's graphic in the colours of a gradient definition.
class RemappedGradient final : public Engine::Component {
    DESCRIBED_CLASS(RemappedGradient, Engine::Component);

public:
    void SetGradient(std::string gradient) { Change(_gradient, std::move(gradient)); }
    /// The shade, from 0 to 1; nothing is left out at 2.
    void SetSpike(float spike) { Change(_spike, spike); }
    void SetFuzziness(float fuzziness) { Change(_fuzziness, fuzziness); }
    void SetMode(RemappedGradientMode mode) { Change(_mode, mode); }

protected:
    void OnEnable() override { Refresh(); }
    void OnAnimated() override { Refresh(); }
    void OnDestroy() override;

private:
    template <typename T> void Change(T& setting, T value)
    {
        setting = std::move(value);
        Refresh();
    }
    void Refresh();

    std::string _gradient;
    bool _additive = true;
    float _spike = 0.5f;
    float _fuzziness = 0.5f;
    RemappedGradientMode _mode {};
    Engine::Handle<Engine::Material> _material;
};

} // namespace Client
