/*
 * Parses an enumeration's source text once into a table of names, values and name hashes, which
 * the lookups then search in both directions. Values without a member fall back to their decimal
 * text, for the name and the hash alike.
 */
#include "Support/Enum.h"

#include "Support/Json/Hasher.h"
#include "Support/Text.h"

namespace Support {

EnumInfo::EnumInfo(std::string_view typeName, std::string_view members) : _typeName(typeName)
{
    int value = 0;
    for (const std::string& member : Split(members, ',')) {
        const std::vector<std::string> parts = Split(member, '=');
        const std::string name = Trim(parts[0]);
        // A number restarts the count for the members behind it: "A, B = 4, C" gives 0, 4 and 5.
        if (parts.size() > 1)
            value = std::stoi(parts[1]);
        _isDense = _isDense && value == int(_members.size());
        _members.push_back({name, value++, Hasher::StringHash(name)});
    }
}

const EnumInfo::Member* EnumInfo::Find(int value) const
{
    // The cast turns a negative value into a huge one, so one comparison rejects both sides.
    if (_isDense)
        return size_t(value) < _members.size() ? &_members[size_t(value)] : nullptr;
    // Where members share a value, the first one listed is found.
    for (const Member& member : _members) {
        if (member.Value == value)
            return &member;
    }
    return nullptr;
}

std::optional<int> EnumInfo::Parse(std::string_view name) const
{
    for (const Member& member : _members) {
        if (SameText(member.Name, name))
            return member.Value;
    }
    return std::nullopt;
}

std::string EnumInfo::NameOf(int value) const
{
    const Member* member = Find(value);
    return member ? member->Name : std::to_string(value);
}

uint32_t EnumInfo::HashOf(int value) const
{
    const Member* member = Find(value);
    return member ? member->Hash : Hasher::StringHash(std::to_string(value));
}

} // namespace Support
