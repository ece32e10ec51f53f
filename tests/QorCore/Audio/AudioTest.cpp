/*
 * Checks what is heard of music and effects by the samples that the mixer puts out. LevelLoader
 * makes sounds of one constant level, so an expected value is a sum of levels times their volumes
 * and the state of their fades. The tests start something through QorAudio, let time pass with
 * LevelAfter and compare the last sample.
 */
#include "Engine/Audio/Mixer.h"
#include "Engine/TestWorld.h"
#include "QorCore/Audio/QorSoundTrigger.h"
#include "QorCore/LogRecorder.h"

using namespace QorCore;

namespace {

/// "sounds/30" is a second in which all samples are 0.3.
class LevelLoader final : public Engine::AssetLoader {
public:
    Engine::AssetMaker Read(const std::string& path, std::vector<std::string>*) override
    {
        if (!path.starts_with("sounds/"))
            return nullptr;
        // The number behind the 7 characters of "sounds/" is in hundredths and may be negative:
        // "sounds/-30" gives -0.3. The sign tells the battle's music from the menu's in a mixed
        // level.
        const std::vector<float> samples(Engine::Mixer::Rate, std::stof(path.substr(7)) / 100);
        return Engine::MakeAtOnce([sound = Engine::Sound::FromSamples(samples, 1, Engine::Mixer::Rate)] {
            return std::make_unique<Engine::AudioClip>(sound);
        });
    }
};

class AudioTest : public testing::Test {
protected:
    // Once faded in, the menu's music has a level of 0.4 * 0.5 = 0.2 and the battle's -0.3. The
    // loader has to be added before the last line loads the templates.
    AudioTest()
    {
        World.Part<Engine::Mixer>().KeepSamples(true);
        World.Resources().AddLoader(std::make_unique<LevelLoader>());
        World.AddFile("menu.tree", "+ MusicVariant clip=sounds/40 volume=0.5");
        World.AddFile("battle.tree", "+ MusicVariant clip=sounds/-30");
        World.AddFile("audio.tree", "Audio + QorAudio menuMusic=menu battleMusic=battle");
        Audio = &Engine::Copy(*World.Resources().Load<Engine::SceneObject>("audio")).Require<QorAudio>();
    }

    const SfxVariant* MakeSfx(const std::string& name, const std::string& fields)
    {
        World.AddFile(name + ".tree", "+ SfxVariant clip=sounds/10 " + fields);
        return World.Resources().LoadForGood<SfxVariant>(name);
    }

    /// The last sample after so many seconds.
    float LevelAfter(double seconds)
    {
        constexpr double Step = 0.01;
        // A quotient like 0.53 / 0.01 may come out just below 53, and cutting it off would lose a
        // frame, hence the rounding.
        for (int i = 0; i < int(std::lround(seconds / Step)); ++i)
            World.Frame(Step);
        const std::vector<float> samples = World.Part<Engine::Mixer>().TakeSamples();
        return samples.empty() ? 0 : samples.back();
    }

    Engine::TestWorld World;
    LogRecorder Log;
    QorAudio* Audio = nullptr;
};

constexpr float Near = 0.01f;

} // namespace

TEST_F(AudioTest, MusicCrossfades)
{
    QorAudio::ChangePlaylist(PlaylistType::None);
    EXPECT_EQ(LevelAfter(0.5), 0);
    QorAudio::ChangePlaylist(PlaylistType::Menu);
    // A fade takes about a second, so half of 0.2 is reached after half of that.
    EXPECT_NEAR(LevelAfter(0.53), 0.1f, Near);
    EXPECT_NEAR(LevelAfter(1), 0.2f, 0.001f);
    QorAudio::ChangePlaylist(PlaylistType::SameAsPrevious);
    QorAudio::ChangePlaylist(PlaylistType::Menu);
    EXPECT_NEAR(LevelAfter(0.5), 0.2f, 0.001f);

    QorAudio::ChangePlaylist(PlaylistType::Battle);
    // Loading takes a moment.
    EXPECT_NEAR(LevelAfter(0.53), 0.1f - 0.15f, Near);
    // The battle's music fades out from its current volume.
    QorAudio::ChangePlaylist(PlaylistType::Menu);
    // Only the battle's half, -0.3 / 2, is left. The menu's music, which was fading out, begins
    // again from silence.
    EXPECT_NEAR(LevelAfter(0.04), -0.15f, Near);
    EXPECT_NEAR(LevelAfter(1.2), 0.2f, 0.001f);
    MusicVariantReference("battle").LoadAndPlay();
    EXPECT_NEAR(LevelAfter(1.2), -0.3f, 0.001f);
    // LoadAndPlay counts as a load of its own, which no playlist gives back. Without this release
    // the music would still be loaded at the end.
    MusicVariantReference("battle").Release();
    QorAudio::ChangePlaylist(PlaylistType::None);
    EXPECT_NEAR(LevelAfter(1.2), 0, 0.001f);

    // All music was released.
    EXPECT_EQ(Log.Take(), "");
    for (const char* key : {"menu", "battle"}) {
        EXPECT_FALSE(MusicVariantReference(key).Get());
        EXPECT_NE(Log.Take(), "");
    }
}

TEST_F(AudioTest, MusicThatComesTooLateIsNotPlayed)
{
    // Both changes come before a frame has run, so the menu's music arrives when the battle's is
    // already wanted. It has to be released as well as ignored.
    QorAudio::ChangePlaylist(PlaylistType::Menu);
    QorAudio::ChangePlaylist(PlaylistType::Battle);
    EXPECT_NEAR(LevelAfter(1.3), -0.3f, 0.001f);
    EXPECT_FALSE(MusicVariantReference("menu").Get());
    EXPECT_NE(Log.Take(), "");
    QorAudio::RestartMusicSource();
    // There is no fade this time: the full level is back within 0.1 seconds, and StopMusic below
    // brings silence just as fast.
    EXPECT_NEAR(LevelAfter(0.1), -0.3f, 0.001f);
    EXPECT_TRUE(MusicVariantReference("battle").Get());
    Audio->StopMusic();
    EXPECT_EQ(LevelAfter(0.1), 0);
}

TEST_F(AudioTest, EffectsFadeInHoldAndFadeOut)
{
    const SfxVariant* const sound = MakeSfx("sound", "volume=0.8 fadeIn=0.2 fadeOut=0.4 startTime=0.1,0.1");
    SfxHandle handle = QorAudio::PlaySfx(sound, MixerGroup::UiSfx);
    EXPECT_NEAR(LevelAfter(0.1), 0.04f, 0.01f);
    EXPECT_NEAR(LevelAfter(0.25), 0.08f, 0.001f);
    EXPECT_TRUE(handle.Active());
    EXPECT_NEAR(LevelAfter(0.4), 0.05f, 0.025f);
    // The handle is already inactive during the fade out, while the sound can still be heard.
    EXPECT_FALSE(handle.Active());
    EXPECT_EQ(LevelAfter(0.5), 0);

    // A looping sound plays until it is ended.
    handle = QorAudio::PlaySfx(sound, MixerGroup::BattleSfx, true);
    EXPECT_NEAR(LevelAfter(5), 0.08f, 0.001f);
    QorAudio::SetVolume(MixerGroup::BattleSfx, 0.5f);
    // Half the volume is -13.86 decibels, and 10^(-13.86 / 20) = 0.2027.
    EXPECT_NEAR(LevelAfter(0.1), 0.08f * 0.2027f, 0.001f);
    handle.End();
    EXPECT_FALSE(handle.Active());
    EXPECT_EQ(LevelAfter(0.5), 0);
}

TEST_F(AudioTest, TheSameEffectBeginsThreeTimesAtOnceAtMost)
{
    const SfxVariant* const hit = MakeSfx("hit", "");
    const SfxVariant* const click = MakeSfx("click", "");
    for (const SfxVariant* sound : {hit, hit, hit, click, hit, hit})
        QorAudio::PlaySfx(sound, MixerGroup::UiSfx);
    // The nth hit has 1/n of the volume, and the click counts by itself: 0.1 * 1.833 + 0.1 =
    // 0.283. The fourth and fifth hits are put off, not dropped, and show in the next check.
    EXPECT_NEAR(LevelAfter(0.04), 0.1f * (1 + 1 / 2.f + 1 / 3.f) + 0.1f, 0.001f);
    EXPECT_NEAR(LevelAfter(0.1), 0.1f * (1 + 1 / 2.f + 1 / 3.f + 1 / 4.f + 1 / 5.f) + 0.1f, 0.001f);
    EXPECT_EQ(LevelAfter(1.2), 0);
    // The count starts again in a later frame.
    QorAudio::PlaySfx(hit, MixerGroup::UiSfx);
    EXPECT_NEAR(LevelAfter(0.04), 0.1f, 0.001f);
}

TEST_F(AudioTest, TheSameEffectPlaysFiveTimesAtMost)
{
    World.AddFile("other/hit.tree", "+ SfxVariant clip=sounds/10");
    const SfxVariant* const hit = MakeSfx("hit", "");
    const SfxVariant* const namesake = World.Resources().Load<SfxVariant>("other/hit");
    const SfxVariant* const click = MakeSfx("click", "");
    for (const SfxVariant* sound : {hit, hit, namesake, namesake, hit, click, click, click, click, click})
        EXPECT_TRUE(QorAudio::PlaySfx(sound, MixerGroup::UiSfx).Active());
    // The limit goes by name and not by object, so three of one hit and two of the other make
    // five. A refused sound returns a handle that isn't active.
    EXPECT_FALSE(QorAudio::PlaySfx(namesake, MixerGroup::UiSfx).Active());
    EXPECT_FALSE(QorAudio::PlaySfx(nullptr, MixerGroup::UiSfx).Active());
    // The pool is empty and makes another source.
    EXPECT_TRUE(QorAudio::PlaySfx(MakeSfx("more", ""), MixerGroup::UiSfx).Active());
    EXPECT_GT(LevelAfter(0.2), 0.5f);
    EXPECT_EQ(LevelAfter(1.2), 0);
    EXPECT_TRUE(QorAudio::PlaySfx(hit, MixerGroup::UiSfx).Active());
}

TEST_F(AudioTest, VolumesAreLogarithmic)
{
    const auto& mixer = World.Part<Engine::Mixer>();
    EXPECT_EQ(QorAudio::GetVolume(MixerGroup::Music), 1);
    QorAudio::SetVolume(MixerGroup::Music, 0.5f);
    // The decibels are 20 * ln(volume), so 0.5 gives 20 * -0.693 = -13.86. Zero has no finite
    // logarithm and gets -80 below.
    EXPECT_NEAR(*mixer.Loudness("Music"), -13.86f, 0.01f);
    EXPECT_NEAR(QorAudio::GetVolume(MixerGroup::Music), 0.5f, 0.001f);
    QorAudio::SetVolume(MixerGroup::Music, 0);
    EXPECT_EQ(*mixer.Loudness("Music"), -80);
}

TEST_F(AudioTest, ObjectsSoundWhenTheyAppear)
{
    MakeSfx("sound", "");
    World.AddFile("dialog.tree", "Dialog active=false + QorSoundTrigger sound=sound");
    Engine::SceneObject& dialog = Engine::Copy(*World.Resources().Load<Engine::SceneObject>("dialog"));
    EXPECT_EQ(LevelAfter(0.2), 0);
    dialog.SetActive(true);
    EXPECT_NEAR(LevelAfter(0.3), 0.1f, 0.001f);
    dialog.SetActive(false);
    // Hiding the dialog doesn't cut its sound off: it began 0.5 seconds ago and plays on to the
    // end of its one second.
    EXPECT_NEAR(LevelAfter(0.2), 0.1f, 0.001f);
    EXPECT_EQ(LevelAfter(1), 0);
}
