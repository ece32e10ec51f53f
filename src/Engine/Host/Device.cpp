#include "Device.h"

#include "Support/Digest.h"
#include "Support/Text.h"

#include <cstdlib>
#include <fstream>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace Engine {

namespace {

std::string FirstLine(const char* file)
{
    std::string line;
    std::ifstream stream(file);
    std::getline(stream, line);
    return line;
}

std::string SystemName()
{
    utsname names {};
    return uname(&names) == 0 ? std::string(names.sysname) + " " + names.release + " " + names.machine : "";
}

/// A digest, since the machine's own id is confidential.
std::string DeviceId()
{
    std::string id = FirstLine("/etc/machine-id");
    if (id.empty())
        id = FirstLine("/sys/class/net/wlan0/address");
    if (id.empty())
        return "";
    const std::string text = "device " + id;
    return Support::ToHex(Support::Sha256::Hash({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
}

/// "de_AT.UTF-8" becomes "de-AT".
std::string SystemLanguage()
{
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        const std::string text = value ? value : "";
        if (!text.empty())
            return Support::ReplaceAll(text.substr(0, text.find_first_of(".@")), "_", "-");
    }
    return "";
}

} // namespace

Device Device::Read()
{
    constexpr long Megabyte = 1 << 20;
    return {
        .Model = FirstLine("/sys/class/dmi/id/product_name"),
        .Id = DeviceId(),
        .System = SystemName(),
        .Language = SystemLanguage(),
        .MemoryMegabytes = int(sysconf(_SC_PHYS_PAGES) / (Megabyte / sysconf(_SC_PAGESIZE))),
        .CoreCount = int(std::thread::hardware_concurrency()),
        .CoreMegahertz = std::atoi(FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq").c_str()) / 1000,
    };
}

} // namespace Engine
