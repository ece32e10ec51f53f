/*
 * Returns 0, to match the width, for displays at least as tall in shape as the reference,
 * otherwise 1.
 */
#include "CommonUI/Layout/QorCanvasScaler.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(QorCanvasScaler) { }

float QorCanvasScaler::MatchFor(Engine::Vector2 screen) const
{
    const Engine::Vector2 reference = ReferenceResolution();
    return reference.Y / reference.X <= screen.Y / screen.X ? 0 : 1;
}

} // namespace Client
