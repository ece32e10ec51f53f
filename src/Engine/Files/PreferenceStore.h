#pragma once

#include "DataFolder.h"

#include <map>
#include <set>
#include <variant>

namespace Engine {

/// Small values that outlive a run, by their names. They are kept in memory and written together by Save. The game's
/// own store also saves itself at every pause and at the end.
class PreferenceStore {
public:
    /// Reads what the folder holds, also where nothing can be written. A damaged file is set aside and all values are
    /// missing then, for the game has to start.
    explicit PreferenceStore(const DataFolder& folder);
    explicit PreferenceStore(World& world);
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    bool HasKey(std::string_view key) const { return _values.contains(key); }
    // The default stands for a missing value and for one of the other kind.
    int GetInt(std::string_view key, int defaultValue = 0) const;
    std::string GetString(std::string_view key, std::string defaultValue = "") const;

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(std::string_view key);

    /// Writes what has changed. False when that fails, which is logged; the next call tries again.
    bool Save();

private:
    using Value = std::variant<int, std::string>;

    void Set(std::string_view key, Value value);
    void ReadAll(const DataFolder& folder);
    void WriteChanges();
    void SetAside(const std::string& reason) const;

    std::filesystem::path _file;
    std::map<std::string, Value, std::less<>> _values;
    /// The names whose values the file doesn't have yet.
    std::set<std::string, std::less<>> _changed;
};

} // namespace Engine
