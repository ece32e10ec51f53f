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

ActivityManager& EntryPoints::Screens()
{
    return static_cast<ActivityManager&>(*this);
}

const ActivityManager& EntryPoints::Screens() const
{
    return static_cast<const ActivityManager&>(*this);
}

// ---- The start -----------------------------------------------------------------------------------------------------

void EntryPoints::StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude)
{
    Networking::GameTime::ForceResyncOnNextLogin();
    if (!Screens().HasCanvas())
        return;
    Screens().OnReconnect.Fire();
    Screens().LeavePlayerAlone();
    // Its owner is closed by the restart, and the player may have to confirm the reason.
    Screens().ManuallySetUiWaitInputBlocker(false);
    Screens().RestartWithActivityAsync<ReconnectActivity>(
        [isNewSession](ReconnectActivity& screen) { screen.IsNewSession = isNewSession; },
        [this, onConclude = std::move(onConclude)](ReconnectActivity& screen) {
            // If another restart follows at once, the dialog is left to that one.
            if (Screens()._restartDialog && !Screens().IsRestarting())
                std::exchange(Screens()._restartDialog, nullptr)();
            else if (onConclude)
                onConclude(screen);
        });
}

void EntryPoints::StartReconnectActivityAndShowSimpleDialog(const std::string& trackingId, const TextKey& title,
    const TextKey& message, DialogSize size, DialogType type, int priority, const std::vector<ButtonInfo>& buttons)
{
    Screens()._restartDialog
        = [=, this] { Screens().ShowSimpleDialog(trackingId, title, message, size, type, priority, buttons); };
    StartReconnectActivity(false);
}

void EntryPoints::ShowTermsOfServiceDialog(bool isFirstPrompt)
{
    Screens().ShowDialog<TermsOfServiceDialog>(
        DialogType::DecisionNeeded, [=](TermsOfServiceDialog& dialog) { dialog.ConfigureDialog(isFirstPrompt); });
}

bool EntryPoints::StartDownloadingAssetsActivityIfNeeded(QorCore::QorAssetCatalog::References references)
{
    std::erase_if(references, [](const Engine::AssetReference& reference) { return !reference.HasValidKey(); });
    if (references.IsEmpty())
        return false;
    Screens().StartActivityAsync<DownloadingAssetsActivity>(
        [references](DownloadingAssetsActivity& screen) { screen.ConfigureActivity(references); });
    return true;
}

void EntryPoints::StartHomeActivity(const Ref<BattleResult>& battleResult)
{
    Screens().StartActivityAsync<HomeActivity>([=](HomeActivity& home) { home.ConfigureActivity(battleResult); });
}

// ---- Battles --------------------------------------------------------------------------------------------------------

void EntryPoints::StartBattleInformationActivity(Action<BattleInformationActivity> configure)
{
    Screens().StartActivityAsync<BattleInformationActivity>(std::move(configure));
}

void EntryPoints::StartMainLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::MainLevel, onPlay, levelConfiguration, levelDisplayNumber);
    });
}

void EntryPoints::StartQuestInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration, int levelDisplayNumber)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::QuestLevel, onPlay, levelConfiguration, levelDisplayNumber);
    });
}

void EntryPoints::StartHordeLevelInformationActivity(
    std::function<OperationResult()> onPlay, const Ref<LevelConfiguration>& levelConfiguration)
{
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::Horde, onPlay, levelConfiguration, -1);
    });
}

void EntryPoints::StartOpponentInformationActivity(std::function<OperationResult()> onPlay)
{
    const GameProgress& progress = Screens()._gameProgressManager->CurrentProgress();
    if (!progress.GetConfig()->Pvp->Enabled)
        return Screens().ShowLightweightNotification("common.coming_soon");
    if (!progress.CardsState->MonsterDeckFull()) {
        return StartDeckEditActivity([=, this](DeckEditActivity& editor) {
            editor.Configure(CardType::Monster, {}, [=, this] { StartOpponentInformationActivity(onPlay); });
        });
    }
    StartBattleInformationActivity([=](BattleInformationActivity& information) {
        information.ConfigureActivity(BattleType::Pvp, onPlay, nullptr, -1);
    });
}

OperationResult EntryPoints::HandleStartBattleOperationResult(
    OperationResult result, const std::function<void()>& onSuccess)
{
    using enum OperationResult;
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
        Screens().ShowLightweightNotification(*notice);
    else
        throw GameLogicException("Unexpected result " + ToText(result));
    return result;
}

void EntryPoints::StartBattleActivity(const Ref<BattleData>& battleData)
{
    Screens().StartActivityAsync<BattleActivity>([=](BattleActivity& battle) { battle.ConfigureActivity(battleData); });
}

void EntryPoints::StartCurrentBattleActivity()
{
    StartBattleActivity(Screens()._gameProgressManager->CurrentProgress().BattlingState->BattleData);
}

void EntryPoints::ShowWaveInfoDialog(const BattleController& battle)
{
    Screens().ShowDialog<WaveInfoDialog>(
        DialogType::Normal, [&](WaveInfoDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void EntryPoints::ShowDeckInfoDialog()
{
    Screens().ShowDialog<BattleDeckInfoDialog>();
}

void EntryPoints::ShowBattlePauseDialog(
    std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck)
{
    Screens().ShowDialog<BattlePauseDialog>(DialogType::Normal, [&](BattlePauseDialog& dialog) {
        dialog.ConfigureDialog(std::move(onClose), std::move(onFlee), std::move(onOpenDeck));
    });
}

void EntryPoints::ShowLevelBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    Screens().ShowDialog<LevelBattleResultDialog>(
        DialogType::DecisionNeeded, [&](LevelBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void EntryPoints::ShowPvpBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    Screens().ShowDialog<PvpBattleResultDialog>(
        DialogType::DecisionNeeded, [&](PvpBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

void EntryPoints::ShowHordeBattleResultDialog(const Ref<FinishedBattle>& battle)
{
    Screens().ShowDialog<HordeBattleResultDialog>(
        DialogType::DecisionNeeded, [&](HordeBattleResultDialog& dialog) { dialog.ConfigureDialog(battle); });
}

// ---- The shop ------------------------------------------------------------------------------------------------------

void EntryPoints::StartShopActivity(Action<ShopActivity> configure)
{
    Screens().StartActivityAsync<ShopActivity>([configure = std::move(configure)](ShopActivity& shop) {
        shop.ConfigureActivity(TabType::None);
        QorCore::Fire(configure, shop);
    });
}

void EntryPoints::ShowPurchaseDetailsDialog(const Product& product)
{
    Screens().ShowDialog<ShopEntryDetailsDialog>(
        DialogType::Normal, [&](ShopEntryDetailsDialog& dialog) { dialog.Configure(product); });
}

void EntryPoints::ShowOfferDialog(const Product& product)
{
    Screens().ShowDialog<OfferDialog>(DialogType::Normal, [&](OfferDialog& dialog) { dialog.Configure(product); });
}

// ---- Quests and rewards ---------------------------------------------------------------------------------------------

void EntryPoints::StartQuestListActivity()
{
    Screens().StartActivityAsync<QuestListActivity>();
}

void EntryPoints::StartQuestActivity(Action<QuestActivity> configure)
{
    Screens().StartActivityAsync<QuestActivity>(std::move(configure));
}

void EntryPoints::StartChestOpeningActivity(const Bag& rewards)
{
    Screens().StartActivityAsync<ChestOpeningActivity>(
        [=](ChestOpeningActivity& chest) { chest.ConfigureActivity(rewards); });
}

void EntryPoints::ShowMonsterLootDialog()
{
    Screens().ShowDialog<MonsterLootDialog>();
}

void EntryPoints::ShowClaimBagDialog(const Bag& rewards, const TextKey& title, std::function<void()> onCollect)
{
    Screens().ShowDialog<ClaimBagDialog>(DialogType::DecisionNeeded,
        [&](ClaimBagDialog& dialog) { dialog.Configure(rewards, title, std::move(onCollect)); });
}

// ---- Cards ---------------------------------------------------------------------------------------------------------

void EntryPoints::StartCollectionActivity()
{
    Screens().StartActivityAsync<CollectionActivity>(
        [](CollectionActivity& collection) { collection.CurrentTab = TabType::CollectionTowers; });
}

void EntryPoints::ShowCardInformationDialog(const CardDefinition& card, const CardInstanceId& ownedCard)
{
    ShowCardInformationDialog(card, ownedCard, {});
}

void EntryPoints::ShowCardInformationDialog(
    const CardDefinition& card, const CardInstanceId& ownedCard, const CardInformationOptions& options)
{
    Screens().ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureDialog(card, ownedCard, options); });
}

void EntryPoints::ShowInBattleMonsterInformationDialog(const MonsterDefinition& monster)
{
    Screens().ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleMonsterDialog(monster); });
}

void EntryPoints::ShowInBattleTowerInformationDialog(const TowerDefinition& tower)
{
    Screens().ShowDialog<CardInformationDialog>(
        DialogType::Normal, [&](CardInformationDialog& dialog) { dialog.ConfigureInBattleTowerDialog(tower); });
}

void EntryPoints::StartDeckEditActivity(Action<DeckEditActivity> configure)
{
    Screens().StartActivityAsync<DeckEditActivity>(std::move(configure));
}

void EntryPoints::StartTowerDeckEditActivity(const Support::List<DamageType>& monsterWeaknesses)
{
    StartDeckEditActivity([=](DeckEditActivity& editor) { editor.Configure(CardType::Tower, monsterWeaknesses); });
}

void EntryPoints::StartMonsterDeckEditActivity()
{
    StartDeckEditActivity([](DeckEditActivity& editor) { editor.Configure(CardType::Monster); });
}

void EntryPoints::StartFuseActivity()
{
    if (Screens()._gameProgressManager->CurrentProgress().GetConfig()->FusionConfiguration->Enabled)
        Screens().StartActivityAsync<FuseActivity>();
    else
        Screens().ShowLightweightNotification("common.coming_soon");
}

void EntryPoints::StartCardReceivingActivity(Action<CardReceivingActivity> configure)
{
    Screens().StartActivityAsync<CardReceivingActivity>(std::move(configure));
}

void EntryPoints::StartCardReceiving(const ProductPurchasedEvent& delivery)
{
    const auto pack = delivery.ProductDefinition.As<const CardPackProductDefinition>();
    StartCardReceivingActivity([pack, cards = delivery.Cards](CardReceivingActivity& receiving) {
        receiving.ConfigureForCardPackOpening(pack, cards);
    });
}

void EntryPoints::ShowCardOddsCardPackDialog(
    const TextKey& title, const TextKey& message, const Support::List<CardRollOdds>& rolls)
{
    Screens().ShowDialog<CardOddsCardPackDialog>(
        DialogType::Normal, [&](CardOddsCardPackDialog& dialog) { dialog.Configure(title, message, rolls); });
}

void EntryPoints::ShowCardOddsFusionDialog(const TextKey& title, const TextKey& message, const CardRollOdds& roll,
    const Support::List<Ref<const CardInstance>>& selectedCards, const TextKey& previewOddsHighlightText)
{
    Screens().ShowDialog<CardOddsFusionDialog>(DialogType::Normal, [&](CardOddsFusionDialog& dialog) {
        dialog.Configure(title, message, roll, selectedCards, previewOddsHighlightText);
    });
}

// ---- The player and others ------------------------------------------------------------------------------------------

void EntryPoints::ShowEditProfileDialog(std::function<void()> onProfileEdited)
{
    Screens().ShowDialog<EditProfileDialog>(
        DialogType::Normal, [&](EditProfileDialog& dialog) { dialog.Configure(std::move(onProfileEdited)); });
}

void EntryPoints::ShowPvpResultDecks(const Ref<PvpResult>& pvpResult)
{
    Screens().ShowDialog<PvpBattleResultDecksDialog>(
        DialogType::Normal, [&](PvpBattleResultDecksDialog& dialog) { dialog.ConfigureDialog(pvpResult); });
}

void EntryPoints::ShowPvpHistoryDialog()
{
    Screens().ShowDialog<PvpHistoryDialog>();
}

void EntryPoints::ShowPvpResults(const Support::List<Ref<PvpResult>>& unseenResults, int trophyChange)
{
    Screens().ShowDialog<AsyncPvpBattleResultsDialog>(DialogType::Normal,
        [&](AsyncPvpBattleResultsDialog& dialog) { dialog.ConfigureDialog(unseenResults, trophyChange); });
}

void EntryPoints::ShowPvpResults()
{
    const GameProgress& progress = Screens()._gameProgressManager->CurrentProgress();
    const auto opponent = Support::New<PlayerData>(Support::BsonObjectId::Debug(),
        PlayerName(QorCore::Language::GetText(QorCore::Language::Doppelganger1)), progress.ProfileState->AvatarId, 800);
    Support::List<Ref<PvpResult>> results;
    for (const int trophyDelta : {100, -100}) {
        const auto result = Support::New<PvpResult>();
        result->ServerTime = Networking::GameTime::ServerTimeSeconds();
        result->Opponent = opponent;
        result->TrophyDelta = trophyDelta;
        result->IsAsync = true;
        result->MonsterDeck = progress.CardsState->GetMonsterDeckAsCardDefinitions();
        result->TowerDeck = progress.CardsState->GetTowerDeckAsCardDefinitions(false);
        results.Add(result);
    }
    ShowPvpResults(results, 0);
}

void EntryPoints::StartLeaderboardActivity()
{
    Screens().StartActivityAsync<LeaderboardActivity>();
}

void EntryPoints::StartInboxActivity(bool isReadonly)
{
    Screens().StartActivityAsync<InboxActivity>([=](InboxActivity& inbox) { inbox.ConfigureActivity(isReadonly); });
}

void EntryPoints::ShowMailDialog(const Ref<const Mail>& mail, bool isReadonly)
{
    Screens().ShowDialog<MailDialog>(
        DialogType::Normal, [&](MailDialog& dialog) { dialog.ConfigureDialog(mail, isReadonly); });
}

void EntryPoints::ShowRatingDialog()
{
    Screens().ShowDialog<RatingDialog>(DialogType::Normal, [](RatingDialog& dialog) { dialog.Configure(); });
}

// ---- Alliances and their hordes -------------------------------------------------------------------------------------

void EntryPoints::StartAllianceActivity(Action<AllianceActivity> configure)
{
    Screens().StartActivityAsync<AllianceActivity>(std::move(configure));
}

void EntryPoints::StartHordeActivity(Action<HordeActivity> configure)
{
    Screens().StartActivityAsync<HordeActivity>(std::move(configure));
}

void EntryPoints::ShowHordeResults(const Ref<HordeResultPendingOperation>& result)
{
    Screens().ShowDialog<HordeResultDialog>(
        DialogType::Normal, [&](HordeResultDialog& dialog) { dialog.ConfigureDialog(result); });
}

void EntryPoints::ShowAllianceInfoDialog(const Ref<AllianceDataForOtherAlliance>& alliance, bool isAlreadyInAlliance,
    std::function<void(const Ref<AllianceDataForOtherAlliance>&)> onClose)
{
    Screens().ShowDialog<AllianceInfoDialog>(DialogType::Normal,
        [&](AllianceInfoDialog& dialog) { dialog.ConfigureDialog(alliance, isAlreadyInAlliance, std::move(onClose)); });
}

void EntryPoints::ShowAllianceSettingsDialog(const Ref<AllianceDataForOwnAlliance>& alliance)
{
    Screens().ShowDialog<AllianceSettingsDialog>(
        DialogType::Normal, [&](AllianceSettingsDialog& dialog) { dialog.ConfigureDialog(alliance); });
}

void EntryPoints::ShowAllianceMemberDialog(const Ref<AllianceMember>& member,
    const Ref<AllianceDataForOtherAlliance>& alliance, const AllianceClientConfiguration& configuration)
{
    Screens().ShowDialog<AllianceMemberDialog>(DialogType::Normal,
        [&](AllianceMemberDialog& dialog) { dialog.ConfigureDialog(member, alliance, configuration); });
}

void EntryPoints::ShowAllianceSearchDialog(AllianceActivity& alliance)
{
    Screens().ShowDialog<AllianceSearchDialog>(
        DialogType::Normal, [&](AllianceSearchDialog& dialog) { dialog.ConfigureDialog(alliance); });
}

// ---- Settings and accounts ------------------------------------------------------------------------------------------

void EntryPoints::StartOptionsActivity()
{
    Screens().StartActivityAsync<OptionsActivity>();
}

void EntryPoints::ShowLanguagePickerDialog()
{
    Screens().ShowDialog<LanguagePickerDialog>();
}

void EntryPoints::ShowSwitchAccountsDialog(const Networking::AccountOverview& otherAccount,
    std::function<void()> onCloudConfirmed, std::function<void()> onCurrentConfirmed)
{
    Screens().ShowDialog<SwitchAccountsDialog>(DialogType::DecisionNeeded, [&](SwitchAccountsDialog& dialog) {
        dialog.ConfigureDialog(otherAccount, std::move(onCloudConfirmed), std::move(onCurrentConfirmed));
    });
}

void EntryPoints::ShowReplaceCloudAccountWithCurrentDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    Screens().ShowDialog<AccountCompareDialog>(DialogType::DecisionNeeded, [&](AccountCompareDialog& dialog) {
        dialog.ConfigureDialog(cloudAccount, false, std::move(onConfirmed),
            "dialog.account_comparison.replace_cloud.title", "dialog.account_comparison.replace_cloud.info");
    });
}

void EntryPoints::ShowReplaceCurrentAccountWithCloudDialog(
    const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed)
{
    Screens().ShowDialog<AccountCompareDialog>(DialogType::DecisionNeeded, [&](AccountCompareDialog& dialog) {
        dialog.ConfigureDialog(cloudAccount, true, std::move(onConfirmed),
            "dialog.account_comparison.replace_current.title", "dialog.account_comparison.replace_current.info");
    });
}

void EntryPoints::OpenPage(
    bool (*open)(const GameLogic::LegalConfiguration&), const GameLogic::LegalConfiguration& legal)
{
    if (!open(legal))
        Screens().ShowLightweightNotification("options.no_page");
}

} // namespace Client
