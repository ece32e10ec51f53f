#include "ActivityManager.h"
#include "GameLogic/OperationResult.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;
using Support::Ref;

void ActivityManager::StartHomeActivity(const Ref<BattleResult>&)
{
    ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::StartBattleActivity(const Ref<BattleData>&)
{
    ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::StartMainLevelInformationActivity(
    std::function<OperationResult()>, const Ref<LevelConfiguration>&, int)
{
    ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::StartOpponentInformationActivity(std::function<OperationResult()>)
{
    ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::StartChestOpeningActivity(const Bag&)
{
    ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::ShowClaimBagDialog(const Bag&, const TextKey&, std::function<void()>)
{
    ShowLightweightNotification("common.coming_soon");
}

} // namespace Client
