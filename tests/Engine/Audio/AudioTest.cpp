/*
 * Plays made-up clips and one Ogg file through AudioSource and examines what the Mixer makes of
 * them. The TestWorld steps the clock; once KeepSamples is on, the output gathers until
 * TakeSamples fetches it. Sources bring position, pitch and volume, and the mixer adds them up and
 * applies the loudness of their groups.
 */
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Host/Host.h"
#include "Engine/TestWorld.h"

#include <fstream>
#include <thread>

using namespace Engine;

namespace {

// Builds a mono clip by asking the function for the sample of each frame. The world's resources
// own the clip, since the source is handed a mere pointer.
AudioSource& MakeSource(World& world, int frames, std::function<float(int)> sample, int rate = Mixer::Rate)
{
    std::vector<float> samples;
    for (int i = 0; i < frames; ++i)
        samples.push_back(sample(i));
    auto clip = std::make_unique<AudioClip>(Sound::FromSamples(samples, 1, rate));
    auto& source = SceneObject::Create("Sound").Add<AudioSource>();
    source.SetClip(&world.Resources().Own(std::move(clip)));
    return source;
}

// With a constant level, a mixed sample shows the loudness directly, whatever the position in the
// clip.
AudioSource& MakeSource(World& world, float seconds, float level)
{
    return MakeSource(world, int(seconds * Mixer::Rate), [level](int) { return level; });
}

/// The loudest sample of what was mixed.
float Peak(Mixer& mixer)
{
    float peak = 0;
    // Takes the samples out of the mixer, so the next call measures only what was mixed since.
    for (const float sample : mixer.TakeSamples())
        peak = std::max(peak, std::abs(sample));
    return peak;
}

} // namespace

TEST(Mixer, AddsWhatPlaysAtTheLoudnessOfSourceAndGroup)
{
    TestWorld world;
    auto& mixer = world.Part<Mixer>();
    mixer.KeepSamples(true);
    AudioSource& first = MakeSource(world, 0.25f, 0.5f);
    AudioSource& second = MakeSource(world, 0.25f, -0.25f);
    first.SetGroup("Music");
    first.SetLooping(true);
    first.Play();
    second.SetLooping(true);
    // It plays at volume 0, so it is already under way when the fade brings it in.
    second.SetVolume(0);
    second.Play();

    // A crossfade, over the ends of both clips.
    for (int i = 0; i <= 60; ++i) {
        // At i = 30 the phase is 0.5, and the mix is 0.5 * 0.5 - 0.25 * 0.5 = 0.125. The last two
        // samples are the two channels of one frame, equal for a mono clip.
        const float phase = float(i) / 60;
        first.SetVolume(1 - phase);
        second.SetVolume(phase);
        world.Frame();
        const std::vector<float> samples = mixer.TakeSamples();
        EXPECT_NEAR(samples.back(), 0.5f * (1 - phase) - 0.25f * phase, 0.01f);
        EXPECT_EQ(samples.back(), samples[samples.size() - 2]);
    }

    EXPECT_EQ(mixer.Loudness("Music"), std::nullopt);
    first.SetVolume(1);
    second.Stop();
    // -20 decibels are a factor of 0.1, which turns the level of 0.5 into 0.05.
    mixer.SetLoudness("Music", -20);
    EXPECT_EQ(mixer.Loudness("Music"), -20);
    world.Frame();
    world.Frame();
    EXPECT_NEAR(mixer.TakeSamples().back(), 0.05f, 0.001f);
}

TEST(Mixer, LoopsWithoutAGap)
{
    TestWorld world;
    auto& mixer = world.Part<Mixer>();
    mixer.KeepSamples(true);
    // A tone that fits exactly five times into the clip.
    AudioSource& source = MakeSource(world, 5000, [](int i) { return 0.5f * std::sin(float(i) * 6.2831853f / 1000); });
    source.SetLooping(true);
    source.Play();
    for (int i = 0; i < 60; ++i)
        world.Frame();
    const std::vector<float> samples = mixer.TakeSamples();
    // The output has two channels, so one period of 1000 frames spans 2000 samples. 90000 samples
    // are 45000 frames or nine rounds of the clip, enough to compare across several loop ends.
    ASSERT_GT(samples.size(), 90000u);
    // The mixer looks one millisecond ahead.
    for (size_t i = 2000 + 100; i < samples.size(); ++i)
        ASSERT_NEAR(samples[i], samples[i - 2000], 0.001f) << i;
}

TEST(Mixer, IsSilentInTheBackgroundAndAtTheLowestLoudness)
{
    TestWorld world;
    auto& mixer = world.Part<Mixer>();
    AudioSource& source = MakeSource(world, 1, 0.5f);
    source.SetGroup("Music");
    source.SetLooping(true);
    source.Play();
    world.Frame();
    // The loudness changes gradually.
    mixer.SetLoudness("Music", -80);
    // Lets the change run out before samples are kept, or its louder beginning would count in the
    // peak.
    world.Frame(0.1);
    mixer.KeepSamples(true);
    world.Frame();
    EXPECT_EQ(Peak(mixer), 0);
    mixer.SetLoudness("Music", 0);
    world.Frame(0.1);
    EXPECT_NEAR(Peak(mixer), 0.5f, 0.01f);

    world.Part<Host>().SetPaused(true);
    // Filled with 1, so that the check tells written silence from a buffer left alone.
    std::vector<float> samples(2000, 1);
    mixer.Render(samples);
    EXPECT_EQ(samples, std::vector<float>(2000));
}

TEST(AudioSource, MovesOnWithTheClockAndEndsInTime)
{
    TestWorld world;
    AudioSource& source = MakeSource(world, 1, 0.5f);
    source.SetPosition(0.5f);
    EXPECT_EQ(source.Position(), 0.5f);
    source.Play();
    world.Frame(0.25);
    EXPECT_NEAR(source.Position(), 0.75f, 0.001f);
    source.SetPosition(0.1f);
    source.SetPitch(2);
    // Pitch 2 doubles the pace: 0.1 + 0.25 * 2 = 0.6.
    world.Frame(0.25);
    EXPECT_NEAR(source.Position(), 0.6f, 0.001f);

    // In the background no position moves.
    world.Part<Host>().SetPaused(true);
    world.Part<Host>().SetPaused(false);
    // The first frame after the pause must not count its 60 s, or the one-second clip would be
    // over. The next one moves from 0.6 past the end, which stops the source and returns it to 0.
    world.Frame(60);
    EXPECT_TRUE(source.IsPlaying());
    world.Frame(0.25);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Position(), 0);

    source.SetLooping(true);
    source.Play();
    // The pitch is still 2, so 1.6 s play 3.2 s of sound: three rounds and 0.2 s.
    world.Frame(1.6);
    EXPECT_NEAR(source.Position(), 0.2f, 0.001f);
    source.SetEnabled(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.SetEnabled(true);

    // Playing from behind the end stops at once.
    source.SetLooping(false);
    source.SetPosition(5);
    source.Play();
    world.Frame();
    EXPECT_FALSE(source.IsPlaying());
}

TEST(AudioClip, IsReadFromTheContentAndDecodedAsItPlays)
{
    TestWorld world;
    auto& mixer = world.Part<Mixer>();
    // The path is relative, so the tests must run from the directory that contains "tests".
    std::ifstream file("tests/Engine/Audio/beeps.ogg", std::ios::binary);
    const std::string bytes {std::istreambuf_iterator(file), {}};
    world.AddFile("sounds/beeps.ogg", bytes);
    // Keeps the mark at the start of an Ogg file but drops the first 50 bytes, so reading it has
    // to fail.
    world.AddFile("sounds/damaged.ogg", "OggS" + bytes.substr(50));
    EXPECT_EQ(world.Resources().Load<AudioClip>("sounds/damaged"), nullptr);
    EXPECT_NE(world.TakeErrors().find("sounds/damaged"), std::string::npos);

    auto* clip = world.Resources().Load<AudioClip>("sounds/beeps");
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->Name(), "beeps");
    EXPECT_NEAR(clip->Length(), 12, 0.001f);

    // The clip is silent every other second.
    mixer.KeepSamples(true);
    auto& source = SceneObject::Create("Sound").Add<AudioSource>();
    source.SetClip(clip);
    source.SetLooping(true);
    source.SetPosition(9.1f);
    source.Play();
    // The decoded sound stays in memory without its clip, and the next clip uses it.
    const auto sound = clip->Samples();
    world.Resources().Unload(*clip);
    EXPECT_EQ(world.Resources().Load<AudioClip>("sounds/beeps")->Samples(), sound);
    // From 9.1 s, a step of 0.8 s ends at 9.9 s, within one second of the clip. The 0.2 s that
    // cross into the next second are thrown away. Odd seconds sound; at 12 the clip begins again
    // with its silent second 0, so the parity still fits.
    for (int second = 9; second < 15; ++second) {
        world.Frame(0.8);
        EXPECT_NEAR(Peak(mixer), second % 2 ? 0.5f : 0, 0.05f) << second;
        world.Frame(0.2);
        mixer.TakeSamples();
    }
}

TEST(Mixer, IsHeardFromAnotherThread)
{
    TestWorld world;
    auto& mixer = world.Part<Mixer>();
    mixer.SetHasDevice(true);
    std::atomic<bool> isOver = false;
    std::thread device([&] {
        std::vector<float> samples(1024);
        while (!isOver) {
            mixer.Render(samples);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
    });
    for (int i = 0; i < 100; ++i) {
        AudioSource& source = MakeSource(world, 0.05f, 0.1f);
        source.SetGroup("Music");
        source.SetLooping(i % 2);
        source.Play();
        source.SetVolume(0.5f);
        mixer.SetLoudness("Music", float(-i));
        // Sources 1 and 3 of every four loop, so they are still in use when they are moved or
        // destroyed while the other thread renders.
        if (i % 4 == 1)
            source.SetPosition(0.02f);
        if (i % 4 == 3)
            Destroy(&source.Object());
        world.Frame();
    }
    // Must come before the join, which would otherwise wait forever, and the join before the world
    // and its mixer go.
    isOver = true;
    device.join();
}
