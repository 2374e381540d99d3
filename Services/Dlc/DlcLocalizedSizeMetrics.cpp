#include "Dlc/DlcLocalizedSizeMetrics.h"

#include "Text/Format.h"

namespace Kvd::Features::DLC {

String DlcLocalizedSizeMetrics::SizeSuffix(int64_t value, int32_t decimalPlaces) const {
    if (decimalPlaces < 0) throw ArgumentOutOfRangeException("decimalPlaces");
    constexpr const char* units[] = {"LID_bytes", "LID_KB", "LID_MB", "LID_GB", "LID_TB"};
    const double scale = std::pow(10, decimalPlaces);
    double adjusted = static_cast<double>(value);
    size_t unit = 0;
    for (; unit + 1 < std::size(units) && std::round(std::abs(adjusted) * scale) >= 1000 * scale; unit++)
        adjusted /= 1024;
    return Format("{0:N" + Engine::ToText(decimalPlaces) + "}{1}", adjusted, _localization->GetStringSafe(units[unit]));
}

} // namespace Kvd::Features::DLC
