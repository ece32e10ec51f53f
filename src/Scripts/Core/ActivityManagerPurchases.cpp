/*
 * Turns results about prices and battle starts into dialogs, notices or a callback.
 * HandleStartBattleOperationResult either runs the success callback or looks up a notice for the
 * refusal, and the caller gets the result back in both cases.
 */
#include "ActivityManager.h"
#include "CommonUI/GemSpendConfirmationDialog.h"
#include "GameLogic/OperationResult.h"
#include "Support/IndexedDictionary.h"
#include "Support/Text.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

void ActivityManager::ShowGemSpendConfirmationDialog(
    int gemsToConsume, std::function<void()> onConfirm, const TextKey& customMessage)
{
    // The lambda holds copies, so the arguments needn't outlive this call.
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
    using enum OperationResult;
    // Refusals that a player can meet in normal play. A result that is missing here ends in the
    // exception below, so a new one needs its own entry.
    static const Support::IndexedDictionary<OperationResult, std::string> notices {
        {NotEnoughGems, "common.not_enough_gems"},
        {NotEnoughEnergy, "home.not_enough_energy"},
        {NotEnoughGold, "common.not_enough_gold"},
        {MissingCardsInTheDeck, "home.missing_cards_in_deck"},
        {UnsupportedBattleType, "common.error.unsupported_battle_type"},
        {QuestUnavailable, "quests.quest_unavailable"},
        {QuestLevelNotUnlocked, "quests.level_not_unlocked"},
        {AlliancesNotUnlocked, "common.error_message"},
    };
    // onSuccess must not be empty, since calling an empty std::function throws.
    if (result == Ok)
        onSuccess();
    else if (const std::string* const notice = notices.TryGetValue(result))
        ShowLightweightNotification(*notice);
    else
        throw GameLogicException("Unexpected result " + ToText(result));
    return result;
}

} // namespace Client
