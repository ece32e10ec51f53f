#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Support {

/// The id of a player or another record of the server, or none. Any text is an id and is kept as it is, the empty one
/// too; the server issues 24 hexadecimal digits.
class BsonObjectId {
public:
    BsonObjectId() = default;
    explicit BsonObjectId(std::string id) : _id(std::move(id)) { }

    /// A new random id, for a player that the server does not know yet.
    static BsonObjectId GenerateRandom();

    /// The id of made-up opponents.
    static const BsonObjectId& Debug();

    bool IsNone() const { return !_id; }
    explicit operator bool() const { return !IsNone(); }

    /// The id's text, empty for none.
    const std::string& ToString() const;

    friend bool operator==(const BsonObjectId& a, const BsonObjectId& b) { return a._id == b._id; }

private:
    std::optional<std::string> _id;
};

} // namespace Support

template <> struct std::hash<Support::BsonObjectId> {
    size_t operator()(const Support::BsonObjectId& id) const { return std::hash<std::string>()(id.ToString()); }
};
