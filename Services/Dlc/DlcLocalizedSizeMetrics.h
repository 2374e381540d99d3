#pragma once
#include "Localization/Localization.h"

namespace Kvd::Features::DLC {

class DlcLocalizedSizeMetrics final {
public:
    explicit DlcLocalizedSizeMetrics(std::shared_ptr<ILocalization> localization)
        : _localization(std::move(localization)) {}

    // Formats a number of bytes with the unit that keeps it below 1,000: "0.98 KB".
    String SizeSuffix(int64_t value, int32_t decimalPlaces) const;

private:
    std::shared_ptr<ILocalization> _localization;
};
using IDlcLocalizedSizeMetrics = DlcLocalizedSizeMetrics;

} // namespace Kvd::Features::DLC
