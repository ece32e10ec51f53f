#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Engine/Core/Event.h"
#include "GameLogic/Ids.h"
#include "QorCore/AssetReferences/QorAssetCatalog.h"
#include "Support/List.h"

namespace GameLogic {

class AllianceDataForOtherAlliance;
class AllianceDataForOwnAlliance;
class AllianceMember;
class Bag;
class BattleData;
class BattleResult;
class CardDefinition;
class CardInstance;
class HordeResultPendingOperation;
class LegalConfiguration;
class LevelConfiguration;
class Mail;
class MonsterDefinition;
class ProductDefinition;
class ProductPurchasedEvent;
class PvpResult;
class TowerDefinition;
enum class DamageType;
enum class OperationResult;

} // namespace GameLogic

namespace Networking {

class AccountOverview;

} // namespace Networking

namespace Client {

class ActivityManager;
class AllianceActivity;
class AllianceClientConfiguration;
class BattleController;
class BattleInformationActivity;
class CardReceivingActivity;
class CardRollOdds;
class DeckEditActivity;
class FinishedBattle;
class HordeActivity;
class QuestActivity;
class ReconnectActivity;
class ShopActivity;
struct CardInformationOptions;
struct SimpleDialogInfo;

/// The screens and dialogs of the game, each with the operation that opens it. The base of the activity manager alone:
/// a new screen gets its line here, and the manager stays as it is.
class EntryPoints {
public:
    template <typename T> using Action = std::function<void(T&)>;
    using Callback = std::function<void()>;

    // The start.

    /// Clears all other screens away. Until it has entered, nothing else opens.
    void StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude = nullptr);
    /// The same with a dialog over it, which says why.
    void StartReconnectActivityAndShowSimpleDialog(const SimpleDialogInfo& info);
    void ShowTermsOfServiceDialog(bool isFirstPrompt = true);
    /// Fetches what the player's progress needs on the device. False when there is nothing to fetch.
    bool StartDownloadingAssetsActivityIfNeeded(QorCore::QorAssetCatalog::References references);
    void StartHomeActivity(const Support::Ref<GameLogic::BattleResult>& battleResult = nullptr);

    // Battles. OnPlay starts one, or says why not.

    void StartBattleInformationActivity(Action<BattleInformationActivity> configure);
    void StartMainLevelInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration, int levelDisplayNumber);
    void StartQuestInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration, int levelDisplayNumber);
    void StartHordeLevelInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration);
    /// Leads through the monster deck while that isn't full.
    void StartOpponentInformationActivity(std::function<GameLogic::OperationResult()> onPlay);
    /// Shows why a battle can't be fought, or calls onSuccess. Returns the result as it came.
    GameLogic::OperationResult HandleStartBattleOperationResult(
        GameLogic::OperationResult result, const Callback& onSuccess);
    void StartBattleActivity(const Support::Ref<GameLogic::BattleData>& battleData);
    /// With the battle that the player has started.
    void StartCurrentBattleActivity();
    void ShowBattlePauseDialog(Callback onClose, Callback onFlee, Callback onOpenDeck);
    void ShowWaveInfoDialog(const BattleController& battle);
    void ShowDeckInfoDialog();
    void ShowLevelBattleResultDialog(const Support::Ref<FinishedBattle>& battle);
    void ShowPvpBattleResultDialog(const Support::Ref<FinishedBattle>& battle);
    void ShowHordeBattleResultDialog(const Support::Ref<FinishedBattle>& battle);

    // Cards and decks.

    /// Opens on the player's towers.
    void StartCollectionActivity();
    void StartDeckEditActivity(Action<DeckEditActivity> configure);
    /// The weaknesses are those of the monsters that will come.
    void StartTowerDeckEditActivity(const Support::List<GameLogic::DamageType>& monsterWeaknesses);
    void StartMonsterDeckEditActivity();
    void StartFuseActivity();
    void StartCardReceivingActivity(Action<CardReceivingActivity> configure);
    /// ownedCard is absent when the player doesn't own the card.
    void ShowCardInformationDialog(
        const GameLogic::CardDefinition& card, const GameLogic::CardInstanceId& ownedCard = {});
    void ShowCardInformationDialog(const GameLogic::CardDefinition& card, const GameLogic::CardInstanceId& ownedCard,
        const CardInformationOptions& options);
    void ShowInBattleMonsterInformationDialog(const GameLogic::MonsterDefinition& monster);
    void ShowInBattleTowerInformationDialog(const GameLogic::TowerDefinition& tower);
    void ShowCardOddsCardPackDialog(
        const QorCore::TextKey& title, const QorCore::TextKey& message, const Support::List<CardRollOdds>& rolls);
    void ShowCardOddsFusionDialog(const QorCore::TextKey& title, const QorCore::TextKey& message,
        const CardRollOdds& roll, const Support::List<Support::Ref<const GameLogic::CardInstance>>& selectedCards,
        const QorCore::TextKey& previewOddsHighlightText);

    // Quests and rewards.

    void StartQuestListActivity();
    void StartQuestActivity(Action<QuestActivity> configure);
    void StartChestOpeningActivity(const GameLogic::Bag& rewards);
    void ShowMonsterLootDialog();
    void ShowClaimBagDialog(const GameLogic::Bag& rewards, const QorCore::TextKey& title, Callback onCollect);

    // The player and others.

    void ShowEditProfileDialog(Callback onProfileEdited);
    void StartLeaderboardActivity();
    void StartInboxActivity(bool isReadonly);
    void ShowMailDialog(const Support::Ref<const GameLogic::Mail>& mail, bool isReadonly);
    void ShowPvpHistoryDialog();
    /// The trophy change also counts duels that are too old to be listed.
    void ShowPvpResults(const Support::List<Support::Ref<GameLogic::PvpResult>>& unseenResults, int trophyChange);
    /// Two made-up ones, to look at the dialog.
    void ShowPvpResults();
    void ShowPvpResultDecks(const Support::Ref<GameLogic::PvpResult>& pvpResult);

    // Alliances and their hordes.

    void StartAllianceActivity(Action<AllianceActivity> configure = nullptr);
    /// onClose gets the alliance as it was shown last.
    void ShowAllianceInfoDialog(const Support::Ref<GameLogic::AllianceDataForOtherAlliance>& alliance,
        bool isAlreadyInAlliance,
        std::function<void(const Support::Ref<GameLogic::AllianceDataForOtherAlliance>&)> onClose);
    void ShowAllianceSettingsDialog(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance);
    void ShowAllianceMemberDialog(const Support::Ref<GameLogic::AllianceMember>& member,
        const Support::Ref<GameLogic::AllianceDataForOtherAlliance>& alliance,
        const AllianceClientConfiguration& configuration);
    void ShowAllianceSearchDialog(AllianceActivity& alliance);
    void ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments);
    /// For the next time at home, with what the user settings keep of it.
    void AddPendingKickedFromAllianceDialog();
    void StartHordeActivity(Action<HordeActivity> configure = nullptr);
    void ShowHordeResults(const Support::Ref<GameLogic::HordeResultPendingOperation>& result);

    // Settings, accounts and support.

    void StartOptionsActivity();
    void ShowLanguagePickerDialog();
    /// One of the publisher's pages in the browser, as CommonUtils::OpenSupport opens it, or a notice that there is
    /// none.
    void OpenPage(bool (*open)(const GameLogic::LegalConfiguration&), const GameLogic::LegalConfiguration& legal);
    /// A sign-in has found another account of the player: they choose one, then confirm which one is lost.
    void ShowSwitchAccountsDialog(
        const Networking::AccountOverview& otherAccount, Callback onCloudConfirmed, Callback onCurrentConfirmed);
    void ShowReplaceCloudAccountWithCurrentDialog(
        const Networking::AccountOverview& cloudAccount, Callback onConfirmed);
    void ShowReplaceCurrentAccountWithCloudDialog(
        const Networking::AccountOverview& cloudAccount, Callback onConfirmed);
    void ShowRatingDialog();

    // The shop.

    using Product = Support::Ref<const GameLogic::ProductDefinition>;
    void StartShopActivity(Action<ShopActivity> configure = nullptr);
    void ShowPurchaseDetailsDialog(const Product& product);
    void ShowOfferDialog(const Product& product);
    bool ShouldShowPurchaseInProgress(const Product& product) const;
    /// Also when gems are missing, for then the button leads to them.
    bool IsBuyButtonInteractable(const Product& product) const;
    /// Buys it, after a question when it costs more gems than the player has confirmed, or shows why not. onConcluded
    /// is called only when it was bought.
    void TryPurchasing(const Product& product, Callback onConcluded = nullptr, int confirmedGems = 0);
    void PurchaseProduct(const Product& product);
    void ShowNotEnoughGemsDialog();
    /// onConfirm has to close the dialog.
    void ShowGemSpendConfirmationDialog(
        int gemsToConsume, Callback onConfirm, const QorCore::TextKey& customMessage = {});
    /// The player has taken the contents of a purchase other than a pack of cards.
    Engine::Event<const GameLogic::ProductDefinition&> OnProductBagCollected;

    // Questions and messages. The actions of their buttons have to close them.

    void ShowSimpleAllianceMessageDialog(
        const std::string& trackingId, const QorCore::TextKey& message, Callback onConfirm);
    void ShowSimpleAllianceConfirmationDialog(const std::string& trackingId, const QorCore::TextKey& message,
        Callback onConfirm, Callback onCancel, const QorCore::TextKey& confirm);
    void ShowSimpleAlliancesUnlockedDialog(Callback onConfirm, Callback onCancel);
    void ShowSocialLoginFailedDialog(Callback onCancel, Callback onRetry);
    /// Its button writes an e-mail to the publisher.
    void ShowFeedbackDialog();

protected:
    explicit EntryPoints(ActivityManager& screens) : _screens(screens) { }
    ~EntryPoints() = default;

    /// Shows what the shop has delivered, in its turn.
    void TakeDelivery(const GameLogic::ProductPurchasedEvent& delivery);

private:
    void StartCardReceiving(const GameLogic::ProductPurchasedEvent& delivery);

    ActivityManager& _screens;
};

} // namespace Client
