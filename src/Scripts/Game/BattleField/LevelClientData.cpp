/*
 * Binds a level's ground settings to the names under which its data record stores them.
 */
#include "Game/BattleField/LevelClientData.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(LevelClientData)
{
    describe.Field("decorations", &LevelClientData::DecorationTemplate)
        .Field("overridesTiles", &LevelClientData::OverrideTiles)
        .Field("tiles", &LevelClientData::Tiles);
}

} // namespace Client
