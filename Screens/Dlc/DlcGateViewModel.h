#pragma once
#include "Dlc/DlcLocalizedSizeMetrics.h"
#include "Dlc/IDlcGateAssetManager.h"
#include "Mvvm/Versioned.h"

namespace Kvd::Features::DLC {

enum class DclGateStatus : int32_t { NotDownloaded, Downloading, Downloaded, Ready };

class DlcGatePreparationFlow;

// Shows how much of a gate is on this device. Without a gate, everything is there.
class DlcGateViewModel final {
public:
    // Makes the view model of a gate; without a flow it is for display only.
    DlcGateViewModel(Ref<DlcGateRef> gate, std::shared_ptr<IDlcGateAssetManager> manager,
        std::shared_ptr<IDlcLocalizedSizeMetrics> metrics, std::shared_ptr<DlcGatePreparationFlow> flow)
        : _gate(gate), _manager(std::move(manager)), _metrics(std::move(metrics)), _flow(std::move(flow)) {}

    bool IsDownloaded() const { return !_gate || _manager->IsDownloaded(_gate); }
    bool IsDownloading() const { return _gate && _manager->IsDownloading(_gate); }
    bool IsRequiredDownload() const { return !IsDownloaded() && !IsDownloading(); }
    // What is left to download.
    String GetLocalizedGateSize() const {
        return _gate ? _metrics->SizeSuffix(_manager->GetDownloadProgress(_gate).GetBytesLeftToDownload(), 2) : "";
    }

    // Texts about the running download; without one they are empty or zero.
    String GetLocalizedDownload() const;
    String GetLocalizedDownloaded() const;
    float GetDownloadProgress() const;
    float GetDownloadPercents() const { return std::ceil(GetDownloadProgress() * 100); }
    // What has arrived since the last call. Called once a second it is the speed, from which the time left follows.
    String GetLocalizedLastDownloadedBytes();
    TimeSpan GetDownloadTimeLeft() const;

    // Does the next step: asks and downloads, shows the running download, or loads.
    Async<DclGateStatus> PrepareGateAsync();

private:
    std::optional<DlcGateStatus> Running() const {
        return _gate ? _manager->GetDownloadingProgress(_gate) : std::nullopt;
    }

    Ref<DlcGateRef> _gate;
    std::shared_ptr<IDlcGateAssetManager> _manager;
    std::shared_ptr<IDlcLocalizedSizeMetrics> _metrics;
    std::shared_ptr<DlcGatePreparationFlow> _flow;
    int64_t _lastBytesDownloaded = 0, _downloadSpeed = 0;
};
DESCRIBED(DlcGateViewModel)
using IDlcGateViewModel = DlcGateViewModel;

struct DlcGateViewModelFactory : std::function<std::shared_ptr<DlcGateViewModel>(Ref<DlcGateRef> gate)> {
    using function::function;
};

// The gate whose download the loading screen shows. The meta scope has it, too.
struct DlcLoadingRootGateNotify {
    std::shared_ptr<DlcGateViewModel> viewModel;
};

} // namespace Kvd::Features::DLC

using Kvd::Features::DLC::DlcGateViewModelFactory;
using Kvd::Features::DLC::IDlcGateViewModel;
