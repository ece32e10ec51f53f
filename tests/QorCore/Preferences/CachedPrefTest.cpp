/*
 * Checks cached preferences against the store of a test world. Each object reads its key once and
 * then answers from memory, so two objects with one key can differ from each other and from the
 * store.
 */
#include "QorCore/Preferences/CachedPref.h"

#include "Engine/Files/PreferenceStore.h"
#include "Engine/TestWorld.h"

using namespace QorCore;

TEST(CachedPref, ReadsOnceAndWritesChanges)
{
    Engine::TestWorld world;
    auto& store = world.Part<Engine::PreferenceStore>();

    CachedPrefInt number("number", 3);
    EXPECT_EQ(number.Value(), 3);
    number.SetValue(3);
    EXPECT_FALSE(store.HasKey("number"));
    // Nothing was read here, so there is no value to compare with and even the default is written.
    CachedPrefInt unread("number", 3);
    unread.SetValue(3);
    EXPECT_EQ(store.GetInt("number"), 3);
    store.SetInt("number", 4);
    // The cached 3 equals the new value, so nothing is written over the 4.
    unread.SetValue(3);
    EXPECT_EQ(store.GetInt("number"), 4);

    store.SetInt("flag", 2);
    CachedPrefBool flag("flag", true);
    // A stored 2 is neither the default nor true.
    EXPECT_FALSE(flag.Value());
    flag.SetValue(true);
    EXPECT_EQ(store.GetInt("flag"), 1);

    CachedPrefLong big("big");
    big.SetValue(-5'000'000'000);
    EXPECT_EQ(store.GetString("big"), "-5000000000");
    big.Reset();
    // Reset drops the cached number only; the stored text is read again.
    EXPECT_EQ(big.Value(), -5'000'000'000);
    store.SetString("big", "5 apples");
    big.Reset();
    EXPECT_THROW(big.Value(), Support::ArgumentException);
}
