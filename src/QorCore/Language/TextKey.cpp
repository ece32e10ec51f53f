/*
 * Builds keys that describe a text without resolving it. Composite texts are trees: Format stores
 * its arguments as further keys, and Lines, Paragraphs and BulletsLines nest such formats through
 * Intersperse. Plain strings among the arguments become literal keys, so that a tree holds keys
 * throughout.
 */
#include "QorCore/Language/TextKey.h"

#include "QorCore/Language/Language.h"
#include "Support/Text.h"

namespace QorCore {

TextKey::TextKey(std::string id, TextKey slotKey) : Id(std::move(id))
{
    // A vector stands in for an optional, which could not hold the still incomplete TextKey inside
    // itself.
    SlotKey.push_back(std::move(slotKey));
}

TextKey::TextKey(std::string id, int quantity, bool useShortNumbers)
    : Id(std::move(id)), Quantity(quantity), UseShortNumbers(useShortNumbers)
{
}

TextKey TextKey::Format(std::string id, std::vector<TextArgument> arguments)
{
    TextKey key(std::move(id));
    // Set even for an empty list, which keeps "no arguments given" apart from "not a format".
    key.Arguments.emplace();
    key.Arguments->reserve(arguments.size());
    for (TextArgument& argument : arguments)
        key.Arguments->push_back(std::move(argument._key));
    return key;
}

TextKey TextKey::NamedFormat(std::string id, NamedArguments getArgument)
{
    TextKey key(std::move(id));
    // Copies of the key share the function. Equality compares this pointer, so two keys built
    // separately differ even with the same function.
    key.GetArgument = std::make_shared<const NamedArguments>(std::move(getArgument));
    return key;
}

TextKey TextKey::Number(int number)
{
    return TextKey(Language::LiteralKey, number);
}

TextKey TextKey::CloneWithId(std::string id) const
{
    TextKey clone(std::move(id));
    clone.Quantity = Quantity;
    clone.Param = Param;
    clone.SlotKey = SlotKey;
    return clone;
}

TextKey TextKey::Combine(TextKey first, TextKey second)
{
    return Format(Language::CombinedTexts, {std::move(first), std::move(second)});
}

TextKey TextKey::Lines(const std::vector<TextKey>& keys)
{
    return Intersperse(Language::TwoLinesKey, keys);
}

TextKey TextKey::Paragraphs(const std::vector<TextKey>& keys)
{
    return Intersperse(Language::TwoParagraphsKey, keys);
}

TextKey TextKey::BulletsLines(const std::vector<TextKey>& keys)
{
    std::vector<TextKey> lines;
    for (const TextKey& key : keys)
        lines.push_back(Format(Language::BulletPoint, {Format(Language::Highlight, {key})}));
    return Lines(lines);
}

TextKey TextKey::Intersperse(const std::string& separatorKey, const std::vector<TextKey>& keys)
{
    // Needed before back(), which has no element to return for an empty list.
    if (keys.empty())
        return Language::Empty;
    TextKey result = keys.back();
    // Builds from the end: a, b and c become sep(a, sep(b, c)). A single key comes back unchanged,
    // without a separator.
    for (size_t i = keys.size() - 1; i-- > 0;)
        result = Format(separatorKey, {keys[i], std::move(result)});
    return result;
}

TextKey TextKey::Highlight(TextKey key)
{
    return TextKey(Language::Highlight, std::move(key));
}

TextKey TextKey::ToUpper(TextKey key)
{
    return TextKey(Language::UpperCase, std::move(key));
}

TextKey TextKey::Color(TextKey key, const Engine::Color& color)
{
    return Format(Language::Color, {std::move(key), Support::ToUpperAscii(color.ToHex())});
}

// Wrapped as a literal, since the string would otherwise convert to a text id and be looked up.
TextArgument::TextArgument(std::string text) : _key(Language::Literal(std::move(text))) { }

TextArgument::TextArgument(float number) : TextArgument(Support::FormatShortest(number)) { }

} // namespace QorCore
