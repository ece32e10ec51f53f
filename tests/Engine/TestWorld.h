#pragma once

#include "Engine/HeadlessWorld.h"

#include <gtest/gtest.h>

namespace Engine {

/// A headless world whose test fails when an error was logged that it didn't take.
class TestWorld : public HeadlessWorld {
public:
    ~TestWorld()
    {
        // What goes wrong in a goodbye counts too.
        Scenes().DestroyAll();
        EXPECT_EQ(TakeErrors(), "");
    }
};

} // namespace Engine
