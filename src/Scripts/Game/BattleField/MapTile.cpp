/*
 * Lets a map position be written as text in template data, and holds the edits that change a list
 * of tiles one position at a time. SetInMap builds the wanted tile, looks for one at the same
 * position, and then overwrites, removes or adds.
 */
#include "Game/BattleField/MapTile.h"

#include "Engine/Data/Describe.h"
#include "Engine/Math/Vector2.h"

namespace Client {

/// Written as "3,17".
class TilePositionType final : public Engine::PlainType<TilePosition> {
public:
    void Read(void* value, const Engine::TemplateValue& source, Engine::TemplateBuilder& builder) const override
    {
        Engine::Vector2 numbers;
        // Reading goes through Vector2, and the casts below cut toward zero, so an X of 3.9
        // becomes 3.
        Engine::TypeOf<Engine::Vector2>().Read(&numbers, source, builder);
        *static_cast<TilePosition*>(value) = {int(numbers.X), int(numbers.Y)};
    }
};

DESCRIBE_RECORD(MapTile)
{
    describe.Field("at", &MapTile::Pos).Field("type", &MapTile::Type).Field("decoration", &MapTile::DecorationName);
}

std::string MapTile::Name() const
{
    return IsDecoration() ? DecorationName : Support::ToText(Type);
}

bool MapTile::Set(const MapTile& other)
{
    // Pos is neither compared nor copied; SetInMap has already matched it.
    if (Type == other.Type && DecorationName == other.DecorationName)
        return false;
    Type = other.Type;
    DecorationName = other.DecorationName;
    return true;
}

bool MapTile::SetInMap(
    List<MapTile>& tiles, TilePosition position, GenericTileType type, const std::string& decorationName)
{
    const MapTile made {position, type, decorationName};
    const auto tile = std::ranges::find(tiles, position, &MapTile::Pos);
    // Overwriting in place keeps the tile's index in the list.
    if (tile != tiles.end() && !made.IsEmpty())
        return tile->Set(made);
    if (tile == tiles.end() && made.IsEmpty())
        return false;
    // An empty tile gets here only if one was found, so the iterator is valid for the removal.
    if (made.IsEmpty())
        tiles.RemoveAt(int(tile - tiles.begin()));
    else
        tiles.Add(made);
    return true;
}

} // namespace Client

template <> const Engine::ValueType& Engine::TypeOf<Client::TilePosition>()
{
    static const Client::TilePositionType type;
    return type;
}
