#pragma once

#include "DataFolder.h"

#include <map>
#include <set>
#include <variant>

namespace Engine {

/// Small values by name that outlive a run. They are kept in memory; Save writes all changes at once. The game's own
/// store also saves at every pause and at the end.
class PreferenceStore {
public:
    /// Reads the stored values, even from a folder that can't be written to. A damaged file is set aside and the store
    /// starts empty, so that the game can start.
    explicit PreferenceStore(const DataFolder& folder);
    explicit PreferenceStore(World& world);
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    bool HasKey(std::string_view key) const { return _values.contains(key); }
    // The default is returned for a missing value and for one of the other type.
    int GetInt(std::string_view key, int defaultValue = 0) const;
    std::string GetString(std::string_view key, std::string defaultValue = "") const;

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(std::string_view key);

    /// Writes all changes. False on failure, which is logged; the next call tries again.
    bool Save();

private:
    using Value = std::variant<int, std::string>;

    void Set(std::string_view key, Value value);
    void ReadAll(const DataFolder& folder);
    void WriteChanges();
    void SetAside(const std::string& reason) const;

    std::filesystem::path _file;
    std::map<std::string, Value, std::less<>> _values;
    /// The names of values that changed since the last save.
    std::set<std::string, std::less<>> _changed;
};

} // namespace Engine
