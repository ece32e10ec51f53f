#pragma once

#include <string>

namespace Engine {

/// The facts about the machine that reports carry along. What can't be found out is empty or 0.
struct Device {
    std::string Model;
    /// The same in every run on this machine, and of no use to other programs.
    std::string Id;
    bool IsEmulator = false;
    /// The operating system with its version.
    std::string System;
    /// As "en" or "de-AT".
    std::string Language;

    int MemoryMegabytes = 0;
    int CoreCount = 0;
    int CoreMegahertz = 0;
    int GraphicsMemoryMegabytes = 0;
    std::string GraphicsName;
    std::string GraphicsVendor;

    /// Reads all but the graphics, which the window knows.
    static Device Read();
};

} // namespace Engine
