/*
 * Fills a dialog with one panel for each wave of a battle, and each panel with badges for the
 * monsters of that wave. ConfigureDialog copies the panel template once per wave and hands every
 * copy the simulation to read from. A panel goes through the wave path by path, scales and merges
 * its monster groups, and gives each result to the next free badge. A click on a badge opens card
 * information in PvP waves and monster information in the others.
 */
#include "Game/Battle/WaveInfoDialog.h"

#include "CommonUI/Texts/Language.h"
#include "CommonUI/Texts/TextSpriteTypes.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/BattleController.h"
#include "Game/BattleInformation/MonstersInfoPanel.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(MonsterBadge)
{
    describe.Field("card", &MonsterBadge::_miniCard)
        .Field("count", &MonsterBadge::_monsterCountText)
        .Field("health", &MonsterBadge::_monsterHealthText);
}

DESCRIBE_CLASS(WaveInfoPanel)
{
    describe.Field("title", &WaveInfoPanel::_waveText).Field("monsters", &WaveInfoPanel::_monsterBadges);
}

DESCRIBE_CLASS(WaveInfoDialog)
{
    describe.Field("wave", &WaveInfoDialog::_panelTemplate)
        .Field("waves", &WaveInfoDialog::_panels)
        .Inject("configurationManager", &WaveInfoDialog::_configurationManager)
        .Inject("activityManager", &WaveInfoDialog::_activityManager);
}

void MonsterBadge::Prepare(const MonsterDefinition& monster, bool isPvp, std::function<void()> onClick)
{
    _monsterCountText->SetFormattedKey("common.cross_number", {monster.Amount});
    // SetKey takes a language key, so the finished number is wrapped as a literal before the
    // health icon is put in front of it.
    _monsterHealthText->SetKey(Language::GetUnspacedTextSpriteAndText(
        TextSpriteType::StatHealth, Language::Literal(Language::FormattedBigNumber(monster.Health))));
    _miniCard->Init(monster.ToCardDefinition(), std::move(onClick), nullptr, std::nullopt, {.IsPve = !isPvp});
}

/// The monsters of one path, with equal ones added up.
static List<Ref<MonsterDefinition>> MonstersOf(const List<MonsterGroupConfiguration>& path,
    const MonsterWaveConfiguration& wave, const BattleSimulation& battle, const LogicConfiguration& rules)
{
    List<Ref<MonsterDefinition>> monsters;
    for (const MonsterGroupConfiguration& group : path) {
        // Battle, wave and group factors multiply, they don't add up: 2, 1.5 and 1 give 3. Health
        // below follows the same pattern with its own three factors.
        const Fix amount
            = battle.BattleMonsterAmountMultiplier() * wave.MonsterAmountMultiplier * group.MonsterAmountMultiplier;
        const Fix health
            = battle.BattleMonsterHealthMultiplier() * wave.MonsterHealthMultiplier * group.MonsterHealthMultiplier;
        monsters.Add(
            rules.Battle->GetMonsterConfiguration(group.MonsterId)
                ->ToDefinition(group.Level, amount, health, Fix::One, Fix::One, wave.IsPvp, rules, group.Formation));
    }
    // Merging happens within one path, so the same monster on two paths still gets two badges.
    return MonstersInfoPanel::NormalizeMonsters(monsters);
}

void WaveInfoPanel::Init(ActivityManager& activityManager, ConfigurationManager& configurationManager, int waveIndex,
    const BattleController& battleController)
{
    const BattleSimulation& battle = battleController.Simulation();
    // The index counts from zero and isn't checked here, so it must be below the number of waves.
    // The title adds one for the player.
    const MonsterWaveConfiguration& wave = *battle.Waves()[waveIndex];
    _waveText->SetFormattedKey("battle.wave.short", {waveIndex + 1});

    // Counts over all paths of the wave, and is also the index of the next free badge.
    int shown = 0;
    for (const auto& path : wave.GroupsByPath) {
        for (const auto& monster : MonstersOf(path, wave, battle, *configurationManager.LogicConfiguration())) {
            // Tested before the badge limit, so a monster with no amount neither takes up a badge
            // nor sets off the error.
            if (monster->Amount <= 0)
                continue;
            // The prefab has a fixed number of badges. With five of them, the sixth monster is
            // logged and left out, together with whatever would follow it.
            if (shown == _monsterBadges.Count()) {
                Support::QorLog::Error(
                    "Too many monster groups in wave to show enough monster badges. Yell at tech artist.");
                return;
            }
            // The handler shares ownership of the monster, because the list it came from is gone
            // after this path. The activity manager is held by reference and must outlive the
            // badge.
            _monsterBadges[shown++]->Prepare(*monster, wave.IsPvp, [&activityManager, monster, isPvp = wave.IsPvp] {
                if (isPvp)
                    activityManager.ShowCardInformationDialog(
                        monster->ToCardDefinition(), {}, {.ShowWeaknessesExtraInfo = true});
                else
                    activityManager.ShowInBattleMonsterInformationDialog(*monster);
            });
        }
    }
    // Badges are reused slots: with five badges and three monsters, indexes 3 and 4 are switched
    // off.
    for (int i = 0; i < _monsterBadges.Count(); ++i)
        _monsterBadges[i]->Object().SetActive(i < shown);
}

void WaveInfoDialog::ConfigureDialog(const BattleController& battleController)
{
    // Three waves need 220 + 3 * 325 = 1195. Five need 1845 and still fit, while six would need
    // 2170 and are held at 1920.
    constexpr float HeightWithoutWaves = 220, HeightOfWave = 325, MostHeight = 1920;
    // Must come before the loop, which dereferences both injected managers.
    EnsureInjection();
    const int waves = battleController.Simulation().WavesCount();
    // Panels are added without removing earlier ones, so configure a dialog once.
    for (int i = 0; i < waves; ++i)
        Copy(*_panelTemplate, _panels.Get()).Init(*_activityManager, *_configurationManager, i, battleController);
    const float height = HeightWithoutWaves + HeightOfWave * float(waves);
    DialogSizer()->SetSize({DialogSizer()->Area().Size.X, std::min(height, MostHeight)});
}

} // namespace Client
