#pragma once

#include "Engine/HeadlessWorld.h"

#include <gtest/gtest.h>

namespace Engine {

/// A headless world that fails its test for logged errors that it didn't expect.
class TestWorld : public HeadlessWorld {
public:
    ~TestWorld()
    {
        // Errors during destruction count, too.
        Scenes().DestroyAll();
        EXPECT_EQ(TakeErrors(), "");
    }
};

} // namespace Engine
