#include "Engine/Data/Describe.h"
#include "Engine/Interface/Rectangle.h"

#include <algorithm>

namespace Client {

/// Scales its object up where its parent is wider than the design, and keeps it as wide as the parent.
class WidthScaler final : public Engine::Component {
    DESCRIBED_CLASS(WidthScaler, Engine::Component);

protected:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override
    {
        const float room = Engine::Rectangle::Of(*Object().Parent())->Size().X;
        const float scale = std::clamp(room / _width, 1.f, _largest);
        Object().SetLocalScale({scale, scale, 1});
        Engine::Rectangle::Of(Object())->SetSize(Engine::Axis::Horizontal, room / scale);
    }

private:
    /// The width of the design.
    float _width = 1080;
    float _largest = 1.6f;
};
DESCRIBE_CLASS(WidthScaler)
{
    describe.Field("width", &WidthScaler::_width).Field("largest", &WidthScaler::_largest);
}

} // namespace Client
