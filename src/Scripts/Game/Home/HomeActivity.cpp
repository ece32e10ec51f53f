/*
 * Drives the home screen: dialogs on arrival, the way into level battles and duels, and the steps
 * of lessons that take place here. OnBeforeOpen starts lessons that are due, and EnterActivity
 * then tries the starter offer and, failing that, the rating prompt; both stand back while a
 * lesson is in progress. Battles are started through callbacks given to an information activity,
 * which return an OperationResult. HandleTutorialStepIfNeeded maps the current lesson step to a
 * forced tap, a story or a dialog. State is read afresh from the progress manager, not kept here.
 */
#include "HomeActivity.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/GameTimer.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "HomeViewController.h"
#include "Networking/GameTime.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using namespace GameLogic;
using Engine::RatingPrompt;
using Engine::Services;
using Engine::WhileAlive;
using Engine::World;

DESCRIBE_CLASS(HomeActivity)
{
    describe.Inject("gameProgressManager", &HomeActivity::_gameProgressManager)
        .Inject("configurationManager", &HomeActivity::_configurationManager)
        .Inject("highlightManager", &HomeActivity::_highlightManager)
        .Inject("inAppPurchasesManager", &HomeActivity::_inAppPurchasesManager)
        .Inject("tutorialTracker", &HomeActivity::_tutorialTracker);
}

const GameProgress& HomeActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

HomeViewController& HomeActivity::HomeView() const
{
    // The cast is unchecked: the view must exist and be a HomeViewController.
    return static_cast<HomeViewController&>(*View());
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void HomeActivity::OnBeforeOpen()
{
    using enum TutorialId;
    // A lesson started here keeps the starter offer and the rating prompt from popping up on
    // arrival.
    for (const TutorialId lesson : {Pvp, Fusion, Alliances, Quests, LevelUp, AddToDeck})
        _gameProgressManager->StartTutorialIfNeeded(lesson);
}

void HomeActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Home);
    QorCore::StartTask(*this, _configurationManager->LoadBattleConfig());
    const bool isOfferShown = TryPopupStarterOffer();
    const std::shared_ptr<RatingPrompt> prompt = Services::Current().RatingPrompt;
    // Subscribed before TryPopupRating, whose call to Prompt would otherwise find no listener from
    // this screen.
    const int token = prompt->Prompted.Subscribe([this] { ActivityManager->ShowRatingDialog(); });
    // The prompt and token are captured by value, so leaving unsubscribes from the very object
    // subscribed to, even if the current services have changed meanwhile.
    _leaveRatingPrompt = [=] { prompt->Prompted.Unsubscribe(token); };
    // The rating comes last, so that it does not pile up on the offer or on dialogs still waiting.
    if (!isOfferShown && !ActivityManager->HasPendingHomeScreenDialogs())
        TryPopupRating();
}

void HomeActivity::LeaveActivity()
{
    // Clearing the member while taking its value means a second call cannot unsubscribe the same
    // token again.
    QorCore::Fire(std::exchange(_leaveRatingPrompt, nullptr));
}

// ---- Dialogs on arrival ---------------------------------------------------------------------------------------------

int64_t HomeActivity::StarterOfferSecondsLeft() const
{
    const ShopState& shop = *Progress().ShopState;
    const ProductDefinitionId& product = Progress().GetConfig()->Shop->StarterOffer->ProductId;
    const auto timer = shop.ActiveStarterOfferTimer();
    // The store may still offer a product that an update has withdrawn.
    const bool isForSale
        = _inAppPurchasesManager->CanBuy(product) && shop.CanPurchaseProduct(product) == OperationResult::Ok;
    // Zero covers each reason for having no offer: no timer, a product not for sale, or no time
    // left. Callers need only compare with 0.
    return timer && isForSale ? timer->SecondsLeft() : 0;
}

bool HomeActivity::TryPopupStarterOffer()
{
    // Widened before multiplying, so the product is computed in 64 bits. A period of 24 hours is
    // 86400 seconds: after a popup at 1000000 the next is due from 1086400.
    const int64_t period = int64_t(Progress().GetConfig()->Shop->StarterOffer->TriggerPeriodHours) * 3600;
    const bool isDue = Progress().Time >= UserSettings::Settings().LastStarterOfferPopupTime + period;
    if (!isDue || StarterOfferSecondsLeft() == 0 || Progress().TutorialsState->AnyTutorialInProgress())
        return false;
    OpenStarterOffer();
    return true;
}

void HomeActivity::OpenStarterOffer()
{
    // The period is not checked here, so a direct call can open the offer before the next popup is
    // due.
    if (StarterOfferSecondsLeft() == 0 || _tutorialTracker->IsTeaching())
        return;
    _highlightManager->Remove(HighlightTracker::HighlightType::NewOffer, std::string(ShopState::StarterOfferId));
    // Each opening restarts the period, whether it came from the popup or from a direct call.
    UserSettings::Settings().LastStarterOfferPopupTime = Progress().Time;
    const ShopConfiguration& shop = *Progress().GetConfig()->Shop;
    ActivityManager->ShowOfferDialog(GLH::Resolve(shop.StarterOffer->ProductId, shop.Products));
}

/// Asks after a victory only.
void HomeActivity::TryPopupRating() const
{
    // Three days are 259200 seconds, measured from the start of the progress to the server's time.
    constexpr int64_t DaysOfPlay = 3;
    const Networking::ClientConfig& client = _configurationManager->ClientConfiguration();
    RatingPrompt& prompt = *Services::Current().RatingPrompt;
    // Without a stored battle result there is no prompt; the pointer is tested before IsVictory is
    // read.
    if (client.RatingPromptEnabled && prompt.ShouldPrompt() && _battleResult && _battleResult->IsVictory
        && !Progress().TutorialsState->AnyTutorialInProgress()
        && !client.RatingPromptDisabledLanguages.Contains(QorCore::Language::GetSystemLanguage())
        && Networking::GameTime::ServerTimeSeconds() - Progress().StartTime >= DaysOfPlay * 24 * 3600)
        prompt.Prompt();
}

// ---- The next level ------------------------------------------------------------------------------------------------

const Ref<LevelConfiguration>& HomeActivity::CurrentLevel() const
{
    return _configurationManager->LogicConfiguration()->GetLevelConfiguration(
        Progress().MainLevelsState->GetCurrentLevelId());
}

int HomeActivity::CurrentLevelNumber() const
{
    const MainLevelsState& levels = *Progress().MainLevelsState;
    // The index counts from zero, so index 4 is level 5. With all levels completed there is no
    // next level to count, and the index is used as it is.
    return levels.CurrentLevelIndex() + (levels.AllLevelsCompleted() ? 0 : 1);
}

void HomeActivity::StartMainLevelInformationActivity()
{
    if (Progress().MainLevelsState->AllLevelsCompleted())
        return ActivityManager->ShowLightweightNotification("common.coming_soon");
    // This is the tap that the lesson forces on the play button. The story is ended and the step
    // advanced before the next activity opens, so the lesson does not stay on a step already done.
    if (_gameProgressManager->CurrentTutorialStep() == TutorialStepId::SecondBattleLevelTap) {
        ActivityManager->EndStory();
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    }
    // The battle does not start here; the information activity receives the start as a callback
    // and gets its result back.
    ActivityManager->StartMainLevelInformationActivity(
        [this] { return StartMainLevelBattle(); }, CurrentLevel(), CurrentLevelNumber());
}

OperationResult HomeActivity::StartMainLevelBattle()
{
    const OperationResult result = Progress().BattlingState->CanStartMainLevelBattle(false);
    // The start is wrapped in a callback, so it is left to the handler to run it or not according
    // to the result. The battle activity opens only from the inner callback of the progress
    // manager.
    return ActivityManager->HandleStartBattleOperationResult(result, [this] {
        _gameProgressManager->StartTutorialIfNeeded(TutorialId::Jokers);
        _gameProgressManager->StartMainLevelBattle(
            [this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
    });
}

void HomeActivity::OpenMainLevelRewardChest()
{
    const auto pending = Progress().MainLevelsState->PendingMilestoneRewards();
    // Callers must make sure that a reward is pending. Only the first is opened; further ones need
    // another call.
    GLH::Assert(!pending.IsEmpty());
    ActivityManager->StartChestOpeningActivity(pending.First()->Rewards);
}

// ---- Duels ---------------------------------------------------------------------------------------------------------

void HomeActivity::StartOpponentInformationActivity()
{
    ActivityManager->StartOpponentInformationActivity([this] { return StartPvpBattle(); });
}

OperationResult HomeActivity::StartPvpBattle()
{
    const OperationResult result = Progress().BattlingState->CanStartPvpBattle(false);
    // Same path as for a main level, but without starting a lesson first.
    return ActivityManager->HandleStartBattleOperationResult(result, [this] {
        _gameProgressManager->StartPvpBattle(
            false, [this](const auto&) { ActivityManager->StartCurrentBattleActivity(); });
    });
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void HomeActivity::HandleTutorialStepIfNeeded()
{
    // Checked before the step is looked at, so that nothing is forced on the player while lessons
    // may not begin here.
    if (!ActivityManager->MayBeginLessonAtHome())
        return;
    using enum TutorialStepId;
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    switch (step) {
    case SecondBattleIntroduction:
    case ChestCollectionIntroduction:
    case ChestCollectionFinalRemarks:
    case PvpOutro:
        return ActivityManager->TellAndAdvance(*this);
    case SecondBattleLevelTap:
        // The progression container is passed along with the button here and for duels, unlike the
        // other forced taps.
        return ActivityManager->ForcePlayerTap(HomeView().PlayButton().Rectangle(), PointerDirection::Up, Shade::Dark,
            {HomeView().ProgressionContainer()});
    case ChestCollectionChestTap:
        return ActivityManager->ForcePlayerTap(
            HomeView().CollectRewardButton().Rectangle(), PointerDirection::Up, Shade::Dark);
    case FusionUnlockedGoToFusion:
        return MainMenuOverlay().LeadPlayerTo(MainMenuLayout::Fuse);
    case FirstLevelUpGoTo:
    case AddToDeckGoTo:
        return MainMenuOverlay().LeadPlayerTo(MainMenuLayout::Collection);
    case QuestsUnlockedGoToQuests:
        // The tap is forced first and the story told after it, in the same order as in LeadToDuel.
        ActivityManager->ForcePlayerTap(HomeView().QuestsButton().Rectangle(), PointerDirection::Up, Shade::Dark);
        return ActivityManager->ShowCurrentTutorialStepStory();
    case AlliancesUnlockedPromptShow:
        // Nothing is shown for this step; it is completed on the spot, and the dialog belongs to
        // the Dismiss step.
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case AlliancesUnlockedPromptDismiss:
        return ShowAlliancesUnlockedDialog();
    case PvpUnlockedGoToPvp:
    case PvpMonsterDeckSave:
    case PvpBattle:
        // All three steps point to the duel button, but only the first also tells its story.
        return LeadToDuel(step == PvpUnlockedGoToPvp);
    default:
        return;
    }
}

void HomeActivity::LeadToDuel(bool isFirstTime)
{
    // If this fails, neither the tap nor the story is shown, and the step stays as it is for a
    // later call.
    if (!_tutorialTracker->TryToWake())
        return;
    ActivityManager->ForcePlayerTap(
        HomeView().PvpButton().Rectangle(), PointerDirection::Up, Shade::Dark, {HomeView().ProgressionContainer()});
    if (isFirstTime)
        ActivityManager->ShowCurrentTutorialStepStory();
}

void HomeActivity::ShowAlliancesUnlockedDialog()
{
    // A progress from the server may have put the lesson back to its first step, or ended it.
    const auto endLesson = [this] {
        // A loop, since the number of steps left can vary. The test comes before each advance
        // because the call acts on whichever lesson is current; without it, a lesson already ended
        // would cause another to be advanced. Each call must move the lesson on, or the loop would
        // not end.
        while (Progress().TutorialsState->IsTutorialInProgress(TutorialId::Alliances))
            _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    };
    // The dialog is closed with the home screen. Closing it first would start the next lesson there.
    const auto look = [this, endLesson] {
        endLesson();
        ActivityManager->StartAllianceActivity();
    };
    // The lesson is ended before the parent resumes, so the home screen does not meet the same
    // step and show the dialog again.
    const auto stay = [this, endLesson] {
        endLesson();
        ResumeParentActivity();
    };
    // Both callbacks capture this, so they are tied to the life of the activity in case the dialog
    // outlasts it.
    ActivityManager->ShowSimpleAlliancesUnlockedDialog(WhileAlive(this, look), WhileAlive(this, stay));
}

} // namespace Client
