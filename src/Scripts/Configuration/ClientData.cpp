#include "Configuration/ClientData.h"

#include "Engine/Data/Describe.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(ClientData) { }

ClientData& StandIns::Get(
    const std::string& id, const Engine::ClassInfo& neededClass, const BattleClientConfiguration& configuration)
{
    auto& made = _madeById[id];
    for (const auto& data : made) {
        if (data && data->GetClass().Is(neededClass))
            return *data;
    }
    if (made.empty())
        Support::QorLog::Warn("No " + std::string(neededClass.Name) + " for " + id);
    std::unique_ptr<ClientData> data(static_cast<ClientData*>(neededClass.Create()));
    data->SetName(id);
    data->UseStandIns(configuration);
    return *made.emplace_back(Engine::World::Current().Resources().Own(std::move(data)));
}

} // namespace Client
