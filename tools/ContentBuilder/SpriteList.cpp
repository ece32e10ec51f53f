/*
 * Parses a sprite list into sprites that are ready to be painted. ReadSpriteList makes a reader,
 * which first collects the drawings below the list's folder and then handles the list line by
 * line: a line sets defaults, names colours, takes over another list, or adds sprites made of
 * layers or of drawings that match a pattern. The order of the lines matters, because defaults
 * apply only to the lines below them and the first match of a drawing wins. The new colours are
 * given to the sprites after the last line.
 */
#include "SpriteList.h"

#include "Support/Exception.h"
#include "Support/Text.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

namespace ContentBuilder {

namespace {

/// The words of one line, taken one after the other.
class Words {
public:
    explicit Words(const std::string& line)
    {
        // A # starts a comment anywhere in a line, which is why colours are written without it and
        // ReadColors puts it in front.
        std::istringstream stream(line.substr(0, line.find('#')));
        for (std::string word; stream >> word;)
            _words.push_back(word);
    }

    bool IsAtEnd() const { return _next == _words.size(); }
    // Returns an empty word at the end instead of failing, so callers report it as an unknown
    // name.
    std::string Next() { return IsAtEnd() ? std::string() : _words[_next++]; }

    bool Skip(std::string_view word)
    {
        const bool isNext = !IsAtEnd() && _words[_next] == word;
        _next += isNext;
        return isNext;
    }

    // Looks only at the characters, to tell the optional numbers of a border or layer from the
    // word that follows them.
    bool IsNumberNext() const
    {
        return !IsAtEnd() && _words[_next].find_first_not_of("-.0123456789") == std::string::npos;
    }

    float NextNumber()
    {
        if (!IsNumberNext())
            throw Support::ArgumentException("a number is missing");
        return std::stof(Next());
    }

private:
    std::vector<std::string> _words;
    size_t _next = 0;
};

/// Top, right, bottom, left. A missing one equals the opposite side.
void ReadBorder(Words& words, SpriteSource& sprite)
{
    std::array<float, 4>& border = sprite.Border;
    // "4" gives 4 on all sides, "4 6" gives 4 6 4 6, and "4 6 8" gives 4 6 8 6.
    border.fill(words.NextNumber());
    if (words.IsNumberNext())
        border[1] = border[3] = words.NextNumber();
    if (words.IsNumberNext())
        border[2] = words.NextNumber();
    if (words.IsNumberNext())
        border[3] = words.NextNumber();
}

// Each function takes exactly its own words, so that the next option's name comes next. The
// options without numbers can only be switched on: a line can't undo a "tile" that was set for
// all.
const std::map<std::string, std::function<void(Words&, SpriteSource&)>> Options = {
    {"border", ReadBorder},
    {"pivot",
        [](Words& words, SpriteSource& sprite) {
            sprite.Pivot[0] = words.NextNumber();
            sprite.Pivot[1] = words.NextNumber();
        }},
    {"size", [](Words& words, SpriteSource& sprite) { sprite.Size = words.NextNumber(); }},
    {"resolution", [](Words& words, SpriteSource& sprite) { sprite.Resolution = words.NextNumber(); }},
    {"units", [](Words& words, SpriteSource& sprite) { sprite.Units = words.NextNumber(); }},
    {"tile", [](Words&, SpriteSource& sprite) { sprite.IsTile = true; }},
    {"alone", [](Words&, SpriteSource& sprite) { sprite.IsAlone = true; }},
    {"rim", [](Words& words, SpriteSource& sprite) { sprite.Rim = words.NextNumber() / 100; }},
    {"faded", [](Words&, SpriteSource& sprite) { sprite.IsFaded = true; }},
};

// A later option overwrites an earlier one. A surplus number is taken for a name: "size 64 32"
// fails because "32" is no option.
void ReadOptions(Words& words, SpriteSource& sprite)
{
    while (!words.IsAtEnd()) {
        const std::string name = words.Next();
        const auto option = Options.find(name);
        if (option == Options.end())
            throw Support::ArgumentException("\"" + name + "\" is no option");
        option->second(words, sprite);
    }
}

/// A star stands for any characters but the slash.
bool Matches(std::string_view name, std::string_view pattern)
{
    if (pattern.empty())
        return name.empty();
    if (pattern[0] == '*') {
        return Matches(name, pattern.substr(1))
            || (!name.empty() && name[0] != '/' && Matches(name.substr(1), pattern));
    }
    return !name.empty() && name[0] == pattern[0] && Matches(name.substr(1), pattern.substr(1));
}

class ListReader {
public:
    explicit ListReader(const fs::path& file) : _name(file.stem().string()), _folder(file.parent_path())
    {
        for (const auto& entry : fs::recursive_directory_iterator(_folder)) {
            // The names are paths from the list's folder without the extension, with slashes on
            // every platform. The set sorts them, so a pattern adds its sprites in the same order
            // wherever it runs.
            if (entry.path().extension() == ".svg")
                _drawings.insert(fs::relative(entry.path(), _folder).replace_extension().generic_string());
        }
    }

    std::vector<SpriteSource> Sprites;
    /// The colours that lists made "like" this one replace.
    std::vector<std::string> Colors;

    void ReadLines(const fs::path& file)
    {
        std::ifstream stream(file);
        int number = 0;
        for (std::string line; std::getline(stream, line);) {
            ++number;
            try {
                ReadLine(Words(line));
            } catch (const Support::Exception& failure) {
                throw Support::ArgumentException(
                    file.filename().string() + ", line " + std::to_string(number) + ": " + failure.Message());
            }
        }
        // Done after the last line, so that a "like" line also recolours the sprites above it. The
        // colours which sprites brought from another list are overwritten.
        for (SpriteSource& sprite : Sprites)
            sprite.Colors = _newColors;
    }

private:
    std::string _name;
    fs::path _folder;
    std::set<std::string> _drawings;
    std::set<std::string> _names;
    SpriteSource _defaults;
    std::map<std::string, std::string> _newColors;

    void ReadLine(Words words)
    {
        if (words.IsAtEnd())
            return;
        const std::string name = words.Next();
        // A copy, so that the options of this line don't reach the next ones.
        SpriteSource sprite = _defaults;
        if (name == "all") {
            ReadOptions(words, _defaults);
        } else if (name == "colors") {
            Colors = ReadColors(words);
        } else if (name == "like") {
            AddLike(words);
        } else if (words.Skip("=")) {
            do {
                sprite.Layers.push_back(ReadLayer(words));
            } while (words.Skip("+"));
            ReadOptions(words, sprite);
            Add(name, sprite);
        } else {
            ReadOptions(words, sprite);
            AddDrawings(name, sprite);
        }
    }

    static std::vector<std::string> ReadColors(Words& words)
    {
        std::vector<std::string> colors;
        while (!words.IsAtEnd())
            colors.push_back("#" + words.Next());
        return colors;
    }

    // Repeats another list under this list's name with other colours. That list is read in full by
    // a reader of its own, including its own "like" lines.
    void AddLike(Words& words)
    {
        const std::string name = words.Next();
        const fs::path file = _folder / (name + ".sprites");
        ListReader other(file);
        other.ReadLines(file);
        // Takes the rest of the line, so the colours must come last.
        const std::vector<std::string> colors = ReadColors(words);
        if (colors.empty() || colors.size() != other.Colors.size())
            throw Support::ArgumentException(
                "\"" + name + "\" has " + std::to_string(other.Colors.size()) + " colors to replace");
        // The colours are paired by their position: if the other list has "colors ff0000 00ff00",
        // then "like" with 0000ff ffff00 turns #ff0000 into #0000ff and #00ff00 into #ffff00.
        for (size_t i = 0; i < colors.size(); ++i)
            _newColors[other.Colors[i]] = colors[i];
        for (SpriteSource& sprite : other.Sprites) {
            // Swaps the part before the first slash: in the list "dark", "light/icons/sun" becomes
            // "dark/icons/sun". The names in the other list must therefore contain a slash.
            const std::string ownName = _name + sprite.Name.substr(sprite.Name.find('/'));
            // Sprites that the lines above have defined win over those of the other list.
            if (!_names.contains(ownName))
                Add(ownName, std::move(sprite));
        }
    }

    fs::path FileOf(const std::string& drawing) const { return _folder / (drawing + ".svg"); }

    Layer ReadLayer(Words& words)
    {
        const std::string source = words.Next();
        Layer layer;
        // The high bit of the first byte marks a character beyond ASCII in UTF-8, which is taken
        // as a glyph. The name of a drawing used as a layer must therefore start with an ASCII
        // character.
        if (!source.empty() && (source[0] & 0x80)) {
            size_t position = 0;
            layer.Glyph = Support::NextCharacter(source, position);
        } else if (_drawings.contains(source)) {
            layer.Drawing = FileOf(source);
        } else {
            throw Support::ArgumentException("there is no drawing \"" + source + "\"");
        }
        // Either all three numbers or none: after the first one, a missing number is an error.
        if (words.IsNumberNext()) {
            layer.Left = words.NextNumber();
            layer.Top = words.NextNumber();
            layer.Width = words.NextNumber();
        }
        return layer;
    }

    /// The first line that matches a drawing counts, so exceptions go above the rule.
    void AddDrawings(const std::string& pattern, SpriteSource sprite)
    {
        bool isFound = false;
        for (const std::string& drawing : _drawings) {
            if (!Matches(drawing, pattern))
                continue;
            // Set before the check for the name, so a pattern whose drawings are all taken is
            // accepted, and only one that matches nothing is an error.
            isFound = true;
            if (_names.contains(drawing))
                continue;
            sprite.Layers = {{.Drawing = FileOf(drawing)}};
            Add(drawing, sprite);
        }
        if (!isFound)
            throw Support::ArgumentException("no drawing is called \"" + pattern + "\"");
    }

    // All sprites pass through here, which keeps the names in _names and the entries in Sprites in
    // step.
    void Add(const std::string& name, SpriteSource sprite)
    {
        if (!_names.insert(name).second)
            throw Support::ArgumentException("there are two sprites \"" + name + "\"");
        sprite.Name = name;
        Sprites.push_back(std::move(sprite));
    }
};

} // namespace

std::vector<SpriteSource> ReadSpriteList(const fs::path& file)
{
    ListReader reader(file);
    reader.ReadLines(file);
    // A member isn't moved by a plain return, so the move avoids copying the sprites.
    return std::move(reader.Sprites);
}

} // namespace ContentBuilder
