#pragma once

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/PixelImage.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Rectangle.h"

#include <gtest/gtest.h>
#include <span>

namespace Engine {

/// What a picture shows at one of its pixels, counted from the upper left corner.
struct Place {
    const char* What;
    int X, Y;
    const char* Color;
};

inline void ExpectColors(const PixelImage& picture, std::span<const Place> places)
{
    for (const auto& [what, x, y, text] : places) {
        const Color seen = picture.At(x, y), drawn = *Color::Parse(text);
        const float difference
            = std::max({std::abs(seen.R - drawn.R), std::abs(seen.G - drawn.G), std::abs(seen.B - drawn.B)});
        EXPECT_LT(difference, 0.04f) << what << " is " << seen.ToHex();
    }
}

/// All of it lies on the screen, and nothing covers anything else. Some units of the canvas may touch.
inline void ExpectRoom(const std::vector<SceneObject*>& parts, float touching = 0)
{
    std::vector<Rect> areas;
    for (const SceneObject* part : parts) {
        const Rect whole = Rectangle::Of(*part)->WorldArea();
        const Vector2 touch = Vector2::One * (touching * part->Scale().X);
        const Rect area = Rect::Between(whole.Min + touch, whole.Max() - touch);
        EXPECT_TRUE(area.Intersection({{}, World::Current().Part<Screen>().Size()}) == area) << part->Name();
        for (const Rect& other : areas)
            EXPECT_FALSE(area.Overlaps(other)) << part->Name();
        areas.push_back(area);
    }
}

} // namespace Engine
