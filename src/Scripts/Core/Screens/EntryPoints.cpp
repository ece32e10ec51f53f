/*
 * Opens the game's screens and dialogs, so that callers need to know just the data to show.
 * Screens are started asynchronously and configured later, while dialogs are configured from the
 * caller's arguments during the call; the helpers Start and Show cover the usual cases of each.
 * Plain questions are described as a text with buttons and go to ShowSimpleDialog. Some methods
 * first check whether a feature is enabled and show a short notice instead. All of them work on
 * the same screen manager, whose _restartDialog carries a dialog across a restart.
 */
#include "CommonUI/CommonUtils.h"
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/DownloadingAssetsActivity.h"
#include "Core/Start/ReconnectActivity.h"
#include "Core/UserSettings.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/Dialogs/AllianceInfoDialog.h"
#include "Game/Alliance/Dialogs/AllianceMemberDialog.h"
#include "Game/Alliance/Dialogs/AllianceSearchDialog.h"
#include "Game/Alliance/Dialogs/AllianceSettingsDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleDeckInfoDialog.h"
#include "Game/Battle/BattlePauseDialog.h"
#include "Game/Battle/HordeBattleResultDialog.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/Battle/PvpBattleResultDialog.h"
#include "Game/Battle/WaveInfoDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/CardOdds/CardOddsCardPackDialog.h"
#include "Game/CardOdds/CardOddsFusionDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Horde/HordeActivity.h"
#include "Game/Horde/HordeResultDialog.h"
#include "Game/Inbox/InboxActivity.h"
#include "Game/Inbox/MailDialog.h"
#include "Game/Leaderboard/LeaderboardActivity.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "Game/Login/AccountCompareDialog.h"
#include "Game/Login/SwitchAccountsDialog.h"
#include "Game/MonsterLoot/MonsterLootDialog.h"
#include "Game/Options/LanguagePickerDialog.h"
#include "Game/Options/OptionsActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "Game/Pvp/AsyncPvpBattleResultsDialog.h"
#include "Game/Pvp/PvpBattleResultDecksDialog.h"
#include "Game/Pvp/PvpHistoryDialog.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Quests/QuestListActivity.h"
#include "Game/Rating/RatingDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Game/Shop/OfferDialog.h"
#include "Game/Shop/ShopActivity.h"
#include "Game/Shop/ShopEntryDetailsDialog.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "Networking/GameTime.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Language/Language.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;
using Support::Ref;

/// Opens a screen that is configured with the arguments.
template <typename T, typename... Arguments> static void Start(ActivityManager& screens, Arguments... arguments)
{
    // The arguments are taken by value and copied into the function, because it runs after this
    // call has returned. Captured references would dangle by then.
    screens.StartActivityAsync<T>([=](T& screen) { screen.ConfigureActivity(arguments...); });
}

/// The same for a dialog.
template <typename T, typename... Arguments>
static void Show(ActivityManager& screens, DialogType type, Arguments&&... arguments)
{
    // Unlike Start, this captures references and forwards the arguments, so that callbacks can be
    // moved into the dialog. It therefore relies on ShowDialog running the function once and
    // before it returns.
    screens.ShowDialog<T>(type, [&](T& dialog) { dialog.ConfigureDialog(std::forward<Arguments>(arguments)...); });
}

// ---- The start -----------------------------------------------------------------------------------------------------

void EntryPoints::StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude)
{
    // Requested before the check for a canvas, so the next login resyncs the time even if no
    // screen can be shown.
    Networking::GameTime::ForceResyncOnNextLogin();
    // Without a canvas there is no restart and onConclude is dropped. A stored _restartDialog
    // stays for a later restart.
    if (!_screens.HasCanvas())
        return;
    _screens.OnReconnect.Fire();
    _screens.LeavePlayerAlone();
    // Its owner is closed by the restart, and the player may have to confirm the reason.
    _screens.ManuallySetUiWaitInputBlocker(false);
    // When the screen concludes, a stored dialog takes precedence and onConclude is not called.
    // The exchange empties the field before the dialog is shown, so a later restart does not show
    // it again. If another restart is already running, the dialog stays stored and onConclude, if
    // given, is called.
    _screens.RestartWithActivityAsync<ReconnectActivity>(
        [isNewSession](ReconnectActivity& screen) { screen.IsNewSession = isNewSession; },
        [this, onConclude = std::move(onConclude)](ReconnectActivity& screen) {
            // If another restart follows at once, the dialog is left to that one.
            if (_screens._restartDialog && !_screens.IsRestarting())
                std::exchange(_screens._restartDialog, nullptr)();
            else if (onConclude)
                onConclude(screen);
        });
}

void EntryPoints::StartReconnectActivityAndShowSimpleDialog(const SimpleDialogInfo& info)
{
    // Stored before the restart, whose conclusion picks it up. The info is copied, as it is needed
    // long after this call. A second call before then replaces the first, so just the later dialog
    // appears.
    _screens._restartDialog = [=, this] { _screens.ShowSimpleDialog(info); };
    StartReconnectActivity(false);
}

void EntryPoints::ShowTermsOfServiceDialog(bool isFirstPrompt)
{
    // DecisionNeeded makes the dialog undismissible: a tap on the dimmer does not close it, so the
    // player has to answer through the dialog itself.
    Show<TermsOfServiceDialog>(_screens, DialogType::DecisionNeeded, isFirstPrompt);
}

bool EntryPoints::StartDownloadingAssetsActivityIfNeeded(QorCore::QorAssetCatalog::References references)
{
    // References without a valid key cannot be downloaded and would open the screen for nothing.
    // Of three references with one invalid key, two are passed on; if all three are invalid, the
    // result is false and no screen starts. The list is this method's own copy, so the caller's
    // stays as it was.
    std::erase_if(references, [](const Engine::AssetReference& reference) { return !reference.HasValidKey(); });
    if (references.IsEmpty())
        return false;
    Start<DownloadingAssetsActivity>(_screens, references);
    // Tells the caller that the download screen is on its way.
    return true;
}

void EntryPoints::StartHomeActivity(const Ref<BattleResult>& battleResult)
{
    Start<HomeActivity>(_screens, battleResult);
}

// ---- Battles --------------------------------------------------------------------------------------------------------

void EntryPoints::StartBattleInformationActivity(Action<BattleInformationActivity> configure)
{
    _screens.StartActivityAsync<BattleInformationActivity>(std::move(configure));
}

void EntryPoints::StartMainLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    // The display number is passed separately from the configuration. The battle type is what sets
    // this call apart from the one for quests.
    Start<BattleInformationActivity>(_screens, BattleType::MainLevel, onPlay, levelConfiguration, levelDisplayNumber);
}

void EntryPoints::StartQuestInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    Start<BattleInformationActivity>(_screens, BattleType::QuestLevel, onPlay, levelConfiguration, levelDisplayNumber);
}

void EntryPoints::StartHordeLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration)
{
    // A horde level comes without a display number, so -1 takes its place.
    Start<BattleInformationActivity>(_screens, BattleType::Horde, onPlay, levelConfiguration, -1);
}

void EntryPoints::StartOpponentInformationActivity(std::function<OperationResult()> onPlay)
{
    const GameProgress& progress = _screens._gameProgressManager->CurrentProgress();
    // Checked before the deck, so that nobody is sent to fill a deck for battles that are switched
    // off.
    if (!progress.GetConfig()->Pvp->Enabled)
        return _screens.ShowLightweightNotification("common.coming_soon");
    if (!progress.CardsState->MonsterDeckFull()) {
        // The editor opens in place of the information screen. Its callback calls this method
        // again with the same onPlay, so both checks are repeated on the progress at that time: a
        // full deck leads on to the opponent, an incomplete one back to the editor.
        return StartDeckEditActivity([=, this](DeckEditActivity& editor) {
            editor.Configure(CardType::Monster, {}, [=, this] { StartOpponentInformationActivity(onPlay); });
        });
    }
    // There is no level here, hence the null configuration and the -1.
    Start<BattleInformationActivity>(_screens, BattleType::Pvp, onPlay, nullptr, -1);
}

// Either runs onSuccess or tells the player why the battle cannot start. NotEnoughGold, for
// example, shows "common.not_enough_gold", skips onSuccess and is returned. The function must not
// be empty, since calling an empty std::function throws.
OperationResult EntryPoints::HandleStartBattleOperationResult(
    OperationResult result, const std::function<void()>& onSuccess)
{
    using enum OperationResult;
    // Built once, on the first call. A result that can newly occur when a battle starts needs an
    // entry here, or it ends in the exception below.
    static const Support::IndexedDictionary<OperationResult, std::string> notices {
        // All levels are won.
        {NotSupported, "common.coming_soon"},
        {NotEnoughGems, "common.not_enough_gems"},
        {NotEnoughEnergy, "home.not_enough_energy"},
        {NotEnoughGold, "common.not_enough_gold"},
        {MissingCardsInTheDeck, "home.missing_cards_in_deck"},
        // Only possible when a configuration update has just enlarged the decks.
        {MonsterDeckNotFull, "common.error_message"},
        {UnsupportedBattleType, "common.error.unsupported_battle_type"},
        {QuestUnavailable, "quests.quest_unavailable"},
        {QuestLevelNotUnlocked, "quests.level_not_unlocked"},
        {AlliancesNotUnlocked, "common.error_message"},
    };
    if (result == Ok)
        onSuccess();
    else if (const std::string* const notice = notices.TryGetValue(result))
        _screens.ShowLightweightNotification(*notice);
    else
        throw GameLogicException("Unexpected result " + ToText(result));
    // Returned unchanged, so the caller can react to a failure beyond the notice.
    return result;
}

void EntryPoints::StartBattleActivity(const Ref<BattleData>& battleData)
{
    Start<BattleActivity>(_screens, battleData);
}

void EntryPoints::StartCurrentBattleActivity()
{
    // Needs a progress whose BattlingState is set, as it is dereferenced to reach the battle data.
    StartBattleActivity(_screens._gameProgressManager->CurrentProgress().BattlingState->BattleData);
}

void EntryPoints::ShowWaveInfoDialog(const BattleController& battle)
{
    // Passed on as a reference, so the dialog is configured with the running battle itself and not
    // with a copy.
    Show<WaveInfoDialog>(_screens, DialogType::Normal, battle);
}

void EntryPoints::ShowDeckInfoDialog()
{
    _screens.ShowDialog<BattleDeckInfoDialog>();
}

void EntryPoints::ShowBattlePauseDialog(
    std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck)
{
    // The three callbacks have the same type, so the compiler would not notice a swap: their order
    // has to match ConfigureDialog.
    Show<BattlePauseDialog>(_screens, DialogType::Normal, std::move(onClose), std::move(onFlee), std::move(onOpenDeck));
}

void EntryPoints::ShowLevelBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    // As with the other two battle results below, neither a tap on the dimmer nor the back action
    // closes this dialog, so the result cannot be skipped by accident.
    Show<LevelBattleResultDialog>(_screens, DialogType::DecisionNeeded, battle);
}

void EntryPoints::ShowPvpBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    Show<PvpBattleResultDialog>(_screens, DialogType::DecisionNeeded, battle);
}

void EntryPoints::ShowHordeBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    Show<HordeBattleResultDialog>(_screens, DialogType::DecisionNeeded, battle);
}

// ---- The shop ------------------------------------------------------------------------------------------------------

void EntryPoints::StartShopActivity(Action<ShopActivity> configure)
{
    // The default tab is set first and the caller's function runs after it. In the other order,
    // ConfigureActivity would overwrite a tab chosen by the caller.
    _screens.StartActivityAsync<ShopActivity>([configure = std::move(configure)](ShopActivity& shop) {
        shop.ConfigureActivity(TabType::None);
        QorCore::Fire(configure, shop);
    });
}

void EntryPoints::ShowPurchaseDetailsDialog(const Product& product)
{
    Show<ShopEntryDetailsDialog>(_screens, DialogType::Normal, product);
}

void EntryPoints::ShowOfferDialog(const Product& product)
{
    Show<OfferDialog>(_screens, DialogType::Normal, product);
}

// ---- Quests and rewards ---------------------------------------------------------------------------------------------

void EntryPoints::StartQuestListActivity()
{
    _screens.StartActivityAsync<QuestListActivity>();
}

void EntryPoints::StartQuestActivity(Action<QuestActivity> configure)
{
    _screens.StartActivityAsync<QuestActivity>(std::move(configure));
}

void EntryPoints::StartChestOpeningActivity(const Bag& rewards)
{
    // Start copies the bag, so the caller may change or destroy its own before the screen opens.
    Start<ChestOpeningActivity>(_screens, rewards);
}

void EntryPoints::ShowMonsterLootDialog()
{
    _screens.ShowDialog<MonsterLootDialog>();
}

void EntryPoints::ShowClaimBagDialog(const Bag& rewards, const TextKey& title, std::function<void()> onCollect)
{
    // Calls ShowDialog directly, because this dialog is set up through Configure, while Show
    // expects ConfigureDialog. The callback is moved out of the parameter, so the function may run
    // just once. The type keeps a stray tap from closing the dialog before the rewards are
    // collected.
    _screens.ShowDialog<ClaimBagDialog>(DialogType::DecisionNeeded,
        [&](ClaimBagDialog& dialog) { dialog.Configure(rewards, title, std::move(onCollect)); });
}

// ---- Cards ---------------------------------------------------------------------------------------------------------

void EntryPoints::StartCollectionActivity()
{
    // A start from here begins at the towers, whatever tab was open before.
    _screens.StartActivityAsync<CollectionActivity>(
        [](CollectionActivity& collection) { collection.CurrentTab = TabType::CollectionTowers; });
}

void EntryPoints::ShowCardInformationDialog(const CardDefinition& card, const CardInstanceId& ownedCard)
{
    // The third argument selects the overload with options and passes default ones.
    ShowCardInformationDialog(card, ownedCard, {});
}

void EntryPoints::ShowCardInformationDialog(
    const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options)
{
    // Both references and the options are forwarded to the dialog during this call, so temporaries
    // such as the default options above live long enough.
    Show<CardInformationDialog>(_screens, DialogType::Normal, card, ownedCard, options);
}

void EntryPoints::ShowInBattleMonsterInformationDialog(const MonsterDefinition& monster)
{
    // In a battle the dialog is set up from the definition alone: no owned card and no options are
    // involved.
    _screens.ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleMonsterDialog(monster); });
}

void EntryPoints::ShowInBattleTowerInformationDialog(const TowerDefinition& tower)
{
    // The counterpart for towers, with its own configuring method on the same dialog.
    _screens.ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleTowerDialog(tower); });
}

void EntryPoints::StartDeckEditActivity(Action<DeckEditActivity> configure)
{
    // The other methods here that open the editor go through this one, each with its own
    // configuration.
    _screens.StartActivityAsync<DeckEditActivity>(std::move(configure));
}

void EntryPoints::StartTowerDeckEditActivity(const Support::List<DamageType>& monsterWeaknesses)
{
    // The weaknesses are copied into the function, since the editor is configured after this call
    // returns.
    StartDeckEditActivity([=](DeckEditActivity& editor) { editor.Configure(CardType::Tower, monsterWeaknesses); });
}

void EntryPoints::StartMonsterDeckEditActivity()
{
    // No callback is passed, in contrast to StartOpponentInformationActivity, which uses one to
    // continue to the battle.
    StartDeckEditActivity([](DeckEditActivity& editor) { editor.Configure(CardType::Monster); });
}

void EntryPoints::StartFuseActivity()
{
    // Read from the current configuration at each call, so a configuration update takes effect the
    // next time the player tries.
    if (_screens._gameProgressManager->CurrentProgress().GetConfig()->FusionConfiguration->Enabled)
        _screens.StartActivityAsync<FuseActivity>();
    else
        _screens.ShowLightweightNotification("common.coming_soon");
}

void EntryPoints::StartCardReceivingActivity(Action<CardReceivingActivity> configure)
{
    _screens.StartActivityAsync<CardReceivingActivity>(std::move(configure));
}

void EntryPoints::StartCardReceiving(const ProductPurchasedEvent& delivery)
{
    // The delivery has to be that of a card pack, as its definition is used as one. The pack and
    // the cards are captured by value, because the event may be gone when the screen is
    // configured.
    const auto pack = delivery.ProductDefinition.As<const CardPackProductDefinition>();
    StartCardReceivingActivity([pack, cards = delivery.Cards](CardReceivingActivity& receiving) {
        receiving.ConfigureForCardPackOpening(pack, cards);
    });
}

void EntryPoints::ShowCardOddsCardPackDialog(
    const TextKey& title, const TextKey& message, const Support::List<CardRollOdds>& rolls)
{
    // Capturing references is enough, as with Show; the direct call is needed because the method
    // is named Configure. The dialog takes a list with the odds of several rolls.
    _screens.ShowDialog<CardOddsCardPackDialog>(
        DialogType::Normal, [&](CardOddsCardPackDialog& dialog) { dialog.Configure(title, message, rolls); });
}

void EntryPoints::ShowCardOddsFusionDialog(const TextKey& title, const TextKey& message, const CardRollOdds& roll,
    const Support::List<Ref<const CardInstance>>& selectedCards, const TextKey& previewOddsHighlightText)
{
    // A fusion has a single roll, so one set of odds is passed, together with the cards selected
    // for it.
    _screens.ShowDialog<CardOddsFusionDialog>(DialogType::Normal, [&](CardOddsFusionDialog& dialog) {
        dialog.Configure(title, message, roll, selectedCards, previewOddsHighlightText);
    });
}

// ---- The player and others ------------------------------------------------------------------------------------------

void EntryPoints::ShowEditProfileDialog(std::function<void()> onProfileEdited)
{
    Show<EditProfileDialog>(_screens, DialogType::Normal, std::move(onProfileEdited));
}

void EntryPoints::ShowPvpResultDecks(const Ref<PvpResult>& pvpResult)
{
    Show<PvpBattleResultDecksDialog>(_screens, DialogType::Normal, pvpResult);
}

void EntryPoints::ShowPvpHistoryDialog()
{
    _screens.ShowDialog<PvpHistoryDialog>();
}

void EntryPoints::ShowPvpResults(const Support::List<Ref<PvpResult>>& unseenResults, int trophyChange)
{
    // Results and trophy change are passed separately; the change is not computed from the list
    // here.
    Show<AsyncPvpBattleResultsDialog>(_screens, DialogType::Normal, unseenResults, trophyChange);
}

// Shows the results dialog with two made-up results against one opponent, who has the player's own
// avatar and a name from the language texts. No battle is needed for it.
void EntryPoints::ShowPvpResults()
{
    const GameProgress& progress = _screens._gameProgressManager->CurrentProgress();
    const auto opponent = Support::New<PlayerData>(Support::BsonObjectId::Debug(),
        PlayerName(QorCore::Language::GetText(QorCore::Language::Doppelganger1)), progress.ProfileState->AvatarId, 800);
    Support::List<Ref<PvpResult>> results;
    // One result gains 100 trophies and the other loses 100, so the dialog shows both directions.
    for (const int trophyDelta : {100, -100}) {
        const auto result = Support::New<PvpResult>();
        result->ServerTime = Networking::GameTime::ServerTimeSeconds();
        result->Opponent = opponent;
        result->TrophyDelta = trophyDelta;
        result->IsAsync = true;
        // Both decks are the player's own current ones, so their contents depend on the progress.
        result->MonsterDeck = progress.CardsState->GetMonsterDeckAsCardDefinitions();
        result->TowerDeck = progress.CardsState->GetTowerDeckAsCardDefinitions(false);
        results.Add(result);
    }
    // The total fits the two results: 100 - 100 = 0. The two arguments select the overload above.
    ShowPvpResults(results, 0);
}

void EntryPoints::StartLeaderboardActivity()
{
    _screens.StartActivityAsync<LeaderboardActivity>();
}

void EntryPoints::StartInboxActivity(bool isReadonly)
{
    // The flag is copied into the configuring function and reaches the screen when it opens.
    Start<InboxActivity>(_screens, isReadonly);
}

void EntryPoints::ShowMailDialog(const Ref<const Mail>& mail, bool isReadonly)
{
    Show<MailDialog>(_screens, DialogType::Normal, mail, isReadonly);
}

void EntryPoints::ShowRatingDialog()
{
    _screens.ShowDialog<RatingDialog>();
}

// ---- Alliances and their hordes -------------------------------------------------------------------------------------

void EntryPoints::StartAllianceActivity(Action<AllianceActivity> configure)
{
    _screens.StartActivityAsync<AllianceActivity>(std::move(configure));
}

void EntryPoints::StartHordeActivity(Action<HordeActivity> configure)
{
    _screens.StartActivityAsync<HordeActivity>(std::move(configure));
}

void EntryPoints::ShowHordeResults(const Ref<HordeResultPendingOperation>& result)
{
    // Normal, unlike the battle results, so a tap on the dimmer closes it.
    Show<HordeResultDialog>(_screens, DialogType::Normal, result);
}

void EntryPoints::ShowAllianceInfoDialog(const Ref<AllianceDataForOtherAlliance>& alliance, bool isAlreadyInAlliance,
    std::function<void(const Ref<AllianceDataForOtherAlliance>&)> onClose)
{
    // The callback takes an alliance as its argument, so the dialog can report back which data it
    // ended with.
    Show<AllianceInfoDialog>(_screens, DialogType::Normal, alliance, isAlreadyInAlliance, std::move(onClose));
}

void EntryPoints::ShowAllianceSettingsDialog(const Ref<AllianceDataForOwnAlliance>& alliance)
{
    Show<AllianceSettingsDialog>(_screens, DialogType::Normal, alliance);
}

void EntryPoints::ShowAllianceMemberDialog(const Ref<AllianceMember>& member,
    const Ref<AllianceDataForOtherAlliance>& alliance, const AllianceClientConfiguration& configuration)
{
    Show<AllianceMemberDialog>(_screens, DialogType::Normal, member, alliance, configuration);
}

void EntryPoints::ShowAllianceSearchDialog(AllianceActivity& alliance)
{
    // Show passes the screen on as a reference, so the dialog works with the open screen itself.
    // Start would try to copy it.
    Show<AllianceSearchDialog>(_screens, DialogType::Normal, alliance);
}

// ---- Settings and accounts ------------------------------------------------------------------------------------------

void EntryPoints::StartOptionsActivity()
{
    _screens.StartActivityAsync<OptionsActivity>();
}

void EntryPoints::ShowLanguagePickerDialog()
{
    _screens.ShowDialog<LanguagePickerDialog>();
}

void EntryPoints::ShowSwitchAccountsDialog(const Networking::AccountOverview& otherAccount,
    std::function<void()> onCloudConfirmed, std::function<void()> onCurrentConfirmed)
{
    // The cloud callback comes before the one for the current account. Both have the same type, so
    // swapping them would compile and confirm the wrong account.
    Show<SwitchAccountsDialog>(
        _screens, DialogType::DecisionNeeded, otherAccount, std::move(onCloudConfirmed), std::move(onCurrentConfirmed));
}

void EntryPoints::ShowReplaceCloudAccountWithCurrentDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    // The flag is false here and true in the method below. It has to agree with the texts: these
    // speak of replacing the cloud account, those of replacing the current one.
    Show<AccountCompareDialog>(_screens, DialogType::DecisionNeeded, cloudAccount, false, std::move(onConfirmed),
        "dialog.account_comparison.replace_cloud.title", "dialog.account_comparison.replace_cloud.info");
}

void EntryPoints::ShowReplaceCurrentAccountWithCloudDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    // The reverse direction: the cloud account replaces the current one, hence true and the other
    // pair of texts.
    Show<AccountCompareDialog>(_screens, DialogType::DecisionNeeded, cloudAccount, true, std::move(onConfirmed),
        "dialog.account_comparison.replace_current.title", "dialog.account_comparison.replace_current.info");
}

void EntryPoints::OpenPage(
    bool (*open)(const GameLogic::LegalConfiguration&), const GameLogic::LegalConfiguration& legal)
{
    // The function reports by its result whether it could open a page; false leads to the notice.
    // Being a plain function pointer, it can be a lambda only if that captures nothing.
    if (!open(legal))
        _screens.ShowLightweightNotification("options.no_page");
}

// ---- Questions and messages -----------------------------------------------------------------------------------------

void EntryPoints::ShowSimpleAllianceMessageDialog(
    const std::string& trackingId, const TextKey& message, std::function<void()> onConfirm)
{
    // A single button and no dismissal, so the player leaves by confirming.
    _screens.ShowSimpleDialog({trackingId, "alliance.dialog.title", message, {{"common.confirm", std::move(onConfirm)}},
        DialogType::DecisionNeeded, SimpleDialog::HighPriority});
}

void EntryPoints::ShowSimpleAllianceConfirmationDialog(const std::string& trackingId, const TextKey& message,
    std::function<void()> onConfirm, std::function<void()> onCancel, const TextKey& confirm)
{
    // The caller chooses the text of the confirming button, which is red to set it apart from
    // cancelling.
    _screens.ShowSimpleDialog({trackingId, "alliance.dialog.title", message,
        {{confirm, std::move(onConfirm), GenericButtonStyle::Red}, {"common.cancel", std::move(onCancel)}},
        DialogType::DecisionNeeded, SimpleDialog::HighPriority});
}

void EntryPoints::ShowSimpleAlliancesUnlockedDialog(std::function<void()> onConfirm, std::function<void()> onCancel)
{
    // Here cancelling has the special style, yellow, and confirming keeps the default one.
    _screens.ShowSimpleDialog({"AlliancesUnlockedTutorial", "alliance.unlocked.title", "alliance.unlocked.message",
        {{"alliance.unlocked.yes", std::move(onConfirm)},
            {"common.cancel", std::move(onCancel), GenericButtonStyle::Yellow}},
        DialogType::DecisionNeeded, SimpleDialog::HighPriority});
}

void EntryPoints::ShowSocialLoginFailedDialog(std::function<void()> onCancel, std::function<void()> onRetry)
{
    // Cancel is the first button and retry the second, in the order of the parameters. The
    // priority is the medium one, whereas the alliance dialogs use the high one.
    _screens.ShowSimpleDialog({"GooglePlayLoginFailed", "dialog.loginfailure.title", "dialog.loginfailure.message",
        {{"common.cancel", std::move(onCancel)}, {"common.retry", std::move(onRetry), GenericButtonStyle::Red}},
        DialogType::DecisionNeeded, SimpleDialog::MediumPriority});
}

void EntryPoints::ShowFeedbackDialog()
{
    // A copy, because the button may be pressed long after this call, when the configuration could
    // have been replaced.
    const std::string address = _screens._gameProgressManager->CurrentProgress().GetConfig()->Legal->FeedbackEmail;
    // With a device id of 42 the subject ends in "feedback to developers (#42)", so a mail can be
    // matched to its device.
    const std::string subject = std::string(BuildInfo::ProductName) + " feedback to developers (#"
        + _screens._serverConnector->DeviceId() + ")";
    // The mail is opened by the function handed to ResumeParentActivity, so that closing the
    // dialog and opening the mail stay in order. Address and subject are captured by value at both
    // levels.
    const auto write = [=, this] { _screens.ResumeParentActivity([=] { CommonUtils::SendEmail(address, subject); }); };
    _screens.ShowSimpleDialog(
        {"RatingFeedback", "dialog.feedback.title", "dialog.feedback.message", {{"dialog.feedback.button", write}}});
}

void EntryPoints::ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments)
{
    // The arguments fill the placeholders of the translated message. Confirming returns to the
    // screen below.
    ShowSimpleAllianceMessageDialog("KickedFromAlliance",
        TextKey::Format("alliance.popup.kicked", {messageArguments.begin(), messageArguments.end()}),
        [this] { _screens.ResumeParentActivity(); });
    // Cleared as soon as the dialog is requested, not when it is confirmed, so the message is not
    // queued again afterwards. The arguments are reset after the text has been formatted from
    // them.
    UserSettings::Settings().KickedFromAllianceMessagePending = false;
    UserSettings::Settings().KickedFromAllianceMessageArgs.reset();
}

void EntryPoints::AddPendingKickedFromAllianceDialog()
{
    // The flag is read when the dialog's turn comes, not when it is queued. If it is queued twice,
    // the first run clears the flag and the second shows nothing.
    _screens.AddPendingHomeScreenDialog([this] {
        const SettingsObject& settings = UserSettings::Settings();
        // A restart before the player is at home queues it a second time.
        if (settings.KickedFromAllianceMessagePending) {
            // value_or returns a copy, so the reset inside the called method does not touch the
            // list in use. Without stored arguments the message is formatted with an empty list.
            ShowKickedFromAllianceDialog(settings.KickedFromAllianceMessageArgs.value_or(Support::List<std::string>()));
        }
    });
}

} // namespace Client
