#pragma once
#include "AssetManager/AssetDownloader.h"
#include "Records/DlcConfig.h"
#include "Reference/TextIds.h"

#include <map>

namespace Kvd::Features::DLC {

struct DlcConnectionStatus {
    bool downloading = false;
    int64_t downloadedBytes = 0; // in the last second
};

// Samples the download queue once a second to notice downloads that stall.
class DlcConnectionProblemWatcher final : public IDisposable {
public:
    DlcConnectionProblemWatcher(std::shared_ptr<AssetManager::AssetDownloader> downloader, Ref<DlcConfigRef> config);
    void Dispose() override { _samples.Dispose(); }

    const DlcConnectionStatus& GetDownloadingReport() const { return _state; }
    // Whole seconds since the downloads were last fast enough.
    int64_t GetInternetHangsTime() const { return _stalledSeconds; }
    bool HasConnectionProblems() const { return _stalledSeconds > _config->connectionProblemThresholdSec; }

    // Relays the failures of gate downloads.
    const Observable<std::exception_ptr>& OnConnectionProblem() const { return _problems; }
    void NotifyConnectionProblem(const std::exception_ptr& error) { _problems.OnNext(error); }

private:
    void Update();

    std::shared_ptr<AssetManager::AssetDownloader> _downloader;
    Ref<DlcConfigRef> _config;
    std::map<AssetManager::AssetDownloader::Collection, int64_t> _history; // bytes at the last sample
    DlcConnectionStatus _state;
    int64_t _stalledSeconds = 0;
    Subject<std::exception_ptr> _problems;
    Disposable _samples;
};

using ShowDlcHint = std::function<void(const LocalizedStringId& text)>;

// Shows hints about stalled and failed downloads until the result is disposed.
struct DlcConnectionProblemNotifierFactory : std::function<Disposable(ShowDlcHint showHint)> {
    using function::function;
};

Disposable NotifyOfConnectionProblems(
    std::shared_ptr<DlcConnectionProblemWatcher> watcher, Ref<DlcConfigRef> config, ShowDlcHint showHint);

} // namespace Kvd::Features::DLC
