#pragma once
#include "Portable/ErrorCodeException.h"
#include "Records/DlcConfig.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Disposable.h"

namespace Kvd::Features::DLC {

struct DlcErrorCodeException : Ibo::ErrorCodeException {
    enum class Type : int32_t { ResourceMap = 1, LocalizationMap, NoFreeSpace, ConnectionProblem, UnknownError };

    DlcErrorCodeException(Type type, String message, std::exception_ptr inner = nullptr)
        : ErrorCodeException(4, static_cast<int32_t>(type), std::move(message), std::move(inner)), type(type) {}

    Type type;
};

// How much of a gate is on this device, in bytes.
struct DlcGateStatus {
    int64_t bytesDownloadedInPreviousSessions = 0;
    int64_t bytesDownloadedInCurrentSession = 0; // including those of previous sessions
    int64_t totalBytesToDownload = 0;

    int64_t GetBytesLeftToDownload() const { return totalBytesToDownload - bytesDownloadedInCurrentSession; }
    // What this session has to fetch, and what it has fetched.
    int64_t GetDownloadBytes() const { return totalBytesToDownload - bytesDownloadedInPreviousSessions; }
    int64_t GetDownloadedBytes() const { return bytesDownloadedInCurrentSession - bytesDownloadedInPreviousSessions; }
    float GetProgressNormalized() const {
        return totalBytesToDownload > 0 ? float(bytesDownloadedInCurrentSession) / float(totalBytesToDownload) : 1;
    }
};

// Downloads and loads gates: the groups of content that parts of the game need before they can run.
class IDlcGateAssetManager {
public:
    using Gate = Ref<DlcGateRef>;

    virtual ~IDlcGateAssetManager() = default;

    // The file names of the resource maps.
    virtual List<String> resourceMaps() const = 0;
    // The loaded gates, in the order of loading.
    virtual List<Gate> gates() const = 0;
    virtual List<String> GetBundleFiles(Gate gate) = 0;

    virtual bool IsDownloaded(Gate gate) = 0;
    bool IsDownloading(Gate gate) { return !IsDownloaded(gate) && GetDownloadingProgress(gate); }
    virtual DlcGateStatus GetDownloadProgress(Gate gate) = 0;
    // Returns none unless the gate's download runs.
    virtual std::optional<DlcGateStatus> GetDownloadingProgress(Gate gate) = 0;
    // Throws DlcErrorCodeException. A cancelled download completes normally: ask IsDownloaded afterwards.
    virtual Async<> DownloadAsync(Gate gate, CancellationToken token) = 0;
    // Cancels all downloads.
    virtual Async<> StopAllAsync() = 0;

    virtual bool IsLoaded(Gate gate) const = 0;
    virtual Async<> LoadAsync(Gate gate, CancellationToken token) = 0;
    // Unloads the gate's bundles that no other loaded gate needs.
    virtual void Cleanup(Gate gate) = 0;
    // The gate's files are verified at the next start.
    virtual void MarkCheckBundles(Gate gate) = 0;
};

// Serves a game whose content folder has everything: every gate is downloaded.
class DlcGateAssetManagerOffline final : public IDlcGateAssetManager {
public:
    List<String> resourceMaps() const override { return {}; }
    List<Gate> gates() const override { return {}; }
    List<String> GetBundleFiles(Gate) override { return {}; }
    bool IsDownloaded(Gate) override { return true; }
    DlcGateStatus GetDownloadProgress(Gate) override { return {}; }
    std::optional<DlcGateStatus> GetDownloadingProgress(Gate) override { return {}; }
    Async<> DownloadAsync(Gate, CancellationToken) override { co_return; }
    Async<> StopAllAsync() override { co_return; }
    bool IsLoaded(Gate) const override { return true; }
    Async<> LoadAsync(Gate, CancellationToken) override { co_return; }
    void Cleanup(Gate) override {}
    void MarkCheckBundles(Gate) override {}
};

// Keeps a gate loaded from Load until it is disposed.
class DlcDisposableGate final : public IDisposable, public std::enable_shared_from_this<DlcDisposableGate> {
public:
    DlcDisposableGate(std::shared_ptr<IDlcGateAssetManager> manager, Ref<DlcGateRef> gate)
        : _manager(std::move(manager)), _gate(gate) {}

    Async<> Load(CancellationToken token) {
        if (!_loaded) co_await _manager->LoadAsync(_gate, token);
        _loaded = true;
    }
    void Dispose() override {
        if (std::exchange(_loaded, false)) _manager->Cleanup(_gate);
    }

private:
    std::shared_ptr<IDlcGateAssetManager> _manager;
    Ref<DlcGateRef> _gate;
    bool _loaded = false;
};

} // namespace Kvd::Features::DLC

using Kvd::Features::DLC::IDlcGateAssetManager;
