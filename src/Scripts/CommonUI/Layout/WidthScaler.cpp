#include "CommonUI/Layout/WidthScaler.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

#include <algorithm>

namespace Client {

DESCRIBE_CLASS(WidthScaler)
{
    describe.Field("width", &WidthScaler::_width).Field("largest", &WidthScaler::_largest);
}

void WidthScaler::OnFrame()
{
    const float room = Engine::Rectangle::Of(*Object().Parent())->Size().X;
    const float scale = std::clamp(room / _width, 1.f, _largest);
    Object().SetLocalScale({scale, scale, 1});
    Engine::Rectangle::Of(Object())->SetSize(Engine::Axis::Horizontal, room / scale);
}

} // namespace Client
