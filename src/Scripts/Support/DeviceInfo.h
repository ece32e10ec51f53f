#pragma once

#include <string>

namespace Client {

/// What the server is told about the device.
class DeviceInfo {
public:
    /// 32 hexadecimal digits, the same in every run.
    static std::string UniqueId();
    static bool IsEmulator();
    /// Whether the screen is larger than a hand, and not as long as a phone's.
    static bool IsTablet();
};

/// What other programs can paste.
class ClipboardManager {
public:
    static void ExportString(const std::string& data);
};

} // namespace Client
