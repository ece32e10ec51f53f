/*
 * Reads the test configuration from its JSON file, and copies a progress by writing and reading it
 * as JSON, then initializing it with the original's configuration.
 */
#include "TestConfiguration.h"

#include "Authoring/AuthoredConfiguration.h"
#include "Support/Json/JsonHandler.h"

namespace GameLogic {

Ref<LogicConfiguration> ReadTestConfiguration()
{
    return Authoring::ReadConfiguration({"tests/SharedScripts/GameLogic/TestConfiguration.json"});
}

Ref<GameProgress> CopyProgress(const GameProgress& progress)
{
    auto copy = JsonHandler::Read<Ref<GameProgress>>(JsonHandler::Write(progress));
    copy->Init(progress.GetConfig(), false);
    return copy;
}

} // namespace GameLogic
