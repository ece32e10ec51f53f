/*
 * Exercises two holders of configuration pages, a keyed cache of limited size and a single page
 * that loads on demand. The tests write small tree files into a test world and request them both
 * directly and through routines. Callbacks append to one string, so a comparison shows their order
 * and number together.
 */
#include "Configuration/ResourceCache.h"

#include "Configuration/InfoDialogClientData.h"
#include "Configuration/LazyResource.h"
#include "Engine/TestWorld.h"

using namespace Client;

TEST(ResourceCache, KeepsWhatWasUsedLast)
{
    Engine::TestWorld world;
    for (const char* name : {"a", "b", "c", "d"})
        world.AddFile("pages/" + std::string(name) + ".tree", "+ InfoDialogClientData");
    ResourceCache<std::string, InfoDialogClientData> cache("pages/", 3);
    const auto cached = [&] {
        std::string names;
        for (const std::string name : {"a", "b", "c", "d"})
            names += cache.IsCached(name) ? name : "";
        return names;
    };
    // The cache has room for three. Asking for a again leaves b as the one used longest ago, so
    // loading d later drops b and leaves acd.
    for (const char* name : {"a", "b", "c", "a"})
        EXPECT_EQ(cache.Get(name)->Name(), name);
    // A missing file gives null and pushes nothing out.
    EXPECT_EQ(cache.Get("gone"), nullptr);
    EXPECT_EQ(cached(), "abc");

    std::string arrived;
    const auto arrive = [&arrived](const InfoDialogClientData* data) { arrived += data ? data->Name() : "-"; };
    auto& runner = Engine::SceneObject::Create("Runner").Add<Engine::Component>();
    for (const char* name : {"a", "d", "gone"})
        runner.StartRoutine(cache.GetAsync(name, arrive));
    // Page a is cached, so its callback runs within StartRoutine, while the other two need frames.
    EXPECT_EQ(arrived, "a");
    for (int i = 0; i < 3; ++i)
        world.Frame();
    EXPECT_EQ(arrived, "ad-");
    EXPECT_EQ(cached(), "acd");

    // The page is unloaded behind the cache's back, so the entry must not be handed out as it is.
    world.Resources().Unload(*cache.Get("a"));
    EXPECT_EQ(cache.Get("a")->Name(), "a") << "It was loaded again";
    cache.Clear();
    EXPECT_EQ(cached(), "");
    EXPECT_FALSE(SpriteResourceCache("pictures/", 3).Get("gone"));
}

TEST(LazyResource, TellsWhoeverAskedLastOnce)
{
    Engine::TestWorld world;
    world.AddFile("page.tree", "+ InfoDialogClientData");
    std::string told;
    LazyResource<InfoDialogClientData> page("page");
    // The second Init replaces the callback of the first, as nothing is loaded yet.
    for (const char* name : {"first ", "second "})
        page.Init([&told, name](const InfoDialogClientData* data) { told += name + data->Name(); });
    EXPECT_EQ(told, "");
    EXPECT_TRUE(page.Reference());
    // A repeated Reference must not call back again.
    page.Reference();
    EXPECT_EQ(told, "second page");
    page.Unload();
    page.Init([&told](const InfoDialogClientData*) { told += ", third"; });
    Engine::SceneObject::Create("Runner").Add<Engine::Component>().StartRoutine(page.WarmUpRoutine());
    world.Frame();
    world.Frame();
    EXPECT_EQ(told, "second page, third");
    EXPECT_FALSE(LazyResource<InfoDialogClientData>("gone").Reference());
}
