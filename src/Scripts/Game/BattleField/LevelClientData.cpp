#include "Game/BattleField/LevelClientData.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(LevelClientData)
{
    describe.Field("decorations", &LevelClientData::DecorationTemplate)
        .Field("overridesTiles", &LevelClientData::OverrideTiles)
        .Field("tiles", &LevelClientData::Tiles);
}

LevelClientData* LevelClientData::Load(const GameLogic::LevelConfigId& levelId)
{
    return Engine::World::Current().Resources().Load<LevelClientData>(
        "Configuration/Battle/Levels/" + levelId.ToString());
}

} // namespace Client
