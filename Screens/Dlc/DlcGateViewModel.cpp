#include "Screens/Dlc/DlcGateViewModel.h"

#include "Screens/Dlc/DlcGatePreparationFlow.h"
#include "Types/Describe.h"

namespace Kvd::Features::DLC {

DESCRIBE(DlcGateViewModel,
    PROPERTIES(IsDownloaded, IsDownloading, IsRequiredDownload, GetLocalizedGateSize, GetLocalizedDownload,
        GetLocalizedDownloaded, GetDownloadProgress, GetDownloadPercents)
        VOLATILE(IsDownloaded, IsDownloading, IsRequiredDownload, GetLocalizedGateSize, GetLocalizedDownload,
            GetLocalizedDownloaded, GetDownloadProgress, GetDownloadPercents))

String DlcGateViewModel::GetLocalizedDownload() const {
    const auto status = Running();
    return status ? _metrics->SizeSuffix(status->GetDownloadBytes(), 2) : "";
}

String DlcGateViewModel::GetLocalizedDownloaded() const {
    const auto status = Running();
    return status ? _metrics->SizeSuffix(status->GetDownloadedBytes(), 2) : "";
}

float DlcGateViewModel::GetDownloadProgress() const {
    const auto status = Running();
    if (!status) return _gate ? 0 : 1;
    if (status->GetDownloadBytes() <= 0) return 1;
    return std::clamp(float(status->GetDownloadedBytes()) / float(status->GetDownloadBytes()), 0.0f, 1.0f);
}

String DlcGateViewModel::GetLocalizedLastDownloadedBytes() {
    const auto status = Running();
    if (!status) return "";
    _downloadSpeed = status->GetDownloadedBytes() - std::exchange(_lastBytesDownloaded, status->GetDownloadedBytes());
    return _metrics->SizeSuffix(_downloadSpeed, 1);
}

TimeSpan DlcGateViewModel::GetDownloadTimeLeft() const {
    const auto status = Running();
    if (!status) return {};
    if (_downloadSpeed < 1) return TimeSpan::Day;
    return static_cast<int64_t>(
               std::min(1e12, std::round(1000.0 * status->GetBytesLeftToDownload() / _downloadSpeed))) *
           TimeSpan::Millisecond;
}

Async<DclGateStatus> DlcGateViewModel::PrepareGateAsync() {
    if (!_gate) co_return DclGateStatus::Ready;
    co_return co_await _flow->PrepareGateAsync(_gate);
}

} // namespace Kvd::Features::DLC
