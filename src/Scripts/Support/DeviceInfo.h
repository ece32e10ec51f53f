#pragma once

#include <string>

namespace Client {

/// What the server is told about the device.
class DeviceInfo {
public:
    /// 32 hexadecimal digits, the same in every run.
    static std::string UniqueId();
    static bool IsEmulator();
};

} // namespace Client
