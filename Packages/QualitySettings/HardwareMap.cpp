#include "QualitySettings/HardwareMap.h"

#include "Text/Format.h"
#include "Types/Describe.h"

#include <fstream>
#include <regex>

namespace Kvd::QualitySettings {

DESCRIBE(HardwareMap::OptionType, VALUES(NotAssigned, GpuVendorIs, GpuContains, GpuRegexp, DeviceModelIs)
                                      VALUES(CpuCountGreaterThan, MemoryGreaterThan, SocIs))
DESCRIBE(HardwareMap::Option, FIELDS(optionType, s, i))
DESCRIBE(HardwareMap::OptionList, FIELDS(_similarOptionsCount, _options, _resultingTier))
DESCRIBE(HardwareMap, FIELDS(_optionLists))

namespace {

const String& HardwareEntry() {
    static const String entry = [] {
        std::string text;
        std::getline(std::ifstream("/proc/cpuinfo"), text, '\0');
        return DeviceInfo::FindHardwareEntry(text);
    }();
    return entry;
}

// Patterns are downloaded, so they are short and run without backtracking.
bool Matches(const String& pattern, const String& text) {
    constexpr int32_t longestPattern = 1000;
    if (pattern.Length() > longestPattern) return false;
    try {
        return std::regex_search(
            text.CString(), std::regex(pattern.CString(), std::regex::ECMAScript | std::regex_constants::__polynomial));
    } catch (const std::regex_error&) {
        return false;
    }
}

bool Holds(const HardwareMap::Option& option, int32_t optionCount, const SystemInfo& system) {
    using enum HardwareMap::OptionType;
    switch (option.optionType) {
    case NotAssigned: return optionCount > 1;
    case GpuVendorIs: return system.gpuVendor.Contains(option.s) || system.gpuName.Contains(option.s);
    case GpuContains: return system.gpuName.Contains(option.s);
    case GpuRegexp: return Matches(option.s, system.gpuName);
    case DeviceModelIs: return system.deviceModel.Contains(option.s);
    case CpuCountGreaterThan: return system.processorCount > option.i;
    case MemoryGreaterThan: return system.memoryMegabytes > option.i;
    case SocIs: return HardwareEntry().Contains(option.s);
    }
    throw ArgumentOutOfRangeException("optionType");
}

} // namespace

int32_t HardwareMap::Evaluate(const SystemInfo& system) const {
    for (const OptionList& list : _optionLists)
        if (std::ranges::all_of(
                list._options, [&](const Option& own) { return Holds(own, list._options.Count(), system); }))
            return list._resultingTier;
    return -1;
}

DeviceId DeviceInfo::GetDeviceId(const HardwareMap& map) {
    const int32_t tier = map.Evaluate(SystemInfo::Current());
    return tier < 0 ? DeviceId::androidUnknown : DeviceId(int32_t(DeviceId::androidTier0) + std::min(tier, 6));
}

String DeviceInfo::FindHardwareEntry(std::string_view cpuInfo) {
    std::string_view line = cpuInfo.substr(std::min(cpuInfo.find("Hardware"), cpuInfo.size()));
    line = line.substr(0, line.find('\n'));
    const size_t colon = line.find(':');
    return colon == line.npos ? "" : line.substr(std::min(colon + 2, line.size()));
}

const String& DeviceInfo::systemOnChip() {
    static const String description = HardwareEntry().IsNullOrEmpty() ? "" : Format("_[{0}]{1}", 0, HardwareEntry());
    return description;
}

String DeviceInfo::AnalyticDeviceId(const SystemInfo& system) {
    String vendor = system.gpuVendor, name = system.gpuName;
    if (vendor == "ARM" || vendor == "Qualcomm" || vendor == "Imagination Technologies")
        vendor = vendor.Substring(0, 1);
    for (const std::string_view family : {"Mali", "Adreno", "PowerVR"}) {
        if (!name.Contains(family)) continue;
        name = name.Replace(family, family.substr(0, 1));
        break;
    }
    return Format("{0}#{1}#{2}#{3}#{4}", system.deviceModel, vendor, name, system.processorCount, systemOnChip());
}

} // namespace Kvd::QualitySettings
