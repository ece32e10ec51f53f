/*
 * Cuts one row at a time off the front of the remaining text and splits it into unescaped cells.
 * Finding the row's end comes first and must respect quotes, since a quoted cell may span lines.
 */
#include "Support/CsvRowReader.h"

#include "Support/Text.h"

namespace Support {

namespace {

/// The end of the quoted cell whose content starts at the position: its closing quote, or else the end of the row.
size_t EndOfQuoted(std::string_view row, size_t position)
{
    // A doubled quote is content, so both characters are passed over: in "a""b",c with the content
    // starting at 1, the pair at 2 is skipped and 5 is returned.
    while ((position = row.find('"', position)) != std::string_view::npos) {
        if (position + 1 == row.size() || row[position + 1] != '"')
            return position;
        position += 2;
    }
    return row.size();
}

std::string Unescape(std::string_view cell)
{
    return ReplaceAll(ReplaceAll(std::string(cell), "\\n", "\n"), "\"\"", "\"");
}

} // namespace

std::optional<std::vector<std::string>> CsvRowReader::ReadRow()
{
    const std::string_view row = TakeRow();
    // Leading line breaks are already gone, so an empty row can only mean the end of the text.
    if (row.empty())
        return std::nullopt;

    std::vector<std::string> cells;
    for (size_t start = 0; start < row.size();) {
        const size_t end = std::min(row.find_first_of(",\"", start), row.size());
        if (end == row.size() || row[end] == ',') {
            cells.push_back(Unescape(row.substr(start, end - start)));
            start = end + 1;
            continue;
        }
        const size_t close = EndOfQuoted(row, end + 1);
        if (close > end + 1)
            cells.push_back(Unescape(row.substr(end + 1, close - end - 1)));
        // The comma behind a closing quote belongs to this cell; left in place, it would yield an
        // extra empty cell.
        start = close + 1 < row.size() && row[close + 1] == ',' ? close + 2 : close + 1;
    }
    return cells;
}

std::string_view CsvRowReader::TakeRow()
{
    while (!_rest.empty() && static_cast<unsigned char>(_rest.front()) < ' ')
        _rest.remove_prefix(1);
    bool isQuoted = false;
    size_t end = 0;
    for (; end < _rest.size(); ++end) {
        const char c = _rest[end];
        // A doubled quote flips the state twice and so leaves it unchanged.
        if (c == '"')
            isQuoted = !isQuoted;
        else if (!isQuoted && (c == '\n' || c == '\r'))
            break;
    }
    const std::string_view row = _rest.substr(0, end);
    _rest.remove_prefix(std::min(end + 1, _rest.size()));
    return row;
}

} // namespace Support
