/*
 * Runs a battle that is set up by the fields of one component and plays its cards without a
 * player. OnStart changes the rules and the battle data and then opens the battle screen, and
 * OnFrame plays a card whenever the energy is full. Without shown cards, cards and slots are
 * random. With them, the battle gets a field of its own, and NextSlot derives from the number of
 * cards played which card goes where.
 */
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/Boot.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/WaveInfoDialog.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "Scripts/Game/Battle/PreparedBattle.h"

namespace Client {

using namespace GameLogic;

/// Fights a level or a duel on the real screen, for the offline player on its object, and plays the cards.
class RunningBattle final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(RunningBattle, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        // A reference to the rules that the game itself uses, so the changes below reach the
        // battle. They have to be made before it starts.
        LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
        if (_seconds > 0)
            rules.Battle->MaxLevelBattleDurationSeconds = rules.Battle->MaxPvpBattleDurationSeconds = _seconds;
        const Ref<BattleData> battle = MakeBattle(_type, rules, _firstTower, _towers);
        // Only battles of levels have a LevelId, so a level may be named only with a type whose
        // data is LevelBattleData. The same holds for shown cards.
        if (!_level.empty())
            battle.As<LevelBattleData>()->LevelId = LevelConfigId(_level);
        if (!_shownCards.IsEmpty()) {
            battle->Deck.Cards.Clear();
            for (const std::string& card : _shownCards)
                battle->Deck.Cards.Add({IdOf(card), 1});
            // Comes after the level is set, since it rebuilds the field of that very level.
            MakeRoomForAllTowers(rules, *battle.As<LevelBattleData>()->GetLevelConfig(rules));
        }
        Engine::World::Current().Scenes().SetList(Boot::Scenes());
        _activityManager->InitializeOverlay();
        // The result looks for the battle in the player's progress.
        const_cast<BattlingState&>(*_progressManager->CurrentProgress().BattlingState).BattleData = battle;
        _activityManager->StartBattleActivity(battle);
    }

    void OnFrame() override
    {
        // The cast gives null while another screen or a dialog is current, and no card is played
        // then.
        const auto* const screen = dynamic_cast<BattleActivity*>(_activityManager->CurrentActivity());
        if (!screen || screen->Status != ActivityStatus::Active)
            return;
        auto* const controller = Engine::World::Current().Scenes().Find<BattleController>();
        const BattleSimulation& battle = controller->Simulation();
        // The exchange clears the flag, so the dialog opens once, in the first frame in which the
        // battle is active.
        if (std::exchange(_opensWaves, false)) {
            _activityManager->ShowDialog<WaveInfoDialog>(
                DialogType::Normal, [&](WaveInfoDialog& dialog) { dialog.ConfigureDialog(*controller); });
        }
        if (!_shownCards.IsEmpty()) {
            BattleConfiguration& rules = *_configurationManager->LogicConfiguration()->Battle;
            // Energy fills up within a tick until the last card has been played. Then NextSlot()
            // equals the number of cards, and without new energy the code below doesn't read past
            // the end of the list.
            rules.EnergyPerTick = NextSlot() == _shownCards.Count() ? Fix::Zero : rules.MaxEnergy;
        }
        if (!battle.EnergyFull())
            return;
        const auto& hand = battle.CardsInHand();
        // Shown cards use one number for both the slot and the card, so the first card goes to the
        // first slot.
        const int slot = _shownCards.IsEmpty() ? Engine::Random::Index(battle.TowerSlots().Count()) : NextSlot();
        const CardConfigId card
            = _shownCards.IsEmpty() ? hand[Engine::Random::Index(hand.Count())].ConfigId : IdOf(_shownCards[slot]);
        const auto place = battle.TowerSlots()[slot]->Position.ToVector2<Engine::Vector2>();
        // TryUseCard expects a place on the screen, as a finger would give it. A card that is
        // refused doesn't count, so the same slot is tried again.
        _cardsPlayed += controller->TryUseCard(controller->WorldToScreen(place), card);
    }

private:
    CardConfigId IdOf(const std::string& card) const
    {
        // Towers and spells share one list of names, so a name counts as a tower unless the rules
        // know a spell called that.
        const SpellConfigId spell(card);
        const bool isSpell = _configurationManager->LogicConfiguration()->Battle->Spells->Cards.ContainsKey(spell);
        return isSpell ? CardConfigId(spell) : CardConfigId(TowerConfigId(card));
    }
    int NextSlot() const
    {
        if (!_showsRanks)
            return _cardsPlayed;
        int slot = 0;
        // Slot 0 gets one card, slot 1 two and slot 2 three. The cards thus go to slots 0, 1, 1,
        // 2, 2, 2: with 4 played, left falls from 4 to 3 and then to 1, which isn't above 2, so
        // the slot is 2.
        for (int left = _cardsPlayed; left > slot;)
            left -= ++slot;
        return slot;
    }

    /// Three roads with two towers beside each. Boars hardly take damage there, other monsters die at once.
    void MakeRoomForAllTowers(LogicConfiguration& rules, LevelConfiguration& level) const
    {
        // The hand holds every shown card at once, so none has to be drawn first.
        rules.Battle->HandSize = _shownCards.Count();
        // Monsters that get through shouldn't end the battle early.
        rules.Battle->StartingLives = 1000;
        BattlefieldConfiguration& field = *rules.Battle->Battlefields[level.BattlefieldId];
        field.DangerAreas.Clear();
        field.TowerSlots.Clear();
        field.Paths.Clear();
        const auto at = [](int x, int y) { return FixVector2(Fix::FromInt(x), Fix::FromInt(y)); };
        const bool areBoars = _shownMonsters.IsEmpty();
        MonsterWaveConfiguration& wave = *level.Waves.First();
        wave.GroupsByPath.Clear();
        // The rows are 34, 22 and 10, and (34 - row) / 12 turns them into 0, 1 and 2. If monsters
        // are named at all, there have to be three.
        for (int row = 34; row >= 10; row -= 12) {
            MonsterGroupConfiguration group;
            group.MonsterId = MonsterConfigId(areBoars ? "boar" : _shownMonsters[(34 - row) / 12]);
            group.Level = 1;
            // Boars get 1000 times their health, others a tenth.
            group.MonsterHealthMultiplier = areBoars ? Fix::FromInt(1000) : Fix::Ratio10(1);
            group.MonsterAmountMultiplier = Fix::FromInt(30);
            wave.GroupsByPath.Add({group});
            // Each road crosses the field from left to right, goes down the right side and ends at
            // (0, 0).
            field.Paths.Add({at(-14, row), at(14, row), at(14, 0), at(0, 0)});
            // Two slots, at x = -7 and x = 7, lie 4 below the road. The order from the top left
            // sets the slot numbers: slot 0 is at (-7, 30), slot 1 at (7, 30) and slot 2 at (-7,
            // 18).
            for (int x = -7; x <= 7; x += 14)
                field.TowerSlots.Add({at(x, row - 4)});
        }
        // Init follows once roads, slots and groups are complete, for the field first and then for
        // the level that uses it.
        field.Init();
        level.Init(rules);
    }

    BattleType _type = BattleType::MainLevel;
    std::string _level;
    /// The battle's seconds, if they differ from the rules.
    int _seconds = 0;
    int _firstTower = 0;
    int _towers = 7;
    /// Up to six towers and spells, which fight on a field of their own.
    List<std::string> _shownCards;
    /// Whether each tower has a higher rank than the one before it.
    bool _showsRanks = false;
    /// The kind of monster on each of the three roads; boars where none is named.
    List<std::string> _shownMonsters;
    bool _opensWaves = false;
    // Also decides the next slot for shown cards.
    int _cardsPlayed = 0;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ActivityManager> _activityManager;
};

// Some names differ from their fields, such as "shown" for _shownCards. _cardsPlayed is left out,
// as it is counted while the battle runs.
DESCRIBE_CLASS(RunningBattle)
{
    describe.Field("type", &RunningBattle::_type)
        .Field("level", &RunningBattle::_level)
        .Field("seconds", &RunningBattle::_seconds)
        .Field("firstTower", &RunningBattle::_firstTower)
        .Field("towers", &RunningBattle::_towers)
        .Field("shown", &RunningBattle::_shownCards)
        .Field("ranks", &RunningBattle::_showsRanks)
        .Field("monsters", &RunningBattle::_shownMonsters)
        .Field("opensWaves", &RunningBattle::_opensWaves)
        .Inject("configurationManager", &RunningBattle::_configurationManager)
        .Inject("progressManager", &RunningBattle::_progressManager)
        .Inject("activityManager", &RunningBattle::_activityManager);
}

} // namespace Client
