#include "CanvasGroup.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(CanvasGroup)
{
    describe.Field("alpha", &CanvasGroup::_alpha)
        .Field("blocksPointers", &CanvasGroup::_blocksPointers)
        .Requires<Rectangle>();
}

DESCRIBE_CLASS(Mask)
{
    describe.Field("radius", &Mask::_radius).Requires<Rectangle>();
}

void CanvasGroup::OnAttached()
{
    Rectangle::Of(Object())->Found().CanvasGroup = this;
}

void CanvasGroup::OnDetached()
{
    Rectangle::Of(Object())->Found().CanvasGroup = nullptr;
}

void Mask::OnAttached()
{
    Rectangle::Of(Object())->Found().Mask = this;
}

void Mask::OnDetached()
{
    Rectangle::Of(Object())->Found().Mask = nullptr;
}

} // namespace Engine
