/*
 * Finds the glyph for a character by asking the font's files in order, and keeps the result for
 * later calls. Faces and glyph images come from the world's GlyphStore; the font only holds copies
 * of the glyphs. A file that is still loading stops the search, and the character is looked up
 * anew at the next call.
 */
#include "Font.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/Text.h"

namespace Engine {

DESCRIBE_CLASS(Font)
{
    describe.Field("files", &Font::_files)
        .Field("lineHeight", &Font::_lineHeight)
        .Field("spacing", &Font::_spacing)
        .Field("growth", &Font::_growth)
        .Field("outline", &Font::_outline)
        .Field("drop", &Font::_drop)
        .Field("ink", &Font::_ink);
}

const FontFace* Font::FirstFace() const
{
    return _files.empty() ? nullptr : World::Current().Part<GlyphStore>().GetFace(_files[0]);
}

float Font::Baseline() const
{
    // The extra height of the line is split evenly above and below the letters.
    const FontFace* face = FirstFace();
    // Without a face, the usual proportions stand in. A line height of 1.5 then leaves 0.25 to
    // split, which puts the baseline at 1.125.
    const float ascent = face ? face->Ascent() : 1, descent = face ? face->Descent() : 0.25f;
    return (_lineHeight - ascent - descent) / 2 + ascent;
}

const Glyph& Font::GetGlyph(char32_t character)
{
    const auto [entry, isNew] = _glyphs.try_emplace(character);
    if (!isNew)
        return entry->second;
    GlyphStore& store = World::Current().Part<GlyphStore>();
    for (const std::string& file : _files) {
        // The first file is needed by nearly all texts, so it is opened at once.
        const std::optional<const FontFace*> face = file == _files[0] ? store.GetFace(file) : store.AwaitFace(file);
        if (!face) {
            // The empty entry must go, or the next call would take it for a finished glyph. Later
            // files aren't tried meanwhile, since this one may have the character and comes first.
            _glyphs.erase(entry);
            return store.GetComing();
        }
        // A face that couldn't be opened is skipped like one without the character.
        if (const int index = *face ? (*face)->IndexOf(character) : 0)
            return entry->second = store.GetGlyph(**face, index);
    }
    std::string text;
    Support::AppendCharacter(text, character);
    Log::Warning("No font file has the character \"" + text + "\"", this);
    // Keeping the box ends the search for this character, and with it the warning.
    return entry->second = store.GetBox();
}

bool Font::WarmUp()
{
    // Goes from ! to ~, one character per call, and returns false once there is nothing left to do
    // or no first file to use.
    if (_nextToWarmUp > U'~' || !FirstFace())
        return false;
    GetGlyph(_nextToWarmUp++);
    return true;
}

} // namespace Engine
