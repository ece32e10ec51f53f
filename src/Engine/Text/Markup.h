#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Support/Enum.h"

#include <optional>
#include <string_view>

namespace Engine {

DEFINE_ENUM(TextAlign, Left, Center, Right);

/// A text without its tags and markers.
struct MarkedText {
    /// The style that tags give to a range of characters.
    struct Style {
        std::optional<Color> Ink;
        std::optional<TextAlign> Align;
        bool IsBold = false;
        bool IsItalic = false;

        bool operator==(const Style&) const = default;
    };
    struct Character {
        char32_t Code = 0;
        /// A picture in place of the character, as high as the line.
        Handle<Sprite> Picture;
        /// Index into the styles.
        int Style = 0;
    };

    std::vector<Character> Characters;
    std::vector<Style> Styles;
};

/// Reads these tags and markers:
///
///     <color=#RRGGBB>..</color>   <b>..</b>   <i>..</i>   <align="right">..</align>   <sprite name="rarity_star">
///     <style=highlight>..</style>, in the colour that the asset "fonts/styles" gives that name
///     [*] a bullet point   [#rrggbb]..[#] a colour   [#!]..[#] the style "highlight"
///     U+0001 U and U+0001 D, which switch upper case on and off
///
/// "[%%]" and "[%0]|[%]" separate scripts and draw nothing. Everything else is plain text.
MarkedText ReadMarkup(std::string_view text);

/// Makes a player's text safe inside a marked-up one: its brackets look the same but have no effect.
std::string PlainText(std::string_view text);

/// The text as it is read, without tags and markers; sprites are left out.
std::string VisibleText(std::string_view text);

} // namespace Engine
