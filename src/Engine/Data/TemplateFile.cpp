/*
 * Turns the text of a template file into nodes, fields and values in two passes. The scanner first
 * cuts the whole text into tokens, each with its line number, the indentation of its line and
 * whether it begins that line. The parser then walks the tokens by recursive descent with one
 * shared position, and finds the end of a line or block from those marks, since line breaks are no
 * tokens themselves. A mistake in either pass throws a TemplateException that starts with the line
 * number, so the caller gets a whole file or none.
 */
#include "TemplateFile.h"

#include <cctype>

namespace Engine {

namespace {

enum class Mark { Word, Text, Symbol, End };

struct Token {
    Mark Kind = Mark::End;
    std::string Text;
    int Line = 0;
    /// The indentation of the token's line.
    int Indent = 0;
    bool BeginsLine = true;

    bool Is(char symbol) const { return Kind == Mark::Symbol && Text[0] == symbol; }
    bool IsWord(std::string_view word) const { return Kind == Mark::Word && Text == word; }
};

[[noreturn]] void Fail(int line, const std::string& message)
{
    throw TemplateException("line " + std::to_string(line) + ": " + message);
}

/// Splits the text into words, quoted texts and symbols.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _text(text) { }

    std::vector<Token> Scan()
    {
        while (_position < _text.size())
            ScanNext();
        // The end mark has an indentation of -1 and begins a line, so it lies outside every block
        // and ends every loop over a line. The tokens are moved out, so a scanner works once.
        _tokens.push_back({.Line = _line, .Indent = -1});
        return std::move(_tokens);
    }

private:
    static constexpr std::string_view Symbols = "=[]{}";

    void ScanNext()
    {
        const char character = _text[_position];
        if (character == '\n') {
            ++_position;
            ++_line;
            _lineStart = _position;
            // Inside brackets a value continues on the next line.
            _isNewLine = _depth == 0;
        } else if (character == ' ' || character == '\r') {
            ++_position;
        } else if (character == '\t') {
            // Indentation is counted in characters, so a tab would have no clear width. Tabs in
            // comments and quoted texts don't get here.
            Fail(_line, "there is a tab, use spaces");
        } else if (character == '#' && (_position + 1 == _text.size() || std::isspace(_text[_position + 1]))) {
            // Stops at the line break instead of behind it, so that ScanNext still counts the
            // line.
            _position = std::min(_text.find('\n', _position), _text.size());
        } else {
            ScanToken(character);
        }
    }

    void ScanToken(char first)
    {
        Token token {.Line = _line, .BeginsLine = _isNewLine};
        // Only the first token of a line measures the indentation. The others take it over, also
        // on the lines that continue a bracket, so the parser can ask any token of a line for it.
        if (_isNewLine)
            _indent = int(_position - _lineStart);
        token.Indent = _indent;
        _isNewLine = false;
        if (first == '"') {
            token.Kind = Mark::Text;
            token.Text = ScanText();
        } else if (Symbols.find(first) != std::string_view::npos) {
            token.Kind = Mark::Symbol;
            token.Text = first;
            ++_position;
            _depth += first == '[' || first == '{' ? 1 : first == ']' || first == '}' ? -1 : 0;
        } else {
            // A word runs up to a space, symbol or quote. Colons, dots and commas stay inside, as
            // in "300,120", and "+" marks a component only when it stands apart: "+Image" is a
            // single word.
            const size_t end = std::min(_text.find_first_of(" \t\r\n=[]{}\"", _position), _text.size());
            token.Kind = Mark::Word;
            token.Text = _text.substr(_position, end - _position);
            _position = end;
        }
        _tokens.push_back(std::move(token));
    }

    std::string ScanText()
    {
        std::string text;
        for (++_position; _position < _text.size() && _text[_position] != '\n'; ++_position) {
            char character = _text[_position];
            if (character == '"') {
                ++_position;
                return text;
            }
            if (character == '\\' && _position + 1 < _text.size()) {
                // After a backslash, "n" gives a line break and another character stands for
                // itself, which is how a text can contain a quote.
                character = _text[++_position];
                character = character == 'n' ? '\n' : character;
            }
            text += character;
        }
        Fail(_line, "a text lacks its closing quote");
    }

    std::string_view _text;
    size_t _position = 0;
    size_t _lineStart = 0;
    int _line = 1;
    int _indent = 0;
    int _depth = 0;
    bool _isNewLine = true;
    std::vector<Token> _tokens;
};

/// Parses the tokens by their indentation.
class Parser {
public:
    explicit Parser(std::vector<Token> tokens) : _tokens(std::move(tokens)) { }

    TemplateFile Parse()
    {
        TemplateFile file;
        // With -1 above, even lines without indentation belong to the root block. Fields are
        // tested first, so "preset=1" is a constant.
        for (Block block(-1); IsIn(block);) {
            if (IsField()) {
                ParseFields(file.Constants);
            } else if (Next().IsWord("+")) {
                if (file.Asset)
                    Fail(Next().Line, "a file holds one data asset");
                file.Asset = ParseComponent();
                ParseBelow(file.Asset->Fields, Block(0));
            } else if (Next().IsWord("preset") && !Next(1).BeginsLine) {
                ++_position;
                file.Presets.push_back(ParseObject());
            } else {
                file.Objects.push_back(ParseObject());
            }
        }
        return file;
    }

private:
    /// The lines below another one, with the same deeper indentation.
    struct Block {
        explicit Block(int above) : Above(above) { }
        int Above;
        int Indent = -1;
    };

    // Tells whether the next line belongs to the block; the first such line sets the indentation
    // for the rest. With a parent at 0 and its first child at 4, a line at 2 is below the parent
    // but unequal to 4, so it fails. A line at 6 is taken earlier, by the block of the child above
    // it.
    bool IsIn(Block& block) const
    {
        const Token& token = Next();
        if (!token.BeginsLine || token.Indent <= block.Above)
            return false;
        if (block.Indent < 0)
            block.Indent = token.Indent;
        if (token.Indent != block.Indent)
            Fail(token.Line, "the indentation fits none of the lines above");
        return true;
    }

    // Looking past the end gives the end mark again, so callers needn't check the count. This
    // needs at least one token, which Scan provides.
    const Token& Next(size_t ahead = 0) const { return _tokens[std::min(_position + ahead, _tokens.size() - 1)]; }
    bool IsSameLine() const { return !Next().BeginsLine; }
    bool IsField() const { return Next().Kind == Mark::Word && Next(1).Is('='); }

    Token Take()
    {
        if (Next().Kind == Mark::End)
            Fail(Next().Line, "the file ends too early");
        return _tokens[_position++];
    }

    std::string TakeName(const char* what)
    {
        if (Next().Kind != Mark::Word && Next().Kind != Mark::Text)
            Fail(Next().Line, std::string(what) + " is missing");
        return Take().Text;
    }

    TemplateNode ParseObject()
    {
        TemplateNode node;
        node.Line = Next().Line;
        // Must be read before the line is consumed, because afterwards the next token belongs to
        // another line.
        const int indent = Next().Indent;
        if (!IsTemplateName())
            node.Name = TakeName("the object's name");
        if (node.Name.starts_with('.')) {
            node.IsOverride = true;
            node.Name.erase(0, 1);
        }
        // Without a name the ":template" itself begins the line, so only a named object requires
        // it to be on the same line. Otherwise a following line that starts with ":" would be
        // taken as this object's template.
        if ((node.Name.empty() || IsSameLine()) && IsTemplateName()) {
            node.Uses = Take().Text.substr(1);
            // A lone ":" lets the name follow as its own token, which may then be quoted.
            if (node.Uses.empty() && IsSameLine())
                node.Uses = TakeName("the template's name");
        }
        while (IsSameLine() && !Next().IsWord("+"))
            node.Fields.push_back(ParseField());
        while (IsSameLine())
            node.Components.push_back(ParseComponent());

        // Fields in the lines below belong to the object, even if its own line ends with a
        // component: below "Box + Image" they go to Box. Only a "+" line of its own collects the
        // fields below it.
        for (Block block(indent); IsIn(block);) {
            if (IsField())
                ParseFields(node.Fields);
            else if (Next().IsWord("+"))
                ParseComponents(node.Components);
            else
                node.Children.push_back(ParseObject());
        }
        return node;
    }

    bool IsTemplateName() const { return Next().Kind == Mark::Word && Next().Text.starts_with(':'); }

    /// A line of components; the lines below it belong to the last one.
    void ParseComponents(std::vector<TemplateComponent>& components)
    {
        const int indent = Next().Indent;
        do {
            components.push_back(ParseComponent());
        } while (IsSameLine());
        ParseBelow(components.back().Fields, Block(indent));
    }

    TemplateComponent ParseComponent()
    {
        TemplateComponent component;
        // Takes the "+", which the callers have already seen.
        component.Line = Take().Line;
        component.Class = TakeName("the component's class");
        while (IsSameLine() && !Next().IsWord("+"))
            component.Fields.push_back(ParseField());
        return component;
    }

    void ParseBelow(std::vector<TemplateField>& fields, Block block)
    {
        while (IsIn(block))
            ParseFields(fields);
    }

    /// A line may hold several fields.
    void ParseFields(std::vector<TemplateField>& fields)
    {
        do {
            fields.push_back(ParseField());
        } while (IsSameLine());
    }

    TemplateField ParseField()
    {
        if (!IsField())
            Fail(Next().Line, "\"" + Next().Text + "\" is no field=value");
        const Token name = Take();
        Take();
        return {name.Text, ParseValue(name)};
    }

    /// The value after "=". If the line ends there, the lines below it are the items of a list.
    TemplateValue ParseValue(const Token& name)
    {
        if (IsSameLine())
            return ParseSingle();
        // Without deeper lines below, the list stays empty.
        TemplateValue list {.IsList = true, .Line = name.Line};
        for (Block block(name.Indent); IsIn(block);) {
            do {
                ParseItem(list);
            } while (IsSameLine());
        }
        return list;
    }

    TemplateValue ParseSingle()
    {
        const Token token = Take();
        if (token.Kind != Mark::Symbol)
            return {.Text = token.Text, .IsQuoted = token.Kind == Mark::Text, .Line = token.Line};
        if (!token.Is('[') && !token.Is('{'))
            Fail(token.Line, "a value is missing before \"" + token.Text + "\"");
        const char end = token.Is('[') ? ']' : '}';
        TemplateValue list {.IsList = true, .Line = token.Line};
        // A missing bracket can't loop forever: at the end mark, ParseItem reaches Take, which
        // throws. A closing bracket of the wrong kind fails as a missing value.
        while (!Next().Is(end))
            ParseItem(list);
        Take();
        return list;
    }

    void ParseItem(TemplateValue& list)
    {
        // A symbol here opens a nested list or is a mistake, so it is left to ParseSingle.
        // Otherwise only a following "=" makes the token a name.
        if (Next().Kind == Mark::Symbol || !Next(1).Is('=')) {
            list.Items.push_back({"", ParseSingle()});
            return;
        }
        const Token name = Take();
        Take();
        list.Items.push_back({name.Text, ParseValue(name)});
    }

    std::vector<Token> _tokens;
    size_t _position = 0;
};

} // namespace

TemplateFile TemplateFile::Parse(std::string_view text)
{
    return Parser(Scanner(text).Scan()).Parse();
}

} // namespace Engine
