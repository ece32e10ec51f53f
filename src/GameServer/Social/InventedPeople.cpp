/*
 * Provides the names of invented people and an id for each position in that list.
 */
#include "GameServer/Social/InventedPeople.h"

namespace GameServer {

const List<std::string>& InventedNames()
{
    // The first ones lead the invented alliances.
    static const List<std::string> names {"Basil", "Wilma", "Pip", "Otto", "Momo", "Bramble", "Juniper", "Marlow",
        "Sorrel", "Tansy", "Wren", "Fern", "Rowan", "Hazel", "Barley", "Thistle", "Poppy", "Quill", "Maple", "Nettle",
        "Ginger", "Olive", "Pepper", "Saffron", "Sage", "Bruno", "Dora", "Edda", "Finn", "Greta", "Hugo", "Ida",
        "Jonas", "Kiki", "Lotte", "Mika", "Nora", "Oskar", "Rosa", "Theo"};
    return names;
}

BsonObjectId InventedId(int index)
{
    // Index 0 gives 23 zeros and a 1. The id depends on the position alone, so reordering the
    // names would move them to other ids.
    static constexpr size_t IdLength = 24;
    const std::string number = std::to_string(index + 1);
    return BsonObjectId(std::string(IdLength - number.size(), '0') + number);
}

} // namespace GameServer
