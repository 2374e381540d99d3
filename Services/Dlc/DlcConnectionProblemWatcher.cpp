#include "Dlc/DlcConnectionProblemWatcher.h"

#include "Diagnostics/Log.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Scene/Application.h"
#include "Streams/Interval.h"

namespace Kvd::Features::DLC {

DlcConnectionProblemWatcher::DlcConnectionProblemWatcher(
    std::shared_ptr<AssetManager::AssetDownloader> downloader, Ref<DlcConfigRef> config)
    : _downloader(std::move(downloader)), _config(config),
      _samples(Interval(Application::Get().UnscaledFrames(), 1).Subscribe([this] { Update(); })) {}

void DlcConnectionProblemWatcher::Update() {
    auto previous = std::exchange(_history, {});
    for (const auto& request : _downloader->downloadQueue())
        _history[request->collection] =
            _downloader->GetCollectionDownloadProgress(*request->collection).bytesDownloaded;
    _state = {.downloading = !_history.empty()};
    for (const auto& [collection, bytes] : _history) _state.downloadedBytes += bytes - previous[collection];
    const bool isStalled = _state.downloading && _state.downloadedBytes <= _config->minimumRequiredDownloadSpeed;
    _stalledSeconds = isStalled ? _stalledSeconds + 1 : 0;
}

Disposable NotifyOfConnectionProblems(
    std::shared_ptr<DlcConnectionProblemWatcher> watcher, Ref<DlcConfigRef> config, ShowDlcHint showHint) {
    const auto subscriptions = std::make_shared<CompositeDisposable>();
    const auto lastHint = std::make_shared<std::optional<double>>(); // in unscaled seconds
    Interval(Application::Get().UnscaledFrames(), config->connectionProblemCheckIntervalSec)
        .Subscribe([=] {
        if (!watcher->HasConnectionProblems()) return;
        LOG_AS(AppLogger, Warn, "DLC connection problem {0}sec!", watcher->GetInternetHangsTime());
        const double now = Application::Get().GetTime().unscaled;
        if (*lastHint && std::floor(now - **lastHint) <= config->connectionProblemHintIntervalSec) return;
        *lastHint = now;
        showHint("LID_DLC_HINT_NETWORK_PROBLEM");
    }).AddTo(*subscriptions);
    watcher->OnConnectionProblem()
        .Subscribe([showHint](const std::exception_ptr& error) {
        showHint(DownloadableFiles::IsDiskFull(error)      ? "LID_ERROR_CODE_0403"
                 : DownloadableFiles::IsSocketError(error) ? "LID_DLC_HINT_NO_INTERNET"
                                                           : "LID_DLC_HINT_SOMETHING_WRONG");
    }).AddTo(*subscriptions);
    return Disposable([subscriptions] { subscriptions->Dispose(); });
}

} // namespace Kvd::Features::DLC
