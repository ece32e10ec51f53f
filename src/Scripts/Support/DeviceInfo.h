#pragma once

#include <string>

namespace Client {

/// Facts about the device.
class DeviceInfo {
public:
    /// 32 hexadecimal digits, the same in every run.
    static std::string UniqueId();
    static bool IsEmulator();
    /// Whether the screen has at least 6.5 inches and is not as narrow as a phone's.
    static bool IsTablet();
};

/// The system's clipboard.
class ClipboardManager {
public:
    static void ExportString(const std::string& data);
};

} // namespace Client
