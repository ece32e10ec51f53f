#include "Game/Battle/BattleViewController.h"

#include "CommonUI/CommonUtils.h"
#include "CommonUI/Styles/AnimationStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/UserSettings.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/BattleCamera.h"
#include "Game/Battle/BattleCard.h"
#include "Game/Battle/BattleCast.h"
#include "Game/Battle/BattleController.h"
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
using Engine::Vector3;
using QorCore::StartTask;
using QorCore::Task;
using QorCore::TextKey;

static constexpr const char* BattleScene = "Battle";

DESCRIBE_CLASS(BattleViewController)
{
    describe.Field("pause", &BattleViewController::_pauseButton)
        .Field("flee", &BattleViewController::_fleeButton)
        .Field("levelContent", &BattleViewController::_levelContent)
        .Field("level", &BattleViewController::_levelText)
        .Field("title", &BattleViewController::_levelTitle)
        .Field("titleText", &BattleViewController::_levelTitleText)
        .Field("waves", &BattleViewController::_wavesText)
        .Field("steps", &BattleViewController::_waveSteps)
        .Field("monsters", &BattleViewController::_monstersLeftText)
        .Field("monster", &BattleViewController::_monsterIcon)
        .Field("otherMonster", &BattleViewController::_otherMonsterIcon)
        .Field("monsterInfo", &BattleViewController::_monsterInfoButton)
        .Field("monsterInfoAnimator", &BattleViewController::_monsterInfoAnimator)
        .Field("duel", &BattleViewController::_duel)
        .Field("horde", &BattleViewController::_horde)
        .Field("announcement", &BattleViewController::_announcementGroup)
        .Field("announcementText", &BattleViewController::_announcementText)
        .Field("announcementAlpha", &BattleViewController::_announcementAlpha)
        .Field("castle", &BattleViewController::_castle)
        .Field("castleAnimator", &BattleViewController::_castleAnimator)
        .Field("heart", &BattleViewController::_heart)
        .Field("lostHeart", &BattleViewController::_lostHeart)
        .Field("hearts", &BattleViewController::_hearts)
        .Field("heartbeat", &BattleViewController::_heartbeat)
        .Field("heartBreaks", &BattleViewController::_heartBreaks)
        .Field("energy", &BattleViewController::_energyBar)
        .Field("cards", &BattleViewController::_cards)
        .Field("handGlow", &BattleViewController::_handGlow)
        .Field("hint", &BattleViewController::_playYourCardText)
        .Field("playableArea", &BattleViewController::_playableArea)
        .Field("discardArea", &BattleViewController::_discardArea)
        .Field("deck", &BattleViewController::_deck);
}

BattleType BattleViewController::BattleType() const
{
    return Activity().BattleData()->GetBattleType();
}

const Engine::Rectangle& BattleViewController::CardRectangle(int index) const
{
    return _cards[index]->Rectangle();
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
    if (scenes.FindLoaded(BattleScene))
        co_yield scenes.Unload(BattleScene);
    co_yield scenes.Load(BattleScene);
    Engine::Scene& scene = *scenes.FindLoaded(BattleScene);
    self->_battleController = scene.Find<BattleController>(true);
    self->_battleCamera = scene.Find<BattleCamera>(true);
    try {
        self->_battleController->Prepare(
            configuration.BattleConfig(), configuration.LogicConfiguration(), self->Activity().BattleData(), *self);
    } catch (...) {
        scenes.Unload(BattleScene);
        throw;
    }
    self->_loadedSounds = self->GetBattleOnlyAssetReferences();
    QorCore::QorAssetCatalog::LoadAll(self->_loadedSounds);
    self->_energyBar->Init(*self->_battleController);
    self->FillTitle();
    self->PrepareStatus();
    self->RefreshBattleInteractability(self->BattleType() != BattleType::TutorialLevel);
    self->UpdateWave();
}

void BattleViewController::LeaveView()
{
    QorCore::QorAssetCatalog::ReleaseAll(std::exchange(_loadedSounds, {}));
    _battleController = nullptr;
    _battleCamera = nullptr;
    Engine::World::Current().Scenes().Unload(BattleScene);
    QorCore::PoolManager::ClearPools(QorCore::PoolGroup::SingleBattle);
    ActivityView::LeaveView();
}

QorCore::QorAssetCatalog::References BattleViewController::GetBattleOnlyAssetReferences() const
{
    using QorCore::QorAssetCatalog;
    BattleClientConfiguration& client = _battleController->BattleClientConfig();
    QorAssetCatalog::References references = QorAssetCatalog::GetAllAssetReferences(client);
    const auto add = [&](Engine::EngineObject& record) {
        for (const auto& reference : QorAssetCatalog::GetAllAssetReferences(record)) {
            if (std::none_of(references.begin(), references.end(),
                    [&](const auto& known) { return known.Key() == reference.Key(); }))
                references.Add(reference);
        }
    };
    const BattleCast cast(*Activity().BattleData(), *_battleController->LogicConfig());
    for (const MonsterConfigId& id : cast.Monsters.Keys())
        add(client.GetMonsterData(id));
    for (const WeaponConfigId& id : cast.Weapons)
        add(client.GetWeaponData(id));
    return references;
}

// ---- What stands before the first tick -----------------------------------------------------------------------------

void BattleViewController::PrepareView()
{
    SkipInitialCardDealingAnimation = false;
    _isHandLeaving = false;
    _discardArea->Object().SetActive(false);
    _playYourCardText->SetActive(false);
    _handGlow->SetActive(false);
    _announcementGroup->Object().SetActive(false);
    for (const auto& heart : _hearts) {
        heart->Object().SetActive(false);
        heart->SetSprite(_heart.Get());
    }
    for (const auto& heartBreak : _heartBreaks)
        heartBreak->SetActive(false);
    _pauseButton->SetOnClick([this] { Activity().Pause(); });
    _fleeButton->SetOnClick([this] { Activity().Flee(); });
    _monsterInfoButton->OnClick = [this] { Activity().ShowWaveInfoDialog(); };
    if (_cardHomes.empty()) {
        for (const auto& card : _cards)
            _cardHomes.push_back(card->Object().LocalPosition());
    }
}

void BattleViewController::FillTitle()
{
    const GameLogic::GameProgress& progress = Activity().Progress().CurrentProgress();
    const auto& data = Activity().BattleData();
    const auto quest = data.As<QuestLevelBattleData>();
    _levelTitle->SetActive(bool(quest));
    if (quest)
        _levelTitleText->SetKey(Language::GetQuestNameKey(quest->QuestId));
    TextKey title = "battle.pvp";
    if (BattleType() == BattleType::TutorialLevel) {
        const auto* const battle
            = _battleController->LogicConfig()->Tutorials->TutorialBattleConfigByCheckpoint.TryGetValue(
                progress.TutorialsState->CurrentCheckpoint);
        const std::string custom = battle ? (*battle)->CustomLevelTextKey.value_or("") : "";
        title = custom.empty() ? "battle.level.tutorial" : custom;
    } else if (BattleType() == BattleType::MainLevel) {
        title = TextKey::Format("battle.level.number", {progress.MainLevelsState->CurrentLevelIndex() + 1});
    } else if (quest) {
        title = TextKey::Format("quests.level.stage", {quest->QuestLevelIndex + 1});
    }
    _levelText->SetKey(title);
}

void BattleViewController::PrepareStatus()
{
    const auto duel = Activity().BattleData().As<PvpBattleData>();
    _duel->Object().SetActive(bool(duel));
    if (duel) {
        _duel->Init(Activity().ConfigurationManager().ProfileClientConfiguration(),
            *Activity().Progress().CurrentProgress().ProfileState, *duel->OpponentData);
    }
    const auto horde = Activity().BattleData().As<HordeBattleData>();
    _levelContent->SetActive(!horde);
    _horde->Object().SetActive(bool(horde));
    if (horde)
        _horde->Init(*_battleController, horde->HordeMaxHp);
}

void BattleViewController::RefreshBattleInteractability(bool interactable)
{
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
    for (const auto& card : _cards)
        card->Object().SetActive(false);
    CommonUtils::ResetAndEnable(*_castleAnimator, true);
    _heartbeat->SetSpeed(0);
    StartTask(*this, AnimateHeartsIn(*this));
    if (BattleType() == BattleType::Pvp)
        _duel->ShowIntroduction();
    if (!SkipInitialCardDealingAnimation)
        RunCardDealingAnimation();
    _battleController->Time().OnSpeedChanged.Subscribe(
        Engine::WhileAlive(this, [this](float speed) { OnBattleSpeedChanged(speed); }));
}

void BattleViewController::OnFrame()
{
    if (_battleCamera)
        _battleCamera->Show(_castle->WorldArea().Min.Y);
}

Routine BattleViewController::AnimateHeartsIn(Hud self)
{
    const int lives = std::min(self->_battleController->BattleConfig().StartingLives, self->_hearts.Count());
    for (int i = 0; i < lives; ++i) {
        co_yield Task::WaitForSeconds(0.3f);
        self->_hearts[i]->Object().SetActive(true);
    }
}

// ---- What the battle tells -----------------------------------------------------------------------------------------

void BattleViewController::OnBattleTick()
{
    _energyBar->UpdateEnergy();
}

void BattleViewController::EnergyRewarded(FixVector2 position, Fix energy)
{
    _energyBar->EnergyRewarded(position, energy.Float());
}

void BattleViewController::UpdateMonstersLeft()
{
    const BattleSimulation& battle = _battleController->Simulation();
    const int count = BattleType() == BattleType::Horde ? battle.KillCount()
        : battle.CurrentWaveIndex() < 0                 ? battle.FirstWaveMonstersCount()
                                        : battle.TotalMonstersCurrentWave() - battle.DeadMonstersCurrentWave();
    _monstersLeftText->SetKey(TextKey::Format("common.cross_number", {count}));
}

void BattleViewController::UpdateWave()
{
    const BattleSimulation& battle = _battleController->Simulation();
    const int wave = std::max(0, battle.CurrentWaveIndex());
    _wavesText->SetKey(TextKey::Format("battle.wave", {wave + 1, battle.WavesCount()}));
    for (int i = 0; i < _waveSteps.Count(); ++i) {
        _waveSteps[i]->Object().SetActive(i < battle.WavesCount());
        _waveSteps[i]->SetColor(*Engine::Color::Parse(i <= wave ? "#FFC93C" : "#2A1746"));
    }
    ShowMonstersOf(battle.Waves()[wave]);
    UpdateMonstersLeft();
}

/// The strongest ones stand for all.
void BattleViewController::ShowMonstersOf(const Ref<MonsterWaveConfiguration>& wave)
{
    const BattleConfiguration& rules = _battleController->BattleConfig();
    const auto healthOf = [&](const MonsterConfigId& id) {
        return rules.GetMonsterConfiguration(id)->RequireDetails(BattleType() == BattleType::Pvp).Health;
    };
    std::vector<MonsterConfigId> monsters;
    for (const MonsterConfigId& id : MonsterWaveConfiguration::GetWavesMonsterIds({wave}))
        monsters.push_back(id);
    std::stable_sort(monsters.begin(), monsters.end(),
        [&](const auto& first, const auto& second) { return healthOf(first) > healthOf(second); });
    const auto show = [&](Engine::Image& icon, size_t index) {
        icon.Object().SetActive(index < monsters.size());
        if (index < monsters.size())
            icon.SetSprite(_battleController->BattleClientConfig().GetMonsterData(monsters[index]).GetPreview(true));
    };
    show(*_monsterIcon, 0);
    show(*_otherMonsterIcon, 1);
}

void BattleViewController::OnNewWave()
{
    _battleController->BattleClientConfig().NewWaveSoundReference.Play();
    UpdateWave();
    const BattleSimulation& battle = _battleController->Simulation();
    if (BattleType() == BattleType::Pvp)
        return _duel->OnNewWave(*battle.Waves()[battle.CurrentWaveIndex()], battle.CurrentWaveIndex());
    bool hasBoss = false;
    for (const MonsterConfigId& id :
        MonsterWaveConfiguration::GetWavesMonsterIds({battle.Waves()[battle.CurrentWaveIndex()]})) {
        const auto& details = _battleController->BattleConfig().GetMonsterConfiguration(id)->PveDetails;
        if (details && details->Category == MonsterCategory::Champion)
            return ShowAnnouncement("battle.message.champion_incoming");
        hasBoss |= details && details->Category == MonsterCategory::Boss;
    }
    if (hasBoss)
        ShowAnnouncement("battle.message.boss_incoming");
}

void BattleViewController::OnMonsterKilled()
{
    UpdateMonstersLeft();
    _monsterInfoAnimator->Play(AnimationId::MonstersInfoBounce);
    if (BattleType() == BattleType::Horde)
        _horde->OnMonsterKilled();
}

void BattleViewController::OnLifeLost(int damage)
{
    const int lives = std::min(_battleController->BattleConfig().StartingLives, _hearts.Count());
    for (int i = 1; i <= std::min(damage, lives); ++i) {
        _battleController->BattleClientConfig().HeartBreakSoundReference.Play();
        _hearts[lives - i]->SetSprite(_lostHeart.Get());
        if (lives - i < _heartBreaks.Count())
            _heartBreaks[lives - i]->SetActive(true);
    }
}

void BattleViewController::OnGameOver(float delay)
{
    MoveHand(CollectCards(*this));
    QorCore::ExecuteDelayedAction(*this, delay, [this] { Activity().FinishBattle(); });
}

void BattleViewController::ShowAnnouncement(const TextKey& text)
{
    if (_announcement)
        _announcement->Kill();
    _announcementGroup->Object().SetActive(true);
    _announcementText->SetKey(text);
    const RoutineFunction<void(float)> fade
        = [this](float phase) { _announcementGroup->SetAlpha(_announcementAlpha.Evaluate(phase)); };
    _announcement = StartTask(*this, Task::GenericTween(5, fade));
    _announcement->AddFinalizer([group = _announcementGroup] {
        if (group)
            group->Object().SetActive(false);
    });
}

/// A battle that waits for the player is quiet.
void BattleViewController::OnBattleSpeedChanged(float multiplier)
{
    if (_volumeChange)
        _volumeChange->Kill();
    const RoutineFunction<void(float)> fade = [isRunning = multiplier > 0](float phase) {
        QorCore::QorAudio::SetVolume(
            QorCore::MixerGroup::BattleSfx, UserSettings::Settings().BattleSfxVolume * (isRunning ? phase : 1 - phase));
    };
    _volumeChange = StartTask(*this, Task::GenericTween(0.25f, fade));
    _heartbeat->SetSpeed(multiplier);
}

// ---- The hand ------------------------------------------------------------------------------------------------------

void BattleViewController::OnNewHand(const List<CardDefinition>& cards, int jokerIndex, int jokerRank)
{
    _nextHand = {cards, jokerIndex, jokerRank};
    if (!_isHandLeaving)
        FillHand();
}

void BattleViewController::FillHand()
{
    const std::optional<Hand> hand = std::exchange(_nextHand, std::nullopt);
    if (!hand)
        return;
    _cardsInHand = std::min(hand->Cards.Count(), _cards.Count());
    const BattleCard::Callbacks callbacks {
        .OnBeginDrag =
            [this](BattleCard& card) {
                _battleController->OnCardBeginDrag(card);
                _discardArea->Object().SetActive(IsDiscardEnabled());
            },
        .OnHover = [this](Engine::Vector2 pointer, BattleCard& card) { OnCardHover(pointer, card); },
        .OnEndDrag = [this](BattleCard& card) { OnCardReleased(card); },
        .OnDrop = [this](Engine::Vector2 pointer, const BattleCard& card) { OnCardDropped(pointer, card); },
        .OnLongClick = [this](const CardDefinition& card) { Activity().CardLongClicked(card); },
    };
    for (int i = 0; i < _cardsInHand; ++i)
        _cards[i]->Init(hand->Cards[i], i == hand->JokerIndex, hand->JokerRank, callbacks);
}

Vector3 BattleViewController::CardHome(size_t index) const
{
    return _cardHomes[index];
}

void BattleViewController::SetCardsInteractable(bool canInteract)
{
    for (const auto& card : _cards)
        card->SetInteractable(canInteract && card->IsFaceUp() && _battleController->Simulation().EnergyFull());
}

void BattleViewController::MoveHand(Routine movement)
{
    for (const auto& movement : {_handMovement, _discardAnimation}) {
        if (movement)
            movement->Kill();
    }
    _handMovement = StartTask(*this, std::move(movement));
}

void BattleViewController::RunCardDealingAnimation()
{
    MoveHand(DealCards(*this, true));
}

Routine BattleViewController::DealCards(Hud self, bool isFirstTime)
{
    for (int i = 0; i < self->_cards.Count(); ++i) {
        Engine::SceneObject& card = self->_cards[i]->Object();
        card.SetActive(i < self->_cardsInHand);
        if (i >= self->_cardsInHand)
            continue;
        self->_cards[i]->ShowBack();
        card.SetPosition(self->_deck->Object().Position());
        const Vector3 from = card.LocalPosition();
        const RoutineFunction<void(float)> move
            = [card = Engine::Handle(card), from, to = self->CardHome(size_t(i))](
                  float phase) { card->SetLocalPosition(Vector3::Lerp(from, to, phase)); };
        co_yield Task::SoftTween(0.2f, move);
    }
    if (isFirstTime)
        co_yield FlipCards(self);
}

void BattleViewController::OnEnergyFull()
{
    _energyBar->OnEnergyFull();
    // Cards that are still being dealt turn over at the end of that.
    if (!_handMovement || !_handMovement->IsAlive())
        MoveHand(FlipCards(*this));
    _battleController->ShowTowersOnTop(true);
}

Routine BattleViewController::FlipCards(Hud self)
{
    self->_battleController->BattleClientConfig().CardsRevealSoundReference.Play();
    self->_handGlow->SetActive(true);
    for (int i = 0; i < self->_cardsInHand; ++i) {
        self->_cards[i]->Flip();
        co_yield Task::WaitForSeconds(0.125f);
        self->_cards[i]->SetInteractable(true);
    }
    if (!self->_battleController)
        co_return;
    self->Activity().OnCardsFlipped(self->_battleController->Simulation().HandCount());
    if (self->Activity().CanShowPlayCardInstruction)
        co_yield ShowPlayCardText(self);
}

Routine BattleViewController::ShowPlayCardText(Hud self)
{
    const auto isTurn
        = [self] { return self->_battleController && self->_battleController->Simulation().EnergyFull(); };
    self->_playYourCardText->SetActive(isTurn());
    while (isTurn()) {
        const RoutineFunction<void(float)> pulse = [self](float phase) {
            const float scale = 1 - 0.1f * AnimationStyles::Instance().BellCurve.CurvePhase(phase);
            self->_playYourCardText->SetLocalScale({scale, scale, 1});
        };
        co_yield Task::GenericTween(1.25f, pulse);
    }
}

void BattleViewController::OnCardPlayed(const CardDefinition* playedCard)
{
    _energyBar->OnEnergyUsed();
    int playedIndex = -1;
    if (playedCard) {
        const auto& hand = _battleController->Simulation().CardsInHand();
        playedIndex = int(playedCard - &*hand.begin());
    }
    MoveHand(PlayCard(*this, playedIndex));
    Activity().OnCardPlayed();
    _battleController->ShowTowersOnTop(false);
}

/// The old hand goes, and the next one comes face down.
Routine BattleViewController::PlayCard(Hud self, int playedIndex)
{
    if (playedIndex >= 0 && playedIndex < self->_cards.Count())
        self->_cards[playedIndex]->Object().SetActive(false);
    self->_isHandLeaving = true;
    co_yield CollectCards(self);
    self->_isHandLeaving = false;
    self->FillHand();
    co_yield DealCards(self, false);
    // The energy can be full again by now.
    if (self->_battleController && self->_battleController->Simulation().EnergyFull())
        co_yield FlipCards(self);
}

Routine BattleViewController::CollectCards(Hud self)
{
    self->_handGlow->SetActive(false);
    self->_playYourCardText->SetActive(false);
    for (const auto& card : self->_cards)
        card->Collect();
    const RoutineFunction<void(float)> move = [self](float phase) {
        for (const auto& card : self->_cards)
            card->Object().SetPosition(
                Vector3::Lerp(card->Object().Position(), self->_deck->Object().Position(), phase));
    };
    co_yield Task::SoftTween(0.2f, move);
}

bool BattleViewController::IsDiscardEnabled() const
{
    return Activity().BattleData()->DiscardHandEnabled;
}

bool BattleViewController::IsInDiscardArea(Engine::Vector2 pointer) const
{
    return IsDiscardEnabled() && _discardArea->WorldArea().Contains(pointer);
}

void BattleViewController::OnCardHover(Engine::Vector2 pointer, BattleCard& card)
{
    const Engine::Vector2 place = _battleController->ScreenToWorld(pointer);
    if (card.IsTower())
        _battleController->OnTowerCardHover(place, card);
    else
        _battleController->OnSpellCardHover(place, card);
    PreviewDiscard(IsInDiscardArea(pointer), card);
}

void BattleViewController::PreviewDiscard(bool isOver, BattleCard& dragged)
{
    if (isOver == std::exchange(_isOverDiscardArea, isOver))
        return;
    _energyBar->SetPreview(isOver, isOver ? _battleController->BattleConfig().EnergyRetainedOnDiscard.Float() : 1);
    if (_discardAnimation)
        _discardAnimation->Kill();
    _discardAnimation = StartTask(*this, MoveOtherCards(*this, dragged, isOver));
}

/// To where they would be discarded with the one that is dragged, or back.
Routine BattleViewController::MoveOtherCards(Hud self, Engine::Handle<BattleCard> dragged, bool toDiscardArea)
{
    const RoutineFunction<void(float)> move = [self, dragged, toDiscardArea](float phase) {
        for (int i = 0; i < self->_cardsInHand; ++i) {
            Engine::SceneObject& card = self->_cards[i]->Object();
            if (self->_cards[i] == dragged)
                continue;
            if (toDiscardArea)
                card.SetPosition(Vector3::Lerp(card.Position(), self->_discardArea->Object().Position(), phase));
            else
                card.SetLocalPosition(Vector3::Lerp(card.LocalPosition(), self->CardHome(size_t(i)), phase));
        }
    };
    co_yield Task::GenericTween(0.35f, move);
}

void BattleViewController::OnCardReleased(BattleCard& card)
{
    _discardArea->Object().SetActive(false);
    PreviewDiscard(false, card);
    if (_battleController)
        _battleController->OnCardReleased();
}

void BattleViewController::OnCardDropped(Engine::Vector2 pointer, const BattleCard& card)
{
    if (IsInDiscardArea(pointer)) {
        _battleController->BattleClientConfig().DiscardSoundReference.Play();
        _battleController->DiscardHand();
    } else if (_playableArea->WorldArea().Contains(pointer)) {
        _battleController->TryUseCard(pointer, CardConfigId(card.Definition().ConfigId));
    }
}

} // namespace Client
