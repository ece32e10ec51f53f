/*
 * Checks that asset references are read from a template and that loads and downloads end in the
 * next frame, not at once. The test collects the keys of a loaded component through its
 * description, then starts loads and downloads that can succeed and others that can't, and looks
 * at all of them one frame later.
 */
#include "Engine/Data/AssetReference.h"

#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"

#include <gmock/gmock.h>

using namespace Engine;

namespace {

class LoudReference : public AssetReference {
public:
    int Uses = 0;
};

class SoundButton final : public Component {
    DESCRIBED_CLASS(SoundButton, Component);

public:
    AssetReference Click;
    std::vector<LoudReference> Others;
};

DESCRIBE_CLASS(SoundButton)
{
    describe.Field("click", &SoundButton::Click).Field("others", &SoundButton::Others);
}

} // namespace

TEST(AssetReference, IsReadFromTemplatesAndLoadsInTheNextFrame)
{
    TestWorld world;
    world.AddFile("button.tree", "Root + SoundButton click=sounds/click others=[a \"../b\"]\n");
    auto* button = world.Resources().Load<SoundButton>("button");
    ASSERT_TRUE(button) << world.TakeErrors();
    std::vector<std::string> keys;
    // Asking for the base type also finds the LoudReference entries in the list, and each value
    // arrives as an AssetReference, which the cast relies on.
    VisitValues(*button, TypeOf<AssetReference>(),
        [&](void* value) { keys.push_back(static_cast<AssetReference*>(value)->Key()); });
    EXPECT_THAT(keys, testing::ElementsAre("sounds/click", "a", "../b"));
    EXPECT_TRUE(button->Click.HasValidKey());
    // Both a key that climbs out with ".." and an empty reference count as invalid.
    EXPECT_FALSE(button->Others[1].HasValidKey() || AssetReference().HasValidKey());

    const auto found = AssetReference("button").Load<SoundButton>();
    const auto missing = AssetReference("nowhere").Load<SoundButton>();
    const auto download = DownloadAssets({"button"});
    const auto incomplete = DownloadAssets({"button", "nowhere", "../b"});
    EXPECT_FALSE(found->IsDone() || missing->IsDone() || download->IsDone() || incomplete->IsDone());
    world.Frame();
    EXPECT_EQ(found->Result(), button);
    EXPECT_TRUE(missing->HasFailed());
    EXPECT_EQ(download->Progress(), 1);
    EXPECT_FALSE(download->HasFailed());
    // Only the missing keys are named, in the order of the request; button is left out.
    EXPECT_EQ(Support::FailureText(incomplete->Failure()), "KeyNotFoundException: There is no asset nowhere ../b");
}
