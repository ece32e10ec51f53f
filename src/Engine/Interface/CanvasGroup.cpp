/*
 * Describes the fields of the group and the mask, which need a Rectangle because they register
 * themselves in its contents when attached.
 */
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

} // namespace Engine
