/*
 * Checks that an overlay's shapes appear in the next drawing only, and that a button answers while
 * it is being drawn.
 */
#include "Engine/Text/Overlay.h"

#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Host/Input.h"

using namespace Engine;

TEST(Overlay, DrawsAboveAllForOneFrameAndHearsItsButtons)
{
    PaintedWorld world({200, 100});
    Overlay& overlay = world.Part<Overlay>();
    auto& texture = world.Resources().Own(std::make_unique<Texture>(1, 2));
    const Color pixels[] = {{1, 0, 0, 1}, {0, 0, 1, 1}};
    texture.SetPixels(pixels);

    const auto draw = [&] {
        overlay.Fill({{0, 0}, {50, 20}}, {0, 1, 0, 1});
        overlay.Picture({{100, 0}, {100, 40}}, texture);
        overlay.Label({{0, 50}, {100, 50}}, "One\nTwo");
        return overlay.Button({{150, 80}, {50, 20}}, "Print");
    };
    EXPECT_FALSE(draw());
    const PixelImage image = world.Draw();
    EXPECT_EQ(image.At(25, 5).ToHex(), "#00ff00");
    EXPECT_EQ(image.At(150, 5).ToHex(), "#0000ff");
    EXPECT_EQ(image.At(150, 35).ToHex(), "#ff0000");
    EXPECT_GE(world.Part<Painter>().Items().size(), 5u);
    EXPECT_EQ(world.Draw().At(25, 5).ToHex(), "#000000");

    // Input counts y from the bottom, the overlay from the top: 10 becomes 100 - 10 = 90, within
    // the button's 80 to 100, while 90 becomes 10 and misses.
    for (const Vector2 position : {Vector2 {160, 10}, Vector2 {160, 90}}) {
        world.Part<Input>().Post({.What = InputEvent::Kind::PointerDown, .Position = position});
        world.Frame();
        EXPECT_EQ(draw(), position.Y == 10);
    }
}
