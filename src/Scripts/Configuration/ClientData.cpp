/*
 * Makes replacement records on demand and keeps them by id and class for later requests.
 */
#include "Configuration/ClientData.h"

#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(ClientData) { }

ClientData& StandIns::Get(
    const std::string& id, const Engine::ClassInfo& neededClass, const BattleClientConfiguration& configuration)
{
    // Adds an empty handle for a new pair. If making the record throws, the handle stays empty and
    // the next call tries again.
    auto& made = _made[{id, &neededClass}];
    if (made)
        return *made;
    Support::QorLog::Warn("No " + std::string(neededClass.Name) + " for " + id);
    std::unique_ptr<ClientData> data(static_cast<ClientData*>(neededClass.Create()));
    data->SetName(id);
    data->UseStandIns(configuration);
    made = Engine::World::Current().Resources().Own(std::move(data));
    return *made;
}

} // namespace Client
