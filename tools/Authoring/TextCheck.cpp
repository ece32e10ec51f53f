/*
 * Checks the language tables and returns each fault as one line of text. Two entry points share
 * the same reading helpers: one looks in English.csv for the keys that configuration records need,
 * the other holds every other table against English. A table becomes a dictionary from key to text
 * and source text, and open quotes are sought in the raw bytes beforehand, because parsing would
 * hide them. For translations, a TranslationCheck per file walks the English keys first and then
 * looks for keys that no English text accounts for.
 */
#include "TextCheck.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "Support/CsvRowReader.h"
#include "Support/Text.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

namespace Authoring {

using namespace GameLogic;

namespace {

struct Text {
    // Not empty when it comes from ReadTexts, which drops rows without a text.
    std::string Own;
    /// The English text that it was translated from; empty in English itself.
    std::string English;
};
using Texts = IndexedDictionary<std::string, Text>;

/// Each text is one line, so an open quote swallows the texts below it.
void FindOpenQuotes(const std::string& file, const std::string& bytes, std::vector<std::string>& faults)
{
    // An odd number of quotes means an open one. Quotes doubled inside a cell keep the number
    // even: "say ""hi""" has six.
    int number = 0;
    for (const std::string& line : Support::Split(bytes, '\n')) {
        ++number;
        if (std::ranges::count(line, '"') % 2 != 0)
            faults.push_back(file + " line " + std::to_string(number) + ": a quote is not closed");
    }
}

Texts ReadTexts(const std::string& bytes)
{
    Texts texts;
    Support::CsvRowReader reader(bytes);
    // The first row holds the headings and is dropped.
    reader.ReadRow();
    while (auto row = reader.ReadRow()) {
        // Short rows are filled up to key, text and English source, so a table with only two
        // columns can be read too.
        row->resize(std::max<size_t>(row->size(), 3));
        // A key whose text is still blank counts as absent, so the checks report it as lacking.
        if (!(*row)[1].empty())
            texts.Set((*row)[0], {(*row)[1], (*row)[2]});
    }
    return texts;
}

/// The form of a text in the file.
std::string ToCell(const std::string& text)
{
    // A line break becomes a backslash and an n, which keeps the cell on one line. Quotes go
    // around the cell only if it has a comma or a quote, and inner quotes are doubled: a, "b"
    // becomes "a, ""b""".
    const std::string line = Support::ReplaceAll(text, "\n", "\\n");
    return line.find_first_of(",\"") == std::string::npos ? line : '"' + Support::ReplaceAll(line, "\"", "\"\"") + '"';
}

/// The arguments, tags and markers of a text: "{0} <b> </b>". Their order may differ between languages.
std::string MarkupOf(std::string_view text)
{
    // Sorted, so order does not matter, but repeats count: "{1} <b>{0}</b>" gives "</b> <b> {0}
    // {1}", and a text with {0} twice differs from one with it once.
    std::multiset<std::string> marks;
    // The search goes on one character after each opening, not after its end, so a mark inside
    // another is found as well.
    for (size_t begin = 0; (begin = text.find_first_of("{<[", begin)) != std::string_view::npos; ++begin) {
        const char end = text[begin] == '{' ? '}' : text[begin] == '<' ? '>' : ']';
        marks.emplace(text.substr(begin, text.find(end, begin) + 1 - begin));
    }
    return Support::Join({marks.begin(), marks.end()}, " ");
}

/// Compares a language with English, text by text. Each fault ends with the line that the translator has to write.
class TranslationCheck {
public:
    // Keeps references to the English texts and the fault list, so both must outlive the check.
    TranslationCheck(std::string file, Texts texts, const Texts& english, std::vector<std::string>& faults)
        : _file(std::move(file)), _texts(std::move(texts)), _english(english), _faults(faults)
    {
    }

    void Run()
    {
        // Languages differ in the number of plural forms, but within a language it is always the same.
        int forms = 0;
        // The highest form that any key of this language uses stands for the whole language.
        for (const std::string& key : _texts.Keys())
            forms = std::max(forms, FormOf(key));
        for (const auto& [key, text] : _english) {
            const int form = FormOf(key);
            // English forms beyond those of the language are not asked for: with one form, a
            // translator need not write "x#2".
            if (form == 0 || form <= forms)
                Compare(key, text.Own);
            // Only the last English form gets past this test. If English ends at "x#2" and the
            // language has three forms, "x#3" is compared with the English text of "x#2".
            const std::string stem = key.substr(0, key.find('#') + 1);
            if (form == 0 || _english.ContainsKey(stem + std::to_string(form + 1)))
                continue;
            for (int more = form + 1; more <= forms; ++more)
                Compare(stem + std::to_string(more), text.Own);
        }
        // Has to follow the loop above, which fills _known through Compare.
        for (const std::string& key : _texts.Keys()) {
            if (!_known.contains(key))
                _faults.push_back(_file + " has a text that English.csv lacks: " + key);
        }
    }

private:
    /// 0 for a text that has one form for all numbers.
    static int FormOf(const std::string& key)
    {
        // The number after the mark is the form: "x#2" gives 2.
        const size_t mark = key.find('#');
        return mark == std::string::npos ? 0 : std::atoi(key.c_str() + mark + 1);
    }

    void Compare(const std::string& key, const std::string& english)
    {
        // Noted even if the language lacks the key, since what matters is that English accounts
        // for it.
        _known.insert(key);
        const Text* const text = _texts.TryGetValue(key);
        const std::string line = key + "," + ToCell(text ? text->Own : "") + "," + ToCell(english);
        // At most one fault per text. Markup is compared only when the source text is current, as
        // a changed text has to be translated again anyway.
        if (!text)
            _faults.push_back(_file + " lacks a text: " + line);
        else if (text->English != english)
            _faults.push_back(_file + " has a text for \"" + text->English + "\", which has changed: " + line);
        else if (const std::string markup = MarkupOf(english); MarkupOf(text->Own) != markup)
            _faults.push_back(_file + " has a text with other arguments or tags than " + markup + ": " + line);
    }

    std::string _file;
    Texts _texts;
    const Texts& _english;
    std::vector<std::string>& _faults;
    // The keys that English asks of this language, with the further plural forms that English
    // itself does not have.
    std::set<std::string> _known;
};

} // namespace

static std::string ReadBytes(const std::filesystem::path& path)
{
    // A file that cannot be opened gives an empty string, not an exception, so its texts are then
    // reported as lacking.
    std::ostringstream bytes;
    bytes << std::ifstream(path).rdbuf();
    return bytes.str();
}

std::vector<std::string> FindTranslationFaults(const std::filesystem::path& languages)
{
    std::vector<std::string> faults;
    const Texts english = ReadTexts(ReadBytes(languages / "English.csv"));
    // A directory is listed in no particular order; the set sorts the files, so the faults come in
    // the same order on each run.
    std::set<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(languages)) {
        if (entry.path().extension() == ".csv" && entry.path().stem() != "English")
            files.insert(entry.path());
    }
    for (const std::filesystem::path& file : files) {
        const std::string name = file.filename().string(), bytes = ReadBytes(file);
        FindOpenQuotes(name, bytes, faults);
        TranslationCheck(name, ReadTexts(bytes), english, faults).Run();
    }
    return faults;
}

std::vector<std::string> FindTextFaults(const std::filesystem::path& languages, const LogicConfiguration& config)
{
    std::vector<std::string> faults;
    const std::string english = ReadBytes(languages / "English.csv");
    FindOpenQuotes("English.csv", english, faults);
    const Texts keys = ReadTexts(english);
    // Wants one text per record and beginning, with the key made of the beginning and the id. The
    // records may be any dictionary whose ids have ToString.
    const auto need
        = [&](const std::string& place, const auto& records, std::initializer_list<const char*> beginnings) {
              for (const auto& id : records.Keys()) {
                  for (const char* beginning : beginnings) {
                      const std::string key = beginning + id.ToString();
                      if (!keys.ContainsKey(key))
                          faults.push_back(
                              "English.csv: there is no " + key + ", which " + place + "[" + id.ToString() + "] needs");
                  }
              }
          };
    need("battle.towers", config.Battle->Towers, {"card.name.", "card.description."});
    need("battle.monsters", config.Battle->Monsters, {"card.name.", "card.description."});
    need("battle.spells.cards", config.Battle->Spells->Cards, {"card.name.", "card.description."});
    need("inventory.emblems", config.Inventory->Emblems, {"items.name."});
    need("pvp.tiers", config.Pvp->Tiers, {"pvp.tiers."});
    need("quests.quests", config.Quests->Quests, {"quests.name."});
    need("shop.products", config.Shop->Products, {"shop.product.name."});
    // For keys that only some records need, or that are not built from the id of a record.
    const auto needOne = [&](const std::string& key, const std::string& place) {
        if (!keys.ContainsKey(key))
            faults.push_back("English.csv: there is no " + key + ", which " + place + " needs");
    };
    for (const auto& [id, property] : config.Battle->MonsterProperties) {
        // The card of a spawning monster names the monsters that it spawns.
        if (property->GetMonsterPropertyType() != MonsterPropertyType::Spawning)
            needOne("card.monster_property." + id.ToString(), "battle.monsterProperties[" + id.ToString() + "]");
    }
    for (const auto& [id, product] : config.Shop->Products) {
        if (product->GetProductType() == ProductType::CardPack)
            needOne("shop.product.description." + id.ToString(), "shop.products[" + id.ToString() + "]");
    }
    for (const auto& [id, quest] : config.Quests->Quests) {
        // The key depends on the level alone, so a text that is lacking is reported once for each
        // quest that reaches that level.
        for (int level = 1; level <= quest->LevelCount(); ++level)
            needOne("quests.difficulty." + std::to_string(level), "quests.quests[" + id.ToString() + "]");
    }
    for (const auto& rotation : config.Quests->QuestRotations)
        needOne("unlocks.on.level." + rotation->SlotId.ToString(), "quests.questRotations");
    return faults;
}

} // namespace Authoring
