#include "Render/SystemInfo.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>

namespace Engine {

static String ReadFirmwareText(const std::string& name) {
    std::string text;
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/" + name), text);
    return text;
}

// Returns the first value of this name in /proc/cpuinfo, or an empty text.
static std::string ReadProcessorEntry(std::string_view name) {
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);)
        if (const size_t colon = line.find(": "); line.starts_with(name) && colon != std::string::npos)
            return line.substr(colon + 2);
    return "";
}

SystemInfo& SystemInfo::Current() {
    static SystemInfo current = [] {
        utsname system{};
        uname(&system);
        SystemInfo info{ReadFirmwareText("product_name"), ReadFirmwareText("sys_vendor"),
            String(system.sysname) + " " + String(system.release), int32_t(sysconf(_SC_NPROCESSORS_ONLN)),
            int32_t(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20)};
        info.processorType = ReadProcessorEntry("model name");
        info.processorMegahertz = std::atoi(ReadProcessorEntry("cpu MHz").c_str());
        return info;
    }();
    return current;
}

void SystemInfo::SetGraphicsDevice(const String& vendor, const String& name, const String& version) {
    gpuVendor = vendor;
    gpuName = name;
    graphicsVersion = version;
}

} // namespace Engine
