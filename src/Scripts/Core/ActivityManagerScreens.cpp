/*
 * Opens the reconnect screen, alone or with a dialog to follow, and the dialog for the terms of
 * service. StartReconnectActivity clears what lies above the screens and restarts the stack with
 * the reconnect screen; its callback is where the dialog joins in. The remaining methods answer
 * with a notification and ignore their arguments.
 */
#include "ActivityManager.h"
#include "CommonUI/GenericButton.h"
#include "GameLogic/OperationResult.h"
#include "Networking/GameTime.h"
#include "ReconnectActivity.h"
#include "TermsOfServiceDialog.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;
using Support::Ref;

void ActivityManager::StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude)
{
    // Comes before the test for a canvas, so the time is synchronized again even when no screen
    // can be shown.
    Networking::GameTime::ForceResyncOnNextLogin();
    if (!HasCanvas())
        return;
    // Listeners hear of it while the old screens are still there. Forced input and an open story
    // are then cleared, or they would lie above the reconnect screen.
    OnReconnect.Fire();
    AllowAllPlayerInput();
    ResetStory();
    RestartWithActivityAsync<ReconnectActivity>(
        [isNewSession](ReconnectActivity& screen) { screen.IsNewSession = isNewSession; }, std::move(onConclude));
}

void ActivityManager::StartReconnectActivityAndShowSimpleDialog(const std::string& trackingId, const TextKey& title,
    const TextKey& message, DialogSize size, DialogType type, int priority, const std::vector<ButtonInfo>& buttons)
{
    // The dialog opens only when the reconnect screen concludes, so the lambda keeps copies of the
    // texts and buttons. Without a canvas it doesn't open at all.
    StartReconnectActivity(false,
        [=, this](ReconnectActivity&) { ShowSimpleDialog(trackingId, title, message, size, type, priority, buttons); });
}

void ActivityManager::ShowTermsOfServiceDialog(bool isFirstPrompt)
{
    ShowDialog<TermsOfServiceDialog>(
        DialogType::DecisionNeeded, [=](TermsOfServiceDialog& dialog) { dialog.ConfigureDialog(isFirstPrompt); });
}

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
