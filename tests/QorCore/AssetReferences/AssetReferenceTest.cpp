/*
 * Checks that references with the same key share one loaded asset, which stays until it has been
 * released as often as it was loaded. Loading ends in a later frame, so the tests run two frames
 * before they look. The recorded log shows which calls complain.
 */
#include "Engine/TestWorld.h"
#include "QorCore/AssetReferences/QorAssetReference.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/LogRecorder.h"

using namespace QorCore;

TEST(QorAssetReference, LoadsOnceForAllUsers)
{
    Engine::TestWorld world;
    LogRecorder log;
    world.AddFile("theme.tree", "+ MusicVariant volume=0.5");
    const QorAssetReference<MusicVariant> theme("theme");
    int loaded = 0;
    const auto count = [&](const MusicVariant& music) { loaded += music.Volume() == 0.5f; };
    theme.Load(count);
    theme.Load(count);
    EXPECT_FALSE(theme.Get());
    EXPECT_EQ(loaded, 0);
    world.Frame();
    world.Frame();
    EXPECT_EQ(loaded, 2);
    theme.Load(count);
    // Once the music is there, the callback runs within Load, without another frame.
    EXPECT_EQ(loaded, 3);

    // Three loads need three releases. The music is still there for this callback and for both
    // rounds of the loop.
    theme.Release([](const MusicVariant* music) { EXPECT_TRUE(music); });
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(theme.Get());
        theme.Release();
    }
    EXPECT_EQ(log.Take(), "");
    EXPECT_FALSE(theme.Get());
    theme.Release();
    EXPECT_EQ(log.Take(),
        "Failed to retrieve asset from asset reference (key:theme) as it was not loaded\n"
        "Failed to release asset reference (key:theme) as it was not loaded\n");

    // Released before it was loaded.
    theme.Load(count);
    // The release also cancels the callback, so the count stays at 3.
    theme.Release();
    world.Frame();
    world.Frame();
    EXPECT_EQ(loaded, 3);

    QorAssetReference<MusicVariant>().Load(count);
    QorAssetReference<MusicVariant>().Release();
    const QorAssetReference<MusicVariant> missing("missing");
    missing.Load(count);
    world.Frame();
    world.Frame();
    EXPECT_EQ(loaded, 3);
    EXPECT_NE(log.Take().find("(key:missing). Reason: "), std::string::npos);
    missing.Release();
}

TEST(QorAssetCatalog, LoadsAllThatARecordRefersTo)
{
    Engine::TestWorld world;
    LogRecorder log;
    world.AddFile("theme.tree", "+ MusicVariant");
    world.AddFile("audio.tree", "Audio + QorAudio menuMusic=theme");
    const auto references = QorAssetCatalog::GetAllAssetReferences(*world.Resources().Load<QorAudio>("audio"));
    EXPECT_EQ(references.Count(), 1) << "The battle's music is not set";
    QorAssetCatalog::LoadAll(references);
    world.Frame();
    world.Frame();
    // A new reference with the same key finds what LoadAll loaded. The log is read before the last
    // Get, which complains because nothing is loaded then.
    EXPECT_TRUE(MusicVariantReference("theme").Get());
    QorAssetCatalog::ReleaseAll(references);
    EXPECT_EQ(log.Take(), "");
    EXPECT_FALSE(MusicVariantReference("theme").Get());
}
