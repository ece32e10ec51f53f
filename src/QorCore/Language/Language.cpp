/*
 * Keeps the texts of the current language in one table and turns text keys into finished strings.
 * Load fills the table with the fixed keys, then the rows of the language file, then the server's
 * overrides, so that a later source replaces an earlier one, and then refreshes the registered
 * texts. GetText picks a pattern from the table and fills its placeholders, calling itself for
 * keys that are nested in other keys. The lock guards the set of registered texts, not the table.
 */
#include "QorCore/Language/Language.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"
#include "QorCore/Language/ILocalizableText.h"
#include "Support/CsvRowReader.h"
#include "Support/QorLog.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"

#include <charconv>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

namespace QorCore {

using Support::QorLog;

namespace {

// The transparent hash lets the table be searched with a string_view, without building a string
// for each lookup.
struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};
using TextTable = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

/// The texts of the current language.
TextTable Texts;
// Kept apart from the table, because each load clears that and has to apply the overrides again.
Support::LanguageOverrides ServerOverrides;

/// All registered texts, and their lock.
std::unordered_set<ILocalizableText*> ActiveTextElements;
// Held while the set is read or changed, but not while an element refreshes itself.
std::mutex ActiveTextElementsLock;

// These go into the table before the rows of a file, so a row with the same id replaces its entry
// here. In UpperCase the last letter is written as \x44, since a plain D would be read as another
// digit of the hex escape before it.
constexpr std::pair<const char*, const char*> FixedKeys[] = {
    {Language::LiteralKey, "{0}"},
    {Language::Dash, "-"},
    {Language::Highlight, "<style=highlight>{0}</style>"},
    {Language::Color, "<color={1}>{0}</color>"},
    {Language::UpperCase, "\x01U{0}\x01\x44"},
    {Language::BulletPoint, "[*] {0}"},
    {Language::Asterisk, "{0}[#ffffff]*[#]"},
    {Language::TwoLinesKey, "{0}\n{1}"},
    {Language::TwoParagraphsKey, "{0}\n\n{1}"},
    {Language::CombinedTexts, "{0} {1}"},
    {Language::CombinedUnbreakableTexts, "{0}\u00A0{1}"},
    {Language::CombinedUnspacedTexts, "{0}{1}"},
    {Language::CombinedTextsHighlight, "[#!]{0}[#] {1}"},
    {Language::CombinedTextsComma, "{0}, {1}"},
    {Language::CombinedTextsColon, "{0}: {1}"},
    {Language::CombinedTextBulletPoint, "{0} [*] {1}"},
    {Language::CombinedTextsDash, "{0} - {1}"},
    {Language::CombinedTextsVerticalBarKey, "{0} [%%]|[%%] {1}"},
    {Language::CombinedTextsParentheses, "{0} ({1})"},
    {Language::CombinedTextsProgress, "{0} / {1}"},
    {Language::Doppelganger1, "Doppelganger"},
    {Language::Doppelganger2, "Trippelganger"},
    {Language::PlaceholderTitle, "Placeholder Title"},
    {Language::PlaceholderSentence, "Placeholder sentence!"},
    {Language::PlaceholderSentenceLong, "Placeholder sentence placeholder sentence placeholder sentence."},
};

/// Reads a language file into the table. False for any other file, which leaves the table as it was.
bool LoadRawBytes(std::string_view file, const std::string& name)
{
    Support::CsvRowReader reader(file);
    const auto head = reader.ReadRow();
    if (!head || head->empty() || head->front() != "KEY") {
        QorLog::Error("Invalid language description " + name);
        return false;
    }
    // Cleared only once the heading has proved right, so that a wrong file costs no texts.
    Texts.clear();
    for (const auto& [id, text] : FixedKeys)
        Texts.emplace(id, text);
    while (const auto row = reader.ReadRow()) {
        // A row needs an id and a text; further cells are ignored. Where an id comes twice, the
        // later row wins.
        if (row->size() > 1)
            Texts.insert_or_assign((*row)[0], Support::ReplaceAll((*row)[1], "\r", ""));
    }
    return true;
}

void ApplyServerOverrides(LanguageType language)
{
    // The server may name a language by name or by number. Of several configurations for the same
    // language the last one that has entries is used alone; they are not merged.
    const Support::LanguageOverrideConfiguration* overrides = nullptr;
    for (const auto& [name, configuration] : ServerOverrides) {
        if (Language::GetLanguageType(name, LanguageType::Undefined) == language
            && !configuration.OverrideEntries.IsEmpty())
            overrides = &configuration;
    }
    if (!overrides)
        return;
    // The server writes a line break as a backslash and an n, which becomes a real one here.
    for (const auto& [id, text] : overrides->OverrideEntries) {
        // The same rules as for the rows of a file.
        if (!id.empty() && !text.empty())
            Texts.insert_or_assign(id, Support::ReplaceAll(Support::ReplaceAll(text, "\\n", "\n"), "\r", ""));
    }
}

// The pointer leads into the table and holds only until the next load clears it.
const std::string* TryGetText(std::string_view id)
{
    const auto found = Texts.find(id);
    return found == Texts.end() ? nullptr : &found->second;
}

/// Puts the arguments in the places of "{0}", "{1}" and so on; "{{" and "}}" are braces. None when a brace is left over
/// or an argument is missing.
std::optional<std::string> Fill(std::string_view pattern, std::span<const std::string> arguments)
{
    std::string text;
    for (size_t i = 0;;) {
        // Without another brace this is the end of the pattern, so the rest is copied and the text
        // is done.
        const size_t brace = std::min(pattern.find_first_of("{}", i), pattern.size());
        text.append(pattern, i, brace - i);
        if (brace == pattern.size())
            return text;
        i = brace + 1;
        // A doubled brace gives one and is not looked at again: "{{0}}" becomes "{0}", whatever
        // the arguments are.
        if (i < pattern.size() && pattern[i] == pattern[brace]) {
            text += pattern[i++];
            continue;
        }
        size_t index = 0;
        const char* const end = pattern.data() + pattern.size();
        const auto [next, error] = std::from_chars(pattern.data() + i, end, index);
        // Refuses a single closing brace, a placeholder without a number or closing brace, and an
        // index past the arguments: "{0}, {1}" with one argument fails at index 1. The test for
        // the end must stand before the character is read.
        if (pattern[brace] == '}' || error != std::errc() || next == end || *next != '}' || index >= arguments.size())
            return std::nullopt;
        text += arguments[index];
        i = size_t(next - pattern.data()) + 1;
    }
}

/// Whether the key shows a text as it stands. These are the most frequent keys, and skip the table.
bool IsLiteral(const TextKey& key)
{
    return key.Id == Language::LiteralKey && !key.Quantity && key.SlotKey.empty() && !key.Arguments && !key.GetArgument;
}

std::string FillText(const std::string& id, const std::string& pattern, std::span<const std::string> arguments)
{
    // One bad placeholder gives up the whole filling: the pattern is returned untouched, not half
    // filled.
    if (auto text = Fill(pattern, arguments))
        return std::move(*text);
    QorLog::Error("Failed to localize message " + id + ", invalid number of parameters");
    return pattern;
}

/// A named argument may itself be the id of a text.
std::string ConvertToTextIfNeeded(std::string argument)
{
    if (Language::HasText(argument))
        return Language::GetText(argument);
    return Language::RightToLeft() ? "[%%]" + argument + "[%%]" : argument;
}

// Unlike Fill this can't fail: a brace that doesn't enclose just ASCII letters and digits is
// copied as it stands. Names are asked for in lower case, so "{Name}" and "{name}" get the same
// argument. Doubled braces have no special meaning: in "{{x}}" the inner "{x}" is replaced and the
// outer pair stays.
std::string FormatWithNamedArguments(std::string_view pattern, const TextKey::NamedArguments& getArgument)
{
    constexpr std::string_view NameCharacters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    std::string text;
    for (size_t i = 0; i < pattern.size();) {
        const size_t end = pattern[i] == '{' ? pattern.find_first_not_of(NameCharacters, i + 1) : std::string::npos;
        if (end == std::string::npos || pattern[end] != '}') {
            text += pattern[i++];
            continue;
        }
        text += ConvertToTextIfNeeded(getArgument(Support::ToLowerAscii(pattern.substr(i + 1, end - i - 1))));
        i = end + 1;
    }
    return LanguageInfo::Of(Language::Current()).FixTurkishPercentages(std::move(text));
}

} // namespace

const TextKey Language::Empty;
Support::Event<> Language::LanguageChanged;
Support::Event<> Language::LanguageUpdated;

void Language::Load(LanguageType language)
{
    // Set before the file is read, so the language changes even when its file is missing or
    // invalid. Current reads it back from here.
    Support::RulesHost::CurrentLanguage = language;
    const std::string name = Support::ToText(language);
    // A bare heading without rows, which leaves just the fixed keys in the table for an undefined
    // language.
    std::optional<std::string> file = "KEY,TEXT\n";
    if (language != LanguageType::Undefined)
        file = Engine::World::Current().Resources().ReadFile("Languages/" + name + ".csv");
    if (!file) {
        QorLog::Error("Missing language file " + name);
        return;
    }
    // An invalid file gets no overrides on top of the former texts, but the elements are refreshed
    // all the same.
    if (LoadRawBytes(*file, name) && language != LanguageType::Undefined)
        ApplyServerOverrides(language);
    RefreshTextElements();
}

void Language::UpdateConfiguration(Support::LanguageOverrides overrides)
{
    ServerOverrides = std::move(overrides);
    // The whole file is read again, since earlier overrides have replaced its rows in the table. A
    // text that the server no longer overrides gets its own wording back this way.
    Load(Current());
}

LanguageType Language::Current()
{
    return Support::RulesHost::CurrentLanguage;
}

bool Language::NoSpacing()
{
    return LanguageInfo::Of(Current()).HasNoSpacing;
}

bool Language::IsLanguageAvailable(LanguageType language)
{
    return std::ranges::find(Support::AvailableLanguages, language) != std::end(Support::AvailableLanguages);
}

LanguageType Language::GetSystemLanguage()
{
    const std::string& system = Engine::World::Current().Part<Engine::Host>().Device().Language;
    for (const LanguageType language : Support::AvailableLanguages) {
        // Compares the first two letters only, so a device set to "de-AT" matches the code "de".
        // Where languages share a code, the first in AvailableLanguages wins.
        if (system.starts_with(GetISOCode(language)))
            return language;
    }
    return LanguageType::English;
}

const Support::IndexedDictionary<LanguageType, std::string>& Language::OrderedLanguageNames()
{
    static const auto names = [] {
        Support::IndexedDictionary<LanguageType, std::string> result;
        for (const LanguageInfo& info : LanguageInfo::All())
            result.Add(info.Type, std::string(info.Name));
        return result;
    }();
    return names;
}

LanguageType Language::GetLanguageType(const std::string& name, LanguageType fallback)
{
    if (const auto language = Support::ParseEnum<LanguageType>(name))
        return *language;
    int number = 0;
    const char* const end = name.data() + name.size();
    const auto [next, error] = std::from_chars(name.data(), end, number);
    // The number must take up the whole name: "12x" and an empty name give the fallback. Whether a
    // language has that number is not checked.
    return error == std::errc() && next == end ? LanguageType(number) : fallback;
}

std::string Language::GetISOCode(LanguageType language)
{
    return std::string(LanguageInfo::Of(language).Culture.substr(0, 2));
}

std::optional<std::string> Language::TryGetBCP47Code(LanguageType language)
{
    const std::string_view code = LanguageInfo::Of(language).Code;
    return code.empty() ? std::nullopt : std::optional(std::string(code));
}

TextKey Language::Literal(std::string text)
{
    return TextKey(LiteralKey, std::move(text));
}

std::string Language::GetText(const TextKey& key)
{
    if (IsLiteral(key))
        return key.Param;
    // A quantity comes before all other contents of the key. With plural form 1, the key "days"
    // looks for "days#1" and fills in the full digits. Without such a text the plain "days" is
    // used, and only there does UseShortNumbers count.
    if (key.Quantity) {
        const std::string pluralId
            = key.Id + "#" + std::to_string(LanguageInfo::Of(Current()).GetPluralId(*key.Quantity));
        const std::string digits = std::to_string(*key.Quantity);
        if (const std::string* const text = TryGetText(pluralId))
            return FillText(pluralId, *text, std::span(&digits, 1));
        return GetText(TextKey(key.Id, key.UseShortNumbers ? ShortenedNumber(*key.Quantity) : digits));
    }

    const std::string* const text = TryGetText(key.Id);
    if (!text) {
        // An empty id is no mistake and gives an empty text without a warning.
        if (!key.Id.empty())
            QorLog::Warn("Missing text key: " + key.Id);
        return key.Id;
    }
    // Only the first slot key is used. It is turned into text before it takes the place of "{0}".
    if (!key.SlotKey.empty()) {
        const std::string slotText = GetText(key.SlotKey.front());
        return FillText(key.Id, *text, std::span(&slotText, 1));
    }
    if (key.Arguments) {
        std::vector<std::string> arguments;
        arguments.reserve(key.Arguments->size());
        for (const TextKey& argument : *key.Arguments)
            arguments.push_back(GetText(argument));
        // Corrected after the filling, so that percentages made up of pattern and argument are
        // seen as a whole.
        return LanguageInfo::Of(Current()).FixTurkishPercentages(FillText(key.Id, *text, arguments));
    }
    if (key.GetArgument)
        return FormatWithNamedArguments(*text, *key.GetArgument);
    // Texts without a placeholder pass through here too: the unused argument does no harm, and
    // doubled braces become single ones.
    return FillText(key.Id, *text, std::span(&key.Param, 1));
}

std::string Language::GetFormattedText(std::string id, std::vector<TextArgument> arguments)
{
    return GetText(TextKey::Format(std::move(id), std::move(arguments)));
}

std::string Language::FormatRawText(const std::string& id, const std::vector<std::string>& arguments)
{
    const std::string* const text = TryGetText(id);
    // The arguments go in as they are, without a lookup as keys, and a missing id is not logged.
    return text ? FillText(id, *text, arguments) : "";
}

std::string Language::EmptyGetArgument(const std::string&)
{
    return "";
}

bool Language::HasText(std::string_view id)
{
    return TryGetText(id) != nullptr;
}

bool Language::HasSimpleText(std::string_view id)
{
    const std::string* const text = TryGetText(id);
    return text && text->find("{0}") == std::string::npos;
}

void Language::RegisterTextElement(ILocalizableText& text)
{
    std::lock_guard guard(ActiveTextElementsLock);
    ActiveTextElements.insert(&text);
}

void Language::UnregisterTextElement(ILocalizableText& text)
{
    std::lock_guard guard(ActiveTextElementsLock);
    ActiveTextElements.erase(&text);
}

void Language::RefreshTextElements()
{
    // Refreshing one may switch others on and off.
    std::unique_lock guard(ActiveTextElementsLock);
    // A copy, because the set may change during the loop. Elements registered meanwhile are not
    // part of this pass.
    const std::vector<ILocalizableText*> elements(ActiveTextElements.begin(), ActiveTextElements.end());
    for (ILocalizableText* const element : elements) {
        // An element that was unregistered since the copy was made may be gone, so its pointer is
        // looked up before it is used.
        if (!ActiveTextElements.contains(element))
            continue;
        // Refresh may register or unregister elements, which takes the same lock; holding it here
        // would block this thread for good.
        guard.unlock();
        Engine::Guarded(dynamic_cast<Engine::EngineObject*>(element), [element] { element->Refresh(); });
        guard.lock();
    }
}

} // namespace QorCore
