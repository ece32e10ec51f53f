#include "Engine/Audio/Mixer.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "QorCore/Audio/QorAudio.h"
#include "Walk.h"

using namespace Client;
using QorCore::MixerGroup;
using QorCore::QorAudio;

namespace {

/// What was heard for a while.
struct Recording {
    /// The largest sample. Those above 1 can't be played.
    float Peak = 0;
    /// Of the loudest 50 ms (RMS).
    float Loudness = 0;

    explicit Recording(const std::vector<float>& samples)
    {
        constexpr size_t Window = 2 * Engine::Mixer::Rate / 20;
        double sum = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            Peak = std::max(Peak, std::abs(samples[i]));
            sum += double(samples[i]) * samples[i];
            if (i >= Window)
                sum -= double(samples[i - Window]) * samples[i - Window];
            Loudness = std::max(Loudness, float(std::sqrt(std::max(sum, 0.) / Window)));
        }
    }
};

std::ostream& operator<<(std::ostream& out, const Recording& recording)
{
    return out << "loudness " << recording.Loudness << ", peak " << recording.Peak;
}

/// A walk with open ears.
class ListeningWalk : public Walk {
protected:
    void LetSound(std::initializer_list<MixerGroup> groups, Where where = Where::current())
    {
        Game->RunOnMainThread(
            [groups = std::vector(groups)] {
                for (const MixerGroup group : {MixerGroup::Music, MixerGroup::UiSfx, MixerGroup::BattleSfx})
                    QorAudio::SetVolume(group, float(std::count(groups.begin(), groups.end(), group)));
                Engine::World::Current().Part<Engine::Mixer>().KeepSamples(true);
                Engine::World::Current().Part<Engine::Mixer>().TakeSamples();
            },
            where);
    }
    /// Since sounds were let or were heard last.
    Recording Hear(Where where = Where::current())
    {
        std::vector<float> samples;
        Game->RunOnMainThread(
            [&] { samples = Engine::World::Current().Part<Engine::Mixer>().TakeSamples(); }, where);
        return Recording(samples);
    }
    Recording HearMusic(Where where = Where::current())
    {
        constexpr float SecondsToFadeIn = 2, Seconds = 30;
        Game->WaitForSeconds(SecondsToFadeIn, where);
        LetSound({MixerGroup::Music}, where);
        Game->WaitForSeconds(Seconds, where);
        return Hear(where);
    }

    /// Together they have room, and the effects stand out.
    static void Compare(const Recording& music, const Recording& effects)
    {
        if (music.Loudness > 0.01f && music.Loudness < effects.Loudness && music.Peak + effects.Peak < 1)
            return;
        std::ostringstream story;
        story << "The balance is wrong. Music: " << music << ". Effects: " << effects;
        throw TestException(story.str());
    }
};

} // namespace

WALK_OF(ListeningWalk, Sound, LeavesRoomForEffectsAndNeverClips, "--seasoned", "1")
{
    Reach<HomeActivity>();
    const Recording menuMusic = HearMusic();
    LetSound({MixerGroup::UiSfx});
    Game->Touch("Menu.Collection");
    Reach<CollectionActivity>();
    Game->TouchOne("Cards.Card", 0);
    Reach<CardInformationDialog>();
    TouchBeside();
    Reach<CollectionActivity>();
    Game->Touch("Collection.Monsters");
    Game->Touch("Menu.Home");
    Reach<HomeActivity>();
    Compare(menuMusic, Hear());

    LetSound({});
    Game->Touch("Home.Play");
    Reach<BattleInformationActivity>();
    if (const Recording silence = Hear(); silence.Peak > 0)
        throw TestException("There are sounds at the volume 0");
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    const Recording battleMusic = HearMusic();
    LetSound({MixerGroup::UiSfx, MixerGroup::BattleSfx});
    Fight();
    Compare(battleMusic, Hear());
}
