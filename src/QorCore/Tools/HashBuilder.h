#pragma once

#include "Support/Json/JsonTree.h"

#include <optional>
#include <variant>

namespace QorCore {

/// Hashes an array or an object while it is put together, and builds its JSON tree on request. The order of an object's
/// fields doesn't matter.
class HashBuilder {
public:
    enum class HashType { Null, Array, Object };
    using Value = std::variant<bool, int, int64_t, float, std::string, const HashBuilder*>;

    explicit HashBuilder(HashType type = HashType::Null, bool buildJson = false);
    static HashBuilder Instance(const std::vector<std::string>& strings, bool buildJson);

    void Append(const Value& value);
    void AddField(const std::string& name, const Value& value);

    uint32_t GetHash() const;
    /// Null when it was not asked for.
    const Support::JsonDocument* GetJson() const { return _json ? &*_json : nullptr; }

private:
    Support::JsonValue ToJson(const Value& value);

    HashType _type;
    uint32_t _hash;
    // The fields' hashes taken together, so that their order is lost: added, combined bit by bit, multiplied.
    uint32_t _sum = 0;
    uint32_t _bits = 0;
    uint32_t _product = 1;
    uint32_t _count = 0;
    std::optional<Support::JsonDocument> _json;
};

} // namespace QorCore
