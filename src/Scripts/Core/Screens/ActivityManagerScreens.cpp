/*
 * Opens the screens and dialogs of the game on behalf of the rest of the client. A method names
 * the type to open and usually passes a callback that configures it. Callbacks for screens capture
 * by value, since a screen starts asynchronously; those for dialogs mostly capture by reference
 * and so rely on ShowDialog running them before it returns. Some methods first check progress or
 * configuration and show a notice or another screen instead. Reconnecting restarts the whole stack
 * of screens and can carry one dialog across in _restartDialog.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/DownloadingAssetsActivity.h"
#include "Core/Start/ReconnectActivity.h"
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

void ActivityManager::StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude)
{
    // Comes before the canvas check, so that the next login synchronizes the time even when there
    // is no screen to restart.
    Networking::GameTime::ForceResyncOnNextLogin();
    if (!HasCanvas())
        return;
    // Listeners hear of the reconnect before the restart is requested.
    OnReconnect.Fire();
    LeavePlayerAlone();
    // Whoever put it up goes with the game that ends, and the player may have to answer why.
    ManuallySetUiWaitInputBlocker(false);
    // When the reconnect screen concludes, a stored dialog takes precedence and onConclude is not
    // called. The exchange empties _restartDialog before running it, so it shows once. If another
    // restart is under way the dialog stays stored, and onConclude runs if there is one.
    RestartWithActivityAsync<ReconnectActivity>(
        [isNewSession](ReconnectActivity& screen) { screen.IsNewSession = isNewSession; },
        [this, onConclude = std::move(onConclude)](ReconnectActivity& screen) {
            // When another restart follows at once, that one shows the dialog.
            if (_restartDialog && !IsRestarting())
                std::exchange(_restartDialog, nullptr)();
            else if (onConclude)
                onConclude(screen);
        });
}

void ActivityManager::StartReconnectActivityAndShowSimpleDialog(const std::string& trackingId, const TextKey& title,
    const TextKey& message, DialogSize size, DialogType type, int priority, const std::vector<ButtonInfo>& buttons)
{
    // Stored before the restart begins, so that the conclusion of the reconnect screen finds it.
    // The arguments are copied because the caller's references won't last that long. A second call
    // before then replaces the first dialog, and without a canvas it waits for a later reconnect.
    _restartDialog = [=, this] { ShowSimpleDialog(trackingId, title, message, size, type, priority, buttons); };
    StartReconnectActivity(false);
}

void ActivityManager::ShowTermsOfServiceDialog(bool isFirstPrompt)
{
    ShowDialog<TermsOfServiceDialog>(
        DialogType::DecisionNeeded, [=](TermsOfServiceDialog& dialog) { dialog.ConfigureDialog(isFirstPrompt); });
}

// Returns true when the download screen was started, false when there is nothing to fetch and the
// caller can carry on. The list is taken by value because it is pruned here.
bool ActivityManager::StartDownloadingAssetsActivityIfNeeded(QorCore::QorAssetCatalog::References references)
{
    // References without a valid key can't be loaded and would otherwise start a download screen
    // for nothing. Of three references with one invalid, two are passed on; a single invalid one
    // gives false.
    std::erase_if(references, [](const Engine::AssetReference& reference) { return !reference.HasValidKey(); });
    if (references.IsEmpty())
        return false;
    StartActivityAsync<DownloadingAssetsActivity>(
        [references](DownloadingAssetsActivity& screen) { screen.ConfigureActivity(references); });
    return true;
}

void ActivityManager::StartHomeActivity(const Ref<BattleResult>& battleResult)
{
    // The result is captured by value, so it is still held when the home screen gets configured.
    StartActivityAsync<HomeActivity>([=](HomeActivity& home) { home.ConfigureActivity(battleResult); });
}

// ---- Before and after battles --------------------------------------------------------------------------------------

void ActivityManager::StartBattleInformationActivity(Action<BattleInformationActivity> configure)
{
    // The main level, quest, horde and opponent methods below all come through here and differ in
    // what they pass to ConfigureActivity.
    StartActivityAsync<BattleInformationActivity>(std::move(configure));
}

// onPlay returns an OperationResult, so the information screen learns whether the battle could be
// started.
void ActivityManager::StartMainLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::MainLevel, onPlay, levelConfiguration, levelDisplayNumber);
    });
}

// Same arguments as for a main level; the BattleType is what tells the screen that this is a
// quest.
void ActivityManager::StartQuestInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::QuestLevel, onPlay, levelConfiguration, levelDisplayNumber);
    });
}

void ActivityManager::StartHordeLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        // A horde level comes without a display number, so -1 is passed in its place.
        information.ConfigureActivity(BattleType::Horde, onPlay, levelConfiguration, -1);
    });
}

// Opens the information screen for a battle against another player, once the mode is enabled and
// the monster deck is full.
void ActivityManager::StartOpponentInformationActivity(std::function<OperationResult()> onPlay)
{
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    // Checked before the deck, so that nobody is sent off to fill a deck for a mode that is
    // switched off.
    if (!progress.GetConfig()->Pvp->Enabled)
        return ShowLightweightNotification("common.coming_soon");
    // Instead of refusing, this opens the deck editor with a callback that calls this method again
    // from the top. Both checks are then repeated on fresh progress, so a deck that is still not
    // full leads back to the editor. onPlay is copied along on each round.
    if (!progress.CardsState->MonsterDeckFull()) {
        return StartDeckEditActivity([=, this](DeckEditActivity& editor) {
            editor.Configure(CardType::Monster, {}, [=, this] { StartOpponentInformationActivity(onPlay); });
        });
    }
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        // An opponent has neither a level configuration nor a display number, hence nullptr and
        // -1.
        information.ConfigureActivity(BattleType::Pvp, onPlay, nullptr, -1);
    });
}

void ActivityManager::StartBattleActivity(const Ref<BattleData>& battleData)
{
    StartActivityAsync<BattleActivity>([=](BattleActivity& battle) { battle.ConfigureActivity(battleData); });
}

void ActivityManager::StartCurrentBattleActivity()
{
    // Takes the battle recorded in current progress at the moment of the call, so the battle has
    // to be started there first.
    StartBattleActivity(_gameProgressManager->CurrentProgress().BattlingState->BattleData);
}

void ActivityManager::ShowWaveInfoDialog(const BattleController& battle)
{
    // The controller is captured by reference, which works because the callback is done with by
    // the time ShowDialog returns.
    ShowDialog<WaveInfoDialog>(DialogType::Normal, [&](WaveInfoDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void ActivityManager::ShowDeckInfoDialog()
{
    ShowDialog<BattleDeckInfoDialog>();
}

void ActivityManager::ShowBattlePauseDialog(
    std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck)
{
    // The callbacks are moved out of the parameters from inside the lambda. It must therefore run
    // once, before this method returns; a second run would find them already moved from.
    ShowDialog<BattlePauseDialog>(DialogType::Normal, [&](BattlePauseDialog& dialog) {
        dialog.ConfigureDialog(std::move(onClose), std::move(onFlee), std::move(onOpenDeck));
    });
}

// Level, player and horde battles each have their own result dialog for the same FinishedBattle.
// Nothing here checks the kind of battle, so the caller has to choose the matching method.
void ActivityManager::ShowLevelBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    ShowDialog<LevelBattleResultDialog>(
        DialogType::DecisionNeeded, [&](LevelBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void ActivityManager::ShowPvpBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    ShowDialog<PvpBattleResultDialog>(
        DialogType::DecisionNeeded, [&](PvpBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void ActivityManager::ShowHordeBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    ShowDialog<HordeBattleResultDialog>(
        DialogType::DecisionNeeded, [&](HordeBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void ActivityManager::StartChestOpeningActivity(const Bag& rewards)
{
    // Copies the rewards, because the caller's bag may be gone before the chest screen is
    // configured.
    StartActivityAsync<ChestOpeningActivity>([=](ChestOpeningActivity& chest) { chest.ConfigureActivity(rewards); });
}

// Here the rewards are only borrowed during the call. TakeDelivery passes an empty title and uses
// onCollect to let go of the contents it held back, so the dialog has to call it for them to
// appear.
void ActivityManager::ShowClaimBagDialog(const Bag& rewards, const TextKey& title, std::function<void()> onCollect)
{
    ShowDialog<ClaimBagDialog>(DialogType::DecisionNeeded,
        [&](ClaimBagDialog& dialog) { dialog.Configure(rewards, title, std::move(onCollect)); });
}

// ---- The shop ------------------------------------------------------------------------------------------------------

void ActivityManager::StartShopActivity(Action<ShopActivity> configure)
{
    // The neutral tab is set first and the caller's configuration runs second, so the caller has
    // the last word. The way out of the gem shortage dialog depends on this order: None is set,
    // then ShopResources replaces it.
    StartActivityAsync<ShopActivity>([configure = std::move(configure)](ShopActivity& shop) {
        shop.ConfigureActivity(TabType::None);
        QorCore::Fire(configure, shop);
    });
}

void ActivityManager::ShowPurchaseDetailsDialog(const Product& product)
{
    // The product is passed on as the caller has it. Whether it is still sold at that price is
    // settled later, in TryPurchasing.
    ShowDialog<ShopEntryDetailsDialog>(
        DialogType::Normal, [&](ShopEntryDetailsDialog& dialog) { dialog.Configure(product); });
}

void ActivityManager::ShowOfferDialog(const Product& product)
{
    ShowDialog<OfferDialog>(DialogType::Normal, [&](OfferDialog& dialog) { dialog.Configure(product); });
}

// ---- Quests --------------------------------------------------------------------------------------------------------

void ActivityManager::StartQuestListActivity()
{
    // Needs no configuration, unlike the screen for a single quest below, where the caller
    // supplies it.
    StartActivityAsync<QuestListActivity>();
}

void ActivityManager::StartQuestActivity(Action<QuestActivity> configure)
{
    StartActivityAsync<QuestActivity>(std::move(configure));
}

void ActivityManager::ShowMonsterLootDialog()
{
    ShowDialog<MonsterLootDialog>();
}

// ---- Cards ---------------------------------------------------------------------------------------------------------

void ActivityManager::StartCollectionActivity()
{
    // The tab is set while the screen is being configured, so the collection opens on the towers.
    StartActivityAsync<CollectionActivity>(
        [](CollectionActivity& collection) { collection.CurrentTab = TabType::CollectionTowers; });
}

void ActivityManager::ShowCardInformationDialog(const CardDefinition& card, const CardInstanceId& ownedCard)
{
    // The empty third argument selects the overload below, so both ways of opening the dialog
    // share one path and differ only in the options.
    ShowCardInformationDialog(card, ownedCard, {});
}

void ActivityManager::ShowCardInformationDialog(
    const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options)
{
    // One dialog class serves three cases: a card outside battle, a monster in battle and a tower
    // in battle. Each has its own configuring method, and exactly one of them is called per
    // dialog.
    ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureDialog(card, ownedCard, options); });
}

void ActivityManager::ShowInBattleMonsterInformationDialog(const MonsterDefinition& monster)
{
    // In battle there is no owned card to pass, only the definition.
    ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleMonsterDialog(monster); });
}

void ActivityManager::ShowInBattleTowerInformationDialog(const TowerDefinition& tower)
{
    ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleTowerDialog(tower); });
}

void ActivityManager::StartDeckEditActivity(Action<DeckEditActivity> configure)
{
    // Shared by the tower and monster variants below and by the opponent flow, which also passes a
    // callback to continue with.
    StartActivityAsync<DeckEditActivity>(std::move(configure));
}

void ActivityManager::StartTowerDeckEditActivity(const Support::List<DamageType>& monsterWeaknesses)
{
    // The weaknesses are captured by value to last until the editor is configured. The monster
    // deck below is edited without any.
    StartDeckEditActivity([=](DeckEditActivity& editor) { editor.Configure(CardType::Tower, monsterWeaknesses); });
}

void ActivityManager::StartMonsterDeckEditActivity()
{
    StartDeckEditActivity([](DeckEditActivity& editor) { editor.Configure(CardType::Monster); });
}

void ActivityManager::StartFuseActivity()
{
    // The switch is read on each call, so a changed configuration takes effect without a restart.
    // When fusion is off the player gets a notice and stays on the current screen.
    if (_gameProgressManager->CurrentProgress().GetConfig()->FusionConfiguration->Enabled)
        StartActivityAsync<FuseActivity>();
    else
        ShowLightweightNotification("common.coming_soon");
}

void ActivityManager::StartCardReceivingActivity(Action<CardReceivingActivity> configure)
{
    StartActivityAsync<CardReceivingActivity>(std::move(configure));
}

// Expects the event of a card pack. TakeDelivery makes sure of that by testing the type of the
// definition before it queues this call.
void ActivityManager::StartCardReceiving(const ProductPurchasedEvent& delivery)
{
    const auto pack = delivery.ProductDefinition.As<const CardPackProductDefinition>();
    // Keeps the pack and the cards rather than the event. The cards were settled by the purchase;
    // nothing is drawn here, the screen just presents them.
    StartCardReceivingActivity([pack, cards = delivery.Cards](CardReceivingActivity& receiving) {
        receiving.ConfigureForCardPackOpening(pack, cards);
    });
}

void ActivityManager::ShowCardOddsCardPackDialog(
    const TextKey& title, const TextKey& message, const Support::List<CardRollOdds>& rolls)
{
    // A pack passes a list of rolls, while a fusion below passes a single roll together with the
    // cards selected for it.
    ShowDialog<CardOddsCardPackDialog>(
        DialogType::Normal, [&](CardOddsCardPackDialog& dialog) { dialog.Configure(title, message, rolls); });
}

void ActivityManager::ShowCardOddsFusionDialog(const TextKey& title, const TextKey& message, const CardRollOdds& roll,
    const Support::List<Ref<const CardInstance>>& selectedCards, const TextKey& previewOddsHighlightText)
{
    ShowDialog<CardOddsFusionDialog>(DialogType::Normal, [&](CardOddsFusionDialog& dialog) {
        dialog.Configure(title, message, roll, selectedCards, previewOddsHighlightText);
    });
}

// ---- The player and others ------------------------------------------------------------------------------------------

void ActivityManager::ShowEditProfileDialog(std::function<void()> onProfileEdited)
{
    // The callback is moved into the dialog, which owns it from then on.
    ShowDialog<EditProfileDialog>(
        DialogType::Normal, [&](EditProfileDialog& dialog) { dialog.Configure(std::move(onProfileEdited)); });
}

void ActivityManager::ShowPvpResultDecks(const Ref<PvpResult>& pvpResult)
{
    ShowDialog<PvpBattleResultDecksDialog>(
        DialogType::Normal, [&](PvpBattleResultDecksDialog& dialog) { dialog.ConfigureDialog(pvpResult); });
}

void ActivityManager::ShowPvpHistoryDialog()
{
    ShowDialog<PvpHistoryDialog>();
}

// The trophy change is passed in by the caller and not added up from the results here, so the two
// have to agree.
void ActivityManager::ShowPvpResults(const Support::List<Ref<PvpResult>>& unseenResults, int trophyChange)
{
    ShowDialog<AsyncPvpBattleResultsDialog>(DialogType::Normal,
        [&](AsyncPvpBattleResultsDialog& dialog) { dialog.ConfigureDialog(unseenResults, trophyChange); });
}

// Makes up two results from the player's own data and shows them through the overload above,
// without any real opponent.
void ActivityManager::ShowPvpResults()
{
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    // Both results share this one opponent, who gets a name from the language texts and the
    // player's own avatar.
    const auto opponent = Support::New<PlayerData>(Support::BsonObjectId::Debug(),
        PlayerName(QorCore::Language::GetText(QorCore::Language::Doppelganger1)), progress.ProfileState->AvatarId, 800);
    Support::List<Ref<PvpResult>> results;
    // One result gains 100 trophies and the other loses 100. Together that makes 100 - 100 = 0,
    // which is the total passed to the dialog at the end.
    for (const int trophyDelta : {100, -100}) {
        // A new object is needed on each pass. The list holds references, so reusing one object
        // would make both entries show the last trophy change.
        const auto result = Support::New<PvpResult>();
        result->ServerTime = Networking::GameTime::ServerTimeSeconds();
        result->Opponent = opponent;
        result->TrophyDelta = trophyDelta;
        result->IsAsync = true;
        // Both decks come from the player's current cards, so the results show cards that exist in
        // this progress.
        result->MonsterDeck = progress.CardsState->GetMonsterDeckAsCardDefinitions();
        result->TowerDeck = progress.CardsState->GetTowerDeckAsCardDefinitions(false);
        results.Add(result);
    }
    ShowPvpResults(results, 0);
}

void ActivityManager::StartLeaderboardActivity()
{
    StartActivityAsync<LeaderboardActivity>();
}

void ActivityManager::StartInboxActivity(bool isReadonly)
{
    // The inbox and the mail dialog below each receive the flag separately. Whoever opens a mail
    // from a read-only inbox has to pass it on.
    StartActivityAsync<InboxActivity>([=](InboxActivity& inbox) { inbox.ConfigureActivity(isReadonly); });
}

void ActivityManager::ShowMailDialog(const Ref<const Mail>& mail, bool isReadonly)
{
    ShowDialog<MailDialog>(DialogType::Normal, [&](MailDialog& dialog) { dialog.ConfigureDialog(mail, isReadonly); });
}

void ActivityManager::ShowRatingDialog()
{
    // Configure takes no arguments but still has to be called, which is why this doesn't use the
    // form of ShowDialog without a callback.
    ShowDialog<RatingDialog>(DialogType::Normal, [](RatingDialog& dialog) { dialog.Configure(); });
}

// ---- Alliances and their hordes -------------------------------------------------------------------------------------

void ActivityManager::StartAllianceActivity(Action<AllianceActivity> configure)
{
    // What the alliance screen opens with is entirely up to the caller; no default is set first,
    // as the shop does.
    StartActivityAsync<AllianceActivity>(std::move(configure));
}

void ActivityManager::StartHordeActivity(Action<HordeActivity> configure)
{
    StartActivityAsync<HordeActivity>(std::move(configure));
}

void ActivityManager::ShowHordeResults(const Ref<HordeResultPendingOperation>& result)
{
    // The dialog receives the pending operation itself, not just figures taken from it.
    ShowDialog<HordeResultDialog>(
        DialogType::Normal, [&](HordeResultDialog& dialog) { dialog.ConfigureDialog(result); });
}

void ActivityManager::ShowAllianceInfoDialog(const Ref<AllianceDataForOtherAlliance>& alliance,
    bool isAlreadyInAlliance, std::function<void(const Ref<AllianceDataForOtherAlliance>&)> onClose)
{
    // onClose is given alliance data when it is called, so the caller doesn't need to keep its own
    // reference to know which alliance it concerns.
    ShowDialog<AllianceInfoDialog>(DialogType::Normal,
        [&](AllianceInfoDialog& dialog) { dialog.ConfigureDialog(alliance, isAlreadyInAlliance, std::move(onClose)); });
}

void ActivityManager::ShowAllianceSettingsDialog(const Ref<AllianceDataForOwnAlliance>& alliance)
{
    // Settings take the data of the player's own alliance, whereas the info and member dialogs
    // take the type meant for other alliances. The two types keep callers from mixing them up.
    ShowDialog<AllianceSettingsDialog>(
        DialogType::Normal, [&](AllianceSettingsDialog& dialog) { dialog.ConfigureDialog(alliance); });
}

void ActivityManager::ShowAllianceMemberDialog(const Ref<AllianceMember>& member,
    const Ref<AllianceDataForOtherAlliance>& alliance, const AllianceClientConfiguration& configuration)
{
    // The configuration is passed by reference and must stay alive at least until ShowDialog
    // returns.
    ShowDialog<AllianceMemberDialog>(DialogType::Normal,
        [&](AllianceMemberDialog& dialog) { dialog.ConfigureDialog(member, alliance, configuration); });
}

void ActivityManager::ShowAllianceSearchDialog(AllianceActivity& alliance)
{
    // The dialog gets the alliance screen itself and not a copy of its data, so it is meant to be
    // opened from that screen while it exists.
    ShowDialog<AllianceSearchDialog>(
        DialogType::Normal, [&](AllianceSearchDialog& dialog) { dialog.ConfigureDialog(alliance); });
}

// ---- Settings and accounts ------------------------------------------------------------------------------------------

void ActivityManager::StartOptionsActivity()
{
    StartActivityAsync<OptionsActivity>();
}

void ActivityManager::ShowLanguagePickerDialog()
{
    ShowDialog<LanguagePickerDialog>();
}

// The two callbacks have the same type, so the compiler won't notice if they are swapped: the
// cloud account's comes first, the current account's second.
void ActivityManager::ShowSwitchAccountsDialog(const Networking::AccountOverview& otherAccount,
    std::function<void()> onCloudConfirmed, std::function<void()> onCurrentConfirmed)
{
    ShowDialog<SwitchAccountsDialog>(DialogType::DecisionNeeded, [&](SwitchAccountsDialog& dialog) {
        dialog.ConfigureDialog(otherAccount, std::move(onCloudConfirmed), std::move(onCurrentConfirmed));
    });
}

// The counterpart of the method below, with the same dialog and the opposite direction: here the
// current account survives and the cloud one is replaced.
void ActivityManager::ShowReplaceCloudAccountWithCurrentDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    ShowDialog<AccountCompareDialog>(DialogType::DecisionNeeded, [&](AccountCompareDialog& dialog) {
        // The flag and the two texts belong together. False goes with replacing the cloud account,
        // true with replacing the current one; changing just one would make the dialog describe
        // the opposite of what it was configured for.
        dialog.ConfigureDialog(cloudAccount, false, std::move(onConfirmed),
            "dialog.account_comparison.replace_cloud.title", "dialog.account_comparison.replace_cloud.info");
    });
}

// Here the cloud account survives. onConfirmed carries out the replacement; this method only asks.
void ActivityManager::ShowReplaceCurrentAccountWithCloudDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    ShowDialog<AccountCompareDialog>(DialogType::DecisionNeeded, [&](AccountCompareDialog& dialog) {
        dialog.ConfigureDialog(cloudAccount, true, std::move(onConfirmed),
            "dialog.account_comparison.replace_current.title", "dialog.account_comparison.replace_current.info");
    });
}

// Takes a plain function pointer, so a free function, a static method or a lambda without captures
// will do. It picks a page from the legal configuration and reports whether it could be opened.
void ActivityManager::OpenPage(
    bool (*open)(const GameLogic::LegalConfiguration&), const GameLogic::LegalConfiguration& legal)
{
    // On false the player gets a notice, so that tapping the button never seems to do nothing.
    if (!open(legal))
        ShowLightweightNotification("options.no_page");
}

} // namespace Client
