#pragma once
#include "QualitySettings/DeviceId.h"
#include "Render/SystemInfo.h"
#include "Types/List.h"
#include "Types/Type.h"

namespace Kvd::QualitySettings {

// Sorts machines into performance tiers. The first list whose options all hold decides.
struct HardwareMap {
    enum class OptionType : int32_t {
        NotAssigned,
        GpuVendorIs,
        GpuContains,
        GpuRegexp,
        DeviceModelIs,
        CpuCountGreaterThan,
        MemoryGreaterThan,
        SocIs
    };
    struct Option {
        OptionType optionType = OptionType::NotAssigned;
        String s;      // the operand of a text test; an empty one always holds
        int32_t i = 0; // the operand of a number test; memory is in megabytes
    };
    struct OptionList {
        int32_t _similarOptionsCount = 0; // carried along, and not evaluated
        List<Option> _options;
        int32_t _resultingTier = 0;
    };

    List<OptionList> _optionLists;

    // Returns the tier, or -1. A pattern that does not compile matches nothing; an unknown option type throws.
    int32_t Evaluate(const SystemInfo& system) const;
};
DESCRIBED(HardwareMap)
DESCRIBED(HardwareMap::OptionType)
DESCRIBED(HardwareMap::Option)
DESCRIBED(HardwareMap::OptionList)

namespace DeviceInfo {

// Returns the class of this machine.
DeviceId GetDeviceId(const HardwareMap& map);

// Returns the value of the "Hardware" entry in the text of /proc/cpuinfo, or an empty text.
String FindHardwareEntry(std::string_view cpuInfo);
// Describes the system on chip as "_[0]" and that entry; empty if there is none.
const String& systemOnChip();

// Returns "model#vendor#GPU#cores#chip", with the usual vendors and GPU families shortened to a letter.
String AnalyticDeviceId(const SystemInfo& system = SystemInfo::Current());

} // namespace DeviceInfo
} // namespace Kvd::QualitySettings
