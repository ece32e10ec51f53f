#pragma once

#include "CommonUI/ActionIds.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/PixelImage.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Screen.h"

#include <gtest/gtest.h>
#include <span>

namespace Client {

/// A pixel by its place, counted from the upper left corner, and what the picture shows there.
struct Place {
    const char* What;
    int X, Y;
    const char* Color;
};

inline void ExpectColors(const Engine::PixelImage& picture, std::span<const Place> places)
{
    for (const auto& [what, x, y, text] : places) {
        const Engine::Color seen = picture.At(x, y), drawn = *Engine::Color::Parse(text);
        const float difference
            = std::max({std::abs(seen.R - drawn.R), std::abs(seen.G - drawn.G), std::abs(seen.B - drawn.B)});
        EXPECT_LT(difference, 0.04f) << what << " is " << seen.ToHex();
    }
}

/// Everything that can be touched lies on the screen, and nothing covers it. An overlap of a few pixels is allowed.
inline void ExpectRoomOnEveryDevice(Engine::HeadlessWorld& world)
{
    constexpr float Touching = 4;
    const struct {
        const char* Name;
        Engine::Vector2 Size;
    } devices[] = {{"16:9 phone", {1080, 1920}}, {"19.5:9 phone", {1170, 2532}}, {"tablet", {1536, 2048}}};
    for (const auto& [name, size] : devices) {
        SCOPED_TRACE(name);
        world.Part<Engine::Screen>().SetSize(size);
        world.Frame();
        std::vector<std::pair<std::string, Engine::Rect>> areas;
        for (const UniqueActionId* element : world.Scenes().FindAll<UniqueActionId>()) {
            const Engine::Rect whole = element->Rectangle().WorldArea();
            const Engine::Vector2 touch = Engine::Vector2::One * Touching;
            const Engine::Rect area = Engine::Rect::Between(whole.Min + touch, whole.Max() - touch);
            EXPECT_TRUE(area.Intersection({{}, size}) == area) << element->Id();
            for (const auto& [id, other] : areas)
                EXPECT_FALSE(area.Overlaps(other)) << element->Id() << " and " << id;
            areas.emplace_back(element->Id(), area);
        }
        EXPECT_GT(areas.size(), 4u);
    }
}

} // namespace Client
