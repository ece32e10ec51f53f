#include "ActivityManager.h"
#include "CommonUI/GemSpendConfirmationDialog.h"
#include "GameLogic/OperationResult.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

void ActivityManager::ShowGemSpendConfirmationDialog(
    int gemsToConsume, std::function<void()> onConfirm, const TextKey& customMessage)
{
    ShowDialog<GemSpendConfirmationDialog>(DialogType::Normal, [=](GemSpendConfirmationDialog& dialog) {
        dialog.Configure(gemsToConsume, onConfirm, customMessage);
    });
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
