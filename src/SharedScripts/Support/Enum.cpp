#include "Support/Enum.h"

#include "Support/Json/Hasher.h"
#include "Support/Text.h"

namespace Support {

EnumInfo::EnumInfo(std::string_view typeName, std::string_view names, const std::vector<int>& values)
    : _typeName(typeName)
{
    const std::vector<std::string> parts = Split(names, ',');
    for (size_t i = 0; i < parts.size(); ++i) {
        const std::string name = Trim(parts[i]);
        _members.push_back({name, values.at(i), Hasher::StringHash(name)});
        _isDense = _isDense && values[i] == int(i);
    }
}

const EnumInfo::Member* EnumInfo::Find(int value) const
{
    if (_isDense)
        return size_t(value) < _members.size() ? &_members[size_t(value)] : nullptr;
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
