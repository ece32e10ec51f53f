/*
 * Finds colours by name in one asset that is requested through the world's resources on each
 * lookup.
 */
#include "TextStyles.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(TextStyles)
{
    describe.Field("colors", &TextStyles::_colors);
}

std::optional<Color> TextStyles::Find(std::string_view name)
{
    const TextStyles* styles = World::Current().Resources().LoadForGood<TextStyles>("fonts/styles");
    // A missing asset and an unknown name give the same empty result.
    const Color* color = styles ? styles->_colors.TryGetValue(std::string(name)) : nullptr;
    return color ? std::optional(*color) : std::nullopt;
}

} // namespace Engine
