#pragma once

#include "Engine/Math/Color.h"

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QorCore {

class TextArgument;

/// The id of a text in the language tables, with what fills its placeholders. It is resolved when it is shown, so that
/// it follows a change of the language. A string converts to an id; Language::Literal shows a string as it stands.
class TextKey {
public:
    /// Gives the text for a placeholder like "{damage}" by its name, in lower case.
    using NamedArguments = std::function<std::string(const std::string& name)>;

    TextKey() = default;
    TextKey(std::string id) : Id(std::move(id)) { }
    TextKey(const char* id) : Id(id) { }

    /// A text or another key fills "{0}".
    TextKey(std::string id, std::string param) : Id(std::move(id)), Param(std::move(param)) { }
    TextKey(std::string id, const char* param) : Id(std::move(id)), Param(param) { }
    TextKey(std::string id, TextKey slotKey);
    /// The quantity fills "{0}" and selects the plural form: "id#1", "id#2" and so on. Without such forms the plain id
    /// is used, with "12K" for short numbers.
    TextKey(std::string id, int quantity, bool useShortNumbers = false);

    /// The arguments fill "{0}", "{1}" and so on.
    static TextKey Format(std::string id, std::vector<TextArgument> arguments);
    static TextKey NamedFormat(std::string id, NamedArguments getArgument);
    /// The number itself.
    static TextKey Number(int number);

    /// The same for another text; only a quantity, a text or a single key is taken over.
    TextKey CloneWithId(std::string id) const;

    // Texts made of others.

    static TextKey Combine(TextKey first, TextKey second);
    static TextKey Lines(const std::vector<TextKey>& keys);
    static TextKey Paragraphs(const std::vector<TextKey>& keys);
    static TextKey BulletsLines(const std::vector<TextKey>& keys);
    /// Joins the keys with the text of the separator, which has two placeholders.
    static TextKey Intersperse(const std::string& separatorKey, const std::vector<TextKey>& keys);
    static TextKey Highlight(TextKey key);
    static TextKey ToUpper(TextKey key);
    static TextKey Color(TextKey key, const Engine::Color& color);

    friend bool operator==(const TextKey&, const TextKey&) = default;

    std::string Id;

    // At most one of these is set.

    std::optional<int> Quantity;
    /// None or one.
    std::vector<TextKey> SlotKey;
    std::optional<std::vector<TextKey>> Arguments;
    std::shared_ptr<const NamedArguments> GetArgument;
    std::string Param;

    bool UseShortNumbers = false;
};

/// Fills one placeholder: a text as it is, a number, or another key.
class TextArgument {
public:
    TextArgument(TextKey key) : _key(std::move(key)) { }
    TextArgument(std::string text);
    TextArgument(const char* text) : TextArgument(std::string(text)) { }
    TextArgument(float number);
    template <std::integral Number> TextArgument(Number number) : TextArgument(TextKey::Number(number))
    {
        static_assert(sizeof(Number) <= sizeof(int), "Quantities have 32 bits");
    }

private:
    friend TextKey;

    TextKey _key;
};

} // namespace QorCore
