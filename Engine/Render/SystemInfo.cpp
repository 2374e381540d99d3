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

SystemInfo& SystemInfo::Current() {
    static SystemInfo current = [] {
        utsname system{};
        uname(&system);
        return SystemInfo{ReadFirmwareText("product_name"), ReadFirmwareText("sys_vendor"),
            String(system.sysname) + " " + String(system.release), int32_t(sysconf(_SC_NPROCESSORS_ONLN)),
            int32_t(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20)};
    }();
    return current;
}

void SystemInfo::SetGraphicsDevice(const String& vendor, const String& name, const String& version) {
    gpuVendor = vendor;
    gpuName = name;
    graphicsVersion = version;
}

} // namespace Engine
