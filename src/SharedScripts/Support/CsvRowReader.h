#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Support {

/// Reads a table of comma-separated cells row by row:
///
///     KEY,TEXT
///     home.title,Home
///     home.welcome,"Hello, ""traveller""\nTake a seat"
///
/// A cell in double quotes may hold commas, doubled quotes and line breaks; "\n" is a line break in every cell. Empty
/// lines are skipped. A cell that is empty is left out at the end of a row and, when it is quoted, anywhere.
class CsvRowReader {
public:
    /// The text must outlive the reader.
    explicit CsvRowReader(std::string_view text) : _rest(text) { }

    /// None behind the last row.
    std::optional<std::vector<std::string>> ReadRow();

private:
    std::string_view TakeRow();

    std::string_view _rest;
};

} // namespace Support
