#pragma once

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>

namespace Support {

/// Compares a text with the file that stores it. When the change is meant, RENEW=1 in the environment writes the file
/// anew, and the diff shows what has changed.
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
