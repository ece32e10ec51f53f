#pragma once

#include "Core/AboveScreens/ForcedInputMask.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Core/Screens/Activity.h"
#include "Core/Tutorials/TutorialStepId.h"
#include "Engine/Core/Event.h"
#include "Engine/Interface/Canvas.h"
#include "GameLogic/Ids.h"
#include "QorCore/Audio/SoundReferences.h"
#include "Support/List.h"

#include <unordered_map>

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

namespace Engine {

class Rectangle;

} // namespace Engine

namespace Networking {

class AccountOverview;

} // namespace Networking

namespace Client {

class AllianceActivity;
class AllianceClientConfiguration;
class AnalyticsManager;
class AnimationViewController;
class BattleController;
class BattleInformationActivity;
class CardReceivingActivity;
class CardRollOdds;
class CrashDetection;
class DeckEditActivity;
class FinishedBattle;
class GameProgressManager;
class HordeActivity;
class InAppPurchasesManager;
class InformationBox;
class OnboardingTracker;
class OverlayController;
class QuestActivity;
class ReconnectActivity;
class ServerConnector;
class ShopActivity;
class StoryOverlay;
class TutorialTracker;
class UiWaitInputBlockerViewController;
struct ButtonInfo;
struct CardInformationOptions;

/// Brings screens and dialogs in and takes them away. They lie on a stack, and changes of its top run one after
/// another: a transition takes some frames, since it may have to load its screen. Closing what lies on top takes none.
///
/// Screens stay loaded for a while after they were closed, so that a return loads nothing.
class ActivityManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(ActivityManager, QorCore::QorBehaviour);

public:
    template <typename T> using Action = std::function<void(T&)>;

    /// Opens a screen on top of the others, or in their place. It is configured before it is prepared; at the end it is
    /// concluded.
    template <std::derived_from<Activity> T>
    void StartActivityAsync(Action<T> configure = nullptr, Action<T> conclude = nullptr)
    {
        StartTransition(Transition::To(std::move(configure), std::move(conclude)));
    }
    /// The same for the root screen that the game starts anew with. All else that is asked for until it has entered
    /// belongs to the game that ends, and is dropped.
    template <std::derived_from<Activity> T>
    void RestartWithActivityAsync(Action<T> configure = nullptr, Action<T> conclude = nullptr)
    {
        Transition restart = Transition::To(std::move(configure), std::move(conclude));
        restart.IsRestart = true;
        StartTransition(std::move(restart));
    }

    /// Closes what lies on top, unless nothing lies beneath.
    void ResumeParentActivity(std::function<void()> onConcluded = nullptr);
    /// Closes everything.
    void PopAllActivities();
    /// The same, and lets go of it.
    void UnloadAllActivities();

    bool Started() const { return !_activityStack.empty(); }
    /// Whether a screen is on its way. Dialogs don't count.
    bool IsScreenOpening() const;
    /// The top of the stack, or null while it is empty.
    Activity* CurrentActivity() const { return _activityStack.empty() ? nullptr : _activityStack.back().Get(); }
    /// Whether the home screen is on top, with no dialog over it.
    bool IsAtHome() const;
    /// The lowest one of that class or a derived one, or null.
    template <typename T> T* GetFromStack() const;
    template <typename T> bool ExistsInStack() const { return GetFromStack<T>(); }
    /// Whether a screen wants the game to wait for the player.
    bool PauseGameTime() const;

    /// The new top, after each change.
    Engine::Event<Activity&> ActivityChanged;
    /// The reconnect screen is about to open.
    Support::Event<> OnReconnect;

    // What lies over all screens.

    /// Once the game is started.
    void InitializeOverlay();
    /// For a screen that changes it while it is open.
    void SetOverlayLayoutMode(OverlayLayoutMode mode);
    Client::OverlayController& OverlayController() const { return *_overlayController; }

    // A lesson leads the player's finger. At other times only the last one does anything.

    void BlockPlayerInput(Shade shade);
    void BlockPlayerInputAndPoint(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    void ForcePlayerTap(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    /// Places are points of the screen.
    void ForcePlayerDrag(const Engine::Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
        std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    void AllowAllPlayerInput();

    /// What the king or the witch says about the lesson's step.
    void ShowCurrentTutorialStepStory(
        std::function<void()> onDone = nullptr, const QorCore::TextKey& customFormatText = {});
    void EndStory();
    /// Closes it, and nobody hears that it is done.
    void ResetStory();

    /// Explains what stands in the rectangle, in a box beside it.
    void ShowInformationBox(
        const QorCore::TextKey& title, const QorCore::TextKey& message, const Engine::Rectangle& target);
    /// Says what something is that the player has or gets.
    void ShowEntityInformation(const GameLogic::EntityConfigId& entity, const Engine::Rectangle& target);
    void HideInformationBox();
    /// For what holds more than a text.
    Client::InformationBox& InformationBox() const { return *_informationBox; }
    /// Keeps the player from touching anything.
    void ManuallySetUiWaitInputBlocker(bool isBlocked, bool showDimmer = false, const QorCore::TextKey& text = {});

    /// A line that rises and fades. Of two within a second the later one is dropped, unless it may wait.
    void ShowLightweightNotification(
        const QorCore::TextKey& message, int verticalOffset = 0, bool allowQueueing = false);
    void ShowLightweightError(const std::string& errorCode);
    void ShowAllianceLightweightError(const std::string& errorCode);
    /// Something that the player got flies to where it belongs. His counter rises as it lands. Until it leaves, so many
    /// seconds later, it lies in reserve.
    void StartFlyingEntitiesAnimation(const GameLogic::EntityConfigId& entity, int amount,
        const Engine::Rectangle& source, std::function<void()> onFinished = nullptr, float delay = 0);

    /// For what comes without being asked for, such as something that was bought: it begins once nothing else is in the
    /// way, be it a lesson, a battle or a restart, and again when one of them has hidden it. When the server gives
    /// another progress, only what is still true is shown.
    void ShowInItsTurn(std::function<void()> show, std::function<bool()> isStillTrue = nullptr);
    /// A dialog for when the player is at home. Of several the newest comes first, and one at each arrival.
    void AddPendingHomeScreenDialog(std::function<void()> show);
    /// At home one thing begins at a time: what was delivered, a dialog that waits, and only then a lesson or an offer.
    /// When they are refused, the screen's lesson is asked for again as soon as they may.
    bool MayBeginLessonAtHome() const;

    // Dialogs. They are loaded by the name of their class; a class without a template fails inside of the call.

    template <std::derived_from<AbstractDialog> T>
    void ShowDialog(DialogType type = DialogType::Normal, Action<T> configure = nullptr,
        RevealAnimation reveal = RevealAnimation::Scale)
    {
        ShowDialog(T::Class(), type, ForAny<AbstractDialog>(std::move(configure)), reveal, 0);
    }
    /// Loads one ahead, for a task.
    template <std::derived_from<AbstractDialog> T> Engine::Routine LoadDialog()
    {
        return LoadDialog(this, &T::Class());
    }
    /// Whether a dialog of exactly that class is on top.
    template <std::derived_from<AbstractDialog> T> bool IsDialogActive() const
    {
        return IsDialogActive(CurrentActivity(), T::Class());
    }
    bool IsAnyDialogActive() const;

    /// Those with a priority lie in front of whatever else comes.
    void ShowSimpleDialog(const std::string& trackingId, const QorCore::TextKey& title, const QorCore::TextKey& message,
        DialogSize size, DialogType type, int priority, const std::vector<ButtonInfo>& buttons);

    // The screens and dialogs of the game.

    /// What waits to be told to him is dropped, and so are the screens that he has closed, with all that he wrote
    /// there.
    void ForgetPlayer();
    /// Whether there are screens at all.
    bool HasCanvas() const { return bool(_canvasScaler); }
    /// Clears all others away. Until it has entered, nothing else opens.
    void StartReconnectActivity(bool isNewSession, Action<ReconnectActivity> onConclude = nullptr);
    bool IsRestarting() const;
    /// The same with a dialog over it, which says why.
    void StartReconnectActivityAndShowSimpleDialog(const std::string& trackingId, const QorCore::TextKey& title,
        const QorCore::TextKey& message, DialogSize size, DialogType type, int priority,
        const std::vector<ButtonInfo>& buttons);
    void ShowTermsOfServiceDialog(bool isFirstPrompt = true);
    /// Fetches what the player's progress needs on the device. False when there is nothing to fetch.
    bool StartDownloadingAssetsActivityIfNeeded(QorCore::QorAssetCatalog::References references);
    void StartHomeActivity(const Support::Ref<GameLogic::BattleResult>& battleResult = nullptr);
    void StartBattleActivity(const Support::Ref<GameLogic::BattleData>& battleData);
    /// With the battle that the player has started.
    void StartCurrentBattleActivity();
    /// Over a battle: everything that it brings, the player's deck, and the way out.
    void ShowWaveInfoDialog(const BattleController& battle);
    void ShowDeckInfoDialog();
    void ShowBattlePauseDialog(
        std::function<void()> onClose, std::function<void()> onFlee, std::function<void()> onOpenDeck);
    /// How it ended. What it brings is shown as soon as the server has said it.
    void ShowLevelBattleResultDialog(const Support::Ref<FinishedBattle>& battle);
    void ShowPvpBattleResultDialog(const Support::Ref<FinishedBattle>& battle);
    void ShowHordeBattleResultDialog(const Support::Ref<FinishedBattle>& battle);
    /// What a battle holds, before it is fought. The action starts it, or says why not.
    void StartBattleInformationActivity(Action<BattleInformationActivity> configure);
    void StartMainLevelInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration, int levelDisplayNumber);
    void StartQuestInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration, int levelDisplayNumber);
    void StartHordeLevelInformationActivity(std::function<GameLogic::OperationResult()> onPlay,
        const Support::Ref<GameLogic::LevelConfiguration>& levelConfiguration);
    void StartOpponentInformationActivity(std::function<GameLogic::OperationResult()> onPlay);
    void StartChestOpeningActivity(const GameLogic::Bag& rewards);
    void ShowClaimBagDialog(
        const GameLogic::Bag& rewards, const QorCore::TextKey& title, std::function<void()> onCollect);
    void StartDeckEditActivity(Action<DeckEditActivity> configure);
    /// The weaknesses are those of the monsters that will come.
    void StartTowerDeckEditActivity(const Support::List<GameLogic::DamageType>& monsterWeaknesses);
    void StartMonsterDeckEditActivity();
    void StartFuseActivity();
    /// The player turns over what he has got.
    void StartCardReceivingActivity(Action<CardReceivingActivity> configure);
    /// How likely each card of a pack is. Packs draw once or twice.
    void ShowCardOddsCardPackDialog(
        const QorCore::TextKey& title, const QorCore::TextKey& message, const Support::List<CardRollOdds>& rolls);
    /// How likely each card is that the selected ones can become.
    void ShowCardOddsFusionDialog(const QorCore::TextKey& title, const QorCore::TextKey& message,
        const CardRollOdds& roll, const Support::List<Support::Ref<const GameLogic::CardInstance>>& selectedCards,
        const QorCore::TextKey& previewOddsHighlightText);
    void StartQuestListActivity();
    void StartQuestActivity(Action<QuestActivity> configure);
    void StartLeaderboardActivity();
    void StartInboxActivity(bool isReadonly);
    void ShowMailDialog(const Support::Ref<const GameLogic::Mail>& mail, bool isReadonly);
    void StartOptionsActivity();
    void ShowLanguagePickerDialog();
    /// One of ours in the browser, as CommonUtils::OpenSupport does it, or a word that there is none.
    void OpenPage(bool (*open)(const GameLogic::LegalConfiguration&), const GameLogic::LegalConfiguration& legal);
    /// A sign-in has found another account of the player: he chooses one, then confirms which one is lost.
    void ShowSwitchAccountsDialog(const Networking::AccountOverview& otherAccount,
        std::function<void()> onCloudConfirmed, std::function<void()> onCurrentConfirmed);
    void ShowReplaceCloudAccountWithCurrentDialog(
        const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed);
    void ShowReplaceCurrentAccountWithCloudDialog(
        const Networking::AccountOverview& cloudAccount, std::function<void()> onConfirmed);
    void ShowEditProfileDialog(std::function<void()> onProfileEdited);
    void ShowMonsterLootDialog();
    void ShowPvpHistoryDialog();
    /// The decks with which a past duel was fought.
    void ShowPvpResultDecks(const Support::Ref<GameLogic::PvpResult>& pvpResult);
    void ShowRatingDialog();
    /// On the player's towers.
    void StartCollectionActivity();
    /// The id is that of a card which the player owns.
    void ShowCardInformationDialog(
        const GameLogic::CardDefinition& card, const GameLogic::CardInstanceId& ownedCard = {});
    void ShowCardInformationDialog(const GameLogic::CardDefinition& card, const GameLogic::CardInstanceId& ownedCard,
        const CardInformationOptions& options);
    void ShowInBattleMonsterInformationDialog(const GameLogic::MonsterDefinition& monster);
    void ShowInBattleTowerInformationDialog(const GameLogic::TowerDefinition& tower);
    void StartShopActivity(Action<ShopActivity> configure = nullptr);
    void StartAllianceActivity(Action<AllianceActivity> configure = nullptr);
    void StartHordeActivity(Action<HordeActivity> configure = nullptr);
    /// Told when it closes is what it showed last.
    void ShowAllianceInfoDialog(const Support::Ref<GameLogic::AllianceDataForOtherAlliance>& alliance,
        bool isAlreadyInAlliance,
        std::function<void(const Support::Ref<GameLogic::AllianceDataForOtherAlliance>&)> onClose);
    void ShowAllianceSettingsDialog(const Support::Ref<GameLogic::AllianceDataForOwnAlliance>& alliance);
    void ShowAllianceMemberDialog(const Support::Ref<GameLogic::AllianceMember>& member,
        const Support::Ref<GameLogic::AllianceDataForOtherAlliance>& alliance,
        const AllianceClientConfiguration& configuration);
    void ShowAllianceSearchDialog(AllianceActivity& alliance);

    // Products, which are paid with what the player has, or in the store.

    using Product = Support::Ref<const GameLogic::ProductDefinition>;
    bool ShouldShowPurchaseInProgress(const Product& product) const;
    /// Also when gems are missing, for then the button leads to them.
    bool IsBuyButtonInteractable(const Product& product) const;
    /// Buys it, after a question when it costs gems, or says why not. Concluded is what was bought.
    void TryPurchasing(const Product& product, std::function<void()> onConcluded = nullptr);
    void PurchaseProduct(const Product& product);
    void ShowPurchaseDetailsDialog(const Product& product);
    void ShowOfferDialog(const Product& product);
    /// The player has taken what he bought, unless it was a pack of cards.
    Engine::Event<const GameLogic::ProductDefinition&> OnProductBagCollected;

    // What things cost.

    /// The action has to close the dialog.
    void ShowGemSpendConfirmationDialog(
        int gemsToConsume, std::function<void()> onConfirm, const QorCore::TextKey& customMessage = {});
    void ShowNotEnoughGemsDialog();
    /// Says why a battle can't be fought, or goes on. Gives the result back.
    GameLogic::OperationResult HandleStartBattleOperationResult(
        GameLogic::OperationResult result, const std::function<void()>& onSuccess);

    /// The change also counts duels that are too old to be told.
    void ShowPvpResults(const Support::List<Support::Ref<GameLogic::PvpResult>>& unseenResults, int trophyChange);
    /// Two made-up ones, to look at the dialog.
    void ShowPvpResults();
    void ShowHordeResults(const Support::Ref<GameLogic::HordeResultPendingOperation>& result);
    void ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments);
    /// When the player is at home, what the user settings keep for him of that.
    void AddPendingKickedFromAllianceDialog();

    // Questions and messages. Their answers close them.

    void ShowSimpleAllianceMessageDialog(
        const std::string& trackingId, const QorCore::TextKey& message, std::function<void()> onConfirm);
    void ShowSimpleAllianceConfirmationDialog(const std::string& trackingId, const QorCore::TextKey& message,
        std::function<void()> onConfirm, std::function<void()> onCancel, const QorCore::TextKey& confirm);
    void ShowSimpleAlliancesUnlockedDialog(std::function<void()> onConfirm, std::function<void()> onCancel);
    void ShowSocialLoginFailedDialog(std::function<void()> onCancel, std::function<void()> onRetry);
    /// Leads to an e-mail to us.
    void ShowFeedbackDialog();
    /// A small one without buttons.
    void ShowSimpleDialog(
        const std::string& trackingId, const QorCore::TextKey& title, const QorCore::TextKey& message);

    void SendToBackground();
    /// Ends the game in the next frame, for it can't go on.
    void Crash(const std::string& message, const std::exception_ptr& exception);

    /// For activities, before they continue a lesson: what another screen asked of the player for it is over, unless
    /// somebody waits for the end of a story.
    void EndLessonOfOtherScreens();
    /// Lets the screen go on with it. One that fails doesn't leave the player behind its mask.
    void ContinueLesson(Activity& screen);
    /// For activities: their view, which sleeps. Full screens lie under the menu's overlay, others over it.
    ActivityViewBase& AddView(const ActivityViewBase& view, bool isFullScreen);
    /// For activities: where the dialogs on the screen lie.
    Engine::SceneObject& DialogsTransform() const { return *_dialogsTransform; }
    int HighestDialogPriority() const;

    void Initialize() override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    struct Delivery {
        std::function<void()> Show;
        /// Whether the player's progress still has it; null when it doesn't matter.
        std::function<bool()> IsStillTrue;
    };

    struct Transition {
        const Engine::ClassInfo* ActivityClass = nullptr;
        Action<Activity> Configure;
        Action<Activity> Conclude;
        bool IsRestart = false;
        bool HasEntered = false;
        /// In unscaled seconds.
        double RequestTime = 0;

        template <typename T> static Transition To(Action<T> configure, Action<T> conclude)
        {
            return {&T::Class(), ForAny<Activity>(std::move(configure)), ForAny<Activity>(std::move(conclude))};
        }
    };

    template <typename Any, typename T> static Action<Any> ForAny(Action<T> action)
    {
        if (!action)
            return nullptr;
        return [action = std::move(action)](Any& object) { action(static_cast<T&>(object)); };
    }

    void StartTransition(Transition transition);
    Engine::Routine StartActivityTask(Support::Ref<Transition> transition);
    void EndTransition(const Support::Ref<Transition>& transition);
    bool AreScreensChanging() const;

    Activity& GetActivity(const Engine::ClassInfo& activityClass);
    void Push(Engine::Handle<Activity> activity, Transition& transition);
    Activity& PopTopActivity();
    void UpdateOverlayLayout(const Activity& top);
    void SuspendAndHideOtherActivitiesIfNeeded(bool isCovered, bool isUnderView);
    void UpdateLoadedActivities();
    void HandleBackAction();

    struct LoadedDialog {
        Engine::Handle<AbstractDialog> Template;
        /// Transitions in a row that showed another one.
        int TransitionsUnused = 0;
    };
    void ShowDialog(const Engine::ClassInfo& dialogClass, DialogType type, const Action<AbstractDialog>& configure,
        RevealAnimation reveal, int priority);
    AbstractDialog& InstantiateDialog(const Engine::ClassInfo& dialogClass);
    static Engine::Routine LoadDialog(Engine::Handle<ActivityManager> self, const Engine::ClassInfo* dialogClass);
    void KeepDialog(const Engine::ClassInfo& dialogClass, AbstractDialog* dialog);
    static bool IsDialogActive(const Activity* activity, const Engine::ClassInfo& dialogClass);
    void UpdateLoadedDialogs(const Activity* activity);

    void BeginWhatWaits();
    bool MayShowDelivery();
    void ForgetUntrueDeliveries();
    void KeepUnseenDelivery();
    void TakeDelivery(const GameLogic::ProductPurchasedEvent& delivery);
    void StartCardReceiving(const GameLogic::ProductPurchasedEvent& delivery);

    bool IsBlockingAllowed() const;
    /// Ends whatever a lesson tells or asks of him.
    void LeavePlayerAlone();

    void Track(const std::string& operation, const Activity* oldActivity, const Activity& newActivity);

    /// The last one is on top.
    std::vector<Engine::Handle<Activity>> _activityStack;
    /// Components of this object, on the stack or not.
    std::vector<Engine::Handle<Activity>> _loadedActivities;
    std::unordered_map<const Engine::ClassInfo*, LoadedDialog> _loadedDialogs;
    /// In the order of their requests; the first one is under way.
    std::vector<Support::Ref<Transition>> _transitions;
    std::vector<std::function<void()>> _pendingHomeScreenDialogs;
    /// In their order.
    std::vector<Delivery> _deliveries;
    /// The last one that began, which is on show while there are more screens than lay beneath it.
    Delivery _shownDelivery;
    size_t _screensBelowDelivery = SIZE_MAX;
    /// Whether the closed screens were another player's.
    bool _areClosedScreensForeign = false;
    /// Whether the screen on top has changed and nothing has begun there since.
    bool _hasArrived = false;
    /// The one whose story was told last.
    TutorialStepId _storyStep {};
    /// What the game was last started anew with.
    Engine::Handle<Activity> _restartActivity;
    /// Shows why, until one restart has done so.
    std::function<void()> _restartDialog;
    /// When the stack last changed, in unscaled seconds.
    double _lastChangeTime = -1;

    // The main canvas. Screens lie right in it: beneath the overlay of the main menu or, when they don't fill the
    // screen, beneath the dialogs.

    Engine::Handle<Engine::CanvasScaler> _canvasScaler;
    Engine::Handle<Engine::SceneObject> _overlay;
    Engine::Handle<Engine::SceneObject> _dialogsTransform;
    Engine::Handle<Client::InformationBox> _informationBox;
    Engine::Handle<Client::OverlayController> _overlayController;
    Engine::Handle<AnimationViewController> _animationView;
    Engine::Handle<UiWaitInputBlockerViewController> _uiWaitInputBlocker;
    Engine::Handle<ForcedInputMask> _forcedInputMask;
    Engine::Handle<StoryOverlay> _storyOverlay;
    /// Switched off, so that what is made under them sleeps.
    Engine::Handle<Engine::SceneObject> _instantiatedViewsInactiveTransform;
    Engine::Handle<Engine::SceneObject> _instantiatedDialogsInactiveTransform;

    QorCore::RequiredUiSfxVariantReference _productReceivedSound;

    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<CrashDetection> _crashDetection;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
    Engine::Handle<TutorialTracker> _tutorialTracker;
};

template <typename T> T* ActivityManager::GetFromStack() const
{
    for (const auto& activity : _activityStack) {
        if (T* const found = dynamic_cast<T*>(activity.Get()))
            return found;
    }
    return nullptr;
}

} // namespace Client
