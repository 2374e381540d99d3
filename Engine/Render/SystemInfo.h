#pragma once
#include "Types/String.h"

namespace Engine {

// The machine that the program runs on. Texts that are not known are empty.
struct SystemInfo {
    String deviceModel = "", deviceVendor = "", operatingSystem = "";
    int32_t processorCount = 1, memoryMegabytes = 0;
    // Known once a render device has been opened.
    String gpuVendor = "", gpuName = "", graphicsVersion = "";
    String processorType = "";
    int32_t processorMegahertz = 0;

    bool HasSoftwareRenderer() const { return gpuName.IndexOf("llvmpipe") >= 0; }

    static SystemInfo& Current();
    void SetGraphicsDevice(const String& vendor, const String& name, const String& version);
};

} // namespace Engine
