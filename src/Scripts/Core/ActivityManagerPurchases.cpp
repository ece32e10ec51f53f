#include "ActivityManager.h"
#include "GameLogic/OperationResult.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

void ActivityManager::ShowGemSpendConfirmationDialog(int, std::function<void()> onConfirm, const TextKey&)
{
    onConfirm();
}

void ActivityManager::ShowNotEnoughGemsDialog()
{
    ShowLightweightNotification("common.not_enough_gems");
}

OperationResult ActivityManager::HandleStartBattleOperationResult(
    OperationResult result, const std::function<void()>& onSuccess)
{
    if (result == OperationResult::Ok)
        onSuccess();
    return result;
}

} // namespace Client
