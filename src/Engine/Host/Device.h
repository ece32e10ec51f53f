#pragma once

#include <string>

namespace Engine {

/// The facts about the machine that are added to reports. Unknown ones are empty or 0.
struct Device {
    std::string Model;
    /// The same in every run on this machine, and useless to other programs.
    std::string Id;
    bool IsEmulator = false;
    /// The operating system with its version.
    std::string System;
    /// A language tag like "en" or "de-AT".
    std::string Language;

    int MemoryMegabytes = 0;
    int CoreCount = 0;
    int CoreMegahertz = 0;
    int GraphicsMemoryMegabytes = 0;
    std::string GraphicsName;
    std::string GraphicsVendor;

    /// Reads everything but the graphics, which the window fills in.
    static Device Read();
};

} // namespace Engine
