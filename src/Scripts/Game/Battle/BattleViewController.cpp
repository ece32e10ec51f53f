/*
 * Connects a battle to its screen: it loads the battle scene, sets up castle, hearts, hand, energy
 * bar and wave display, and passes on what the battle reports. LoadSceneAndPrepareBattle has to
 * finish before EnterView, which already uses the controller's clock and configuration. During the
 * battle the On... methods are the way in, and they spread each event over the hand, the energy
 * bar, the signs and the activity. LeaveView releases the assets, drops the scene's handles and
 * unloads the scene.
 */
#include "Game/Battle/BattleViewController.h"

#include "CommonUI/Layout/ScreenUtils.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/UserSettings.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/BattleCamera.h"
#include "Game/Battle/BattleCast.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/BattleHand.h"
#include "Game/Battle/DuelStatus.h"
#include "Game/Battle/EnergyBar.h"
#include "Game/Battle/HordeStatus.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Pools/PoolManager.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Routine;
using Engine::RoutineFunction;
using QorCore::StartTask;
using QorCore::Task;
using QorCore::TextKey;

static constexpr const char* BattleScene = "Battle";

DESCRIBE_CLASS(BattleViewController)
{
    describe.Field("topFade", &BattleViewController::_topFade)
        .Field("pause", &BattleViewController::_pauseButton)
        .Field("flee", &BattleViewController::_fleeButton)
        .Field("levelContent", &BattleViewController::_levelContent)
        .Field("levelSign", &BattleViewController::_levelSign)
        .Field("duelSign", &BattleViewController::_duelSign)
        .Field("level", &BattleViewController::_levelText)
        .Field("title", &BattleViewController::_levelTitle)
        .Field("titleText", &BattleViewController::_levelTitleText)
        .Field("waves", &BattleViewController::_wavesText)
        .Field("steps", &BattleViewController::_waveSteps)
        .Field("monsters", &BattleViewController::_monstersLeftText)
        .Field("monster", &BattleViewController::_currentWaveMonsterIcon)
        .Field("severalMonsters", &BattleViewController::_currentWaveMonsterIconMultiple)
        .Field("monsterInfo", &BattleViewController::_monsterInfoButton)
        .Field("monsterInfoAnimator", &BattleViewController::_monsterInfoAnimator)
        .Field("duel", &BattleViewController::_duel)
        .Field("horde", &BattleViewController::_hordeContent)
        .Field("announcement", &BattleViewController::_announcementTextGroup)
        .Field("announcementText", &BattleViewController::_announcementText)
        .Field("announcementAlpha", &BattleViewController::_announcementTextAlphaCurve)
        .Field("castle", &BattleViewController::_castle)
        .Field("castleGraphic", &BattleViewController::_castleGraphic)
        .Field("castleStart", &BattleViewController::_castleStartPos)
        .Field("gate", &BattleViewController::_gate)
        .Field("heart", &BattleViewController::_heart)
        .Field("lostHeart", &BattleViewController::_lostHeart)
        .Field("hearts", &BattleViewController::_hearts)
        .Field("heartbeat", &BattleViewController::_heartbeat)
        .Field("heartBreaks", &BattleViewController::_heartBreaks)
        .Field("energy", &BattleViewController::_energyBar)
        .Field("hand", &BattleViewController::_hand);
}

// The method shares its name with the type. Expressions such as BattleType::Pvp still work inside
// the class, since a name before :: is looked up among types and namespaces only.
BattleType BattleViewController::BattleType() const
{
    return Activity().BattleData()->GetBattleType();
}

const Engine::Rectangle& BattleViewController::CardRectangle(int index) const
{
    return _hand->CardRectangle(index);
}

const Engine::Rectangle& BattleViewController::EnergyBarRectangle() const
{
    return _energyBar->Rectangle();
}

// ---- The battlefield comes and goes --------------------------------------------------------------------------------

Routine BattleViewController::LoadSceneAndPrepareBattle()
{
    const Hud self = *this;
    Client::ConfigurationManager& configuration = Activity().ConfigurationManager();
    Engine::Scenes& scenes = Engine::World::Current().Scenes();
    // A scene left from an earlier battle is unloaded first, so that the lookups below find the
    // new controller and camera.
    if (scenes.FindLoaded(BattleScene))
        co_yield scenes.Unload(BattleScene);
    co_yield scenes.Load(BattleScene);
    Engine::Scene& scene = *scenes.FindLoaded(BattleScene);
    self->_battleController = scene.Find<BattleController>(true);
    self->_battleCamera = scene.Find<BattleCamera>(true);
    try {
        // If this throws, the scene is unloaded again before the error goes on. C++ allows no
        // co_yield inside a catch handler, so that unload is started without waiting for it.
        self->_battleController->Prepare(
            configuration.BattleConfig(), configuration.LogicConfiguration(), self->Activity().BattleData(), *self);
    } catch (...) {
        scenes.Unload(BattleScene);
        throw;
    }
    // The list is kept because LeaveView must release exactly what was loaded here.
    self->_loadedSounds = self->GetBattleOnlyAssetReferences();
    QorCore::QorAssetCatalog::LoadAll(self->_loadedSounds);
    // The bar and the hand take the controller, so they can't be set up before it has been found
    // and prepared.
    self->_energyBar->Init(*self->_battleController);
    self->_hand->Init(self->Activity(), *self->_battleController);
    self->PrepareDuel();
    // A tutorial battle starts with touch and buttons off; other types are open from the start.
    self->RefreshBattleInteractability(self->BattleType() != BattleType::TutorialLevel);
    self->UpdateWave();
}

QorCore::QorAssetCatalog::References BattleViewController::GetAssetReferencesForPredownload() const
{
    return GetBattleOnlyAssetReferences();
}

void BattleViewController::LeaveView()
{
    // The exchange leaves an empty list behind, so leaving twice doesn't release the same assets
    // twice.
    QorCore::QorAssetCatalog::ReleaseAll(std::exchange(_loadedSounds, {}));
    _battleController = nullptr;
    // An empty camera handle also stops OnFrame, which would otherwise go on fitting the castle to
    // a field that is being unloaded.
    _battleCamera = nullptr;
    Engine::World::Current().Scenes().Unload(BattleScene);
    QorCore::PoolManager::ClearPools(QorCore::PoolGroup::SingleBattle);
    ActivityView::LeaveView();
}

// Collects the assets of the general battle configuration, then those of the monsters and weapons
// in this battle's cast. It reads the activity's data and not the controller, so it also works for
// a download before the scene is loaded.
QorCore::QorAssetCatalog::References BattleViewController::GetBattleOnlyAssetReferences() const
{
    using QorCore::QorAssetCatalog;
    Client::ConfigurationManager& configuration = Activity().ConfigurationManager();
    BattleClientConfiguration& client = configuration.BattleConfig();
    QorAssetCatalog::References references = QorAssetCatalog::GetAllAssetReferences(client);
    const auto add = [&](Engine::EngineObject& record) {
        for (const auto& reference : QorAssetCatalog::GetAllAssetReferences(record)) {
            // Records can share an asset. If two monsters use the same sound, the second reference
            // has a known key and is skipped.
            if (std::none_of(references.begin(), references.end(),
                    [&](const auto& known) { return known.Key() == reference.Key(); }))
                references.Add(reference);
        }
    };
    const BattleCast cast(*Activity().BattleData(), *configuration.LogicConfiguration());
    for (const MonsterConfigId& id : cast.Monsters.Keys())
        add(client.GetMonsterData(id));
    for (const WeaponConfigId& id : cast.Weapons)
        add(client.GetWeaponData(*configuration.LogicConfiguration()->Battle->Weapons[id]));
    return references;
}

// ---- What stands before the first tick -----------------------------------------------------------------------------

void BattleViewController::PrepareView()
{
    // Reset for every battle. To suppress the first deal it must be set after this call and before
    // EnterView, which reads it.
    SkipInitialCardDealingAnimation = false;
    _hand->Prepare();
    // The castle waits here until EnterView starts its slide to position zero.
    _castleGraphic->SetAnchoredPosition(_castleStartPos);
    _announcementTextGroup->Object().SetActive(false);
    for (const auto& heart : _hearts) {
        heart->Object().SetActive(false);
        // OnLifeLost swaps the sprites for lost hearts, so they are restored before the next
        // battle.
        heart->SetSprite(_heart.Get());
    }
    for (const auto& heartBreak : _heartBreaks)
        heartBreak->SetActive(false);
    _pauseButton->SetOnClick([this] { Activity().Pause(); });
    _fleeButton->SetOnClick([this] { Activity().Flee(); });
    _monsterInfoButton->OnClick = [this] { Activity().ShowWaveInfoDialog(); };
    _topFade->SetActive(ScreenUtils::HasTopSafeArea());
}

void BattleViewController::FillTitle()
{
    const GameLogic::GameProgress& progress = Activity().Progress().CurrentProgress();
    const auto& data = Activity().BattleData();
    const auto quest = data.As<QuestLevelBattleData>();
    _levelTitle->SetActive(bool(quest));
    if (quest)
        _levelTitleText->SetKey(Language::GetQuestNameKey(quest->QuestId));
    // Stands when none of the cases below applies.
    TextKey title = "battle.pvp";
    if (BattleType() == BattleType::TutorialLevel) {
        // TryGetValue gives a pointer that is null when the checkpoint has no battle of its own.
        // That case, a missing custom key and an empty one all end at the general tutorial title.
        const auto* const battle
            = _battleController->LogicConfig()->Tutorials->TutorialBattleConfigByCheckpoint.TryGetValue(
                progress.TutorialsState->CurrentCheckpoint);
        const std::string custom = battle ? (*battle)->CustomLevelTextKey.value_or("") : "";
        title = custom.empty() ? "battle.level.tutorial" : custom;
    } else if (BattleType() == BattleType::MainLevel) {
        // Indices start at 0 and players count from 1: index 4 is shown as level 5.
        title = TextKey::Format("battle.level.number", {progress.MainLevelsState->CurrentLevelIndex() + 1});
    } else if (quest) {
        title = TextKey::Format("quests.level.stage", {quest->QuestLevelIndex + 1});
    }
    _levelText->SetKey(title);
}

void BattleViewController::PrepareDuel()
{
    // The cast is empty for other kinds of battle, so the opponent's data is touched only in a
    // duel.
    const auto duel = Activity().BattleData().As<PvpBattleData>();
    _duel->Object().SetActive(bool(duel));
    if (duel) {
        _duel->Init(Activity().ConfigurationManager().ProfileClientConfiguration(),
            *Activity().Progress().CurrentProgress().ProfileState, *duel->OpponentData);
    }
}

void BattleViewController::RefreshBattleInteractability(bool interactable)
{
    // A horde battle offers fleeing in place of pausing. The flee button depends on the type alone
    // and ignores interactable.
    _pauseButton->Object().SetActive(interactable && BattleType() != BattleType::Horde);
    _fleeButton->Object().SetActive(BattleType() == BattleType::Horde);
    RefreshTutorialInteractability(interactable);
}

void BattleViewController::RefreshTutorialInteractability(bool interactable)
{
    _monsterInfoButton->SetIsInteractable(interactable);
    _battleController->AllowTouch(interactable);
}

void BattleViewController::EnterView()
{
    // The heartbeat rests until the clock first reports a running battle through OnSpeedChanged.
    _heartbeat->SetSpeed(0);
    StartTask(*this, AnimateCastleIn(*this));
    if (!SkipInitialCardDealingAnimation)
        RunCardDealingAnimation();
    if (BattleType() == BattleType::Pvp)
        _duel->ShowIntroduction();
    const auto horde = Activity().BattleData().As<HordeBattleData>();
    if (horde)
        _hordeContent->Init(*_battleController, horde->HordeMaxHp);
    // The subscription is bound to this view's life, so the clock doesn't call a view that has
    // gone.
    _battleController->Time().OnSpeedChanged.Subscribe(
        Engine::WhileAlive(this, [this](float speed) { OnBattleSpeedChanged(speed); }));
    // Also decides whether the quest title is active, which LowestSign reads in each frame.
    FillTitle();
    _hordeContent->Object().SetActive(bool(horde));
    _levelContent->SetActive(!horde);
}

/// A card that is held would be played under the dialog.
void BattleViewController::SuspendView()
{
    SetCardsInteractable(false);
}

// Gives the lower limit of the signs at the top, which OnFrame passes to the camera. An active
// quest title takes precedence over the level sign and the duel sign.
const Engine::Rectangle& BattleViewController::LowestSign() const
{
    if (_levelTitle->IsActive())
        return *Engine::Rectangle::Of(*_levelTitle);
    return BattleType() == BattleType::Pvp ? *_duelSign : *_levelSign;
}

void BattleViewController::OnFrame()
{
    // There is no camera before the scene is loaded or after LeaveView.
    if (!_battleCamera)
        return;
    // The castle scales with the field.
    constexpr float CastleWidth = 9.63f;
    const Engine::Rect area = _castle->WorldArea();
    const float signs = LowestSign().WorldArea().Min.Y;
    Engine::SceneObject& castle = _castle->Object();
    // Multiplies the scale by wanted width over present width. If Show returns 100, the wanted
    // width is 963; a castle 900 wide grows by 1.07. Once the width fits, the factor is 1 and the
    // scale rests.
    castle.SetLocalScale(castle.LocalScale() * (_battleCamera->Show(area.Min.Y, signs) * CastleWidth / area.Size.X));
    // The gate copies the scale after the castle has its new one, so the two don't drift apart by
    // a frame.
    _gate->SetLocalScale(castle.LocalScale());
}

Routine BattleViewController::AnimateCastleIn(Hud self)
{
    // Each step starts from the current position, so the slide slows down.
    const RoutineFunction<void(float)> slide = [castle = self->_castleGraphic](float phase) {
        castle->SetAnchoredPosition(castle->AnchoredPosition() * (1 - phase));
    };
    co_yield Task::SoftTween(1, slide);
    // The hearts wait until the castle has arrived.
    co_yield AnimateHeartsIn(self);
}

Routine BattleViewController::AnimateHeartsIn(Hud self)
{
    // Limited by the heart widgets, so more lives than widgets can't run past the list. Three
    // lives take 0.9 seconds to appear.
    const int lives = std::min(self->_battleController->BattleConfig().StartingLives, self->_hearts.Count());
    for (int i = 0; i < lives; ++i) {
        self->_hearts[i]->Object().SetActive(true);
        co_yield Task::WaitForSeconds(0.3f);
    }
}

void BattleViewController::RunCardDealingAnimation()
{
    _hand->RunCardDealingAnimation();
}

void BattleViewController::SetCardsInteractable(bool canInteract)
{
    _hand->SetCardsInteractable(canInteract);
}

// ---- What the battle tells -----------------------------------------------------------------------------------------

void BattleViewController::OnBattleTick()
{
    _energyBar->UpdateEnergy();
}

void BattleViewController::OnNewHand(const List<CardDefinition>& cards, int jokerIndex, int jokerRank)
{
    _hand->OnNewHand(cards, jokerIndex, jokerRank);
}

void BattleViewController::OnEnergyFull()
{
    _energyBar->OnEnergyFull();
    _hand->ShowCards();
    _battleController->ShowTowersOnTop(true);
}

// Shared by played cards and discarded hands; for the latter playedCard is null. The pointer is
// passed on as it came, because CollectCards works out the card's place from its address.
void BattleViewController::OnCardPlayed(const CardDefinition* playedCard)
{
    _energyBar->OnEnergyUsed();
    _hand->CollectCards(playedCard);
    Activity().OnCardPlayed();
    _battleController->ShowTowersOnTop(false);
}

void BattleViewController::EnergyRewarded(FixVector2 position, Fix energy)
{
    _energyBar->EnergyRewarded(position, energy.Float());
}

void BattleViewController::UpdateMonstersLeft()
{
    const BattleSimulation& battle = _battleController->Simulation();
    // Before the first wave the index is negative, so the size of the coming wave is shown instead
    // of the monsters left.
    const int left = battle.CurrentWaveIndex() < 0 ? battle.FirstWaveMonstersCount() : battle.MonstersLeft();
    _monstersLeftText->SetKey(TextKey::Format("common.cross_number", {left}));
}

void BattleViewController::UpdateWave()
{
    const BattleSimulation& battle = _battleController->Simulation();
    // A negative index counts as the first wave: with five waves the text then gets 1 and 5.
    const int wave = std::max(0, battle.CurrentWaveIndex());
    _wavesText->SetKey(TextKey::Format("battle.wave", {wave + 1, battle.WavesCount()}));
    for (int i = 0; i < _waveSteps.Count(); ++i) {
        _waveSteps[i]->Object().SetActive(i < battle.WavesCount());
        // Waves reached so far are bright, later ones dark. With wave index 1 of four, steps 0 and
        // 1 are bright, 2 and 3 dark, and further steps were hidden above.
        _waveSteps[i]->SetColor(*Engine::Color::Parse(i <= wave ? "#FFC93C" : "#2A1746"));
    }
    SetMonsterWavePreview(wave);
    UpdateMonstersLeft();
}

void BattleViewController::SetMonsterWavePreview(int waveIndex)
{
    // The braces make a list of one wave, as the function takes several.
    const auto monsters
        = MonsterWaveConfiguration::GetWavesMonsterIds({_battleController->Simulation().Waves()[waveIndex]});
    _currentWaveMonsterIcon->Object().SetActive(monsters.Count() < 2);
    _currentWaveMonsterIconMultiple->SetActive(monsters.Count() > 1);
    // The sprite is set just for a single id. With several, the other icon is visible and this one
    // is hidden.
    if (monsters.Count() == 1) {
        _currentWaveMonsterIcon->SetSprite(
            _battleController->BattleClientConfig().GetMonsterData(*monsters.begin()).GetPreview(true));
    }
}

void BattleViewController::OnNewWave()
{
    _battleController->BattleClientConfig().NewWaveSoundReference.Play();
    // Comes before the early return for duels, so their wave display is refreshed too.
    UpdateWave();
    const BattleSimulation& battle = _battleController->Simulation();
    const int index = battle.CurrentWaveIndex();
    const Ref<MonsterWaveConfiguration>& wave = battle.Waves()[index];
    // Duels show the wave in their own status and skip the announcements below.
    if (BattleType() == BattleType::Pvp)
        return _duel->OnNewWave(*wave, index);
    // Starts from the enum's zero value and keeps the highest category, by the order of the enum.
    // One champion among lesser monsters is enough for its message.
    MonsterCategory largest {};
    for (const MonsterConfigId& id : MonsterWaveConfiguration::GetWavesMonsterIds({wave}))
        largest = std::max(
            largest, _battleController->BattleConfig().GetMonsterConfiguration(id)->RequireDetails(false).Category);
    if (largest == MonsterCategory::Champion)
        ShowAnnouncement("battle.message.champion_incoming");
    else if (largest == MonsterCategory::Boss)
        ShowAnnouncement("battle.message.boss_incoming");
}

void BattleViewController::OnMonsterKilled()
{
    // The count is refreshed for every type of battle; the reaction after it depends on the type.
    UpdateMonstersLeft();
    if (BattleType() == BattleType::Horde)
        _hordeContent->OnMonsterKilled();
    else
        _monsterInfoAnimator->Play(AnimationId::MonstersInfoBounce);
}

void BattleViewController::OnLifeLost(int damage)
{
    const int lives = std::min(_battleController->BattleConfig().StartingLives, _hearts.Count());
    // Hearts break from the last one down. The bound keeps the index from falling below 0: with
    // three lives and a damage of 5, i stops at 3 and the index at 0.
    for (int i = 1; i <= std::min(damage, lives); ++i) {
        _battleController->BattleClientConfig().HeartBreakSoundReference.Play();
        _hearts[lives - i]->SetSprite(_lostHeart.Get());
        // There can be fewer break effects than hearts, so the index is checked on its own.
        if (lives - i < _heartBreaks.Count())
            _heartBreaks[lives - i]->SetActive(true);
    }
}

void BattleViewController::OnGameOver(float delay)
{
    // The activity learns of the end at once, while finishing waits for the delay, so the last
    // moments stay on screen.
    Activity().OnGameOver();
    QorCore::ExecuteDelayedAction(*this, delay, [this] { Activity().FinishBattle(); });
}

void BattleViewController::ShowAnnouncement(const TextKey& text)
{
    _announcementTextGroup->Object().SetActive(true);
    _announcementText->SetKey(text);
    const RoutineFunction<void(float)> fade
        = [this](float phase) { _announcementTextGroup->SetAlpha(_announcementTextAlphaCurve.Evaluate(phase)); };
    // The finalizer captures the group's handle and tests it, because the group can be gone by the
    // time the task ends.
    StartTask(*this, Task::SoftTween(5, fade))->AddFinalizer([group = _announcementTextGroup] {
        if (group)
            group->Object().SetActive(false);
    });
}

/// Fades the battle's sounds out while it waits for the player, and in again.
void BattleViewController::OnBattleSpeedChanged(float multiplier)
{
    // An older fade is stopped first, or two tasks would set the same volume in turn.
    if (_volumeChangeTask)
        _volumeChangeTask->Kill();
    const RoutineFunction<void(float)> fade = [isRunning = multiplier > 0](float phase) {
        // The player's volume is read in each step, so a change in the settings takes effect
        // during the fade. At a volume of 0.8, phase 0.25 gives 0.2 when the battle goes on and
        // 0.6 when it stops.
        QorCore::QorAudio::SetVolume(
            QorCore::MixerGroup::BattleSfx, UserSettings::Settings().BattleSfxVolume * (isRunning ? phase : 1 - phase));
    };
    _volumeChangeTask = StartTask(*this, Task::GenericTween(0.25f, fade));
    _heartbeat->SetSpeed(multiplier);
}

} // namespace Client
