/*
 * Checks how a picture that renders a scene object keeps its texture and its copy of the template
 * in step with its rectangle and its template. One picture goes through several states in turn, so
 * each step starts from what the step before has left.
 */
#include "CommonUI/Pictures/ObjectImage.h"

#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;
using namespace Engine;

TEST(ObjectImage, ShowsAThingOfTheWorldAsLargeAsItsRectangle)
{
    WidgetWorld world("    Picture size=500,300 + TemplateImage template=:scenery/battle/missing\n");
    auto& picture = world.At<TemplateImage>("Picture");
    const auto& eye = *picture.Object().GetInChildren<Camera>();
    EXPECT_EQ(picture.MainTexture()->Size(), Vector2(500, 300));
    EXPECT_FLOAT_EQ(eye.OrthographicSize(), 3.375f);
    EXPECT_EQ(picture.Instances()[0]->Layer(), 10);

    // This handle turns false once its object is destroyed: setting the same template again keeps
    // the object, another template replaces it.
    const auto first = picture.Instances()[0];
    picture.SetTemplate(world.Resources().Load<SceneObject>("scenery/battle/missing"));
    EXPECT_TRUE(first);
    picture.SetTemplate(world.Resources().Load<SceneObject>("scenery/battle/monster"));
    EXPECT_FALSE(first);
    EXPECT_EQ(picture.Instances()[0]->Name(), "Monster");

    picture.GetRectangle().SetSize({0, 300});
    EXPECT_FALSE(picture.MainTexture());
    picture.GetRectangle().SetSize({200, 400});
    EXPECT_EQ(picture.MainTexture()->Size(), Vector2(200, 400));
    picture.SetTemplate(nullptr);
    EXPECT_FALSE(picture.MainTexture());
    world.Frame();
}
