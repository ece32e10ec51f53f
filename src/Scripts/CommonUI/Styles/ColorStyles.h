#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Math/Color.h"
#include "Support/Enum.h"
#include "Support/IndexedDictionary.h"

namespace Client {

DEFINE_ENUM(ColorStyle, White = 0, Black = 1, Gray = 2, Alt = 3, Bright = 4, Golden = 5, Positive = 10, Negative = 11,
    Warning = 12, ShadowBlack = 100);

DEFINE_ENUM(ColorVariant, Main, Faded, Darker);

DEFINE_ENUM(ColorStyleHighlightedText, Blue, LightBlue, DarkBlue, Orange);

/// A colour with its faded and its darker variant.
struct Colors {
    DESCRIBED_RECORD(Colors);

    Engine::Color Main;
    Engine::Color Faded;
    Engine::Color Darker;
};

/// Colours by name, from "UiStyles/ColorStyles". One without an entry there is a GameLogicException.
class ColorStyles final : public Engine::DataAsset {
    DESCRIBED_CLASS(ColorStyles, Engine::DataAsset);

public:
    static const ColorStyles& Instance();

    const Colors& GetColors(ColorStyle style) const;
    const Engine::Color& GetColor(ColorStyle style, ColorVariant variant = ColorVariant::Main) const;
    const Engine::Color& White() const { return GetColor(ColorStyle::White); }
    const Engine::Color& Black() const { return GetColor(ColorStyle::Black); }
    const Engine::Color& Shadow() const { return GetColor(ColorStyle::ShadowBlack); }

    /// For highlighted words in a text of that brightness, from 0 to 1.
    const Engine::Color& GetHighlightedTextColor(float grayscaleValue) const;

private:
    Support::IndexedDictionary<ColorStyle, Colors> _styles;
    Support::IndexedDictionary<ColorStyleHighlightedText, Engine::Color> _highlightedTextColors;
};

} // namespace Client
