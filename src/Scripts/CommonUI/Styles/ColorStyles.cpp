/*
 * Looks up interface colours in the tables of a data asset. GetColor picks a variant from what
 * GetColors finds, and the highlighted colours have a table of their own. Both tables are read
 * through ResolveStyle, so a missing entry throws and there is no fallback colour.
 */
#include "CommonUI/Styles/ColorStyles.h"

#include "CommonUI/Styles/ResolveStyle.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_RECORD(Colors)
{
    describe.Field("main", &Colors::Main).Field("faded", &Colors::Faded).Field("darker", &Colors::Darker);
}

DESCRIBE_CLASS(ColorStyles)
{
    describe.Field("styles", &ColorStyles::_styles).Field("highlightedTexts", &ColorStyles::_highlightedTextColors);
}

const ColorStyles& ColorStyles::Instance()
{
    return *Engine::Handle(Engine::World::Current().Resources().LoadForGood<ColorStyles>("UiStyles/ColorStyles"));
}

const Colors& ColorStyles::GetColors(ColorStyle style) const
{
    return ResolveStyle(style, _styles);
}

const Engine::Color& ColorStyles::GetColor(ColorStyle style, ColorVariant variant) const
{
    const Colors& colors = GetColors(style);
    if (variant == ColorVariant::Faded)
        return colors.Faded;
    return variant == ColorVariant::Darker ? colors.Darker : colors.Main;
}

const Engine::Color& ColorStyles::GetHighlightedTextColor(float grayscaleValue) const
{
    using enum ColorStyleHighlightedText;
    // The bounds themselves belong to the darker side: 0.8 gives Blue and 0.4 gives DarkBlue.
    // Orange is not chosen by brightness.
    const auto color = grayscaleValue > 0.8f ? LightBlue : grayscaleValue > 0.4f ? Blue : DarkBlue;
    return ResolveStyle(color, _highlightedTextColors);
}

} // namespace Client
