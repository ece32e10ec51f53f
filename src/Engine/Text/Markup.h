#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Support/Enum.h"

#include <optional>
#include <string_view>

namespace Engine {

enum class TextAlign { Left, Center, Right };
ENUM_NAMES(TextAlign, Left, Center, Right)

/// A text without its tags and markers.
struct MarkedText {
    /// What tags say about a stretch of characters.
    struct Style {
        std::optional<Color> Ink;
        std::optional<TextAlign> Align;
        bool IsBold = false;
        bool IsItalic = false;

        bool operator==(const Style&) const = default;
    };
    struct Character {
        char32_t Code = 0;
        /// Drawn in its place, as high as the line.
        Handle<Sprite> Picture;
        /// Index into the styles.
        int Style = 0;
    };

    std::vector<Character> Characters;
    std::vector<Style> Styles;
};

/// Understands
///
///     <color=#RRGGBB>..</color>   <b>..</b>   <i>..</i>   <align="right">..</align>   <sprite name="rarity_star">
///     <style=highlight>..</style>, in the colour that the asset "fonts/styles" gives that name
///     [*] a bullet point   [#rrggbb]..[#] a colour   [#!]..[#] the style "highlight"
///     U+0001 U and U+0001 D, which switch upper case on and off
///
/// "[%%]" and "[%0]|[%]" keep scripts apart and draw nothing. Everything else stays as it stands.
MarkedText ReadMarkup(std::string_view text);

/// Makes a player's text safe inside of a marked-up one: its brackets look the same but mean nothing.
std::string PlainText(std::string_view text);

/// The text as it is read, without tags and markers; sprites are left out.
std::string VisibleText(std::string_view text);

} // namespace Engine
