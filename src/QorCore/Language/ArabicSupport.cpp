#include "QorCore/Language/ArabicSupport.h"

#include <string>

namespace QorCore {

namespace {

/// Every letter has four shapes in a row: isolated, final, initial, medial. Those that never join the letter behind
/// them lack the last two.
struct Letter {
    char32_t General;
    char32_t Isolated;
    bool IsJoining = true;
};
constexpr Letter Letters[] = {
    {0x0621, 0xFE80, false}, // hamza
    {0x0622, 0xFE81, false}, // alef with madda
    {0x0623, 0xFE83, false}, // alef with hamza above
    {0x0624, 0xFE85, false}, // waw with hamza
    {0x0625, 0xFE87, false}, // alef with hamza below
    {0x0626, 0xFE89}, // yeh with hamza
    {0x0627, 0xFE8D, false}, // alef
    {0x0628, 0xFE8F}, // beh
    {0x0629, 0xFE93, false}, // teh marbuta
    {0x062A, 0xFE95}, // teh
    {0x062B, 0xFE99}, // theh
    {0x062C, 0xFE9D}, // jeem
    {0x062D, 0xFEA1}, // hah
    {0x062E, 0xFEA5}, // khah
    {0x062F, 0xFEA9, false}, // dal
    {0x0630, 0xFEAB, false}, // thal
    {0x0631, 0xFEAD, false}, // reh
    {0x0632, 0xFEAF, false}, // zain
    {0x0633, 0xFEB1}, // seen
    {0x0634, 0xFEB5}, // sheen
    {0x0635, 0xFEB9}, // sad
    {0x0636, 0xFEBD}, // dad
    {0x0637, 0xFEC1}, // tah
    {0x0638, 0xFEC5}, // zah
    {0x0639, 0xFEC9}, // ain
    {0x063A, 0xFECD}, // ghain
    {0x0641, 0xFED1}, // feh
    {0x0642, 0xFED5}, // qaf
    {0x0643, 0xFED9}, // kaf
    {0x0644, 0xFEDD}, // lam
    {0x0645, 0xFEE1}, // meem
    {0x0646, 0xFEE5}, // noon
    {0x0647, 0xFEE9}, // heh
    {0x0648, 0xFEED, false}, // waw
    {0x0649, 0xFBFC}, // alef maksura, drawn as the yeh that has all four shapes
    {0x064A, 0xFEF1}, // yeh
    {0x067E, 0xFB56}, // peh
    {0x0686, 0xFB7A}, // tcheh
    {0x0698, 0xFB8A, false}, // jeh
    {0x06A9, 0xFB8E}, // keheh
    {0x06AF, 0xFB92}, // gaf
};

constexpr char32_t Hamza = 0xFE80;
constexpr char32_t Lam = 0xFEDD;
/// A line that stretches the connection of two letters.
constexpr char32_t Tatweel = 0x0640;

const Letter* FindLetter(char32_t code, char32_t Letter::*form)
{
    for (const Letter& letter : Letters) {
        if (letter.*form == code)
            return &letter;
    }
    return nullptr;
}

bool IsTashkeel(char32_t code)
{
    return code >= 0x064B && code <= 0x0653;
}

/// The isolated shape that an alef forms with the lam before it, or 0 for another letter.
char32_t GetAlefAfterLam(char32_t isolated)
{
    switch (isolated) {
    case 0xFE81:
        return 0xFEF5;
    case 0xFE83:
        return 0xFEF7;
    case 0xFE87:
        return 0xFEF9;
    case 0xFE8D:
        return 0xFEFB;
    default:
        return 0;
    }
}

} // namespace

std::u32string_view ArabicSupport::Fix(std::u32string_view line)
{
    static std::u32string Fixed;
    Fixed.clear();
    bool joins = false;
    for (const char32_t character : line) {
        const char32_t code = CodeOf(character), mark = character - code;
        if (IsTashkeel(code))
            continue;
        const Letter* const letter = FindLetter(code, &Letter::General);
        if (!letter && code != Tatweel) {
            Fixed += character;
            joins = false;
            continue;
        }
        const char32_t isolated = letter ? letter->Isolated : Tatweel;
        if (joins && isolated != Hamza) {
            char32_t& last = Fixed.back();
            const char32_t ligature = GetAlefAfterLam(isolated);
            if (ligature && (CodeOf(last) == Lam || CodeOf(last) == Lam + 1)) {
                last += ligature - Lam;
                joins = false;
                continue;
            }
            if (CodeOf(last) != Tatweel)
                last += 2;
            Fixed += (letter ? isolated + 1 : Tatweel) + mark;
        } else {
            Fixed += isolated + mark;
        }
        joins = !letter || letter->IsJoining;
    }
    // Fonts know letters that stand alone by their general codes.
    for (char32_t& character : Fixed) {
        if (const Letter* const letter = FindLetter(CodeOf(character), &Letter::Isolated))
            character += letter->General - letter->Isolated;
    }
    return Fixed;
}

} // namespace QorCore
