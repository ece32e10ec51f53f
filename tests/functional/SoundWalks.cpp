/*
 * Measures the sound that the mixer produces and throws when it is too loud, badly balanced, late
 * or present where silence is due. A ListeningWalk lets chosen groups sound, plays for a while and
 * then takes the samples as a Recording, which reduces them to peak and loudness. Each measurement
 * covers what was heard since the one before, so the order of LetSound and Hear decides what it
 * contains. The first walk goes through the menus into a battle. The second overfills a battle
 * while an EffectCounter looks at each frame for effects that start together.
 */
#include "CommonUI/ActionIds.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/UserSettings.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Input.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "QorCore/Audio/QorAudio.h"
#include "Scripts/Core/TouchMoment.h"
#include "Walk.h"

using namespace Client;
using namespace Support;
using Engine::AudioSource;
using Engine::World;
using QorCore::MixerGroup;
using QorCore::QorAudio;

namespace {

/// The volume of a recording.
struct Recording {
    /// The largest sample. Above 1 the mixer would audibly limit it.
    float Peak = 0;
    /// Of the loudest and of the quietest 50 ms (RMS).
    float Loudness = 0;
    // Starts high because it is only ever lowered. A recording no longer than one window keeps
    // this 1 and a Loudness of 0.
    float Quiet = 1;

    explicit Recording(const std::vector<float>& samples)
    {
        // Two channels for a twentieth of a second: at a rate of 48000 this would be 4800 samples.
        constexpr size_t Window = 2 * Engine::Mixer::Rate / 20;
        // The sum of the squares in the current window. Each step adds the new sample and takes
        // away the one that leaves, so the window is not summed anew each time.
        double sum = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            Peak = std::max(Peak, std::abs(samples[i]));
            sum += double(samples[i]) * samples[i];
            if (i < Window)
                continue;
            sum -= double(samples[i - Window]) * samples[i - Window];
            // In silence, rounding can leave the sum slightly below 0, and its square root would
            // not be a number.
            const auto loudness = float(std::sqrt(std::max(sum, 0.) / Window));
            Loudness = std::max(Loudness, loudness);
            Quiet = std::min(Quiet, loudness);
        }
    }
};

std::ostream& operator<<(std::ostream& out, const Recording& recording)
{
    return out << "loudness " << recording.Loudness << ", peak " << recording.Peak;
}

/// How often each effect was started in this frame, by its clip. Loops are left out: their position returns to the
/// start.
std::map<std::string, int> BegunEffects()
{
    std::map<std::string, int> begun;
    for (const AudioSource* source : World::Current().Scenes().FindAll<AudioSource>()) {
        // A playing source at position 0 has not moved since its start. The check therefore has to
        // run in the frame of the start; a frame later the effect is missed.
        if (source->IsPlaying() && source->Position() == 0 && !source->IsLooping())
            ++begun[source->Clip()->Path()];
    }
    return begun;
}

// Adds up the starts over all frames. It must count once per frame, as a second call in the same
// frame would find the same sources again.
struct EffectCounter {
    /// Called at the end of each frame.
    void Count()
    {
        for (const auto& [clip, count] : BegunEffects()) {
            Counts[clip] += count;
            if (count > MostAtOnce) {
                MostAtOnce = count;
                Commonest = clip;
            }
        }
    }

    /// How often each clip was started.
    std::map<std::string, int> Counts;
    /// The most starts of one clip in one frame.
    int MostAtOnce = 0;
    // The clip that reached MostAtOnce first, which need not be the one with the highest total in
    // Counts.
    std::string Commonest;
};

/// A walk that records what is heard.
class ListeningWalk : public Walk {
protected:
    void LetSound(std::initializer_list<MixerGroup> groups, Where where = Where::current())
    {
        // The groups are copied into a vector, because an initializer_list does not own its
        // elements and the lambda runs on another thread.
        Game->RunOnMainThread(
            [groups = std::vector(groups)] {
                // When a battle continues, it sets its volume from the player's settings.
                const auto set = [&](MixerGroup group, float& setting) {
                    // The count serves as the volume: 1 for a listed group and 0 for the others. A
                    // group should be listed only once.
                    setting = float(std::count(groups.begin(), groups.end(), group));
                    QorAudio::SetVolume(group, setting);
                };
                SettingsObject& settings = UserSettings::Settings();
                set(MixerGroup::Music, settings.MusicVolume);
                set(MixerGroup::UiSfx, settings.UiSfxVolume);
                set(MixerGroup::BattleSfx, settings.BattleSfxVolume);
                World::Current().Part<Engine::Mixer>().KeepSamples(true);
            },
            where);
        // The mixer changes volumes gradually.
        Game->WaitForSeconds(0.3f, where);
        // Throws away what was recorded with the old volumes and during the change.
        Hear(where);
    }
    /// What was heard since the last call, or since LetSound.
    Recording Hear(Where where = Where::current())
    {
        std::vector<float> samples;
        Game->RunOnMainThread([&] { samples = World::Current().Part<Engine::Mixer>().TakeSamples(); }, where);
        return Recording(samples);
    }
    /// Includes the place where the piece starts again.
    Recording HearMusic(Where where = Where::current())
    {
        // The fade-in passes before the recording starts. Otherwise its quiet beginning would
        // lower music.Quiet, the measure for the seam below.
        constexpr float SecondsToFadeIn = 2, Seconds = 60, SecondsBeforeItsEnd = 2;
        Game->WaitForSeconds(SecondsToFadeIn, where);
        LetSound({MixerGroup::Music}, where);
        Game->WaitForSeconds(Seconds, where);
        const Recording music = Hear(where);
        Game->RunOnMainThread(
            [] {
                for (AudioSource* source : World::Current().Scenes().FindAll<AudioSource>()) {
                    if (source->IsPlaying() && source->Group() == ToText(MixerGroup::Music))
                        source->SetPosition(source->Clip()->Length() - SecondsBeforeItsEnd);
                }
            },
            where);
        // The jump may be audible itself, so the first 0.1 s are discarded. The piece then starts
        // again about 1.9 s into the 4 s that follow.
        Game->WaitForSeconds(0.1f, where);
        Hear(where);
        Game->WaitForSeconds(2 * SecondsBeforeItsEnd, where);
        // The seam is judged by the minute before it: if the quietest window there had 0.04, one
        // below 0.02 counts as a gap. Anything louder than its loudest window counts as a bang.
        if (const Recording seam = Hear(where); seam.Quiet < music.Quiet / 2 || seam.Loudness > music.Loudness)
            throw TestException("The music has a gap or a bang where it starts again");
        return music;
    }

    /// The sound must start in the frame of the touch.
    void TouchAndHear(const std::string& id, const std::string& sound, Where where = Where::current())
    {
        Game->RunTaskOnMainThread(TouchAndHearRoutine(id, sound), where);
    }

    /// Together they must not clip, and effects must be louder than music.
    static void Compare(const Recording& music, const Recording& effects)
    {
        // Adding the peaks assumes the worst case, that both fall together: 0.4 and 0.5 pass, 0.5
        // and 0.6 do not. The lower limit keeps missing music from passing as well balanced.
        if (music.Loudness > 0.01f && music.Loudness < effects.Loudness && music.Peak + effects.Peak < 1)
            return;
        std::ostringstream story;
        story << "The balance is wrong. Music: " << music << ". Effects: " << effects;
        throw TestException(story.str());
    }

private:
    // Takes its strings by value, since the routine goes on in later frames and references might
    // no longer be valid then.
    static Engine::Routine TouchAndHearRoutine(std::string id, std::string sound)
    {
        TouchMoment moment;
        while (!moment.IsNow(&UniqueActionId::GetAt(id)->Rectangle()))
            co_yield Engine::NextFrame();
        auto& input = World::Current().Part<Engine::Input>();
        Engine::InputEvent event {
            .What = Engine::InputEvent::Kind::PointerDown, .Pointer = input.NewPointer(), .Position = moment.Place()};
        input.Post(event);
        // A single frame is all the time the sound gets: BegunEffects finds it only while it is
        // still at its start.
        co_yield Engine::NextFrame();
        if (!BegunEffects().contains(sound))
            throw TestException(id + " sounds too late");
        event.What = Engine::InputEvent::Kind::PointerUp;
        input.Post(event);
    }
};

/// A late level with five times as many monsters, against strong towers of many kinds.
void StartFullBattle()
{
    using namespace GameLogic;
    auto& scenes = World::Current().Scenes();
    // A reference to the rules of the running game, not a copy, so the changes below last as long
    // as these rules are in use.
    LogicConfiguration& rules = *scenes.Find<GameProgressManager>()->CurrentProgress().GetConfig();
    rules.Battle->StartingLives = 1000;
    rules.Battle->EnergyPerTick = rules.Battle->EnergyPerTick * 5;
    const LevelConfigId id("level_59");
    LevelConfiguration& level = *rules.Progression->MainLevels[id];
    level.MonsterAmountMultiplier = level.MonsterAmountMultiplier * 5;
    level.MonsterHealthMultiplier = level.MonsterHealthMultiplier * 4;
    // Comes after the multipliers are changed, so that anything derived from them uses the new
    // values.
    level.Init(rules);

    const auto battle = New<MainLevelBattleData>();
    battle->LevelId = id;
    // The fixed seed gives the battle the same random numbers in each run.
    battle->Random = DeterministicRandom::WithSeed(1);
    const auto& towers = rules.Battle->Towers.Keys();
    // Spreads the deck evenly over all towers: with 20 towers and 5 cards it takes those at 0, 4,
    // 8, 12 and 16.
    for (int card = 0; card < rules.Battle->TowerDeckSize; ++card)
        battle->Deck.Cards.Add({towers[card * towers.Count() / rules.Battle->TowerDeckSize], 8});
    scenes.Find<ActivityManager>()->StartBattleActivity(battle);
}

} // namespace

WALK_OF(ListeningWalk, Sound, LeavesRoomForEffectsAndNeverClips, "--seasoned", "1")
{
    Reach<HomeActivity>();
    const Recording menuMusic = HearMusic();
    // Music and effects are recorded one after the other, since they could not be told apart in
    // one recording.
    LetSound({MixerGroup::UiSfx});
    TouchAndHear("Menu.Collection", "sounds/touch/menu");
    Reach<CollectionActivity>();
    Game->TouchOne("Cards.Card", 0);
    Reach<CardInformationDialog>();
    TouchBeside();
    Reach<CollectionActivity>();
    Game->Touch("Collection.Monsters");
    Game->Touch("Menu.Home");
    Reach<HomeActivity>();
    Compare(menuMusic, Hear());

    // The volumes are set to 0 before the battle starts, so it has to respect the settings it
    // finds. The card played there gives it something to sound.
    LetSound({});
    Game->Touch("Home.Play");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    PlayCard(0, 0);
    if (const Recording silence = Hear(); silence.Peak > 0)
        throw TestException("There are sounds at the volume 0");

    LetSound({MixerGroup::Music, MixerGroup::UiSfx, MixerGroup::BattleSfx});
    std::vector<float> background(Engine::Mixer::Rate);
    // Pausing, rendering and resuming happen in one step on the main thread. All groups are at
    // full volume, so silence can only come from the pause, and the game runs again before the
    // check can throw.
    Do([&] {
        World::Current().Part<Engine::Host>().SetPaused(true);
        World::Current().Part<Engine::Mixer>().Render(background);
        World::Current().Part<Engine::Host>().SetPaused(false);
    });
    if (Recording(background).Peak > 0)
        throw TestException("There are sounds in the background");
}

WALK_OF(ListeningWalk, Sound, StaysClearInAFullBattle, "--seasoned", "1")
{
    Reach<HomeActivity>();
    const auto effects = std::make_shared<EffectCounter>();
    Do([effects] {
        // Registered before the battle starts, so its first effects are counted too. The callback
        // shares the counter, which therefore lives as long as either needs it.
        World::Current().OnPhase(Engine::FramePhase::End, [effects] { effects->Count(); });
        StartFullBattle();
    });
    Reach<BattleActivity>();
    const Recording music = HearMusic();
    LetSound({MixerGroup::UiSfx, MixerGroup::BattleSfx});
    Fight(Skill::Some, 600);
    Compare(music, Hear());
    // After the comparison of separate recordings, everything sounds together, and the real mix is
    // measured.
    LetSound({MixerGroup::Music, MixerGroup::UiSfx, MixerGroup::BattleSfx});
    Fight(Skill::Some, 1200);
    const Recording all = Hear();
    if (all.Peak > 0.95f)
        throw TestException("A full battle is too loud");
    // The counts cover the battle from its start. Fewer than 20 different clips would mean that it
    // was not full enough to prove anything, and one clip may start at most three times in a
    // frame.
    if (effects->MostAtOnce > 3 || effects->Counts.size() < 20)
        throw TestException("Of " + std::to_string(effects->Counts.size()) + " effects, " + effects->Commonest
            + " began " + std::to_string(effects->MostAtOnce) + " times at once");
}
