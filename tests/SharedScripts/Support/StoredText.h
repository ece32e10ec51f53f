#pragma once

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>

namespace Support {

/// Compares what a test has written down with the file that keeps it. When the change is meant, RENEW=1 in the
/// environment writes the file anew, and the version control shows what has changed.
inline void ExpectStored(const std::string& text, const std::string& path)
{
    if (std::getenv("RENEW")) {
        std::ofstream(path) << text;
        return;
    }
    std::ifstream file(path);
    const std::string stored((std::istreambuf_iterator<char>(file)), {});
    EXPECT_EQ(stored, text) << "If that is right, RENEW=1 writes " << path << " anew.";
}

} // namespace Support
